const { getConfig } = require("expo/config");
const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);

// A broker's settings are written into the bundle: without this, the bundler's cache would give one
// broker's build the settings of another.
config.cacheVersion = JSON.stringify(getConfig(__dirname).exp);

module.exports = config;
