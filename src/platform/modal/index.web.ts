import { Modal as BrowserModal } from "react-native";

import type { ModalComponent } from "./types";

export const Modal: ModalComponent = BrowserModal;
