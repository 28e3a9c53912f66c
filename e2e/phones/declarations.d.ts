declare module "jest-expo/src/preset/nativeEnvironment.js" {
  export { TestEnvironment as default } from "jest-environment-node";
}

/** The app's timers are numbers and the broker's are Node's; the stories see the code of both. */
interface Number {
  unref(): void;
}
