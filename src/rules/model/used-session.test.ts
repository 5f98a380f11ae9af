/*
 * Checks which of two sessions of one week is kept: the phone's while only that one has a
 * club_plan, and the laptop's checked-in one as soon as both have a plan.
 */
import { expect, test } from 'vitest';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aPlan } from '../../testing/course/plans.ts';
import { heldDays } from './used-session.ts';

test('a phone’s session gives way to the laptop’s of that day once that one has a plan, too', () => {
  const ofPhone = sessionOfWeek(2, { ada: 'P' }, { club_plan: aPlan([]) });
  const checkedIn = sessionOfWeek(2, { ada: 'P' }, { on_laptop: true });
  const planned = { ...checkedIn, club_plan: aPlan([]) };
  expect(heldDays([checkedIn, ofPhone])).toEqual([ofPhone]);
  expect(heldDays([planned, ofPhone])).toEqual([planned]);
});
