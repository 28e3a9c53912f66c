import type { SwipeBack as Component } from "./types";

export const SwipeBack: Component = ({ children }) => children;
