import { useState } from "react";
import type { ReactNode } from "react";
import { View } from "react-native";
import type { ModalProps } from "react-native";
import { SafeAreaView } from "react-native-safe-area-context";

import { Modal } from "../../platform/modal";
import { createStyles } from "../styles";
import { useFullWindow } from "./fullWindows";
import { ModalHeader, type ModalHeaderProps } from "./ModalHeader";
import { useCloseOnBlur } from "./useCloseOnBlur";

export interface CustomModalProps
  extends Omit<ModalProps, "visible" | "children" | "onShow">, ModalHeaderProps {
  visible: boolean;
  children?: ReactNode;
}

/** A window over the whole screen. It closes when its owner clears `visible`, mostly in `onClose`. */
export function CustomModal({
  title,
  suffix,
  description,
  onClose,
  visible,
  animationType = "slide",
  children,
  ...rest
}: CustomModalProps) {
  const styles = useStyles();
  const opening = useOpeningNumber(visible);
  useFullWindow(visible);
  useCloseOnBlur(visible, onClose);
  return (
    <Modal {...rest} visible={visible} animationType={animationType}>
      <SafeAreaView key={opening} style={styles.window}>
        <ModalHeader title={title} suffix={suffix} description={description} onClose={onClose} />
        <View style={styles.body}>{children}</View>
      </SafeAreaView>
    </Modal>
  );
}

/**
 * Counts the openings. A window that is still sliding out keeps its content: opened again meanwhile,
 * it would show what was typed before.
 */
const useOpeningNumber = (visible: boolean) => {
  const [wasVisible, setWasVisible] = useState(visible);
  const [openings, setOpenings] = useState(0);
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) setOpenings(openings + 1);
  }
  return openings;
};

const useStyles = createStyles(({ colors }) => ({
  window: { flex: 1, backgroundColor: colors.background[0] },
  body: { flex: 1 },
}));
