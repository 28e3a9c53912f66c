interface ScrollPosition {
  contentOffset: { y: number };
  contentSize: { height: number };
  layoutMeasurement: { height: number };
}

/** How near to the end counts as there, in heights of the list's frame. */
const NEAR = 0.5;

/**
 * Makes a handler of scroll events that calls back once each time the user scrolls down to the end.
 * A list's own `onEndReached` also comes untouched, after every answer that doesn't fill the screen.
 */
export function onScrollToEnd(callback: () => void) {
  let lastOffset = 0;
  let hasCalled = false;
  return ({ nativeEvent }: { nativeEvent: ScrollPosition }) => {
    const { contentOffset, contentSize, layoutMeasurement: frame } = nativeEvent;
    const offset = Math.max(0, contentOffset.y); // a pull takes it below zero
    const isNear = contentSize.height - offset - frame.height <= frame.height * NEAR;
    if (!isNear || offset < lastOffset) hasCalled = false;
    else if (offset > lastOffset && !hasCalled) {
      hasCalled = true;
      callback();
    }
    lastOffset = offset;
  };
}
