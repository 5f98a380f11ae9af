/** What a step may take on a busy machine. Each goes on as soon as it can. */
export const SLOWEST_STEP_MS = 60_000;
