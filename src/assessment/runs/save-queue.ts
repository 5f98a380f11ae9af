import { signal } from '@preact/signals';
import { getStore, type Store } from '../../store/store.ts';
import type { Assessment } from '../engine/placement/assessment-record.ts';
import { afterPaint } from './after-paint.ts';

export type SaveQueueState = 'saved' | 'saving' | 'error';

/**
 * Stores assessments while they run. Every tap hands in a new copy of its record; only the newest
 * copy is written, one at a time, and never before the tap is drawn.
 */
export class AssessmentSaveQueue {
  readonly #store: () => Store;
  readonly #pause: () => Promise<void>;
  readonly #state = signal<SaveQueueState>('saved');
  /** The newest copy of each assessment that is not known to be stored. */
  readonly #pending = new Map<string, Assessment>();
  #drain: Promise<void> | null = null;
  /** The store's database that the last copies went to. */
  #epoch: number | null = null;

  constructor(store: () => Store = getStore, pause: () => Promise<void> = afterPaint) {
    this.#store = store;
    this.#pause = pause;
  }

  /** A component that reads it is drawn again when it changes, though never in the frame of a tap. */
  get state(): SaveQueueState {
    const state = this.#state.value;
    return this.#drain ? 'saving' : state;
  }

  save(record: Assessment): void {
    this.#pending.set(record.assessment_id, record);
    this.#start();
  }

  /** Settles once everything is stored; fails when something could not be. */
  async flush(): Promise<void> {
    while (this.#drain) await this.#drain;
    if (this.#pending.size > 0) throw new Error('The assessment could not be saved.');
  }

  /** The newest copy there is, stored or not. Asking for one that is not stored tries again. */
  async load(id: string): Promise<Assessment | undefined> {
    const pending = this.#pending.get(id);
    if (!pending) return this.#store().assessments.get(id);
    this.#start();
    return pending;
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
        await this.#store().assessments.put(copy);
        // A newer copy that came in meanwhile stays and is written next.
        if (this.#pending.get(id) === copy) this.#pending.delete(id);
      }
    } catch (error) {
      console.error('assessment save failed', error);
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

/** Shared by all run pages: what one page handed in is still written when another is shown. */
export const assessmentSaves = new AssessmentSaveQueue();
