import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";

import { t } from "../../core/language/translation";
import { Button } from "../buttons/Button";
import { Carousel } from "../layout/Carousel";
import { EmptyDescription } from "../lists/EmptyDescription";
import { PullToRefresh } from "../lists/PullToRefresh";
import { SymbolsRowSwipeableSelector } from "../lists/SymbolsRowSwipeableSelector";
import { SnapSheet } from "../sheets/SnapSheet";
import { AndroidText } from "../text/AndroidText";
import { Section } from "./Section";

const SYMBOLS = ["EURUSD", "GBPUSD", "USDJPY", "XAUUSD", "BTCUSD", "US500", "DE40"];

export function Lists() {
  const [symbols, setSymbols] = useState(SYMBOLS);
  const [refreshing, setRefreshing] = useState(false);
  const [isRaised, setIsRaised] = useState(false);
  const [position, setPosition] = useState(0);
  const refresh = () => {
    setRefreshing(true);
    setTimeout(() => {
      setSymbols(SYMBOLS);
      setRefreshing(false);
    }, 1000);
  };
  return (
    <Section name="Lists">
      <View style={styles.frame}>
        <FlatList
          data={symbols}
          keyExtractor={(symbol) => symbol}
          refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={refresh} />}
          ListEmptyComponent={<EmptyDescription />}
          renderItem={({ item }) => (
            <SymbolsRowSwipeableSelector
              onRemove={() => setSymbols(symbols.filter((symbol) => symbol !== item))}
            >
              <View style={styles.row}>
                <AndroidText>{item}</AndroidText>
              </View>
            </SymbolsRowSwipeableSelector>
          )}
        />
      </View>
      <Carousel
        data={SYMBOLS.slice(0, 3)}
        itemWidth={240}
        height={80}
        interval={4000}
        position={position}
        onChangePosition={setPosition}
        renderItem={(symbol) => <Button>{symbol}</Button>}
      />
      <View style={styles.frame}>
        <SnapSheet snapPoints={[60, 160]} snapIndex={isRaised ? 1 : 0}>
          <Button variant="light" onPress={() => setIsRaised(!isRaised)}>
            {t("Order Details")}
          </Button>
        </SnapSheet>
      </View>
    </Section>
  );
}

const styles = StyleSheet.create({
  frame: { height: 200 },
  row: { height: 56, justifyContent: "center" },
});
