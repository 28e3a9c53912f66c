import SockJS from "sockjs-client";
import type { OpenMessageTransport } from "./types";

export type * from "./types";

/** One file for phones and browsers: the kit finds out by itself what it may use. */
export const openMessageTransport: OpenMessageTransport = (url) => new SockJS(url);
