import type { SetPageTitle } from "./types";

export const setPageTitle: SetPageTitle = (name) => {
  const [figure = ""] = /^\(\d+\) /.exec(document.title) ?? [];
  document.title = figure + name;
};
