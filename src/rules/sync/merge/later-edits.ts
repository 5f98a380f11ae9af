/*
 * Compares and merges the stamps of a child's separately edited parts, so that a change to one
 * part needn't decide the others.
 */
import type { Stamps } from '../../../base/stamps.ts';
import type { LastEdits, Student } from '../../model/student.ts';
import { CHILD_PARTS, type ChildPart, editOf, editsOf, withRoll } from './child-edits.ts';
import { compareStamps } from './pick-newer.ts';

export function compareEdits(a: Student, b: Student, part: ChildPart): number {
  return compareStamps(editOf(a, part), editOf(b, part));
}

/** The last edits of two copies; none where both say no more than the child's own stamps. */
export function laterEdits(a: Student, b: Student): LastEdits | undefined {
  // On a tie the second copy's stamps are taken.
  const later = (one: Stamps, other: Stamps) => (compareStamps(one, other) > 0 ? one : other);
  const earlier = later(editsOf(a).earlier, editsOf(b).earlier);
  const edits = CHILD_PARTS.map(part => [part, later(editOf(a, part), editOf(b, part))] as const);
  // `earlier` already covers a part that isn't newer: one edited at 09:00 is dropped where
  // `earlier` says 10:00.
  const known = edits.filter(([, stamps]) => compareStamps(stamps, earlier) > 0);
  return known.length > 0 ? withRoll({ ...Object.fromEntries(known), earlier }) : undefined;
}
