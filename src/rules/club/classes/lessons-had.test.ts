/*
 * Runs `lessonsHad` a week after an attended first day, with the plan's last block on and then
 * off: the first gives L01, the second null, so attendance by itself does not count as a lesson.
 */
import { expect, test } from 'vitest';
import { aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { setBlockEnabled } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { lessonsHad } from './lessons-had.ts';

test('a class has had no lesson after a first day that ended without one', () => {
  const plan = planFromPreset('week1_baseline', null);
  const hadAfter = (isHeld: boolean) => {
    const club_plan = setBlockEnabled(plan, plan.blocks.length - 1, isHeld);
    const sessions = [sessionOfWeek(1, { ada: 'P' }, { club_plan })];
    return lessonsHad(aClub(), { sessions, students: [], teams: [aClass()] }, saturdayOf(2)).B1;
  };
  expect([true, false].map(hadAfter)).toEqual(['L01', null]);
});
