import { useCompanyIntegrationType } from "../../core/company/integration";
import { useTranslation } from "../../core/language/translation";
import { goBack } from "../../core/navigation";
import { useAuthWithKeys } from "../../session/auth";
import { Loader } from "../../ui/loading/Loader";
import { notificationsService, useNotificationsWithKeys } from "../notifications";
import { centroidDetailContent, metatraderDetailContent } from "./detailContent";
import {
  NotificationOrderDetail,
  NotificationOrderDetailEmptyContent,
} from "./NotificationOrderDetail";
import { useNotifiedOrder } from "./useNotifiedOrder";

export function NotificationOrderDetailScreen() {
  return useCompanyIntegrationType().isCentroid ? (
    <CentroidNotificationOrderDetailScreen />
  ) : (
    <MetatraderNotificationOrderDetailScreen />
  );
}

function leaveCentroidDetail() {
  notificationsService.resetCentroidOrderNotification();
  goBack();
}

function CentroidNotificationOrderDetailScreen() {
  useTranslation();
  const { centroidOrderNotification } = useNotificationsWithKeys(["centroidOrderNotification"]);
  const { metadata, notificationTemplate } = centroidOrderNotification ?? {};
  if (!metadata || !notificationTemplate) return <NotificationOrderDetailEmptyContent />;
  return (
    <NotificationOrderDetail
      content={centroidDetailContent(metadata, notificationTemplate)}
      onBack={leaveCentroidDetail}
    />
  );
}

function MetatraderNotificationOrderDetailScreen() {
  useTranslation();
  const { isMT5 } = useCompanyIntegrationType();
  const { selectedTradingAccount } = useAuthWithKeys(["selectedTradingAccount"]);
  const baseCurrency = selectedTradingAccount?.baseCurrency;
  const { loading, order } = useNotifiedOrder();
  if (loading) return <Loader size={26} colorIndex={2} />;
  if (!order) return <NotificationOrderDetailEmptyContent />;
  return (
    <NotificationOrderDetail content={metatraderDetailContent(order, { isMT5, baseCurrency })} />
  );
}
