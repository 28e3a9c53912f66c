module.exports = require("../metro.cjs")(__dirname);
