import type { Result } from "../../core/api/result";
import { t } from "../../core/language/translation";
import { AlertManager } from "../../ui/alert";

/** Tells how a save has ended, once the window in which it began has closed. */
export const showSaveResult = ({ success, message }: Result<unknown>) =>
  AlertManager().alert({
    title: success ? t("Success") : "",
    message,
    shouldDelay: true,
  });
