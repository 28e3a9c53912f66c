import { createContext } from "react";

/** In a browser: whether the screen around lies behind another one. */
export const IsCovered = createContext(false);
