/** Starts the app anew at once, as if it had been closed and opened. The user stays signed in. */
export type Restart = () => void;
