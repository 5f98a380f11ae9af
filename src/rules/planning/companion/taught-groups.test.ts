/*
 * Checks which group of sounds counts as the last one taught to a child, and when a club gets no
 * answer at all. The first two tests build weekly sessions for one child, have `daysOfChildren`
 * turn them into its days, and ask `taughtGroups` for a Saturday.
 */
import { expect, test } from 'vitest';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { startRun } from '../../course/run/session-clock.ts';
import type { Student } from '../../model/student.ts';
import { daysOfChildren } from './score-timings.ts';
import { taughtGroups } from './taught-groups.ts';

const TEAMS = [
  aClass({ team_id: 'stars', name: 'Stars', level: 'B1' }),
  aClass({ team_id: 'comets', name: 'Comets', level: 'B2' }),
  aClass({ team_id: 'owls', name: 'Owls', level: 'INT' }),
];
const STAR = { team_id: 'stars', current_group: 'UGO_A1' } as const;
const COMET = { team_id: 'comets', current_group: 'UGO_A2' } as const;
const OWL = { team_id: 'owls', current_group: 'ODUM_B' } as const;
/**
 * Joining in week 3 leaves out the days before. In Fundamental 1 the sounds known before later
 * lessons make up for that; Intermediate goes by the weeks since joining, and week 6 is still too
 * early.
 */
const SINCE_WEEK_3 = { group_assigned_at: `${saturdayOf(3)}T10:00:00.000Z` };

// Each class takes a lesson a week, and after twelve begins anew.
test.each<[string, Partial<Student>, number, number | undefined, number[]?]>([
  ['learns the rest of its first group today', STAR, 2, undefined],
  ['had that group a week ago', STAR, 3, 1],
  ['was away for half of it, and for its review', STAR, 4, undefined, [2, 3]],
  ['was away for half of it, but came to its review', STAR, 4, 1, [2]],
  ['has had all groups of Fundamental 1', STAR, 12, 3],
  ['begins these anew', STAR, 14, 3],
  ['sat in Intermediate at first', { ...STAR, ...SINCE_WEEK_3 }, 12, 3],
  ['knew three groups before its first lesson', COMET, 2, undefined],
  ['has had its first group in Fundamental 2', COMET, 3, 4],
  ['has had all of them', COMET, 12, 7],
  ['goes through all sounds again by the plan', OWL, 9, 5],
  ['has begun to', { ...OWL, ...SINCE_WEEK_3 }, 6, undefined],
])('a child who %s', (_, fields, week, group, awayIn = []) => {
  const child = aChild({ student_id: 'ada', ...fields });
  // Today's session is among them but does not count yet: in week 2 the first group is still
  // incomplete, and week 3 is the first day that shows it as had.
  const club = {
    config: aClub().config,
    students: [child],
    teams: TEAMS,
    sessions: Array.from({ length: week }, (_, i) =>
      sessionOfWeek(i + 1, { ada: awayIn.includes(i + 1) ? 'A' : 'P' }),
    ),
  };
  const groupOf = taughtGroups(aClub(), club, daysOfChildren(club), saturdayOf(week));
  expect(groupOf?.(child)?.group).toBe(group);
});

test('a phone that joined in mid-season takes the class to have had the groups before', () => {
  const child = aChild({ student_id: 'ada', ...STAR });
  const club = {
    config: aClub().config,
    students: [child],
    teams: TEAMS,
    // From the tenth lesson on; the first two of the next season teach the first group again.
    sessions: Array.from({ length: 6 }, (_, i) => sessionOfWeek(i + 10, { ada: 'P' })),
  };
  // Week 15 is today, so weeks 10 to 14 count. `findLast` takes the highest complete group, so
  // teaching group 1 again does not lower the answer.
  const groupOf = taughtGroups(aClub(), club, daysOfChildren(club), saturdayOf(15));
  expect(groupOf?.(child)?.group).toBe(3);
});

test('a club that follows the lesson screen is judged by its plan', () => {
  const timeline_run = startRun('BIGSCREEN_60', `${saturdayOf(6)}T10:00:00.000Z`);
  const sessions = [sessionOfWeek(5), sessionOfWeek(6, {}, { timeline_run })];
  const club = { config: aClub().config, students: [], teams: TEAMS, sessions };
  // On the day of week 5 no run on the lesson screen has taken place; by week 6 the only run is
  // one, which is enough. No child is looked up, so the map of days can be empty.
  const groupsOn = (date: string) => taughtGroups(aClub(), club, new Map(), date);
  expect([saturdayOf(5), saturdayOf(6)].map(groupsOn)).toEqual([expect.any(Function), undefined]);
});
