/**
 * The stamp of a change: now, or just after the stamp it replaces. The later stamp wins a merge, so
 * a record that once met a clock running ahead could otherwise never be corrected.
 */
export function nextStamp(now: string, replaced?: string | null): string {
  const replacedMs = replaced ? Date.parse(replaced) : Number.NaN;
  return replacedMs >= Date.parse(now) ? new Date(replacedMs + 1).toISOString() : now;
}
