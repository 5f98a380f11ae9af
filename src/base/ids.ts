import { hexText } from './bytes.ts';

/**
 * Record ids: UUID version 7, so they sort by the time they were made and need no coordination
 * between devices. Fixed-id mode makes ids, clock and device stamp come out the same on every run;
 * the demo club is loaded in it.
 */

const MAX_TIME_MS = 2 ** 48 - 1;
const RANDOM_BYTES = 10;
const DEVICE_NUMBER = 100;

interface FixedIds {
  readonly timeMs: number;
  counter: number;
}

let fixed: FixedIds | null = null;

export function uuidv7(timeMs: number, random: Uint8Array): string {
  if (!Number.isInteger(timeMs) || timeMs < 0 || timeMs > MAX_TIME_MS) {
    throw new RangeError(`uuidv7: timestamp out of range: ${timeMs}`);
  }
  if (random.length < RANDOM_BYTES) {
    throw new RangeError(`uuidv7: need 10 random bytes, got ${random.length}`);
  }
  const time = timeMs.toString(16).padStart(12, '0');
  const tail = random.slice(0, RANDOM_BYTES);
  tail[0] = 0x70 | (tail[0]! & 0x0f);
  tail[2] = 0x80 | (tail[2]! & 0x3f);
  const rest = hexText(tail);
  return [
    time.slice(0, 8),
    time.slice(8),
    rest.slice(0, 4),
    rest.slice(4, 8),
    rest.slice(8, 20),
  ].join('-');
}

/** A new id for the given time, or for now. */
export function newId(date?: Date): string {
  if (!fixed) {
    const random = crypto.getRandomValues(new Uint8Array(RANDOM_BYTES));
    return uuidv7(date?.getTime() ?? Date.now(), random);
  }
  const random = new Uint8Array(RANDOM_BYTES);
  new DataView(random.buffer).setUint32(RANDOM_BYTES - 4, fixed.counter);
  fixed.counter += 1;
  return uuidv7(date?.getTime() ?? fixed.timeMs, random);
}

/** When a record was made, by its id; null for an id of another kind. */
export function timeOfId(id: string): string | null {
  const [, high, low] = /^([0-9a-f]{8})-([0-9a-f]{4})-7/.exec(id) ?? [];
  return high && low ? new Date(Number.parseInt(high + low, 16)).toISOString() : null;
}

/** Runs a function in fixed-id mode, which ends with it, also when it fails. */
export async function withFixedIds<T>(timeMs: number, run: () => Promise<T>): Promise<T> {
  if (fixed) throw new Error('withFixedIds cannot be nested');
  fixed = { timeMs, counter: 1 };
  try {
    return await run();
  } finally {
    fixed = null;
  }
}

/** A reproducible id for sample records, never one that `newId` counts up to. */
export function fixedId(timeMs: number, number: number): string {
  const random = new Uint8Array(RANDOM_BYTES);
  random[8] = 0xff;
  random[9] = number;
  return uuidv7(timeMs, random);
}

/** The clock of fixed-id mode, or null outside it. */
export function fixedTimeMs(): number | null {
  return fixed ? fixed.timeMs : null;
}

/** The device stamp of fixed-id mode, or null outside it. */
export function fixedDeviceId(): string | null {
  return fixed ? fixedId(fixed.timeMs, DEVICE_NUMBER) : null;
}
