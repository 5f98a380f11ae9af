/** What a child is called in a tip for its parents; empty for a blank name. */
export function firstNameOf(displayName: string): string {
  return displayName.trim().split(/\s+/)[0]!;
}
