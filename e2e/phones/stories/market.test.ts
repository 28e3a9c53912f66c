import { story } from "../story";

story("a trader follows prices, searches, opens and hides symbols, and logs out", async (phone) => {
  const { broker, gone, read, see, tap, type } = phone;
  await phone.signIn();
  await see("EURUSD");
  await broker.control("price", { symbol: "EURUSD", bid: 1.5, ask: 1.5003 });
  await see(/^1\.(49|50)/);

  await tap("side-bar-option-trade");
  await read("symbol-overview-id", "EURUSD");
  await tap("side-bar-option-home");
  await tap("side-bar-option-markets");
  await tap("AUDUSD");
  await read("symbol-overview-id", "AUDUSD");

  await tap("symbol-search-selector");
  await type("symbol-input-search", "gold");
  await tap("XAUUSD");
  await read("symbol-overview-id", "XAUUSD");

  await tap("side-bar-option-markets");
  await tap("symbol-preference");
  await tap("Forex");
  await tap("AUDUSD");
  await tap("symbol-preference-save");
  await tap("OK");
  await gone("symbol-preference-save");
  await see("EURUSD");
  await gone("AUDUSD");

  await tap("account-selector");
  await tap("account-logout");
  await see("login-submit");
});
