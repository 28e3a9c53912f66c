import { story, until } from "../story";

const search = Promise.withResolvers<{ isAvailable: boolean }>();
const updates = {
  isEnabled: true,
  isEmbeddedLaunch: true,
  checkForUpdateAsync: () => search.promise,
  fetchUpdateAsync: jest.fn(async () => ({ isNew: true })),
  reloadAsync: jest.fn(async () => {}),
};
jest.doMock("expo-updates", () => updates);

story("an update that is found late leaves an order its answer", async (phone) => {
  const { broker, gone, see, tap } = phone;
  await phone.signIn();
  await tap("EURUSD");
  await tap("trade-button-order-buy");
  await tap("trade-input-volume-increase");
  await tap("trade-button-order");
  await broker.control("fail", { path: "/api/trade", delay: 3000 });
  await tap("trade-confirmation-button-confirm");
  search.resolve({ isAvailable: true });
  await until(() => expect(updates.fetchUpdateAsync).toHaveBeenCalledTimes(1));
  await see("Market Order Submitted");
  await gone("Updating...");
  expect(updates.reloadAsync).not.toHaveBeenCalled();
});
