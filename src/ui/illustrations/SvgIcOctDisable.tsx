import { convertSize } from "../../core/device";
import { Path, Rect, Svg, type SvgProps } from "../../platform/svg";

const GREY = "#858F96";
const SIDE = convertSize(20);

/** The grey icon for one-click trading: a sell and a buy button below the volume. */
export function SvgIcOctDisable(props: Partial<SvgProps>) {
  return (
    <Svg width={SIDE} height={SIDE} viewBox="0 0 20 20" fill="none" {...props}>
      <Rect x={1.5} y={3.5} width={17} height={13} rx={2.5} stroke={GREY} strokeWidth={1.5} />
      <Path d="M10 9v7.5" stroke={GREY} strokeWidth={1.5} />
      <Rect x={6} y={6} width={8} height={3.5} rx={1} fill={GREY} />
    </Svg>
  );
}
