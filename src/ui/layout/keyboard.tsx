import { keyboard } from "../../platform/keyboard";
import type { AvoidingViewProps, AwareScrollViewProps } from "../../platform/keyboard/types";

/** Points: a field's error line stays in sight too. */
const SPACE_ABOVE_KEYBOARD = 40;

/** For every screen with a field: Android's window doesn't shrink for the keyboard. */
export function KeyboardAwareScrollView(props: AwareScrollViewProps) {
  return (
    <keyboard.ScrollView
      keyboardShouldPersistTaps="handled"
      bottomOffset={SPACE_ABOVE_KEYBOARD}
      {...props}
    />
  );
}

/** For what must stay above the keyboard as a whole: a sheet, a dialog, a list under a search box. */
export function KeyboardAvoidingView(props: AvoidingViewProps) {
  return <keyboard.AvoidingView {...props} />;
}
