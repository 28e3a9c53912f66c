import type { SvgParts } from "./types";

export type * from "./types";

/** A browser draws SVG by itself. */
export const { Svg, Circle, Path, Rect, Defs, LinearGradient, RadialGradient, Stop }: SvgParts = {
  Svg: (props) => <svg {...props} style={{ flexShrink: 0 }} />,
  Circle: (props) => <circle {...props} />,
  Path: (props) => <path {...props} />,
  Rect: (props) => <rect {...props} />,
  Defs: (props) => <defs {...props} />,
  LinearGradient: (props) => <linearGradient {...props} />,
  RadialGradient: (props) => <radialGradient {...props} />,
  Stop: (props) => <stop {...props} />,
};
