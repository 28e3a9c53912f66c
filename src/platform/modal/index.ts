import { Modal as NativeModal, Platform } from "react-native";

import { IosModal } from "./IosModal";
import type { ModalComponent } from "./types";

export const Modal: ModalComponent = Platform.OS === "ios" ? IosModal : NativeModal;
