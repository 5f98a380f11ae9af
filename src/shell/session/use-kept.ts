import { type Signal, signal, untracked } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { session } from './session.ts';

interface Kept {
  readonly held: unknown;
  /** How it was before anybody touched it. */
  readonly untouched: string;
}

const onPage = new Set<Kept>();
/** What a lock took away with its page, by adult, address and name. */
const keptOverLock = new Map<string, Kept>();

/** Whether a reload would lose what an adult has typed or picked, also one whom a lock sent away. */
export function hasUnsavedInput(): boolean {
  return [...onPage, ...keptOverLock.values()].some(
    ({ held, untouched }) => textOf(held) !== untouched,
  );
}

/** Untracked: a page that holds signals is not drawn again with each of them. */
const textOf = (held: unknown): string => untracked(() => JSON.stringify(held));

/**
 * Holds what an adult types or picks and has not saved yet. A lock takes the page away: once the same adult
 * is back on it, everything is as it was. It waits in memory only, and who leaves the page drops it.
 * `name` must be the only one of its kind on the page, and hold the record's id where the address doesn't;
 * another name starts afresh.
 */
export function useKept<T>(name: string, create: () => T): T {
  const { keyNow, kept } = useMemo(() => {
    const adult = session.teacher?.teacher_id;
    // A page may rewrite its address while it is open.
    const keyNow = () => `${adult} ${location.hash} ${name}`;
    return { keyNow, kept: keptOverLock.get(keyNow()) ?? newKept(create()) };
  }, [name]);
  useEffect(() => {
    keptOverLock.delete(keyNow());
    onPage.add(kept);
    return () => {
      onPage.delete(kept);
      if (session.status === 'locked') keptOverLock.set(keyNow(), kept);
    };
  }, [keyNow]);
  return kept.held as T;
}

const newKept = (held: unknown): Kept => ({ held, untouched: textOf(held) });

/** `useSignal` that outlasts a lock. */
export function useKeptSignal<T>(name: string, initial: T): Signal<T> {
  return useKept(name, () => signal(initial));
}
