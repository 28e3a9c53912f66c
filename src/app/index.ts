import { launchScreen } from "../platform/launchScreen";
import { push } from "../platform/push";
import { showRoot } from "../platform/root";
import { Root } from "./Root";

launchScreen.hold();
push.handleInBackground(async (message) => (await import("./push/received")).receivePush(message));
showRoot(Root);
