export { DemoAccountCompletion } from "./completion/DemoAccountCompletion";
export { DemoCreationScreen } from "./form/DemoCreationScreen";
