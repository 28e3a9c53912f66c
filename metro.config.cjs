const { getConfig } = require("expo/config");
const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);

// A broker's settings are written into the bundle: without this, the bundler's cache would give one
// broker's build the settings of another.
config.cacheVersion = JSON.stringify(getConfig(__dirname).exp);

/** What libraries import and the app never uses. */
const leftOut = [
  // zod's messages in some sixty languages are half of its size, and come with `zod/mini` too. Our
  // forms have messages of their own.
  { library: /node_modules[\\/]zod[\\/]/, names: ["../locales/index.js"] },
  // FlashList needs `Animated`, whose own two lists would come before a browser's first price.
  {
    library: /node_modules[\\/]react-native-web[\\/]/,
    names: ["./components/AnimatedFlatList", "./components/AnimatedSectionList"],
  },
  // Nor does it animate anything, and a browser's own movements are CSS (`platform/motion`).
  // The reminders' slider subtracts, divides and multiplies, so those stay.
  {
    library: /node_modules[\\/]react-native-web[\\/].*Animated(Implementation)?\.js$/,
    names: [
      "./AnimatedMock",
      "./animations/DecayAnimation",
      "./animations/SpringAnimation",
      "./animations/TimingAnimation",
      "./components/AnimatedImage",
      "./components/AnimatedText",
      "./nodes/AnimatedAddition",
      "./nodes/AnimatedColor",
      "./nodes/AnimatedDiffClamp",
      "./nodes/AnimatedModulo",
      "./nodes/AnimatedTracking",
      "./nodes/AnimatedValueXY",
    ],
  },
  // Screens have no addresses. Whoever gives the navigation a `linking` takes this entry out.
  {
    library: /node_modules[\\/]@react-navigation[\\/]core[\\/]/,
    names: [
      "./getStateFromPath.js",
      "./getPathFromState.js",
      "./getActionFromState.js",
      "./validatePathConfig.js",
    ],
    only: "web",
  },
];

config.resolver.resolveRequest = (context, name, platform) =>
  leftOut.some(
    ({ library, names, only }) =>
      (!only || only === platform) &&
      names.includes(name) &&
      library.test(context.originModulePath),
  )
    ? { type: "empty" }
    : context.resolveRequest(context, name, platform);

module.exports = config;
