import { createElement, useEffect, useRef } from "react";
import { View } from "react-native";

import type { VideoProps } from "./types";

export type * from "./types";

/** Before the first touch a browser lets a video start only without its sound. */
async function play(video: HTMLVideoElement) {
  video.currentTime = 0;
  video.muted = false;
  try {
    await video.play();
  } catch (error) {
    if (!(error instanceof DOMException) || error.name !== "NotAllowedError") throw error;
    video.muted = true;
    await video.play();
  }
}

export function Video({ address, isPlaying, onLoad, onEnd, style }: VideoProps) {
  const element = useRef<HTMLVideoElement>(null);

  useEffect(() => {
    const video = element.current;
    if (!video || !isPlaying) return undefined;
    play(video).catch(() => {}); // paused meanwhile, or a file that never loads
    return () => video.pause();
  }, [isPlaying]);

  return (
    <View style={style}>
      {createElement("video", {
        ref: element,
        src: address,
        playsInline: true,
        preload: "auto",
        style: { width: "100%", height: "100%", objectFit: "cover" },
        onLoadedData: onLoad,
        onEnded: onEnd,
      })}
    </View>
  );
}
