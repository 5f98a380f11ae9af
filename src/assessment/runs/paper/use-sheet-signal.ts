import { type Signal, signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { session } from '../../../shell/session/session.ts';

/** What was on the sheets that a lock took away, by adult, page and name. */
const keptOverLock = new Map<string, unknown>();

/**
 * `useSignal` for what an adult types from a sheet. Nothing of it is stored before it is complete, and a
 * lock takes the page away: after the unlock the sheet is as it was. Who leaves the page drops it.
 * `name` must be the only one of its kind on the page.
 */
export function useSheetSignal<T>(name: string, initial: T): Signal<T> {
  const key = useMemo(() => `${session.teacher?.teacher_id} ${location.hash} ${name}`, []);
  const typed = useMemo(
    () => signal(keptOverLock.has(key) ? (keptOverLock.get(key) as T) : initial),
    [],
  );
  useEffect(() => {
    keptOverLock.delete(key);
    return () => {
      if (session.status === 'locked') keptOverLock.set(key, typed.peek());
    };
  }, []);
  return typed;
}

/** The `value` and `onValue` of a field that holds a signal. */
export function boxOf<T>(typed: Signal<T>) {
  return { value: typed.value, onValue: setterOf(typed) };
}

/** The same for a tick box. */
export function tickOf(typed: Signal<boolean>) {
  return { checked: typed.value, onValue: setterOf(typed) };
}

function setterOf<T>(typed: Signal<T>) {
  return (next: T) => {
    typed.value = next;
  };
}
