import { useFocusEffect } from "@react-navigation/native";
import { useState } from "react";

import type { Result } from "../../core/api/result";
import { t } from "../../core/language/translation";
import type { PickedPhoto } from "../../platform/photoPicker";
import { AlertManager } from "../../ui/alert";
import { supportService, useSupportWithKeys } from "./support";

const emptyCommentOnBlur = () => () => supportService.setSupportInput("");

/**
 * The comment and the photo. For the screen itself and not for its fields, which a spinner replaces
 * while they are sent: a refusal must leave them as they were.
 */
export function useSupportDraft() {
  const [photo, setPhoto] = useState<PickedPhoto>();
  const { supportInput: comment, sendTicketLoading: isSending } = useSupportWithKeys([
    "supportInput",
    "sendTicketLoading",
  ]);
  useFocusEffect(emptyCommentOnBlur);

  /** Tells the user how the sending went. */
  const conclude = ({ success, message }: Result, successMessage: string) => {
    if (success) setPhoto(undefined);
    AlertManager().alert({
      title: success ? t("Success") : t("Error"),
      message: success
        ? successMessage
        : message || t("There seems to be a problem submitting the issue. Please try again."),
    });
  };

  /** With the keys that no render has shown yet: "SUBMIT" may follow the last one at once. */
  const latestComment = () => supportService.context.supportInput;

  return { comment, latestComment, photo, setPhoto, isSending, conclude };
}
