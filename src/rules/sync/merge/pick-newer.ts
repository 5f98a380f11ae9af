import { compareCodeUnits } from '../../../base/compare.ts';
import type { Stamps } from '../../../base/stamps.ts';
import { canonicalJson } from './canonical-json.ts';

/** Above 0 when the first version is the one to keep. */
export type VersionOrder<T> = (a: T, b: T) => number;

/** The version to keep. Every step is the same from both sides, so all devices keep the same one. */
export function pickNewer<T extends Stamps>(local: T, incoming: T, tieRule?: VersionOrder<T>): T {
  const order =
    compareStamps(incoming, local) || tieRule?.(incoming, local) || compareTexts(incoming, local);
  return order > 0 ? incoming : local;
}

/** A time that can't be read decides nothing. */
export function compareStamps(a: Stamps, b: Stamps): number {
  return (
    Date.parse(a.updated_at) - Date.parse(b.updated_at) ||
    compareCodeUnits(a.updated_by_device, b.updated_by_device)
  );
}

/** For times that a record may lack: none is older than any. */
export function compareTimes(a: unknown, b: unknown): number {
  const [first, second] = [timeOf(a), timeOf(b)];
  return first === second ? 0 : Math.sign(first - second);
}

export function compareTexts(a: unknown, b: unknown): number {
  return compareCodeUnits(canonicalJson(a), canonicalJson(b));
}

function timeOf(value: unknown): number {
  const ms = typeof value === 'string' ? Date.parse(value) : Number.NaN;
  return Number.isNaN(ms) ? Number.NEGATIVE_INFINITY : ms;
}
