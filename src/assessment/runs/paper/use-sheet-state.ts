import { useEffect, useRef, useState } from 'preact/hooks';
import { session } from '../../../shell/session/session.ts';

/** What was on the sheets that a lock took away, by adult, page and name. */
const covered = new Map<string, unknown>();

/**
 * `useState` for what an adult types from a sheet. Nothing of it is stored before it is complete, and a
 * lock takes the page away: after the unlock the sheet is as it was. Who leaves the page drops it.
 */
export function useSheetState<T>(name: string, initial: () => T): [T, (next: T) => void] {
  const [key] = useState(() => `${session.teacher?.teacher_id} ${location.hash} ${name}`);
  const [value, setValue] = useState(() =>
    covered.has(key) ? (covered.get(key) as T) : initial(),
  );
  const newest = useRef(value);
  newest.current = value;
  useEffect(() => {
    covered.delete(key);
    return () => {
      if (session.status === 'locked') covered.set(key, newest.current);
    };
  }, []);
  return [value, setValue];
}
