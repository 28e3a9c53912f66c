import {
  EMobileAuthRoutes,
  EMobileBottomTabRoutes,
  EMobileMainRoutes,
  getCurrentRoute,
} from "../../core/navigation";

/** Beyond these screens the user may be in the middle of an order or a form, which nothing may cover. */
const FIRST_SCREENS: readonly (string | undefined)[] = [
  undefined,
  EMobileAuthRoutes.LOGIN,
  EMobileMainRoutes.INDEX,
  EMobileBottomTabRoutes.INDEX,
];

export const isOnFirstScreen = () => FIRST_SCREENS.includes(getCurrentRoute());
