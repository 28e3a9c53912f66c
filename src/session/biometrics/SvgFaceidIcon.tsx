import { convertSize } from "../../core/device";
import { Path, Svg } from "../../platform/svg";

export function SvgFaceidIcon({ color }: { color: string }) {
  const size = convertSize(26);
  return (
    <Svg width={size} height={size} viewBox="0 0 26 26" fill="none">
      <Path
        d="M2 8V5a3 3 0 0 1 3-3h3M18 2h3a3 3 0 0 1 3 3v3M24 18v3a3 3 0 0 1-3 3h-3M8 24H5a3 3 0 0 1-3-3v-3M8.5 9v2.5M17.5 9v2.5M13 9v5.5h-1.5M8.5 17.5a6 6 0 0 0 9 0"
        stroke={color}
        strokeWidth={1.6}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}
