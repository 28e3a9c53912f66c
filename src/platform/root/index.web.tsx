/**
 * Hands the app's outermost component to the platform, which shows it. To be called once. "expo"
 * itself would bring the base of all native modules before the first screen.
 */
export { default as showRoot } from "expo/src/launch/registerRootComponent.web";
