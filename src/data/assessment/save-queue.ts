import { signal } from '@preact/signals';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import { ChildGoneError } from '../../store/errors.ts';
import { getStore, type Store } from '../../store/store.ts';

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
  readonly #hasFailed = signal(false);
  /** The newest copy of each record that is not known to be stored. */
  readonly #pending = new Map<string, Saved>();
  #drain: Promise<void> | null = null;
  /** The store's database that the last copies went to. */
  #epoch: number | null = null;

  /** Writing waits for `pause`, in which the tap is drawn. */
  constructor(
    table: QueuedTable<Saved>,
    pause: () => Promise<void>,
    store: () => Store = getStore,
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

  /** From a failed write until one succeeds: a warning must not flicker with every try. */
  get hasFailed(): boolean {
    return this.#hasFailed.value;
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
    this.#settle('saved');
  }

  /** The same, after another try at what a failed write has left behind. */
  tryAgain(): Promise<void> {
    if (this.#pending.size > 0) this.#start();
    return this.flush();
  }

  /** The copy of a record that is not known to be stored. Asking for one tries to store it again. */
  unsaved(id: string): Saved | undefined {
    const pending = this.#pending.get(id);
    if (pending) this.#start();
    return pending;
  }

  /** The newest copy there is, stored or not. */
  async load(id: string): Promise<Saved | undefined> {
    return this.unsaved(id) ?? this.#table.of(this.#store()).get(id);
  }

  /** Stored records with the newer copies that wait here, also of records that never were stored. */
  withUnsaved(stored: readonly Saved[]): Saved[] {
    const current = stored.filter(record => !this.#pending.has(this.#table.idOf(record)));
    return [...current, ...this.#pending.values()];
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
    this.#settle(outcome);
  }

  #settle(outcome: SaveQueueState): void {
    this.#state.value = outcome;
    this.#hasFailed.value = outcome === 'error';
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
  constructor(pause: () => Promise<void>, store?: () => Store) {
    const idOf = (record: Assessment) => record.assessment_id;
    super({ name: 'assessment', idOf, of: ({ assessments }) => assessments }, pause, store);
  }
}

export class SkillCheckSaveQueue extends SaveQueue<SkillCheck> {
  constructor(pause: () => Promise<void>, store?: () => Store) {
    const idOf = (check: SkillCheck) => check.id;
    super({ name: 'skill check', idOf, of: ({ diagnostics }) => diagnostics }, pause, store);
  }
}
