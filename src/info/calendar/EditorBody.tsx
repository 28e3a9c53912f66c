import type { ComponentProps, ReactNode } from "react";
import { View } from "react-native";

import { CancelSaveButtons } from "../../ui/buttons/CancelSaveButtons";
import { KeyboardAwareScrollView } from "../../ui/layout/keyboard";
import { createStyles } from "../../ui/styles";

export interface EditorBodyProps extends ComponentProps<typeof CancelSaveButtons> {
  children: ReactNode;
}

/** A form with buttons below. Locked during a save, because changes made then would be lost. */
export function EditorBody({ children, ...buttons }: EditorBodyProps) {
  const styles = useStyles();
  return (
    <>
      <KeyboardAwareScrollView style={styles.scroller}>
        <View collapsable={false} style={buttons.saving && styles.untouchable}>
          {children}
        </View>
      </KeyboardAwareScrollView>
      <View style={styles.footer}>
        <CancelSaveButtons {...buttons} />
      </View>
    </>
  );
}

const useStyles = createStyles(({ colors }) => ({
  scroller: { flex: 1 },
  untouchable: { pointerEvents: "none" },
  footer: { borderTopWidth: 1, borderTopColor: colors.border[0] },
}));
