import { signal } from '@preact/signals';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { ChildGoneError } from '../../store/errors.ts';
import { getStore, type Store } from '../../store/store.ts';
import { afterPaint } from '../../ui/after-paint.ts';

export type SaveQueueState = 'saved' | 'saving' | 'error';

/** The records that a queue stores. */
export interface QueuedTable<Saved> {
  /** In messages: "assessment". */
  name: string;
  idOf: (record: Saved) => string;
  of: (store: Store) => {
    get: (id: string) => Promise<Saved | undefined>;
    put: (record: Saved) => Promise<unknown>;
  };
}

/**
 * Stores records while a child is assessed. Every tap hands in a new copy of its record; only the
 * newest copy is written, one at a time, and never before the tap is drawn.
 */
export class SaveQueue<Saved extends { cohort_id: string }> {
  readonly #table: QueuedTable<Saved>;
  readonly #store: () => Store;
  readonly #pause: () => Promise<void>;
  readonly #state = signal<SaveQueueState>('saved');
  /** The newest copy of each record that is not known to be stored. */
  readonly #pending = new Map<string, Saved>();
  #drain: Promise<void> | null = null;
  /** The store's database that the last copies went to. */
  #epoch: number | null = null;

  constructor(
    table: QueuedTable<Saved>,
    store: () => Store = getStore,
    pause: () => Promise<void> = afterPaint,
  ) {
    this.#table = table;
    this.#store = store;
    this.#pause = pause;
  }

  /** A component that reads it is drawn again when it changes, though never in the frame of a tap. */
  get state(): SaveQueueState {
    const state = this.#state.value;
    return this.#drain ? 'saving' : state;
  }

  save(record: Saved): void {
    this.#pending.set(this.#table.idOf(record), record);
    this.#start();
  }

  /**
   * Settles once everything is stored; fails when something could not be. What belonged to a deleted
   * child is dropped.
   */
  async flush(): Promise<void> {
    while (this.#drain) await this.#drain;
    if (this.#pending.size > 0) {
      throw new Error(`The ${this.#table.name} could not be saved.`);
    }
    this.#state.value = 'saved';
  }

  /** The newest copy there is, stored or not. Asking for one that is not stored tries again. */
  async load(id: string): Promise<Saved | undefined> {
    const pending = this.#pending.get(id);
    if (!pending) return this.#table.of(this.#store()).get(id);
    this.#start();
    return pending;
  }

  /** The newest copies that are not known to be stored, also of records that never were. */
  unsaved(): Saved[] {
    return [...this.#pending.values()];
  }

  #start(): void {
    this.#drain ??= this.#writeAll();
  }

  async #writeAll(): Promise<void> {
    await this.#pause();
    this.#state.value = 'saving';
    let outcome: SaveQueueState = 'saved';
    try {
      await this.#forgetErased();
      for (let [next] = this.#pending; next; [next] = this.#pending) {
        const [id, copy] = next;
        try {
          await this.#table.of(this.#store()).put(copy);
        } catch (error) {
          if (!(error instanceof ChildGoneError)) throw error;
          outcome = 'error';
        }
        // A newer copy that came in meanwhile stays and is written next.
        if (this.#pending.get(id) === copy) this.#pending.delete(id);
      }
    } catch (error) {
      console.error(`${this.#table.name} save failed`, error);
      outcome = 'error';
    }
    this.#drain = null;
    this.#state.value = outcome;
  }

  /** A device that was erased and set up anew must not get the old club's children back. */
  async #forgetErased(): Promise<void> {
    const { epoch, cohorts } = this.#store();
    if (epoch === this.#epoch) return;
    for (const [id, copy] of this.#pending) {
      if (!(await cohorts.get(copy.cohort_id))) this.#pending.delete(id);
    }
    this.#epoch = epoch;
  }
}

/** The queue of placements and big assessments. */
export class AssessmentSaveQueue extends SaveQueue<Assessment> {
  constructor(store?: () => Store, pause?: () => Promise<void>) {
    const idOf = (record: Assessment) => record.assessment_id;
    super({ name: 'assessment', idOf, of: ({ assessments }) => assessments }, store, pause);
  }
}

/** Shared by all run pages: what one page handed in is still written when another is shown. */
export const assessmentSaves = new AssessmentSaveQueue();
