import { currentWave, cycleNoOf, waveSpan } from '../../assessment/big/assessment-windows.ts';
import { isFinishedWave, type WaveRecord } from '../../assessment/big/round-status.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { RecordLists } from '../cohort-state.ts';

/**
 * A phone that hasn't heard of a child's Start result names the Middle or End round's one so, and it would replace the
 * real one. Every device names them alike, so no record needs a new stamp. `others` are the results of a second device.
 */
export function withKnownRounds<Lists extends Pick<RecordLists, 'assessments'>>(
  lists: Lists,
  others: readonly Assessment[],
  config: ClubConfig,
): Lists {
  const starts = [...lists.assessments, ...others].filter(isStart);
  const assessments = lists.assessments.map(record => {
    const { week_number, student_id } = record;
    const wave = isStart(record) && currentWave(config, week_number);
    if (!wave || wave === 'BASELINE') return record;
    const { from_week } = waveSpan(config, wave, week_number);
    const cycleNo = cycleNoOf(config, record);
    const hasStarted = starts.some(
      start =>
        start.student_id === student_id &&
        start.week_number < from_week &&
        cycleNoOf(config, start) === cycleNo,
    );
    return hasStarted ? { ...record, wave: { ...record.wave, wave } } : record;
  });
  return { ...lists, assessments };
}

function isStart(record: Assessment): record is WaveRecord {
  return isFinishedWave(record) && record.wave.wave === 'BASELINE';
}
