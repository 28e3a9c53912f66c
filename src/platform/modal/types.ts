import type { ComponentType } from "react";
import type { ModalProps } from "react-native";

/**
 * A window above the app, in portrait and in landscape. Any number of them may open, close or be
 * unmounted at any time, inside or beside each other; the last one opened is on top.
 */
export type ModalComponent = ComponentType<Omit<ModalProps, "onShow">>;
