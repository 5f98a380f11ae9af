import { expect, test } from 'vitest';
import { trackSlots } from '../../rules/course/calendar/lesson-sets.ts';
import { aClub } from '../../testing/club/club.ts';
import { loadLevelSlots } from './level-slots.ts';

test('while the records are locked the calendar says which lesson each track has', async () => {
  const club = aClub();
  const { ofTracks, ofChild } = await loadLevelSlots(club, 3, '2026-01-24');
  expect(ofTracks).toEqual(trackSlots(club.config, 3));
  expect(ofChild({ team_id: 'class-1' })).toEqual(ofTracks);
});
