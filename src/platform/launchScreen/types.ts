/** The image that the system shows while the app's code loads. */
export interface LaunchScreen {
  /** Keeps it up until it's hidden; to be called before anything is drawn. */
  hold(): void;
  /** Fades it out. Hiding it again does nothing. */
  hide(): void;
}

/** The tenant's own launch image, drawn by the app until it is ready; one for each device appearance. */
export interface LaunchImageProps {
  width: number;
  height: number;
}
