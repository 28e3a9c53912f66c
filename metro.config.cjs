const { getConfig } = require("expo/config");
const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);

// A broker's settings are written into the bundle: without this, the bundler's cache would give one
// broker's build the settings of another.
config.cacheVersion = JSON.stringify(getConfig(__dirname).exp);

// zod's messages in some sixty languages are half of its size, and come with `zod/mini` too. Our forms
// have messages of their own.
config.resolver.resolveRequest = (context, name, platform) =>
  name === "../locales/index.js" && /node_modules[\\/]zod[\\/]/.test(context.originModulePath)
    ? { type: "empty" }
    : context.resolveRequest(context, name, platform);

module.exports = config;
