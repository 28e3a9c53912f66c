export interface Clipboard {
  /** False when the device refuses. */
  copy(text: string): Promise<boolean>;
}
