/** The stamps of every club record: when it last changed, and on which device. */
export interface Stamps {
  updated_at: string;
  updated_by_device: string;
}

/**
 * The stamp of a change: now, or just after the stamp it replaces. The later stamp wins a merge, so
 * a record that once met a clock running ahead could otherwise never be corrected.
 */
export function nextStamp(now: string, replaced?: string | null): string {
  const replacedMs = replaced ? Date.parse(replaced) : Number.NaN;
  return replacedMs >= Date.parse(now) ? new Date(replacedMs + 1).toISOString() : now;
}
