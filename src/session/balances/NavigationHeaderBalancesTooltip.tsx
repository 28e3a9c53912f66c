import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EActionClick } from "../../analytics/eventNames";
import { useCompanyIntegrationType } from "../../core/company/integration";
import { CustomTooltips } from "../../ui/modals/CustomTooltips";
import { ACCOUNT_BALANCE_TOOLTIPS_CENTROID, ACCOUNT_BALANCES_TOOLTIPS } from "./tooltips";

export function NavigationHeaderBalancesTooltip() {
  const { isCentroid } = useCompanyIntegrationType();
  const tooltips = isCentroid ? ACCOUNT_BALANCE_TOOLTIPS_CENTROID : ACCOUNT_BALANCES_TOOLTIPS;
  return (
    <CustomTooltips
      tooltips={tooltips()}
      onToggleOn={() =>
        mixpanelAnalysisService.page.actionClick({
          action: EActionClick.ACCOUNT_BALANCE_TOOLTIP_CLICKED,
        })
      }
    />
  );
}
