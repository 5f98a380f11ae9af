import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { isRegroupedSince } from '../../../rules/club/move-up/move-up-advice.ts';
import { bandOf, bandOfGroup } from '../../../rules/model/levels.ts';
import type { Student } from '../../../rules/model/student.ts';
import type { OpenAssessment } from '../open-assessment.ts';

type Run = Pick<OpenAssessment, 'record' | 'child'> & {
  readonly start: { readonly isFirstPlacement: boolean };
};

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
