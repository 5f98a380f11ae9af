import { type Signal, signal, untracked } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { session } from './session.ts';

interface Kept {
  readonly held: unknown;
  /** How it was before anybody touched it. */
  readonly untouched: string;
  /** How it would begin now. A form that stays open when it is saved begins with what was saved. */
  afresh?: string;
  lockedAt?: number;
}

/** An update need not wait for an adult who has gone home. */
const BACK_WITHIN_MS = 3_600_000;

const onPage = new Set<Kept>();
/** What a lock took away with its page, by adult, address and name. */
const keptOverLock = new Map<string, Kept>();

/** Whether a reload would lose what an adult has typed or picked, also one whom a lock has just sent away. */
export function hasUnsavedInput(): boolean {
  const lockedSince = Date.now() - BACK_WITHIN_MS;
  const awaited = [...keptOverLock.values()].filter(({ lockedAt = 0 }) => lockedAt > lockedSince);
  return [...onPage, ...awaited].some(
    ({ held, untouched, afresh }) => ![untouched, afresh].includes(textOf(held)),
  );
}

/** Untracked: a page that holds signals is not drawn again with each of them. */
const textOf = (held: unknown): string =>
  untracked(() =>
    JSON.stringify(held, (_, value) =>
      value instanceof Set || value instanceof Map ? [...value] : value,
    ),
  );

/**
 * Holds what an adult types or picks and has not saved yet. A lock takes the page away: once the same adult
 * is back on it, everything is as it was. It waits in memory only, and who leaves the page drops it.
 * `name` must be the only one of its kind on the page, and hold the record's id where the address doesn't;
 * another name starts afresh.
 */
export function useKept<T>(name: string, create: () => T): T {
  return useKeptEntry(name, create).held as T;
}

function useKeptEntry(name: string, create: () => unknown): Kept {
  const { key, keyNow, kept } = useMemo(() => {
    const adult = session.teacher?.teacher_id;
    // A page may rewrite its address while it is open.
    const keyNow = () => `${adult} ${location.hash} ${name}`;
    const key = keyNow();
    return { key, keyNow, kept: keptOverLock.get(key) ?? newKept(create()) };
  }, [name]);
  useEffect(() => {
    keptOverLock.delete(key);
    onPage.add(kept);
    return () => {
      onPage.delete(kept);
      if (session.status !== 'locked') return;
      kept.lockedAt = Date.now();
      keptOverLock.set(keyNow(), kept);
    };
  }, [keyNow]);
  return kept;
}

const newKept = (held: unknown): Kept => ({ held, untouched: textOf(held) });

/** `useSignal` that outlasts a lock. */
export function useKeptSignal<T>(name: string, initial: T): Signal<T> {
  const kept = useKeptEntry(name, () => signal(initial));
  kept.afresh = textOf(initial);
  return kept.held as Signal<T>;
}
