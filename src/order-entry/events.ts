import { createEvent } from "../core/state/event";

/** What has become of a new order on Centroid, where no message has told of it. */
export const orderStateRead = createEvent<{ CNOS: string }>();
