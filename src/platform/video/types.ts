import type { StyleProp, ViewStyle } from "react-native";

/** A video file without controls, scaled to cover its box. */
export interface VideoProps {
  address: string;
  /** Each time this turns true, it plays from its start. */
  isPlaying: boolean;
  onLoad: () => void;
  onEnd: () => void;
  style?: StyleProp<ViewStyle>;
}
