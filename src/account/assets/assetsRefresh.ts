import { companyService } from "../../core/company/company";
import { symbolsService } from "../../market/symbols";
import { orderService } from "../../orders/orders";
import { authService } from "../../session/auth";
import { AlertManager } from "../../ui/alert";
import { refreshAllRequested } from "../events";
import { statisticsService } from "../statistics";

/** The figures shown so far stay when it fails, so the user is told. */
export const refreshStatisticsBlock = () =>
  void statisticsService.refreshStatistics({
    onError: (message) =>
      AlertManager().alert({
        kind: "failedRead",
        type: "error",
        message,
        absoluteAlert: true,
        refresh: true,
      }),
  });

/** Everything but the charts, side by side. What fails stays as it was. */
export function refreshAll() {
  if (companyService.context.loading || statisticsService.context.loading) return;
  void companyService.init();
  void statisticsService.init();
  authService.refetch().catch(() => {});
  void symbolsService.initMarket();
  void orderService.getTopListing();
  refreshAllRequested.announce();
}
