import { Circle, Path, Rect, type SvgProps } from "react-native-svg";

import { StatusDevice } from "./StatusDevice";

const GREEN = "#009F42";

/** The newest packages come in, and the bar below fills. */
const marks = (
  <>
    <Circle cx={132} cy={110} r={34} fill={GREEN} fillOpacity={0.12} />
    <Path
      d="M132 94V120M121 110L132 121L143 110M118 129H146"
      stroke={GREEN}
      strokeWidth={5}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
    <Rect x={102} y={153} width={60} height={6} rx={3} fill="#D3D8DB" />
    <Rect x={102} y={153} width={38} height={6} rx={3} fill={GREEN} />
  </>
);

export const SvgIcUpdatingDark = (props: SvgProps) => (
  <StatusDevice disc="#292B39" face="#F3F6F9" {...props}>
    {marks}
  </StatusDevice>
);

export const SvgIcUpdatingLight = (props: SvgProps) => (
  <StatusDevice disc="white" face="#F1F1F1" {...props}>
    {marks}
  </StatusDevice>
);
