import { expect, test } from 'vitest';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { setBlockEnabled } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { furthestLessonsHad, lessonHadByClass } from './lessons-had.ts';

const TEAMS = [aClass({ team_id: 'sun' }), aClass({ team_id: 'moon', name: 'Moon', level: 'B2' })];

test('a new season takes no lesson from a child, and neither does moving up', () => {
  const sessions = Array.from({ length: 14 }, (_, i) =>
    sessionOfWeek(i + 1, { ada: 'P' }, { ended_at: `${saturdayOf(i + 1)}T12:00:00.000Z` }),
  );
  const hadBy = (week: number, child: ReturnType<typeof aChild>, known = sessions) => {
    const facts = { config: aClub().config, sessions: known, teams: TEAMS };
    return furthestLessonsHad(child, facts, saturdayOf(week));
  };
  const since = '2026-01-10T09:00:00.000Z';
  const stays = aChild({ team_id: 'sun', current_group: 'UGO_A1', group_assigned_at: since });
  expect(hadBy(1, stays)).toEqual({});
  expect(hadBy(6, stays)).toEqual({ B1: 'L05' });
  expect(hadBy(14, stays)).toEqual({ B1: 'L12' });
  // A phone that has just joined the club.
  expect(hadBy(15, stays, sessions.slice(-1))).toEqual({ B1: 'L12' });
  const joins = { ...stays, group_assigned_at: `${saturdayOf(13)}T12:00:00.000Z` };
  expect(hadBy(15, joins, sessions.slice(-1))).toEqual({ B1: 'L02' });

  const until = `${saturdayOf(8)}T13:00:00.000Z`;
  const movedUp = aChild({
    team_id: 'moon',
    current_group: 'UGO_A2',
    group_assigned_at: until,
    earlier_groups: [{ group: 'UGO_A1', team_id: 'sun', since, until }],
  });
  expect(hadBy(11, movedUp)).toEqual({ B1: 'L08', B2: 'L10' });
});

test('a child of one of two classes that joined a raised one has had the lessons of its level', () => {
  const sessions = [2, 3].map(week =>
    sessionOfWeek(week, { ada: 'P' }, { ended_at: `${saturdayOf(week)}T12:00:00.000Z` }),
  );
  const earlier_levels = [{ level: 'B1', until: `${saturdayOf(3)}T15:00:00.000Z` }] as const;
  const raised = aClass({ team_id: 'sun', level: 'B2', earlier_levels });
  const teams = [raised, TEAMS[1]!, aClass({ team_id: 'stars', name: 'Stars', level: 'B2' })];
  const group_assigned_at = '2026-01-10T09:00:00.000Z';
  const child = aChild({ team_id: 'sun', current_group: 'UGO_A2', group_assigned_at });
  const facts = { config: aClub().config, sessions, teams };
  expect(furthestLessonsHad(child, facts, saturdayOf(4))).toEqual({ B2: 'L03' });
});

test('a class has had no lesson after a first day that ended without one', () => {
  const plan = planFromPreset('week1_baseline', null);
  const hadAfter = (isHeld: boolean) => {
    const club_plan = setBlockEnabled(plan, plan.blocks.length - 1, isHeld);
    const ended_at = `${saturdayOf(1)}T12:00:00.000Z`;
    const sessions = [sessionOfWeek(1, { ada: 'P' }, { club_plan, ended_at })];
    return lessonHadByClass(aClub(), sessions, saturdayOf(2))({ key: 'sun', level: 'B1' });
  };
  expect([true, false].map(hadAfter)).toEqual(['L01', null]);
  // Where no records tell of any day, the calendar does.
  const ofCalendar = [1, 2, 13].map(week =>
    lessonHadByClass(aClub(), [], saturdayOf(week))({ key: 'sun', level: 'B1' }),
  );
  expect(ofCalendar).toEqual([null, 'L01', 'L12']);
});
