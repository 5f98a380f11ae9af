import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aClass, aClub, aSession } from '../../../testing/club.ts';
import { aBlock, aPlan } from '../../../testing/plans.ts';
import { classSlotFor, sessionPlanRows, slotLessonCode } from './class-lessons.ts';

const { config } = aClub();
const team = aClass();
const cls = { key: team.team_id, level: team.level };

test('a class has the course’s lesson until a plan gives it another', () => {
  const code = (week: number, session: ReturnType<typeof aSession> | null) => {
    const context = { config, data: { sessions: session ? [session] : [] } };
    return slotLessonCode(config, classSlotFor(context, team, week, session), week, 'B1');
  };
  expect(code(3, null)).toBe('SA-F1-L03');
  expect(code(1, null)).toBe('Wk 1');
  expect(slotLessonCode(config, { slot: null, week1: false }, 2, 'B1')).toBe('—');
  const plan = aPlan([aBlock('station_split')], {
    lessons: { 'station_split-1@class-1': { pack: 'SEASON_B', lesson: 'L05' } },
  });
  expect(code(3, aSession({ week_number: 3, club_plan: plan }))).toBe('SB-F1-L05');
  expect(code(1, aSession({ week_number: 1, club_plan: plan }))).toBe('SB-F1-L05');
});

test('the plan of a class tells what is done, also when only this class has done it', () => {
  const club_plan = aPlan([aBlock('storytelling'), aBlock('station_split')]);
  const by = { at: '2026-01-17T10:00:00.000Z', by: null };
  const session = aSession({ club_plan, blocks_done: { 'station_split-1@class-1': by } });
  const rows = sessionPlanRows(
    config,
    session,
    cls,
    seasonRegistry.lessonSetForWeek(config, session.week_number).lessons,
  );
  expect(rows).toMatchObject({ done: 1, total: 2 });
  expect(rows?.rows.map(row => [row.where, row.who_text, row.done])).toEqual([
    ['WHOLE', 'A1', false],
    ['SCREEN', 'A1', true],
  ]);
  expect(
    sessionPlanRows(
      config,
      session,
      { key: 'class-2', level: 'B1' },
      seasonRegistry.lessonSetForWeek(config, session.week_number).lessons,
    )?.done,
  ).toBe(0);
  expect(
    sessionPlanRows(
      config,
      aSession(),
      cls,
      seasonRegistry.lessonSetForWeek(config, session.week_number).lessons,
    ),
  ).toBeNull();
});
