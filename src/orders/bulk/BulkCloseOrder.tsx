import { useEffect } from "react";
import { View } from "react-native";

import type { Result } from "../../core/api/result";
import { companyService } from "../../core/company/company";
import { convertSize } from "../../core/device";
import { t } from "../../core/language/translation";
import { orderChanged } from "../../realtime/events";
import { AlertManager, PORTAL_GATE_ALERT, removeGate } from "../../ui/alert";
import { openGateWindow } from "../../ui/alert/gateWindow";
import { MaterialIconsIcon } from "../../ui/Icon";
import { DialogActions, DialogCard, DialogQuestion } from "../../ui/modals/DialogCard";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import { ordersForgotten } from "../events";
import { useOrderWithKeys } from "../orders";
import { isOutcomeUnknown } from "../tradeResult";

interface BulkQuestion {
  headerText: string;
  headerDescription: string;
  contentText: string;
  /** Of the dialog that tells of a success. */
  successTitle: string;
  submitTestID: string;
  cancelTestID: string;
  onConfirm: () => Promise<Result | undefined>;
}

export const openBulkCloseOrder = (question: BulkQuestion) =>
  openGateWindow(() => <BulkCloseOrder {...question} />);

const dismiss = () => removeGate(PORTAL_GATE_ALERT);

function BulkCloseOrder(question: BulkQuestion) {
  const styles = useStyles();
  const { loadingBulkClose } = useOrderWithKeys(["loadingBulkClose"]);
  // It stands above all screens, and would go on to ask about the next account's orders.
  useEffect(() => ordersForgotten.subscribe(dismiss), []);

  const confirm = async () => {
    const result = await question.onConfirm();
    if (result) await showResult(result, question.successTitle);
  };

  return (
    <DialogCard>
      <View style={styles.header}>
        <View style={styles.titleLine}>
          <MaterialIconsIcon name="error-outline" style={styles.icon} />
          <AndroidText role="heading" style={styles.title}>
            {question.headerText}
          </AndroidText>
        </View>
        <AndroidText style={styles.note}>{question.headerDescription}</AndroidText>
      </View>
      <DialogQuestion>{question.contentText}</DialogQuestion>
      <DialogActions
        submitText={t("CONFIRM")}
        loading={loadingBulkClose}
        submitTestID={question.submitTestID}
        cancelTestID={question.cancelTestID}
        onConfirm={() => void confirm()}
        onCancel={dismiss}
      />
    </DialogCard>
  );
}

async function showResult(result: Result, successTitle: string) {
  dismiss();
  // On Centroid the message of each order brings a toast, which would take the dialog's place.
  if (companyService.isCentroid) await orderMessagesHavePassed();
  const failureTitle = isOutcomeUnknown(result) ? t("System General Error") : "";
  AlertManager().alert({
    title: result.success ? successTitle : failureTitle,
    message: result.message,
    shouldDelay: true,
  });
}

const QUIET_MS = 500;

const orderMessagesHavePassed = () =>
  new Promise<void>((resolve) => {
    const end = () => {
      unsubscribe();
      resolve();
    };
    let timer = setTimeout(end, QUIET_MS);
    const unsubscribe = orderChanged.subscribe(() => {
      clearTimeout(timer);
      timer = setTimeout(end, QUIET_MS);
    });
  });

const useStyles = createStyles(({ colors }) => ({
  header: { gap: convertSize(6) },
  titleLine: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: convertSize(6),
  },
  icon: { color: colors.error[0] },
  title: { ...textStyles.subtitle, flexShrink: 1, fontWeight: "500" },
  note: { ...textStyles.caption, color: colors.text[1], textAlign: "center" },
}));
