import { registerRootComponent } from "expo";
import type { ComponentType } from "react";

import { WhenSeen } from "./WhenSeen";

/** Hands the app's outermost component to the platform, which shows it. To be called once. */
export const showRoot = (Root: ComponentType) =>
  registerRootComponent(() => <WhenSeen Root={Root} />);
