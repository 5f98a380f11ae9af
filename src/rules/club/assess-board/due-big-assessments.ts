import {
  currentWave,
  WAVE_SHORT_LABELS,
  waveSpan,
} from '../../assessment/big/assessment-windows.ts';
import { nextWaveFor } from '../../assessment/big/form-rotation.ts';
import { type MissedStart, missedStarts } from '../../assessment/big/missed-start.ts';
import {
  waveHistories,
  waveStatusLists,
  withWaveElsewhere,
} from '../../assessment/big/round-status.ts';
import { bigLaunch } from '../../assessment/hub/launch.ts';
import type { Wave } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { type AssessTodo, isFirstBig } from './assess-todo.ts';
import type { BoardRecords } from './board-records.ts';

type Cause = Pick<AssessTodo, 'reason' | 'detail' | 'for_session'>;

/** Those due at the session, after those whose round is over by then. */
export function dueBigAssessments(records: BoardRecords): AssessTodo[] {
  const { week, endingRoundWeek } = records;
  const ofSession = dueInWeek(records, week);
  if (endingRoundWeek === null) return ofSession;
  const first = new Set(ofSession.filter(isFirstBig).map(todo => todo.student_id));
  const ending = dueInWeek(records, endingRoundWeek)
    .filter(todo => !first.has(todo.student_id))
    .map((todo): AssessTodo => {
      const detail = `${todo.detail} · ends before the next session`;
      return { ...todo, reason: 'ROUND_ENDS', detail };
    });
  const taken = new Set(ending.map(todo => todo.student_id));
  return [...ending, ...ofSession.filter(todo => !taken.has(todo.student_id))];
}

/** Those due in the week's round; between rounds, those who have had none in this cycle. */
function dueInWeek(records: BoardRecords, week: number): AssessTodo[] {
  const { config, students, assessments } = records;
  const round = currentWave(config, week);
  const due = round
    ? dueInRound(round, records, week).map(child => ({ child, causeOf: causeInRound(round) }))
    : missedStarts(records, week).map(late => ({
        child: late.child,
        causeOf: () => causeOfLate(late),
      }));
  const may_be_done = round !== null && hasMetInRound(round, records, week);
  return due.flatMap(({ child, causeOf }): AssessTodo | never[] => {
    const next = nextWaveFor(child, students, config, week, assessments);
    if (!next) return [];
    const isMadeUp = next.wave === 'ENDLINE' && round !== 'ENDLINE';
    return {
      student_id: child.student_id,
      kind: 'BIG',
      ...causeOf(next.wave),
      may_be_done,
      ...(isMadeUp && { detail: 'End round of the 24 weeks before, not done yet' }),
      form: next.form_id,
      launch: bigLaunch(child.student_id, next, records.liveSessionId),
      ...(next.sequence_is_new && { wave_sequence: next.sequence }),
    };
  });
}

/** Whether the club has had a session in an earlier week of the round. */
function hasMetInRound(round: Wave, { config, sessions }: BoardRecords, week: number): boolean {
  const { from_week } = waveSpan(config, round, week);
  return sessions.some(({ week_number }) => week_number >= from_week && week_number < week);
}

/**
 * In learner-code order, but in the last week whoever has had none for longest comes first: where the round is too
 * short for all, the same children would miss every one.
 */
function dueInRound(
  round: Wave,
  { config, active, assessments }: BoardRecords,
  week: number,
): Student[] {
  const { due, span } = waveStatusLists(round, config, active, assessments, week);
  if (week < span.to_week) return due;
  const histories = waveHistories(assessments);
  const lastWeekOf = (child: Student) =>
    withWaveElsewhere(child, histories.get(child.student_id) ?? []).at(-1)?.week_number ?? 0;
  return due.sort((a, b) => lastWeekOf(a) - lastWeekOf(b));
}

/** An adult with a paper sheet ticks which one it is. */
function causeInRound(round: Wave): (wave: Wave) => Cause {
  const name = `${WAVE_SHORT_LABELS[round]} round`;
  return wave => ({
    reason: 'BIG_ROUND',
    detail: wave === round ? name : `${name} · first of these 24 weeks, so it counts as Baseline`,
    for_session: true,
  });
}

function causeOfLate({ hasJoinedSince, isDueNow }: MissedStart): Cause {
  return hasJoinedSince
    ? { reason: 'ENTRY_BASELINE', detail: 'Joined after the start round', for_session: isDueNow }
    : { reason: 'NO_BASELINE', detail: 'Start round not done yet', for_session: isDueNow };
}
