import type { Stamps } from '../../../base/stamps.ts';
import { wasSentUp } from '../../assessment/queue/waits-for-approval.ts';
import type { LastEdits, Student } from '../../model/student.ts';
import {
  CHILD_PARTS,
  type ChildPart,
  editOf,
  editsOf,
  isSamePart,
  withRoll,
} from './child-edits.ts';
import { compareStamps } from './pick-newer.ts';

export function compareEdits(a: Student, b: Student, part: ChildPart): number {
  return compareStamps(editOf(a, part), editOf(b, part));
}

/** Whether an adult has changed the child since into something that the other copy doesn't say. */
export function hasLaterEdits(child: Student, other: Student): boolean {
  return CHILD_PARTS.some(
    part => compareEdits(child, other, part) > 0 && !isSamePart(child, other, part),
  );
}

/** Whether an adult of this device has done no more than send the child to the lead teacher: the results say that. */
export function isOnlySentUp(child: Student, deviceId: string): boolean {
  const own = CHILD_PARTS.filter(part => editOf(child, part).updated_by_device === deviceId);
  return wasSentUp(child) && own.every(part => part === 'watch');
}

/** The last edits of two copies; none where both say no more than the child's own stamps. */
export function laterEdits(a: Student, b: Student): LastEdits | undefined {
  const later = (one: Stamps, other: Stamps) => (compareStamps(one, other) > 0 ? one : other);
  const earlier = later(editsOf(a).earlier, editsOf(b).earlier);
  const edits = CHILD_PARTS.map(part => [part, later(editOf(a, part), editOf(b, part))] as const);
  const known = edits.filter(([, stamps]) => compareStamps(stamps, earlier) > 0);
  return known.length > 0 ? withRoll({ ...Object.fromEntries(known), earlier }) : undefined;
}
