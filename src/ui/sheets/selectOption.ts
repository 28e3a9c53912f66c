/** One choice of an action sheet or a row of tabs. Lists may carry further fields of their own. */
export interface SelectOption<Value extends string | number = string | number> {
  /** Tabs also take a function, called at each render, so that it follows the language. */
  label: string | (() => string);
  /** Compared strictly, and unique within a list: 1 and "1" are two values. */
  value: Value;
  testID?: string;
  /** Read by tabs only. */
  hidden?: boolean;
}

export const labelOf = ({ label }: Pick<SelectOption, "label">) =>
  typeof label === "function" ? label() : label;
