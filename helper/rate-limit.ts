/**
 * Keeps the times of counted events by name. Asking whether the limit is reached counts nothing,
 * so callers must call `count` themselves.
 */
const MINUTE_MS = 60_000;

/** Who reaches the limit within a minute must rest for a minute. */
export class RateLimit {
  readonly #limit: number;
  readonly #times = new Map<string, number[]>();

  constructor(perMinute: number) {
    this.#limit = perMinute;
  }

  isReached(who: string): boolean {
    this.#forgetQuietOnes();
    return (this.#times.get(who)?.length ?? 0) >= this.#limit;
  }

  count(who: string): void {
    const now = performance.now();
    const recent = (this.#times.get(who) ?? []).filter(time => now - time < MINUTE_MS);
    this.#times.set(who, [...recent, now]);
  }

  #forgetQuietOnes(): void {
    for (const [who, times] of this.#times) {
      // The newest time decides: with a limit of 10, counts at seconds 0 to 9 block until second
      // 69.
      if (performance.now() - times.at(-1)! >= MINUTE_MS) this.#times.delete(who);
    }
  }
}
