import { useEffect } from "react";
import { ScrollView, View } from "react-native";

import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { AccountScreenBase } from "../../ui/layout/AccountScreenBase";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import { devicesService, mapLinkedDeviceToSessions, useDevices } from "./devices";
import { LinkedDeviceSessionSelector } from "./LinkedDeviceSessionSelector";
import { TerminateAllSessionsButton } from "./TerminateAllSessionsButton";

/** Lists the user's sessions on all devices, and lets the user end all but the current one. */
export function AccountLinkedDevicesScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { linkedDevices, loading } = useDevices();
  const { currentSessions, activeSessions } = mapLinkedDeviceToSessions(linkedDevices);
  useEffect(() => void devicesService.fetchAllDevices(), []);

  return (
    <AccountScreenBase title={t("Linked Devices")} loading={loading}>
      <ScrollView contentContainerStyle={styles.content}>
        <AndroidText role="heading" style={styles.heading}>
          {t("Current Sessions")}
        </AndroidText>
        <View style={styles.block}>
          {currentSessions.map((device) => (
            <LinkedDeviceSessionSelector key={device.loginTime} device={device} canDelete={false} />
          ))}
          <TerminateAllSessionsButton />
        </View>
        <AndroidText role="heading" style={styles.heading}>
          {t("Active Sessions")}
        </AndroidText>
        <View style={styles.block}>
          {activeSessions.length === 0 && (
            <AndroidText style={styles.empty}>{t("No active sessions available")}</AndroidText>
          )}
          {activeSessions.map((device) => (
            <LinkedDeviceSessionSelector key={device.loginTime} device={device} />
          ))}
        </View>
      </ScrollView>
    </AccountScreenBase>
  );
}

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  content: {
    paddingStart: mobile.basePaddingStart,
    paddingEnd: mobile.basePaddingEnd,
    paddingBottom: convertSize(24),
  },
  heading: {
    paddingTop: convertSize(20),
    paddingBottom: convertSize(8),
    ...textStyles.subtitle,
    fontWeight: "500",
  },
  block: { overflow: "hidden", borderRadius: 4, backgroundColor: colors.background[1] },
  empty: {
    padding: convertSize(16),
    ...textStyles.bodySmall,
    textAlign: "center",
    color: colors.text[2],
  },
}));
