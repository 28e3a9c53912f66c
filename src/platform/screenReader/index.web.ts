import type { UseIsScreenReaderOn } from "./types";

export const useIsScreenReaderOn: UseIsScreenReaderOn = () => false;
