import { currentWave, WAVE_SHORT_LABELS } from '../../assessment/big/assessment-windows.ts';
import { nextWaveFor } from '../../assessment/big/form-rotation.ts';
import { type MissedStart, missedStarts } from '../../assessment/big/missed-start.ts';
import { waveStatusLists } from '../../assessment/big/round-status.ts';
import { bigLaunch } from '../../assessment/hub/launch.ts';
import type { Wave } from '../../model/club-constants.ts';
import type { AssessTodo } from './assess-todo.ts';
import type { BoardRecords } from './board-records.ts';

type Cause = Pick<AssessTodo, 'reason' | 'detail' | 'for_session'>;

/** Those due in this week's round; between rounds, those who have had none in this cycle. */
export function dueBigAssessments(records: BoardRecords): AssessTodo[] {
  const { config, week, students, active, assessments } = records;
  const round = currentWave(config, week);
  const due = round
    ? waveStatusLists(round, config, active, assessments, week).due.map(child => ({
        child,
        causeOf: causeInRound(round),
      }))
    : missedStarts(records, week).map(late => ({
        child: late.child,
        causeOf: () => causeOfLate(late),
      }));
  return due.flatMap(({ child, causeOf }): AssessTodo | never[] => {
    const next = nextWaveFor(child, students, config, week, assessments);
    if (!next) return [];
    const isMadeUp = next.wave === 'ENDLINE' && round !== 'ENDLINE';
    return {
      student_id: child.student_id,
      kind: 'BIG',
      ...causeOf(next.wave),
      ...(isMadeUp && { detail: 'End round of the 24 weeks before, not done yet' }),
      form: next.form_id,
      launch: bigLaunch(child.student_id, next, records.liveSessionId),
      ...(next.sequence_is_new && { wave_sequence: next.sequence }),
    };
  });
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
