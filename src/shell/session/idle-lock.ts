import { clamp } from '../../base/clamp.ts';

export const ACTIVITY_EVENTS = ['pointerdown', 'keydown', 'wheel', 'touchstart', 'scroll'] as const;

/** Timers stand still while a laptop sleeps: this long it may show records after it wakes. */
const LONGEST_TIMER_MS = 1000;

/** Runs its action once nobody has touched the window for the time-out. */
export class IdleLock {
  readonly #onIdle: () => void;
  readonly #timeoutMs: () => number;
  readonly #now: () => number;
  #last = 0;
  #timer: ReturnType<typeof setTimeout> | undefined;
  #running = false;

  /** `timeoutMs` is asked afresh at every check: settings and big-screen pages change it. */
  constructor(onIdle: () => void, timeoutMs: () => number, now: () => number = () => Date.now()) {
    this.#onIdle = onIdle;
    this.#timeoutMs = timeoutMs;
    this.#now = now;
  }

  start(): void {
    if (this.#running) return;
    this.#running = true;
    this.#last = this.#now();
    for (const type of ACTIVITY_EVENTS) {
      window.addEventListener(type, this.#onActivity, { capture: true, passive: true });
    }
    document.addEventListener('visibilitychange', this.#onVisibility);
    this.#schedule(this.#timeoutMs());
  }

  stop(): void {
    if (!this.#running) return;
    this.#running = false;
    for (const type of ACTIVITY_EVENTS) {
      window.removeEventListener(type, this.#onActivity, { capture: true });
    }
    document.removeEventListener('visibilitychange', this.#onVisibility);
    clearTimeout(this.#timer);
  }

  /** Counts what is done in a frame of this window too: a frame's events never reach its parent. */
  watchFrame(frame: Window): void {
    for (const type of ACTIVITY_EVENTS) {
      frame.addEventListener(type, this.#onActivity, { capture: true, passive: true });
    }
  }

  /** For what is done elsewhere by the adult who is signed in here. */
  noteActivity(): void {
    this.#onActivity();
  }

  /** Looks at once, because the time-out has changed. */
  reschedule(): void {
    this.#check();
  }

  #check(): void {
    if (!this.#running) return;
    const now = this.#now();
    // A clock that was set back must not lengthen the time-out.
    this.#last = Math.min(this.#last, now);
    const leftMs = this.#last + this.#timeoutMs() - now;
    if (leftMs > 0) {
      this.#schedule(leftMs);
      return;
    }
    this.stop();
    this.#onIdle();
  }

  #schedule(ms: number): void {
    clearTimeout(this.#timer);
    this.#timer = setTimeout(() => this.#check(), clamp(ms, 0, LONGEST_TIMER_MS));
  }

  #onActivity = (): void => {
    const now = this.#now();
    // The first touch after a laptop woke up must lock it, not keep it open.
    if (now - this.#last >= this.#timeoutMs()) this.#check();
    else this.#last = now;
  };

  #onVisibility = (): void => {
    if (document.visibilityState === 'visible') this.#check();
  };
}
