/** Names the page, behind the badge's figure. */
export type SetPageTitle = (name: string) => void;
