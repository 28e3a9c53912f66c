import { createEvent } from "./event";

/** The user signed out. Whoever holds anything of a user resets here. */
export const sessionEnded = createEvent();

/** The user works on another trading account now. Whoever holds anything of an account resets here. */
export const accountChanged = createEvent();

let sessionNumber = 0;

/** Answers belong to the session number under which their request left. */
export const currentSessionNumber = () => sessionNumber;

/** Storing or clearing the login token does this: answers still under way are dropped from then on. */
export const raiseSessionNumber = () => {
  sessionNumber += 1;
};
