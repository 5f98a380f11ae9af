import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import {
  isRegroupedSince,
  realPlacements,
  trackAbove,
  trackBelow,
} from '../../../rules/club/move-up/move-up-advice.ts';
import { bandOf, bandOfGroup } from '../../../rules/model/levels.ts';
import type { Student } from '../../../rules/model/student.ts';
import type { Track } from '../../../rules/model/tracks.ts';
import type { OpenAssessment } from '../open-assessment.ts';
import type { RunStart } from '../open-run.ts';

type Run = Pick<OpenAssessment, 'record' | 'child'> & {
  readonly start: Pick<RunStart, 'isFirstPlacement' | 'context' | 'others'>;
};

/** Whether the child has its first level from this result, also where an adult had chosen a class before it. */
export function gaveFirstLevel({ start, record, child }: Run): boolean {
  if (start.isFirstPlacement) return true;
  const isFirst = !start.context.previousSession && !record.value.child_before;
  return isFirst && isRegroupedSince(child.value, record.value);
}

/** The child's track, where its results put it in doubt: `above` them, or `below`. */
export function trackInDoubt({
  start,
  record,
  child,
}: Run): Record<'above' | 'below', Track | null> {
  const known = [record.value, ...start.others];
  const results = realPlacements(child.value.student_id, known);
  return { above: trackAbove(child.value, known), below: trackBelow(child.value, results) };
}

/** Whether the page says where the child stands with a class: that follows from the result, once it is stored. */
export function hasNewLevel(run: Run & Pick<OpenAssessment, 'isFinishing' | 'saveError'>): boolean {
  const isStored = !run.isFinishing.value && run.saveError.value === null;
  const { start, record, child } = run;
  const isNew = start.isFirstPlacement || isRegroupedSince(child.value, record.value);
  return isStored && isNew && isInLevelOf(record.value, child.value);
}

/** Whether another device placed the new child at another level while this assessment went on. */
export function isPlacedElsewhere({ start, record, child }: Run): boolean {
  return (
    start.isFirstPlacement &&
    child.value.current_group !== null &&
    !isInLevelOf(record.value, child.value) &&
    !isRegroupedSince(child.value, record.value)
  );
}

/** A child who has moved since is in the class of another level. */
export function isInLevelOf({ computed_result }: Assessment, { current_group }: Student): boolean {
  return computed_result !== null && bandOf(computed_result) === bandOfGroup(current_group);
}
