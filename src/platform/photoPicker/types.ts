export interface PickedPhoto {
  fileName: string;
  /** Adds the file to a form, byte for byte, in the way that this platform's `fetch` can send. */
  appendTo(form: FormData, field: string): void;
}

export interface PhotoPicker {
  /** One photo of the device's library; nothing if the user cancels or the picker fails. Call it in the tap. */
  pick(): Promise<PickedPhoto | undefined>;
}
