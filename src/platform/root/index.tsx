import { registerRootComponent } from "expo";
import type { ComponentType } from "react";

import { MountInForeground } from "./MountInForeground";

/** Hands the app's outermost component to the platform, which shows it. To be called once. */
export const showRoot = (Root: ComponentType) =>
  registerRootComponent(() => <MountInForeground Root={Root} />);
