/**
 * Keeps the screen awake while wanted. The platform drops the lock when the page is hidden, so callers
 * ask again on every `visibilitychange`.
 */
export class ScreenWakeLock {
  private wanted = false;
  private lock: WakeLockSentinel | null = null;

  async want(on: boolean): Promise<void> {
    this.wanted = on;
    if (!on) return this.release();
    const isHeld = this.lock !== null && !this.lock.released;
    if (isHeld || document.visibilityState !== 'visible') return;
    const lock = await requestLock();
    if (!lock) return;
    if (this.lock && !this.lock.released) await lock.release().catch(() => undefined);
    else this.lock = lock;
    if (!this.wanted) await this.release();
  }

  private async release(): Promise<void> {
    const lock = this.lock;
    this.lock = null;
    await lock?.release().catch(() => undefined);
  }
}

/** Null where the platform has no wake locks or refuses one, as with a low battery. */
async function requestLock(): Promise<WakeLockSentinel | null> {
  try {
    return (await navigator.wakeLock?.request('screen')) ?? null;
  } catch {
    return null;
  }
}
