import { useEventListener } from "expo";
import { useVideoPlayer, VideoView } from "expo-video";
import { useEffect } from "react";

import { appState } from "../appState";
import type { VideoProps } from "./types";

export type * from "./types";

export function Video({ address, isPlaying, onLoad, onEnd, style }: VideoProps) {
  const player = useVideoPlayer(address);
  useEventListener(player, "sourceLoad", onLoad);
  useEventListener(player, "playToEnd", onEnd);

  // No clean-up: the player is released with the view, and takes no calls after that.
  useEffect(() => {
    if (isPlaying) {
      player.replay();
      player.play();
    } else player.pause();
  }, [player, isPlaying]);
  // In the background the library pauses it, and leaves it so.
  useEffect(
    () => (isPlaying ? appState.subscribeToReturn(() => player.play()) : undefined),
    [player, isPlaying],
  );

  return (
    <VideoView
      player={player}
      nativeControls={false}
      contentFit="cover"
      // Android's default surface is neither moved nor clipped with the views around it.
      surfaceType="textureView"
      style={style}
    />
  );
}
