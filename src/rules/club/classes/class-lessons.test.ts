import { expect, test } from 'vitest';
import { aClass, aClub, aSession } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { classSlotFor, slotLessonCode } from './class-lessons.ts';

const { config } = aClub();
const team = aClass();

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
