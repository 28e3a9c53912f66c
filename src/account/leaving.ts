import { authService } from "../session/auth";

interface Destination {
  /** The login screen opens on the broker's demo login. */
  loginAsDemo?: boolean;
  /** The login screen opens on the first login that the broker offers. */
  loginAsLive?: boolean;
  /** The login screen goes on to the sign-up form. */
  navigateToSignUpForm?: boolean;
}

/** The user signs out. What this session has left on the device goes with it. */
export function leave(destination: Destination = {}) {
  authService.resetPrefilledValues();
  return authService.logout({ ...destination, refetchCompanyProfile: true });
}
