import {
  launchImageLibraryAsync,
  UIImagePickerPreferredAssetRepresentationMode,
} from "expo-image-picker";
import type { ImagePickerAsset } from "expo-image-picker";

import type { PhotoPicker, PickedPhoto } from "./types";

export type * from "./types";

declare global {
  interface FormData {
    /** Expo's fetch can't send React Native's parts with a `uri`; it asks a part for its `bytes`. */
    append(field: string, part: { name: string; type: string; bytes(): Promise<Uint8Array> }): void;
  }
}

/** From the picker's copy: its `base64` is the picture encoded anew. */
async function bytesAt(uri: string) {
  const file = await fetch(uri);
  if (!file.ok) throw new Error("The photo can't be read any more");
  return new Uint8Array(await file.arrayBuffer());
}

function photoOf({ uri, fileName, mimeType }: ImagePickerAsset): PickedPhoto {
  // With limited access to the library iOS tells no name.
  const name = fileName || uri.slice(uri.lastIndexOf("/") + 1);
  const part = { name, type: mimeType ?? "application/octet-stream", bytes: () => bytesAt(uri) };
  return { fileName: name, appendTo: (form, field) => form.append(field, part) };
}

export const photoPicker: PhotoPicker = {
  async pick() {
    const picked = await launchImageLibraryAsync({
      mediaTypes: "images",
      // An iPhone's camera takes HEIC, which Windows and most browsers don't show.
      preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
    }).catch(() => undefined);
    const asset = picked?.assets?.[0];
    return asset && photoOf(asset);
  },
};
