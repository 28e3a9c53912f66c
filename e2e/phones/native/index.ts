/** Mocks of a phone's native side and of some libraries. The app's own code is the real one. */
import "./appState";
import "./network";
import "./modules";
import "./views";
import { lackingInHermes } from "../hermes";

for (const { object, property } of lackingInHermes) {
  Reflect.deleteProperty(object ? Reflect.get(globalThis, object) : Array.prototype, property);
}
