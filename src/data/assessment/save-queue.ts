import { signal } from '@preact/signals';
import { isStorageFull, messageOf } from '../../base/message-of.ts';
import { ChildGoneError } from '../../store/errors.ts';
import { withNamedLock } from '../../store/named-lock.ts';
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
  readonly #advice = signal('');
  /** The newest copy of each record that is not known to be stored. */
  readonly #pending = new Map<string, Saved>();
  /** What is still to be done once a record is stored, by record and step. */
  readonly #followUps = new Map<string, { record: Saved; work: () => Promise<unknown> }>();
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

  get state(): SaveQueueState {
    return this.#state.value;
  }

  /** From a failed write until one succeeds: a warning must not flicker with every try. */
  get hasFailed(): boolean {
    return this.#hasFailed.value;
  }

  /** What an adult can do about it, if only the error tells; else empty. */
  get advice(): string {
    return this.#advice.value;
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
    if (this.#pending.size > 0) throw this.#notSaved();
    this.#settle(this.#followUps.size > 0 ? 'error' : 'saved');
  }

  /** The same, after another try at what a failed write has left behind. */
  tryAgain(): Promise<void> {
    if (this.#pending.size + this.#followUps.size > 0) this.#start();
    return this.flush();
  }

  /**
   * Does what a stored record means for others, such as its child's level. Fails when something could
   * not be stored; the work is then done with the write that succeeds, or no one would ever do it.
   */
  async onceStored<T>(record: Saved, step: string, work: () => Promise<T>): Promise<T> {
    let done: Promise<T> | undefined;
    this.#followUps.set(`${this.#table.idOf(record)} ${step}`, {
      record,
      work: () => {
        done = work();
        return done;
      },
    });
    this.#start();
    await this.flush();
    if (!done) throw this.#notSaved();
    return done;
  }

  /** The copy of a record that is not known to be stored. Asking for one tries to store it again. */
  unsaved(id: string): Saved | undefined {
    const pending = this.#pending.get(id);
    if (pending) this.#start();
    return pending;
  }

  /** The newest copy there is, stored or not, also when another window is still storing it. */
  async load(id: string): Promise<Saved | undefined> {
    const unsaved = this.unsaved(id);
    if (unsaved) return unsaved;
    await this.#inTurn(async () => undefined);
    return this.#table.of(this.#store()).get(id);
  }

  /** Stored records with the newer copies that wait here, also of records that never were stored. */
  withUnsaved(stored: readonly Saved[]): Saved[] {
    const current = stored.filter(record => !this.#pending.has(this.#table.idOf(record)));
    return [...current, ...this.#pending.values()];
  }

  #notSaved(): Error {
    return new Error(this.#advice.peek() || `The ${this.#table.name} could not be saved.`);
  }

  #start(): void {
    // At once: "Saved" must not stand beside a mark that a dying browser would lose.
    this.#state.value = 'saving';
    // Even asking for the lock would take time from the tap.
    this.#drain ??= this.#pause().then(() => this.#inTurn(() => this.#writeAll()));
  }

  /** While no window stores records of this kind. */
  #inTurn<T>(task: () => Promise<T>): Promise<T> {
    return withNamedLock(`lumbrel-saving-${this.#table.name}`, task);
  }

  async #writeAll(): Promise<void> {
    let outcome: SaveQueueState = 'saved';
    let advice = '';
    const onFailure = (error: unknown) => {
      outcome = 'error';
      if (isStorageFull(error)) advice = messageOf(error);
      if (!(error instanceof ChildGoneError))
        console.error(`${this.#table.name} save failed`, error);
    };
    try {
      await this.#forgetErased();
      do {
        await this.#writeRecords(onFailure);
        await this.#followUp(onFailure);
      } while (this.#pending.size > 0);
    } catch (error) {
      onFailure(error);
    }
    this.#drain = null;
    this.#advice.value = advice;
    this.#settle(outcome);
  }

  async #writeRecords(onGone: (error: ChildGoneError) => void): Promise<void> {
    for (let [next] = this.#pending; next; [next] = this.#pending) {
      const [id, copy] = next;
      try {
        await this.#table.of(this.#store()).put(copy);
      } catch (error) {
        if (!(error instanceof ChildGoneError)) throw error;
        onGone(error);
      }
      // A newer copy that came in meanwhile stays and is written next.
      if (this.#pending.get(id) === copy) this.#pending.delete(id);
    }
  }

  /** One child's record that can't be changed must not keep the others from their results. */
  async #followUp(onFailure: (error: unknown) => void): Promise<void> {
    for (const [key, followUp] of this.#followUps) {
      try {
        await followUp.work();
      } catch (error) {
        onFailure(error);
        if (!(error instanceof ChildGoneError)) continue;
      }
      if (this.#followUps.get(key) === followUp) this.#followUps.delete(key);
    }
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
    for (const [key, { record }] of this.#followUps) {
      if (!(await cohorts.get(record.cohort_id))) this.#followUps.delete(key);
    }
    this.#epoch = epoch;
  }
}
