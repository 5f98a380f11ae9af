import { localDateOf } from '../../../base/dates.ts';
import { markedAtMs } from '../../model/check-in.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { latestPromotionDecisions } from './promotions.ts';

export const TO_HEAR_AGAIN_TEXT = 'To be assessed again before a move up';

/**
 * Whom the lead teacher wants to hear again before a move up: first at every session that is checked in after
 * that decision, until the child's next result, which a device may know of without having it. Not who needs the
 * made-up word check alone.
 */
export function childrenToHearAgain(
  children: readonly Student[],
  sessions: readonly ClassSession[],
  session: ClassSession | null,
  decisions: ReadonlyMap<string, PromotionDecision> = latestPromotionDecisions(sessions),
): Set<string> {
  const isDue = ({ student_id, active_flags, last_assessed_at }: Student) => {
    const { decision, decided_at = '', asks_word_check } = decisions.get(student_id) ?? {};
    const isAsked = decision === 'REASSESS' && active_flags.includes('FLAG_PROMOTION_WATCH');
    if (!isAsked || asks_word_check || (last_assessed_at ?? '') > decided_at) return false;
    return !session || isBeforeCheckIn(decided_at, session);
  };
  return new Set(children.filter(isDue).map(({ student_id }) => student_id));
}

function isBeforeCheckIn(time: string, session: ClassSession): boolean {
  if (localDateOf(time)! < session.session_date) return true;
  return session.attendance_records.every(mark => markedAtMs(mark, session) > Date.parse(time));
}
