import type { ChartEventMessage, EEventMessageType } from "../../model/chartMessages";
import type { WebViewHandle } from "../../platform/webView";

/** The way to the chart page. Messages wait here, in their order, until a page is ready for them. */
export class ChartBridge {
  webView?: WebViewHandle;
  private cachedEventMessage: ChartEventMessage[] = [];
  private readonly isReady: () => boolean;

  constructor(isReady: () => boolean) {
    this.isReady = isReady;
  }

  /** A forced message doesn't wait, and is lost when there's no page. */
  readonly post = (message: ChartEventMessage, force = false) => {
    if (force || this.isReady()) this.webView?.post(message);
    else this.cachedEventMessage.push(message);
  };

  dispatchCachedMessages() {
    const waiting = this.cachedEventMessage;
    this.cachedEventMessage = [];
    for (const message of waiting) this.post(message);
  }

  holds(type: EEventMessageType) {
    return this.cachedEventMessage.some((message) => message.type === type);
  }

  discard(types: readonly EEventMessageType[]) {
    this.cachedEventMessage = this.cachedEventMessage.filter(({ type }) => !types.includes(type));
  }

  discardAll() {
    this.cachedEventMessage = [];
  }
}
