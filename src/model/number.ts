import { BigNumber } from "bignumber.js";

/*
 * How every figure of the app is written, whatever the device's language: "," between thousands,
 * "." before decimals, ties rounded away from zero.
 */
BigNumber.config({
  ROUNDING_MODE: BigNumber.ROUND_HALF_UP,
  DECIMAL_PLACES: 20,
  FORMAT: {
    prefix: "",
    decimalSeparator: ".",
    groupSeparator: ",",
    groupSize: 3,
    secondaryGroupSize: 0,
    fractionGroupSeparator: " ",
    fractionGroupSize: 0,
    suffix: "",
  },
});

export { BigNumber };
