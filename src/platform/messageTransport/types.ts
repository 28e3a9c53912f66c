import type { IStompSocket } from "@stomp/stompjs";

/** Opens a connection for messages; it behaves like a WebSocket, also where only plain requests get through. */
export type OpenMessageTransport = (url: string) => IStompSocket;
