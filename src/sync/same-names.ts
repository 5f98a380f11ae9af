import { groupedBy } from '../base/grouped-by.ts';
import { compareByCode, mayBeOneName, namePartsOf } from '../rules/model/child-names.ts';
import type { Student } from '../rules/model/student.ts';
import { preference } from '../shell/preference.ts';

type Bearer = Pick<Student, 'student_id' | 'display_name' | 'active'>;
/** The ids of a child who was here and of one who came. */
type SameNamePair = readonly [string, string];

const KEPT = 50;

/** Only pairs that a merge made: two children who were added on one device are known to be two. */
const pairs = preference<readonly SameNamePair[]>('qv-same-names', text => {
  const stored: unknown = JSON.parse(text ?? '[]');
  return Array.isArray(stored) ? stored.filter(isPair) : [];
});

function isPair(stored: unknown): stored is SameNamePair {
  return Array.isArray(stored) && stored.length === 2 && stored.every(id => typeof id === 'string');
}

/**
 * Notes the active children whose name another child brings from another device: it may be the same child. Those
 * in `told` were on that device as well, whose adults tell the two apart.
 */
export function noteSameNames(
  here: readonly Bearer[],
  written: readonly Bearer[],
  told: readonly Bearer[],
): void {
  const known = new Set(here.map(child => child.student_id));
  const settled = new Set(told.map(child => child.student_id));
  const bearers = groupedBy(
    here.filter(child => child.active && !settled.has(child.student_id)),
    firstNameOf,
  );
  const met = written
    .filter(child => child.active && !known.has(child.student_id))
    .flatMap(came =>
      (bearers.get(firstNameOf(came)) ?? [])
        .filter(held => haveOneName(held, came))
        .map(held => [held.student_id, came.student_id] as const),
    );
  if (met.length > 0) pairs.write(JSON.stringify([...pairs.read(), ...met].slice(-KEPT)));
}

/** The pairs that nobody has settled: both are still in the club under one name. */
export function openSameNames(children: readonly Student[]): [Student, Student][] {
  const active = new Map(
    children.filter(child => child.active).map(child => [child.student_id, child]),
  );
  return pairs.read().flatMap(([heldId, cameId]): [Student, Student][] => {
    const [held, came] = [active.get(heldId), active.get(cameId)];
    if (!held || !came || !haveOneName(held, came)) return [];
    return [compareByCode(held, came) < 0 ? [held, came] : [came, held]];
  });
}

export function forgetSameNames(pair: readonly Student[]): void {
  const ids = pair.map(child => child.student_id);
  const others = pairs.read().filter(stored => !stored.every(id => ids.includes(id)));
  pairs.write(others.length > 0 ? JSON.stringify(others) : null);
}

function firstNameOf({ display_name }: Bearer): string | undefined {
  return namePartsOf(display_name)[0];
}

function haveOneName(a: Bearer, b: Bearer): boolean {
  return mayBeOneName(a.display_name, b.display_name);
}
