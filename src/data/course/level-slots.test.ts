/*
 * No store is unlocked here, so loading the club fails and loadLevelSlots must fall back to
 * trackSlots.
 */
import { expect, test } from 'vitest';
import { trackSlots } from '../../rules/course/calendar/lesson-sets.ts';
import { aClub } from '../../testing/club/club.ts';
import { loadLevelSlots } from './level-slots.ts';

test('while the records are locked the calendar says which lesson each track has', async () => {
  const club = aClub();
  expect(await loadLevelSlots(club, 3)).toEqual(trackSlots(club.config, 3));
});
