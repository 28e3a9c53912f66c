import { Circle, Rect } from "../../platform/svg";
import { StatusDevice, type StatusPictureProps } from "./StatusDevice";

const RED = "#F6475D";
const TEETH = [0, 45, 90, 135, 180, 225, 270, 315];

/** A cogwheel. */
const marks = (
  <>
    <Circle cx={134} cy={114} r={36} fill={RED} fillOpacity={0.12} />
    {TEETH.map((angle) => (
      <Rect
        key={angle}
        x={129}
        y={87}
        width={10}
        height={12}
        rx={2.5}
        fill={RED}
        transform={`rotate(${angle} 134 114)`}
      />
    ))}
    <Circle cx={134} cy={114} r={20} fill={RED} />
    <Circle cx={134} cy={114} r={8.5} fill="#FFFFFF" />
  </>
);

export const SvgIcMaintenanceDark = (props: StatusPictureProps) => (
  <StatusDevice disc="#292B39" {...props}>
    {marks}
  </StatusDevice>
);

export const SvgIcMaintenanceLight = (props: StatusPictureProps) => (
  <StatusDevice disc="white" {...props}>
    {marks}
  </StatusDevice>
);
