import { loadMessageTransport } from "../platform/messageTransport";
import { onDemand } from "../ui/loading/onDemand";

export const MainNavigation = onDemand(async () => {
  // The main screens come when the live connection is open: its code is fetched beside theirs.
  loadMessageTransport().catch(() => {}); // the connection tells of it when it tries
  return (await import("./main/MainNavigation")).MainNavigation;
});
