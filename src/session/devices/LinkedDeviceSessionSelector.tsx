import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { useTheme } from "../../core/theme/theme";
import { ELoginSource } from "../../model/session";
import { AlertManager } from "../../ui/alert";
import { CustomTouchableOpacity } from "../../ui/buttons/CustomTouchableOpacity";
import { IoniconsIcon, MaterialIconsIcon } from "../../ui/Icon";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import {
  devicesService,
  formatActiveDate,
  type LinkedDevice,
  mapLoginSourceToPlatformName,
  useDevices,
} from "./devices";
import { SessionRow } from "./SessionRow";

interface LinkedDeviceSessionSelectorProps {
  device: LinkedDevice;
  canDelete?: boolean;
}

export function LinkedDeviceSessionSelector({
  device,
  canDelete = true,
}: LinkedDeviceSessionSelectorProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { theme } = useTheme();
  const { terminating } = useDevices();
  const { active, browserType, ipAddress, lastActivity, loginSource, loginTime } = device;
  const program = [mapLoginSourceToPlatformName(loginSource), browserType].filter(Boolean);

  const endSession = async () => {
    const { message } = await devicesService.logoutSpecificSession(loginTime);
    AlertManager().alert({ message });
  };

  return (
    <SessionRow
      icon={<PlatformIcon loginSource={loginSource} />}
      iconStyle={{ backgroundColor: theme.colors.primary }}
      suffix={
        canDelete && (
          <CustomTouchableOpacity
            ignoresSwipe
            aria-label={[t("Close"), ipAddress].filter(Boolean).join(" ")}
            disabled={terminating}
            aria-disabled={terminating}
            style={styles.close}
            onPress={endSession}
          >
            <MaterialIconsIcon name="close" color={theme.colors.text[1]} />
          </CustomTouchableOpacity>
        )
      }
    >
      {ipAddress && <AndroidText style={styles.title}>{ipAddress}</AndroidText>}
      {program.length > 0 && <AndroidText style={styles.title}>{program.join(" | ")}</AndroidText>}
      <AndroidText style={[styles.status, active && styles.online]}>
        {formatActiveDate(lastActivity, active)}
      </AndroidText>
    </SessionRow>
  );
}

const WHITE = "rgb(255, 255, 255)";

function PlatformIcon({ loginSource }: Pick<LinkedDevice, "loginSource">) {
  switch (loginSource) {
    case ELoginSource.MOBILE_WEB:
      return <MaterialIconsIcon name="phone-iphone" color={WHITE} />;
    case ELoginSource.IOS_APP:
      return <IoniconsIcon name="logo-apple" color={WHITE} />;
    case ELoginSource.ANDROID_APP:
      return <IoniconsIcon name="logo-android" color={WHITE} />;
    default:
      return <IoniconsIcon name="desktop-outline" color={WHITE} />;
  }
}

const useStyles = createStyles(({ colors }) => ({
  close: {
    width: convertSize(44),
    height: convertSize(44),
    alignItems: "center",
    justifyContent: "center",
    marginEnd: convertSize(-10),
  },
  title: { ...textStyles.body, fontWeight: "500" },
  status: { ...textStyles.caption, color: colors.text[1] },
  online: { color: colors.primary },
}));
