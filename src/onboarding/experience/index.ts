export { ExperienceDemoCompletionScreen } from "./ExperienceDemoCompletionScreen";
export { ExperienceDemoCreationScreen, ExperienceDemoResetPasswordScreen } from "./formScreens";
