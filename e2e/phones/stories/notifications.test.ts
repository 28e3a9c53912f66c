import { createHash } from "node:crypto";

import { PHOTO } from "../native/photo";
import { story, until } from "../story";

story("a trader reads notifications, silences one kind and sends a photo", async (phone) => {
  const { broker, read, see, tap, type, fire } = phone;
  const posted = async (path: string) => {
    const { result } = await broker.ask("GET", `/control/requests?path=${path}`);
    return result.filter(({ method }: { method: string }) => method === "POST");
  };
  await phone.signIn();
  await tap("notification-selector");
  await tap("Take profit reached");
  await read("notification-order-details-modal-order-type", "BUY ORDER");
  await see("+$73.00");
  await tap("navigation-back-button");
  await tap("tab-notification-type-system");
  await see("Maintenance this weekend");
  await tap("tab-notification-type-information");
  await see("EXPIRED");
  await tap("navigation-back-button");

  await tap("account-selector");
  await tap("Notification Settings");
  await fire("notification-settings-toggle-4", "valueChange", false);
  await until(async () => {
    const [{ body }] = await posted("/api/notification/v1/settings");
    expect(body).toContainEqual(expect.objectContaining({ settingType: 4, isDisable: true }));
  });
  await tap("navigation-back-button");

  await tap("Support");
  await tap("support-ticket");
  await see("When is the swap on gold charged?");
  await tap("navigation-back-button");
  await tap("Report an issue");
  await tap("support-type");
  await tap("Feedback");
  await phone.gone("Query");
  await tap("support-category");
  await tap("Others");
  await type("support-comment", "Größe: 3 €");
  await tap("support-photo");
  await see("receipt.png");
  await tap("SUBMIT");
  await see("Issue has been created successfully.");

  const bytes = Buffer.from(PHOTO.base64, "base64");
  const sha256 = createHash("sha256").update(bytes).digest("hex");
  expect(await posted("/api/support/v1/ticket")).toMatchObject([
    {
      body: {
        type: "Feedback",
        category: "Others",
        description: "Größe: 3 €",
        multipartFile: { name: "receipt.png", size: bytes.length, sha256 },
      },
    },
  ]);
});
