import { createElement, useEffect, useEffectEvent } from "react";
import type { ModalProps } from "react-native";

/** The presets' modal never tells that it has come or gone. Only iOS tells the latter. */
export default function Modal({ visible = true, ...props }: ModalProps) {
  const tell = useEffectEvent((event: "onShow" | "onDismiss") => {
    const listener: ((...nothing: never[]) => unknown) | undefined = props[event];
    listener?.();
  });

  useEffect(() => {
    if (!visible) return;
    tell("onShow");
    if (process.env.EXPO_OS === "ios") return () => void setTimeout(() => tell("onDismiss"));
  }, [visible]);

  return visible ? createElement("Modal", props) : null;
}
