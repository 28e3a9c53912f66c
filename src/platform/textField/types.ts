import type { TextInputProps, ViewProps } from "react-native";

export type EndOfEditing = Readonly<{ nativeEvent: Readonly<{ text: string }> }>;

/** What a text field needs so that `handler` hears the end of editing, once, with the field's text. */
export type OnEndOfEditing = (
  handler: (event: EndOfEditing) => void,
) => Pick<TextInputProps, "onEndEditing" | "onBlur">;

/** What a one-line field with centred text needs inside a list that scrolls. */
export type CenteredFieldProps = Pick<TextInputProps, "multiline" | "numberOfLines">;

/** What a view needs so that a tap on its buttons leaves the focus in the field that has it. */
export type KeepFieldFocusProps = ViewProps & {
  onMouseDown?(event: { preventDefault(): void }): void;
};
