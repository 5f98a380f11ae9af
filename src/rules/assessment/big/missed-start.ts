import { localDateOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { waveSpan } from './assessment-windows.ts';
import {
  hasEndToMakeUp,
  hasHeldStartRound,
  inCodeOrder,
  needsEntryBaseline,
  waveRecordsOf,
  withWaveElsewhere,
} from './round-status.ts';

export interface RoundsClub {
  readonly config: ClubConfig;
  readonly students: readonly Student[];
  readonly sessions: readonly ClassSession[];
  /** Only for what the children don't tell themselves: each knows its latest big assessment. */
  readonly assessments?: readonly Assessment[];
}

/** A child who has had no big assessment in this cycle, though its start round is over. */
export interface MissedStart {
  readonly child: Student;
  readonly hasJoinedSince: boolean;
  /** Otherwise the child is placed first. */
  readonly isDueNow: boolean;
}

/** In learner-code order; nobody while a round is open. Where no start round was held, sessions go on with placements. */
export function missedStarts(club: RoundsClub, week: number): MissedStart[] {
  const { config, students, sessions, assessments = [] } = club;
  const own = groupedBy(assessments, record => record.student_id);
  const ownOf = ({ student_id }: Student) => own.get(student_id) ?? [];
  const late = students.filter(child => needsEntryBaseline(config, week, child, ownOf(child)));
  if (late.length === 0) return [];
  const wasHeld = hasHeldStartRound(config, week, students, assessments);
  const isNew = joinedAfter(waveSpan(config, 'BASELINE', week).to_week, sessions);
  return inCodeOrder(late).map(child => {
    const hasJoinedSince = isNew(child);
    const history = withWaveElsewhere(child, waveRecordsOf(child.student_id, ownOf(child)));
    const isDueNow = hasJoinedSince || wasHeld || hasEndToMakeUp(config, week, history);
    return { child, hasJoinedSince, isDueNow };
  });
}

/** Which of these children read the big assessment's cards between the rounds. */
export function dueBetweenRounds(
  among: readonly Student[],
  club: RoundsClub,
  week: number,
): Student[] {
  const ids = new Set(among.map(child => child.student_id));
  return missedStarts(club, week).flatMap(({ child, isDueNow }) =>
    isDueNow && ids.has(child.student_id) ? child : [],
  );
}

/** Told by the check-ins: a club may have come for weeks before its children were typed in. */
function joinedAfter(week: number, sessions: readonly ClassSession[]) {
  const before = sessions.filter(session => session.week_number <= week && isCheckedIn(session));
  const lastDay = before
    .map(session => session.session_date)
    .sort()
    .at(-1);
  const onList = new Set(
    before.flatMap(session => session.attendance_records.map(mark => mark.student_id)),
  );
  return ({ student_id, created_at }: Student): boolean => {
    const added = localDateOf(created_at);
    return lastDay !== undefined && added !== null && added > lastDay && !onList.has(student_id);
  };
}
