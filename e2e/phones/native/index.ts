/** Stand-ins for what is native on a phone. All JavaScript above them is the real one. */
import "./appState";
import "./network";
import "./modules";
import "./views";
import { lackingInHermes } from "../hermes";

for (const { object, property } of lackingInHermes) {
  Reflect.deleteProperty(object ? Reflect.get(globalThis, object) : Array.prototype, property);
}
