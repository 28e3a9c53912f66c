import { launchScreen } from "../platform/launchScreen";
import { showRoot } from "../platform/root";
import { Root } from "./Root";

launchScreen.hold();
showRoot(Root);
