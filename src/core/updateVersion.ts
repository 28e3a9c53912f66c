import { overTheAir } from "../platform/overTheAir";

/** What users are shown of the running over-the-air update; "" without one. It changes only at a restart. */
export const useOTAUpdateVersion = () => overTheAir.updateId.slice(0, 4);
