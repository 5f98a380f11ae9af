import { oldestFirst, type PhonePack } from '../../src/rules/devices/packs/phone-packs.ts';

const DAY_MS = 24 * 60 * 60 * 1000;

/** Texts that end after a day or with the helper, because whoever left them can make them again. */
export class DayShelf {
  readonly #capacity: number;
  readonly #held = new Map<string, { text: string; at: Date }>();

  constructor(capacity: number) {
    this.#capacity = capacity;
  }

  list(): PhonePack[] {
    return oldestFirst(
      [...this.#fresh()].map(([id, { text, at }]) => ({
        id,
        bytes: text.length,
        at: at.toISOString(),
      })),
    );
  }

  read(id: string): string | null {
    return this.#fresh().get(id)?.text ?? null;
  }

  /** False when the shelf is full. */
  put(id: string, text: string): boolean {
    const held = this.#fresh();
    if (!held.has(id) && held.size >= this.#capacity) return false;
    held.set(id, { text, at: new Date() });
    return true;
  }

  #fresh() {
    for (const [id, { at }] of this.#held) {
      if (Date.now() - at.getTime() >= DAY_MS) this.#held.delete(id);
    }
    return this.#held;
  }
}
