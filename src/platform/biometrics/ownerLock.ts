import { Platform } from "react-native";
import { ACCESS_CONTROL, ACCESSIBLE, STORAGE_TYPE } from "react-native-keychain";

/** Android 11 is the first whose prompt can offer the passcode beside a finger or face. */
const offersPasscode = Platform.OS !== "android" || Platform.Version >= 30;

/** For a keychain entry that only the phone's owner can read. */
export const ownerLock = {
  accessControl: offersPasscode
    ? ACCESS_CONTROL.BIOMETRY_ANY_OR_DEVICE_PASSCODE
    : ACCESS_CONTROL.BIOMETRY_ANY,
  accessible: ACCESSIBLE.WHEN_UNLOCKED_THIS_DEVICE_ONLY,
  storage: STORAGE_TYPE.RSA, // Android: the other locked kind would prompt for the writing, too
};
