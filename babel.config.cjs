/** Jest runs no modules, so what the app fetches when it's needed is required there. */
const importAsRequire = ({ template }) => ({
  visitor: {
    CallExpression(path) {
      if (path.node.callee.type !== "Import") return;
      path.replaceWith(
        template.expression.ast`Promise.resolve().then(() => require(${path.node.arguments[0]}))`,
      );
    },
  },
});

module.exports = (api) => ({
  plugins: api.env("test") ? [importAsRequire] : [],
  presets: ["babel-preset-expo"],
});
