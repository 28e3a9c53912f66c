import { memo, useState } from "react";
import { Image, useWindowDimensions, View } from "react-native";

import { useCompanyWithKeys } from "../../../core/company/company";
import { convertSize } from "../../../core/device";
import { openInAppBrowser } from "../../../core/links";
import { CustomTouchableOpacity } from "../../../ui/buttons/CustomTouchableOpacity";
import { Carousel } from "../../../ui/layout/Carousel";
import { createStyles } from "../../../ui/styles";
import { useMarketingAfterPaint } from "../useMarketingAfterPaint";
import { useResolvedMobileTheme } from "../useResolvedMobileTheme";

const HEIGHT = convertSize(110);
const DOT_SIZE = convertSize(5);
const AUTOPLAY_INTERVAL_MS = 8000;

export const HomeScreenMarketingCarousel = memo(function HomeScreenMarketingCarousel(props: {
  isShown: boolean;
}) {
  const { company } = useCompanyWithKeys(["company"]);
  const styles = useStyles();
  const appearance = useResolvedMobileTheme();
  const width = useWindowDimensions().width * 0.95;
  const carouselAssets = useMarketingAfterPaint("carouselAssets");
  const [chosen, setChosen] = useState(0);

  const matching = carouselAssets.filter(({ themeColour }) => themeColour === appearance);
  const assets = matching.length > 0 ? matching : carouselAssets;
  const position = chosen < assets.length ? chosen : 0;

  return (
    <View style={[styles.block, { width }]}>
      <Carousel
        data={assets}
        itemWidth={width}
        height={HEIGHT}
        position={position}
        onChangePosition={setChosen}
        interval={props.isShown ? AUTOPLAY_INTERVAL_MS : undefined}
        renderItem={({ assetPath, url }, index) => (
          <CustomTouchableOpacity
            role="link"
            aria-label={`${company?.name ?? ""} ${index + 1}/${assets.length}`}
            activeOpacity={1}
            onPress={() => openInAppBrowser(url)}
          >
            <Image source={{ uri: assetPath }} style={styles.picture} />
          </CustomTouchableOpacity>
        )}
      />
      <View style={styles.dots}>
        {assets.map((_, index) => (
          <View key={index} style={[styles.dot, index === position && styles.activeDot]} />
        ))}
      </View>
    </View>
  );
});

const useStyles = createStyles(({ colors }) => ({
  block: { alignSelf: "center", marginTop: convertSize(4) },
  picture: { height: HEIGHT, borderRadius: convertSize(4), backgroundColor: colors.background[1] },
  dots: {
    maxWidth: "90%",
    height: DOT_SIZE + 1,
    marginTop: convertSize(6),
    alignSelf: "center",
    flexDirection: "row",
    alignItems: "center",
    gap: DOT_SIZE,
    overflow: "hidden",
  },
  dot: {
    width: DOT_SIZE,
    height: DOT_SIZE,
    borderRadius: DOT_SIZE,
    backgroundColor: colors.text[2],
  },
  activeDot: { width: DOT_SIZE + 1, height: DOT_SIZE + 1, backgroundColor: colors.tag.primary },
}));
