import { compareCodeUnits } from './compare.ts';
import { isFields } from './fields.ts';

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

/** What was stored before there were stamps has none, and is older than any. */
export function stampOf(edit: unknown): string {
  return isFields(edit) && typeof edit['updated_at'] === 'string' ? edit['updated_at'] : '';
}

/** At the same moment the greater text wins: any rule does that all devices follow. */
export function laterEdit<Edit extends object>(
  a: Edit | undefined,
  b: Edit | undefined,
): Edit | undefined {
  if (!a || !b) return a ?? b;
  const order =
    compareCodeUnits(stampOf(a), stampOf(b)) ||
    compareCodeUnits(JSON.stringify(a), JSON.stringify(b));
  return order < 0 ? b : a;
}
