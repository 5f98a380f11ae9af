import { localDateOf } from '../../../base/dates.ts';
import {
  currentWave,
  WAVE_SHORT_LABELS,
  waveSpan,
} from '../../assessment/big/assessment-windows.ts';
import { nextWaveFor } from '../../assessment/big/form-rotation.ts';
import {
  hasHeldStartRound,
  needsEntryBaseline,
  waveStatusLists,
} from '../../assessment/big/round-status.ts';
import { bigLaunch } from '../../assessment/hub/launch.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Wave } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import type { AssessTodo } from './assess-todo.ts';
import type { BoardRecords } from './board-records.ts';

type Cause = Pick<AssessTodo, 'reason' | 'detail' | 'for_session'>;

/** Those due in this week's round; between rounds, those who have had none in this cycle. */
export function dueBigAssessments(records: BoardRecords): AssessTodo[] {
  const { config, week, students, active, assessments, assessmentsOf } = records;
  const round = currentWave(config, week);
  const due = round
    ? waveStatusLists(round, config, active, assessments, week).due
    : active.filter(child => needsEntryBaseline(config, week, child, assessmentsOf(child)));
  if (due.length === 0) return [];
  const causeOf = round ? causeInRound(round) : causeBetweenRounds(records);
  return due.flatMap((child): AssessTodo | never[] => {
    const next = nextWaveFor(child, students, config, week, assessments);
    if (!next) return [];
    return {
      student_id: child.student_id,
      kind: 'BIG',
      ...causeOf(child, next.wave),
      form: next.form_id,
      launch: bigLaunch(child.student_id, next, records.liveSessionId),
      ...(next.sequence_is_new && { wave_sequence: next.sequence }),
    };
  });
}

/** An adult with a paper sheet ticks which one it is. */
function causeInRound(round: Wave): (child: Student, wave: Wave) => Cause {
  const name = `${WAVE_SHORT_LABELS[round]} round`;
  return (_, wave) => ({
    reason: 'BIG_ROUND',
    detail: wave === round ? name : `${name} · first of these 24 weeks, so it counts as Baseline`,
    for_session: true,
  });
}

/** Where no start round was held, the session goes on with its placements. */
function causeBetweenRounds(records: BoardRecords): (child: Student) => Cause {
  const { config, week, students, assessments } = records;
  const wasHeld = hasHeldStartRound(config, week, students, assessments);
  const hasJoinedSince = joinedAfter(waveSpan(config, 'BASELINE', week).to_week, records.sessions);
  return child =>
    hasJoinedSince(child)
      ? { reason: 'ENTRY_BASELINE', detail: 'Joined after the start round', for_session: true }
      : { reason: 'NO_BASELINE', detail: 'Start round not done yet', for_session: wasHeld };
}

/** Told by the check-ins: a club may have come for weeks before its children were typed in. */
function joinedAfter(week: number, sessions: readonly ClassSession[]) {
  const before = sessions.filter(
    session => session.week_number <= week && session.attendance_records.length > 0,
  );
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
