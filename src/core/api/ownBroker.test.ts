import { control, requestsUnder } from "../../../scripts/jest/broker";
import { companyService } from "../company/company";

const PROFILE = "/api/config/v1/company";

test("services in a test talk to the broker at their page's address, which nobody else uses", async () => {
  expect(await requestsUnder("/api")).toEqual([]);
  await control("company", { name: "Loom & Sons" });
  await companyService.init();
  expect(companyService.context.company?.name).toBe("Loom & Sons");
  expect(await requestsUnder("/api")).toEqual([
    expect.objectContaining({ method: "GET", path: PROFILE }),
  ]);
});
