import { matrixToPractise } from '../../rules/assessment/sounds/catch-up-groups.ts';
import {
  matrixSinceTaught,
  soundMatrix,
  soundRows,
  studentColumn,
} from '../../rules/assessment/sounds/sound-matrix.ts';
import { lessonsHad } from '../../rules/club/classes/lessons-had.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import { countedWeeks } from '../../rules/course/calendar/club-cycles.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { soundsTaughtSince } from '../../rules/planning/companion/sounds-taught.ts';
import type { ChildSound, GrowthSource } from '../../rules/records/growth/growth-source.ts';
import { loadSoundEvidence } from '../assessment/sound-data.ts';
import { loadClub } from '../load-club.ts';

/**
 * How a child stands with each sound in the present cycle, as its class's page counts it. The assessments, which take
 * longest to decrypt, are in the source already.
 */
export async function loadChildSounds(club: Cohort, source: GrowthSource): Promise<ChildSound[]> {
  const { student, today } = source;
  const { cohort_id, student_id, team_id } = student;
  const weeks = countedWeeks(club.config, weekNumberOf(today, club.start_date));
  const [evidence, { students, teams }] = await Promise.all([
    loadSoundEvidence(cohort_id, weeks?.from, source),
    loadClub(cohort_id, ['students', 'teams']),
  ]);
  const classmates = students.filter(child => team_id && child.team_id === team_id);
  const children = classmates.length > 0 ? classmates : [student];
  const records = { ...source, students: children, teams };
  const matrix = matrixSinceTaught(
    soundMatrix(evidence, [student_id], soundRows(), weeks),
    evidence,
    soundsTaughtSince(club.config, records, weeks, today),
  );
  const practised = matrixToPractise(
    matrix,
    withGroupsOfToday(children, teams),
    lessonsHad(club, { ...records, students }, today),
  );
  return [...studentColumn(practised, student_id)].map(([sound, state]) => ({ sound, state }));
}
