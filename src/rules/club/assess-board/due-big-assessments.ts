import { currentWave, WAVE_SHORT_LABELS } from '../../assessment/big/assessment-windows.ts';
import { nextWaveFor } from '../../assessment/big/form-rotation.ts';
import { needsEntryBaseline, waveStatusLists } from '../../assessment/big/round-status.ts';
import { bigLaunch } from '../../assessment/hub/launch.ts';
import type { AssessTodo } from './assess-todo.ts';
import type { BoardRecords } from './board-records.ts';

/** Those due in this week's round; between rounds, those who joined after the first. */
export function dueBigAssessments(records: BoardRecords): AssessTodo[] {
  const { config, week, students, active, assessments, assessmentsOf } = records;
  const round = currentWave(config, week);
  const due = round
    ? waveStatusLists(round, config, active, assessments, week).due
    : active.filter(child => needsEntryBaseline(config, week, child, assessmentsOf(child)));
  return due.flatMap((child): AssessTodo | never[] => {
    const next = nextWaveFor(child, students, config, week, assessments);
    if (!next) return [];
    return {
      student_id: child.student_id,
      kind: 'BIG',
      reason: round ? 'BIG_ROUND' : 'ENTRY_BASELINE',
      detail: round ? `${WAVE_SHORT_LABELS[round]} round` : 'Joined after the start round',
      form: next.form_id,
      launch: bigLaunch(child.student_id, next, records.liveSessionId),
      ...(next.sequence_is_new && { wave_sequence: next.sequence }),
      for_session: true,
    };
  });
}
