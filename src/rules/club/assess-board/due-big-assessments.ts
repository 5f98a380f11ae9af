import { currentWave, WAVE_SHORT_LABELS } from '../../assessment/big/assessment-windows.ts';
import { nextWaveFor } from '../../assessment/big/form-rotation.ts';
import { dueForBig } from '../../assessment/big/round-status.ts';
import { bigLaunch } from '../../assessment/hub/launch.ts';
import type { AssessTodo } from './assess-todo.ts';
import type { BoardRecords } from './board-records.ts';

/** Those due in the week's round; between rounds, those who joined after the first one. */
export function dueBigAssessments(records: BoardRecords): AssessTodo[] {
  // `week` is that of the board's session, so a session in another week can change the round.
  const { config, week, students, active, assessments, session, liveSessionId } = records;
  const round = currentWave(config, week);
  const cause = round
    ? ({ reason: 'BIG_ROUND', detail: `${WAVE_SHORT_LABELS[round]} round` } as const)
    : ({ reason: 'ENTRY_BASELINE', detail: 'Joined after the start round' } as const);
  return dueForBig(config, week, active, assessments).flatMap((child): AssessTodo | never[] => {
    const next = nextWaveFor(child, students, config, week, assessments);
    if (!next) return [];
    return {
      student_id: child.student_id,
      kind: 'BIG',
      ...cause,
      form: next.form_id,
      launch: bigLaunch(child.student_id, next, liveSessionId),
      ...(next.sequence_is_new && { wave_sequence: next.sequence }),
      for_session: session !== null,
    };
  });
}
