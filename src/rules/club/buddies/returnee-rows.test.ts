/*
 * Checks which lesson's sounds a child catches up on after missing a session. The cases differ
 * only in the lesson that is taught on the day of coming back.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { returneeRows } from './returnee-rows.ts';

const { config } = aClub();
const teams = [aClass({ team_id: 'sun' })];
const students = ['ada', 'obi'].map((student_id, i) =>
  aChild({ student_id, learner_code: `ZLM-${i}`, team_id: 'sun', current_group: 'UGO_A1' }),
);

/**
 * One week's session for the class sun, with its lesson and ada's mark; obi is present each time.
 */
function taught(week: number, lesson: LessonId, ada: 'P' | 'A') {
  const lessons = { 'station_split-1@sun': { pack: 'SEASON_A', lesson } as const };
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  return sessionOfWeek(week, { ada, obi: 'P' }, { club_plan });
}

test.each([
  ['L06', 'Sounds from SA-F1-L05: g, o, u'],
  ['L01', undefined],
] as const)('a child who comes back to %s catches up on the lesson before it', (today, sounds) => {
  const current = taught(6, today, 'P');
  // Ada is there in week 4, misses L05 in week 5 and is back in week 6.
  const sessions = [taught(4, 'L04', 'P'), taught(5, 'L05', 'A'), current];
  const rows = returneeRows({ current, students, sessions, teams, config }, seasonRegistry);
  // Obi missed nothing and has no row. For L06 the sounds are those of L05; L01 has no lesson
  // before it, so ada keeps her row but gets no sounds, although she missed L05.
  expect(rows.map(({ student_id, text }) => [student_id, text?.sounds])).toEqual([['ada', sounds]]);
});
