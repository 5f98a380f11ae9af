import { signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { messageOf } from '../base/message-of.ts';
import { serialQueue } from '../base/serial-queue.ts';
import { finishBeforeLock, savesUnderWay } from '../ui/finish-before-lock.ts';
import { useAfterMerge } from './windows/merges.ts';
import { useOnReturn } from './windows/window-return.ts';

/** What a page has read. Reads and saves take turns, so a slow read never brings back old records. */
export class PageRecords<T> {
  readonly #load: () => Promise<T>;
  readonly #inTurn = serialQueue();
  readonly #value = signal<T | undefined>(undefined);
  readonly #failure = signal<string | null>(null);

  constructor(load: () => Promise<T>) {
    this.#load = load;
  }

  /** Undefined until the first read is over; a later read that fails leaves it as it was. */
  get value(): T | undefined {
    return this.#value.value;
  }

  /** Why the last read failed. */
  get failure(): string | null {
    return this.#failure.value;
  }

  readonly read = (): Promise<void> =>
    this.#inTurn(async () => {
      try {
        this.#value.value = await this.#load();
        this.#failure.value = null;
      } catch (error) {
        this.#failure.value = messageOf(error);
      }
    });

  /** Runs a save and shows the records as it left them. Fails when the save does. */
  change(save: (shown: T) => Promise<T>): Promise<void> {
    return finishBeforeLock(this.readPart(save));
  }

  /** Reads some of the records again or adds to them. Stores nothing, so a lock need not wait. */
  readPart(read: (shown: T) => Promise<T>): Promise<void> {
    return this.#inTurn(async () => {
      this.#value.value = await read(this.#value.peek()!);
    });
  }
}

/** Reads on arrival, when `keys` change, after a merge and on return from another window. */
export function useRecords<T>(load: () => Promise<T>, keys: readonly unknown[]): PageRecords<T> {
  const records = useMemo(() => new PageRecords(load), keys);
  useEffect(() => {
    let isShown = true;
    void records.read();
    // What was pressed on the page before may be stored only after this read.
    void savesUnderWay()?.then(() => {
      if (isShown) void records.read();
    });
    return () => {
      isShown = false;
    };
  }, [records]);
  useAfterMerge(records.read);
  useOnReturn(records.read);
  return records;
}
