import type { Config } from "jest";
import preset from "jest-expo/web/jest-preset.js";

/**
 * "app": services and widgets as the browser build runs them (react-native-web, `.web` files), in a
 * page whose address is that of the test file's own broker. Widgets are rendered with
 * @testing-library/react. "node": the broker and the scripts, as Node runs them.
 */
const { passWithNoTests: _, watchPlugins: __, ...webPreset } = preset;

const untranspiled =
  "(jest-)?react-native|@react-native|expo|@expo|@react-navigation|@shopify/flash-list|standard-navigation|bignumber|htmlparser2|entities|domhandler|domutils|domelementtype|dom-serializer|react-native-svg";

const config: Config = {
  cacheDirectory: ".cache/jest",
  projects: [
    {
      ...webPreset,
      displayName: "app",
      roots: ["<rootDir>/src"],
      testMatch: ["**/*.test.{ts,tsx}"],
      testEnvironment: "<rootDir>/scripts/jest/brokerPage.ts",
      transformIgnorePatterns: [`/node_modules/(?!(${untranspiled}))`],
      moduleNameMapper: {
        ...preset.moduleNameMapper,
        "^@react-native/assets-registry/registry$":
          "react-native-web/dist/cjs/modules/AssetRegistry",
      },
      restoreMocks: true,
    },
    {
      displayName: "node",
      roots: ["<rootDir>/broker", "<rootDir>/scripts", "<rootDir>/tenants"],
      testMatch: ["**/*.test.ts"],
      testEnvironment: "node",
      transform: {
        "\\.[jt]sx?$": ["babel-jest", { presets: ["babel-preset-expo"], babelrc: false }],
      },
      transformIgnorePatterns: [`/node_modules/(?!(${untranspiled}))`],
      restoreMocks: true,
    },
  ],
};

export default config;
