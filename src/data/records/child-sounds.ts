import {
  soundMatrix,
  soundRows,
  studentColumn,
} from '../../rules/assessment/sounds/sound-matrix.ts';
import { countedWeeks } from '../../rules/course/calendar/club-cycles.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import type { ChildSound, GrowthSource } from '../../rules/records/growth/growth-source.ts';
import { loadSoundEvidence } from '../assessment/sound-data.ts';

/**
 * How a child stands with each sound in the present cycle. Only the quiz answers are read: the assessments, which take
 * longest to decrypt, are in the source already.
 */
export async function loadChildSounds(club: Cohort, source: GrowthSource): Promise<ChildSound[]> {
  const { cohort_id, student_id } = source.student;
  const weeks = countedWeeks(club.config, weekNumberOf(source.today, club.start_date));
  const evidence = await loadSoundEvidence(cohort_id, weeks?.from, source);
  const matrix = soundMatrix(evidence, [student_id], soundRows(), weeks);
  return [...studentColumn(matrix, student_id)].map(([sound, state]) => ({ sound, state }));
}
