/** Returns true while a screen reader is on. Always false in browsers, which don't report it. */
export type UseIsScreenReaderOn = () => boolean;
