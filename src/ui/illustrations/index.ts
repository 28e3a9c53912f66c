export { SvgIcForceUpdateDark, SvgIcForceUpdateLight } from "./ForceUpdate";
export { SvgIcMaintenanceDark, SvgIcMaintenanceLight } from "./Maintenance";
export { SvgIcUpdatingDark, SvgIcUpdatingLight } from "./Updating";
