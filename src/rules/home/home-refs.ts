import { compareCodeUnits } from '../../base/compare.ts';
import { twoDigits } from '../../base/figure-text.ts';

const LAST_REF = 999;

/** C07, C123: names a child to its family without telling who it is. */
export function formatHomeRef(number: number): string {
  return `C${twoDigits(number)}`;
}

/** The number of a reference; null for any text that `formatHomeRef` doesn't write. */
export function parseHomeRef(text: string): number | null {
  const number = Number(/^C(\d{2,3})$/.exec(text)?.[1] ?? 0);
  return number >= 1 && formatHomeRef(number) === text ? number : null;
}

/** A practice link as far as references go. */
export interface HomeRefLink {
  readonly id: string;
  readonly student_id: string;
  readonly ref: string;
  readonly issued_at: string;
}

/**
 * The child's reference: its first one for good, else the next that was never given out; null when
 * all are used up. `floor` is the club's `home_ref_max`, which remembers the numbers of deleted children.
 */
export function homeRefFor(
  studentId: string,
  links: readonly HomeRefLink[],
  floor = 0,
): string | null {
  const oldestFirst = [...links].sort(
    (a, b) => compareCodeUnits(a.issued_at, b.issued_at) || compareCodeUnits(a.id, b.id),
  );
  const owners = new Map<string, string>();
  for (const { ref, student_id } of oldestFirst) {
    if (!owners.has(ref)) owners.set(ref, student_id);
  }
  for (const [ref, owner] of owners) if (owner === studentId) return ref;

  const next = 1 + Math.max(0, floor, ...links.map(({ ref }) => parseHomeRef(ref) ?? 0));
  return next > LAST_REF ? null : formatHomeRef(next);
}

/** The club with the reference remembered as given out; null when it needs no change. */
export function raiseHomeRefMax<Club extends { readonly home_ref_max?: number }>(
  club: Club,
  ref: string,
): Club | null {
  const number = parseHomeRef(ref);
  if (number === null || number <= (club.home_ref_max ?? 0)) return null;
  return { ...club, home_ref_max: number };
}
