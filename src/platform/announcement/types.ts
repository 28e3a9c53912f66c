/** Has the screen reader say a text that has just come up. */
export type Announce = (text: string) => void;
