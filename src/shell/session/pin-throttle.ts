/** Five wrong PINs in a row, whoever typed them and in whichever window, make the device wait. */
export const PIN_MAX_FAILURES = 5;
export const PIN_WAIT_MS = 30_000;

const STORAGE_KEY = 'qv-pin-throttle';

export interface PinThrottle {
  failures: number;
  /** End of the running wait, in milliseconds since 1970. */
  locked_until: number | null;
}

export type UnlockResult =
  | { ok: true }
  /** A wait was running, so the PIN was not looked at. */
  | { ok: false; reason: 'wait'; waitMs: number }
  /** `waitMs` is the wait that this wrong PIN started, else 0. */
  | { ok: false; reason: 'wrong'; attemptsLeft: number; waitMs: number };

const FRESH: PinThrottle = { failures: 0, locked_until: null };

/** Forgets a wait that is over, and shortens one that lies too far ahead: the clock went back. */
function settledAt(record: PinThrottle, nowMs: number): PinThrottle {
  if (record.locked_until === null) return record;
  if (nowMs >= record.locked_until) return FRESH;
  const longestMs = nowMs + PIN_WAIT_MS;
  return record.locked_until > longestMs ? { ...record, locked_until: longestMs } : record;
}

function withFailure(record: PinThrottle, nowMs: number): PinThrottle {
  const settled = settledAt(record, nowMs);
  if (settled.locked_until !== null) return settled;
  const failures = settled.failures + 1;
  return { failures, locked_until: failures >= PIN_MAX_FAILURES ? nowMs + PIN_WAIT_MS : null };
}

function waitLeftMs(record: PinThrottle, nowMs: number): number {
  const { locked_until } = settledAt(record, nowMs);
  return locked_until === null ? 0 : locked_until - nowMs;
}

export function attemptsLeft(record: PinThrottle, nowMs: number): number {
  const { failures, locked_until } = settledAt(record, nowMs);
  return locked_until === null ? PIN_MAX_FAILURES - failures : 0;
}

/** Milliseconds until a PIN may be tried again, 0 when at once. */
export function pinWaitMs(now: () => number = Date.now): number {
  const nowMs = now();
  return waitLeftMs(settleStored(nowMs), nowMs);
}

/** Runs one PIN check unless the device must wait, and counts its outcome. */
export async function throttled(
  check: () => Promise<boolean>,
  onLockOut: () => Promise<void>,
  now: () => number = Date.now,
): Promise<UnlockResult> {
  const waitMs = pinWaitMs(now);
  if (waitMs > 0) return { ok: false, reason: 'wait', waitMs };
  if (await check()) {
    resetPinThrottle();
    return { ok: true };
  }
  // Read again: another window may have counted a wrong PIN during this check.
  const before = settleStored(now());
  const after = withFailure(before, now());
  writePinThrottle(after);
  if (after.locked_until !== null && before.locked_until === null) await onLockOut();
  return {
    ok: false,
    reason: 'wrong',
    attemptsLeft: attemptsLeft(after, now()),
    waitMs: waitLeftMs(after, now()),
  };
}

/** The record when local storage refuses it, so that it still holds in this window. */
let unstored: PinThrottle | null = null;

export function readPinThrottle(): PinThrottle {
  if (unstored) return unstored;
  try {
    const record: unknown = JSON.parse(localStorage.getItem(STORAGE_KEY) ?? 'null');
    return isPinThrottle(record) ? record : FRESH;
  } catch {
    return FRESH;
  }
}

export function writePinThrottle(record: PinThrottle): void {
  try {
    localStorage.setItem(STORAGE_KEY, JSON.stringify(record));
    unstored = null;
  } catch {
    unstored = record;
  }
}

export function resetPinThrottle(): void {
  writePinThrottle(FRESH);
}

/** A shortened wait is stored at once; counted from the old end, it would never run down. */
function settleStored(nowMs: number): PinThrottle {
  const stored = readPinThrottle();
  const settled = settledAt(stored, nowMs);
  if (settled !== stored) writePinThrottle(settled);
  return settled;
}

function isPinThrottle(value: unknown): value is PinThrottle {
  if (typeof value !== 'object' || value === null) return false;
  const { failures, locked_until } = value as Partial<PinThrottle>;
  return (
    Number.isInteger(failures) &&
    (failures as number) >= 0 &&
    (locked_until === null || Number.isFinite(locked_until))
  );
}
