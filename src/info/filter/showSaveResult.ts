import type { Result } from "../../core/api/result";
import { t } from "../../core/language/translation";
import { AlertManager } from "../../ui/alert";

/** Shows the result of a save. On iOS, waits until the window with the save button has closed. */
export const showSaveResult = ({ success, message }: Result<unknown>) =>
  AlertManager().alert({
    title: success ? t("Success") : "",
    message,
    shouldDelay: true,
  });
