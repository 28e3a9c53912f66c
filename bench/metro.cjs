const { getDefaultConfig } = require("expo/metro-config");
const { join } = require("node:path");

/** For the bench's pages: projects of their own, made of the app's sources and packages. */
module.exports = (folder) => {
  const config = getDefaultConfig(folder);
  const root = join(__dirname, "..");
  config.watchFolders = [root];
  return config;
};
