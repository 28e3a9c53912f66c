import { createEvent } from "../core/state/event";

/** What has become of an order on Centroid, where no message has told of it. */
export const orderStateRead = createEvent<{ CNOS: string }>();
