export const ROUNDS = 5;

/** Keeps the times of several rounds, each under its name. `goal` is a name of `goals.mjs`. */
export class Stopwatch {
  readonly #times = new Map<string, { goal?: string; all: number[] }>();
  #startedAt = 0;

  start(): void {
    this.#startedAt = performance.now();
  }

  /** Notes the time since the last start. */
  lap(what: string, goal?: string): void {
    const before = this.#times.get(what)?.all ?? [];
    this.#times.set(what, { goal, all: [...before, performance.now() - this.#startedAt] });
  }

  async time(what: string, work: () => unknown, goal?: string): Promise<void> {
    this.start();
    await work();
    this.lap(what, goal);
  }

  /** The middle round of each. */
  figures() {
    return [...this.#times].map(([what, { goal, all }]) => {
      return { what, goal, ms: [...all].sort((a, b) => a - b)[all.length >> 1]! };
    });
  }

  middles(): Record<string, number> {
    return Object.fromEntries(this.figures().map(({ what, ms }) => [what, ms]));
  }
}

/** So that a measurement pays for its own garbage only. */
export function collectGarbage(): void {
  (globalThis as { gc?: () => void }).gc?.();
}
