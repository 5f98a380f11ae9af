import { waveLabel, waveSpan } from '../../rules/assessment/big/assessment-windows.ts';
import { WAVE_NAMES } from '../../rules/assessment/big/wave-texts.ts';
import { cycleEndWeek } from '../../rules/course/calendar/club-cycles.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Wave } from '../../rules/model/club-constants.ts';

/** In the first cycle a round goes by the week for which the club has planned it. */
export function roundLabels(config: ClubConfig, cycleNo: number): Readonly<Record<Wave, string>> {
  if (cycleNo > 1) return WAVE_NAMES;
  const inFirst = (wave: Wave) =>
    waveLabel(wave, waveSpan(config, wave, cycleEndWeek(config, 1)).from_week);
  return {
    BASELINE: inFirst('BASELINE'),
    MIDLINE: inFirst('MIDLINE'),
    ENDLINE: inFirst('ENDLINE'),
  };
}
