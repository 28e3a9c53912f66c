/** Keeps the screen lit for as long as the app is open. */
export type KeepAwake = () => void;
