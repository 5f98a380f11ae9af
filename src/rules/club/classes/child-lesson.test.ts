/*
 * Checks which class's lesson `lessonOfChild` finds when a child's level and class disagree. One
 * plan block holds a different lesson for each of two classes, so the lesson code tells which
 * class was used.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { inNewGroup } from '../move-up/promotions.ts';
import { lessonOfChild } from './child-lesson.ts';

test('a child with an approved move up has its old class’s lesson until it moves', () => {
  const { config, start_date } = aClub();
  const teams = [aClass(), aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' })];
  const club_plan = aPlan([aBlock('station_split')], {
    lessons: {
      'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L09' },
      'station_split-1@class-2': { pack: 'SEASON_A', lesson: 'L04' },
    },
  });
  const session = sessionOfWeek(4, {}, { club_plan });
  const lessonOf = (child: ReturnType<typeof aChild>) =>
    lessonOfChild({ config, sessions: [session] }, child, { students: [child], teams }, session)
      ?.lesson;

  const child = aChild({ team_id: 'class-1', current_group: 'UGO_A1' });
  const approved = inNewGroup(child, 'UGO_A2', '', 4, start_date);
  // The approved child has the group of class-2's level but still the `team_id` of class-1, and
  // the class decides.
  expect(lessonOf(approved)).toBe('L09');
  expect(lessonOf({ ...approved, team_id: 'class-2' })).toBe('L04');
  // Without a group there is no track and so no lesson, even though the child still has a
  // `team_id`.
  expect(lessonOf({ ...child, current_group: null })).toBeUndefined();
});
