/** What to say of a failure, after the screen's own words ("Could not save: …"). */
export function messageOf(error: unknown): string {
  return error instanceof Error ? error.message : String(error);
}
