import { Circle, Path, type SvgProps } from "react-native-svg";

import { StatusDevice } from "./StatusDevice";

const RED = "#F6475D";

/** The only way on is up: a newer version. */
const marks = (
  <>
    <Circle cx={132} cy={114} r={34} fill={RED} fillOpacity={0.12} />
    <Circle cx={132} cy={114} r={26} fill={RED} />
    <Path
      d="M132 126V103M122 112.5L132 102.5L142 112.5"
      stroke="#FFFFFF"
      strokeWidth={4.5}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </>
);

export const SvgIcForceUpdateDark = (props: SvgProps) => (
  <StatusDevice disc="#292B39" {...props}>
    {marks}
  </StatusDevice>
);

export const SvgIcForceUpdateLight = (props: SvgProps) => (
  <StatusDevice disc="white" {...props}>
    {marks}
  </StatusDevice>
);
