/** Hands the app's outermost component to the platform, which shows it. To be called once. */
export { registerRootComponent as showRoot } from "expo";
