/*
 * Asks areTestsToCome about the session of week 2 with one other day in the list, and varies that
 * day's marks, plan or date, or today, until no tests are to come.
 */
import { expect, test } from 'vitest';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { areTestsToCome } from './tests-to-come.ts';

const FIRST_DAY = { mode: 'WEEK1_BASELINE' } as const;
/**
 * The mode stays that of a first day, so the false for this one comes from its plan, which has no
 * placement checks.
 */
const planned = { ...FIRST_DAY, club_plan: planFromPreset('club_standard_120', null) };

test.each<[string, ClassSession, string, boolean]>([
  ['the first day', sessionOfWeek(1, {}, FIRST_DAY), '2026-01-06', true],
  [
    'the first day, once children have come',
    sessionOfWeek(1, { ada: 'P' }, FIRST_DAY),
    '2026-01-10',
    false,
  ],
  ['a first day that fell out', sessionOfWeek(1, {}, FIRST_DAY), '2026-01-13', false],
  ['a first day without tests', sessionOfWeek(1, {}, planned), '2026-01-06', false],
  ['a later day', sessionOfWeek(3, {}, FIRST_DAY), '2026-01-06', false],
])('tests are still to come before the session of week 2: %s', (_, day, today, areToCome) => {
  const session = sessionOfWeek(2);
  // The session of week 2 is in the list too, but drops out because its date is not before itself.
  expect(areTestsToCome(session, { config: null, sessions: [day, session] }, today)).toBe(
    areToCome,
  );
});
