import { expect, test } from 'vitest';
import { aSession, marks } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { stampDetails } from './session-changes.ts';

const session = aSession({ details_at: '2026-01-17T09:00:00.000Z', session_name: 'Old' });
const NOW = '2026-01-17T10:00:00.000Z';

test('check-in and finished blocks leave the stamp of the other details alone', () => {
  const ticked = {
    ...session,
    attendance_records: marks({ ada: 'P' }),
    blocks_done: { story: { at: NOW, by: null } },
  };
  expect(stampDetails(session, ticked, NOW)).toBe(ticked);
});

test('a changed, added or removed detail moves the stamp', () => {
  const { session_name: _, ...unnamed } = session;
  for (const changed of [
    { ...session, ended_at: NOW },
    { ...session, session_name: 'New' },
    unnamed,
  ]) {
    expect(stampDetails(session, changed, NOW).details_at).toBe(NOW);
  }
});

test('lessons that are filled in beat the plan’s own earlier copy, and no later one of an adult', () => {
  const lesson = { pack: 'SEASON_A', lesson: 'L02', suggested: true } as const;
  const filled = aPlan([aBlock('station_split')], { lessons: { 'station_split-1@B1': lesson } });
  const planned_at = '2026-01-16T18:00:00.000Z';
  const picked = aPlan([aBlock('station_split')]);
  const planned = { ...session, club_plan: picked, planned_at, plan_at: planned_at };
  const { details_at } = session;
  expect(stampDetails(planned, { ...planned, club_plan: filled }, NOW)).toMatchObject({
    planned_at,
    plan_at: '2026-01-16T18:00:00.001Z',
    details_at,
  });
  const readyMade = stampDetails(session, { ...session, club_plan: filled }, NOW);
  expect(readyMade).toMatchObject({ plan_at: session.created_at, details_at });
  expect(stampDetails(planned, { ...planned, club_plan: aPlan([]) }, NOW).plan_at).toBe(NOW);
});
