export interface LayoutDirection {
  /** Lays the app out from right to left, or not. On phones it shows after the next start. */
  force(rightToLeft: boolean): void;
}
