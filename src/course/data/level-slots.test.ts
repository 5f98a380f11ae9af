/*
 * Compares the slots loaded for a test club with those that trackSlots works out from its config
 * alone.
 */
import { expect, test } from 'vitest';
import { aClub } from '../../testing/club.ts';
import { trackSlots } from '../calendar/lesson-sets.ts';
import { loadLevelSlots } from './level-slots.ts';

test('while the records are locked the calendar says which lesson each track has', async () => {
  const club = aClub();
  expect(await loadLevelSlots(club, 3)).toEqual(trackSlots(club.config, 3));
});
