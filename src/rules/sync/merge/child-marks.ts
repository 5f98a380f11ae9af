import { mayBeSentUp, wasSentUp } from '../../assessment/queue/waits-for-approval.ts';
import { hasStoppedComing } from '../../model/attendance-weeks.ts';
import type { Student } from '../../model/student.ts';
import type { ChildMark } from '../bundle/sync-bundle.ts';
import { CHILD_PARTS, type ChildPart, editOf, editsOf, isSamePart } from './child-edits.ts';
import { compareEdits } from './later-edits.ts';

/*
 * What adults mark in a child on a phone and the laptop has to know soon. The mark lies in the child's record, which
 * stays behind, so the phone's results say it. `marked-children.ts` takes it in.
 */

/** The marks that travel so, each with when it still says something. */
const IS_TOLD = {
  watch: mayBeSentUp,
  follow_up_contacted_on: hasStoppedComing,
} as const satisfies Partial<Record<ChildPart, (child: Student) => boolean>>;
export type MarkedPart = keyof typeof IS_TOLD;

const isTold = (child: Student, part: ChildPart): part is MarkedPart =>
  part in IS_TOLD && IS_TOLD[part as MarkedPart](child);

export function marksOfChild(child: Student): ChildMark[] {
  const { student_id, current_group: group, follow_up_contacted_on: day } = child;
  const edits = editsOf(child);
  return CHILD_PARTS.flatMap(part => {
    const marked_at = edits[part]?.updated_at;
    if (!marked_at || !isTold(child, part)) return [];
    const mark = { student_id, part, marked_at, ...(group && { group }) };
    if (part === 'watch') return { ...mark, ...(!wasSentUp(child) && { is_over: true }) };
    return { ...mark, ...(day && { day }) };
  });
}

/** What an adult of this device has marked in the child; none where the results don't say all that was changed. */
export function onlyMarked(child: Student, deviceId: string): MarkedPart[] {
  const own = CHILD_PARTS.filter(part => editOf(child, part).updated_by_device === deviceId);
  const told = own.filter(part => isTold(child, part));
  return told.length === own.length ? told : [];
}

/** Whether an adult has changed the child since into something that neither the other copy nor the results say. */
export function hasMoreThanMarks(child: Student, other: Student): boolean {
  return CHILD_PARTS.some(
    part =>
      !isTold(child, part) &&
      compareEdits(child, other, part) > 0 &&
      !isSamePart(child, other, part),
  );
}
