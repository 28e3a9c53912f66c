export interface Orientation {
  lockToPortrait(): void;
  lockToLandscape(): void;
}
