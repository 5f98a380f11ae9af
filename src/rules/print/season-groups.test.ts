/*
 * Follows four children through Saturdays that were held and checks which group
 * `withGroupsOfSeason` gives each of them at the end of a season. `childOf` builds a child with
 * its placement result, and `groupsOn` feeds the children, the classes and the held weeks to the
 * function and keeps only the groups, in the order of `students`. The same club is then asked
 * without sessions, and with only its last ones.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import type { GroupCode } from '../model/levels.ts';
import type { EarlierGroup, Student } from '../model/student.ts';
import { withGroupsOfSeason } from './season-groups.ts';

const teams = [aClass(), aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' })];
const at = (week: number) => `${saturdayOf(week)}T15:00:00.000Z`;

/** A child of the second class since a week, placed in its first. */
function childOf(placedIn: number, since: number, before?: GroupCode) {
  // Without `before` the child has no group until week `since`, so the earlier days count as days
  // without a level.
  const earlier: EarlierGroup[] = before
    ? [{ group: before, team_id: 'class-1', since: at(placedIn), until: at(since) }]
    : [];
  const student = aChild({
    student_id: `${placedIn}-${since}`,
    team_id: 'class-2',
    current_group: 'UGO_A2',
    group_assigned_at: at(since),
    earlier_groups: earlier,
  });
  const { student_id } = student;
  const assessed_on = saturdayOf(placedIn);
  return { student, result: aPlacement({ assessment_id: student_id, student_id, assessed_on }) };
}

test('a certificate tells of the level in which the child spent the season, not of the newest', () => {
  const held = (weeks: number) =>
    Array.from({ length: weeks }, (_, i) => sessionOfWeek(i + 1, { other: 'P' }));
  const children = [childOf(1, 11, 'UGO_A1'), childOf(1, 4, 'UGO_A1'), childOf(10, 10)];
  const waiting = aChild({ current_group: 'ODUM_B', group_assigned_at: at(2) });
  const students: Student[] = [...children.map(({ student }) => student), waiting];
  const assessments = children.map(({ result }) => result);
  const groupsOf = (children: readonly Student[]) => children.map(child => child.current_group);
  const groupsOn = (week: number, sessions = held(week)) =>
    groupsOf(withGroupsOfSeason({ students, teams, sessions, assessments }, saturdayOf(week)));
  // Up to week 12 the first child was in UGO_A1 until week 11, so that wins; the second left it in
  // week 4, so UGO_A2 wins. The third has had a group only since week 10, and the days without one
  // are more frequent: null. The waiting child has had ODUM_B since week 2.
  expect(groupsOn(12)).toEqual(['UGO_A1', 'UGO_A2', null, 'ODUM_B']);
  // A season later all have had the lessons of their level.
  expect(groupsOn(24)).toEqual(['UGO_A2', 'UGO_A2', 'UGO_A2', 'ODUM_B']);
  // With no held day there is nothing to count, and the groups of today come back unchanged.
  expect(groupsOn(12, [])).toEqual(['UGO_A2', 'UGO_A2', 'UGO_A2', 'ODUM_B']);

  // One that came to the club late has the children's list and the last days.
  const onPhone = { students, teams, sessions: held(12).slice(-3), assessments: [] };
  // Three days can't show that the third child missed most of the season. With the start date the
  // weeks are counted back from the last held one, and the result must equal that of the full
  // records.
  const groups = groupsOf(withGroupsOfSeason(onPhone, saturdayOf(12), '2026-01-05'));
  expect(groups).toEqual(groupsOn(12));
});
