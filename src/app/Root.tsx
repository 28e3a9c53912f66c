import { StyleSheet } from "react-native";
import { SafeAreaProvider } from "react-native-safe-area-context";

import { monitoringConfiguration } from "../analytics/monitoringConfiguration";
import { dragging } from "../platform/dragging";
import { keyboard } from "../platform/keyboard";
import { DirectedLayout } from "../platform/layoutDirection";
import { MonitoringProvider } from "../platform/monitoring";
import { useInitMobileAlert } from "../ui/alert";
import { useAttribution } from "./attribution/useAttribution";
import { GalleryGate } from "./GalleryGate";
import { Screens } from "./Screens";
import { useStartUp } from "./startUp";

export function Root() {
  useInitMobileAlert();
  useStartUp();
  useAttribution();
  return (
    <dragging.DragRoot style={styles.whole}>
      <SafeAreaProvider>
        <MonitoringProvider configuration={monitoringConfiguration}>
          <keyboard.Provider>
            <DirectedLayout>
              <GalleryGate>
                <Screens />
              </GalleryGate>
            </DirectedLayout>
          </keyboard.Provider>
        </MonitoringProvider>
      </SafeAreaProvider>
    </dragging.DragRoot>
  );
}

const styles = StyleSheet.create({ whole: { flex: 1 } });
