/** What the screens of all stacks have in common. */
export const stackOptions = {
  headerShown: false,
  // From iOS 26 on a swipe anywhere would go back, also one that drags a chart to its older bars.
  fullScreenGestureEnabled: false,
} as const;
