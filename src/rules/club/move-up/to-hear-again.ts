import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { latestPromotionDecisions } from './promotions.ts';

export const TO_HEAR_AGAIN_TEXT = 'To be assessed again before a move up';

/** Whom the lead teacher wants to hear again before a move up, until the child's next result. */
export function childrenToHearAgain(
  children: readonly Student[],
  sessions: readonly ClassSession[],
): Set<string> {
  const decisions = latestPromotionDecisions(sessions);
  const isDue = ({ student_id, last_assessed_at }: Student) => {
    const made = decisions.get(student_id);
    return made?.decision === 'REASSESS' && (last_assessed_at ?? '') <= made.decided_at;
  };
  return new Set(children.filter(isDue).map(({ student_id }) => student_id));
}
