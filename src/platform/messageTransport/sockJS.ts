import SockJS from "sockjs-client";
import type { OpenMessageTransport } from "./types";

/** Finds out by itself what it may use: one file for phones and browsers. */
export const openSockJS: OpenMessageTransport = (url) => new SockJS(url);
