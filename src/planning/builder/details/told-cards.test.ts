/*
 * Checks which tasks the adults' phones announce for a block, under different groups, books and
 * lessons. Most cases go through one helper that builds a small club day and flattens the cards to
 * strings; those that turn on null, on an empty list or on the lookup's answer call toldCards
 * directly.
 */
import { expect, test } from 'vitest';
import type { PlanBlock } from '../../../rules/course/plan/lesson-plan.ts';
import type { Track } from '../../../rules/model/tracks.ts';
import { setStoryReview } from '../../../rules/stories/story-reviews.ts';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { aClubDay, type ClubDayParts } from '../../../testing/club/club-day.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { aStoryPack } from '../../../testing/stories/stories.ts';
import { toldCards } from './told-cards.ts';

const PACK = aStoryPack();

/**
 * Creates one class and one child per level, using the level as the id of both, so the levels
 * passed in are the groups that the club has. The lookup knows PACK alone and answers null for
 * other ids, which means read but not found.
 */
function toldIn(block: PlanBlock, levels: readonly Track[], parts: ClubDayParts = {}) {
  const teams = levels.map(level => aClass({ team_id: level, level }));
  const students = levels.map(level => aChild({ student_id: level, team_id: level }));
  const day = aClubDay([block], { ...parts, records: { teams, students } });
  // A1 with the text "Read" becomes "A1 Read". A null result turns into undefined here, so this
  // helper can't be used to test for null.
  return toldCards(day, block, id => (id === PACK.story_id ? PACK : null))?.map(
    ({ adult, text }) => `${adult} ${text}`,
  );
}

test('a game names only groups that the club has', () => {
  const told = toldIn(aBlock('learning_game'), ['B1', 'B2', 'ADV'])!;
  // Index 2 is A3's card. With an ADV class it names the Diamond group; without one, the same seat
  // helps the two groups that exist.
  expect(told[2]).toMatch(/^A3 Diamond: /);
  expect(toldIn(aBlock('learning_game'), ['B1', 'B2'])![2]).toBe(
    'A3 Help the circle and square groups.',
  );
});

test('with a library book nobody is told of the lesson’s own story', () => {
  const content = { book: { src: 'LIBRARY', story_id: PACK.story_id } } as const;
  const at = '2026-01-10T10:00:00.000Z';
  // The approval goes into the club's config, where the day finds it together with the book chosen
  // in the block.
  const story_reviews = setStoryReview({}, PACK, 'APPROVED', 'T1', at, 'Read.');
  const told = toldIn(aBlock('storytelling', { content }), ['B1'], { config: { story_reviews } });
  // Comparing the full list also proves that no fourth card about the lesson's story slips in.
  expect(told).toEqual([
    expect.stringContaining(PACK.title),
    'A2 Sit with the youngest children',
    'A3 Sit with the older children',
  ]);
});

test('A1 has no words to teach where the class at the big screen has no lesson', () => {
  const groups = aBlock('station_split');
  // The null empties the slot of B1 in this block only; B2 and INT are not overridden.
  const club_plan = aPlan([groups], { lessons: { 'station_split-1@B1': null } });
  const told = toldIn(groups, ['B1', 'B2', 'INT'], { session: { club_plan } });
  expect(told![0]).toMatch(/^A1 F1: no lesson in this round/);
});

test('no phone has the task of a hidden part', () => {
  const hidden = aBlock('learning_game', { enabled: false });
  // A visible block stands beside the hidden one, so the null comes from the hidden part and not
  // from an empty session.
  const day = aClubDay([aBlock('storytelling'), hidden]);
  expect(toldCards(day, hidden, () => null)).toBeNull();
});

test('while the device can’t read its books the adults have the tasks that hold for any book', () => {
  const content = { book: { src: 'LIBRARY', story_id: PACK.story_id } } as const;
  const block = aBlock('storytelling', { content });
  const day = aClubDay([block]);
  // An undefined pack means not read yet, unlike null. Without the fourth argument that gives an
  // empty list; with it, the general tasks.
  expect(toldCards(day, block, () => undefined)).toEqual([]);
  // Compares adult and text and leaves the other card fields open, but the number of cards must
  // still be three.
  expect(toldCards(day, block, () => undefined, true)).toMatchObject([
    { adult: 'A1', text: 'Big screen: read the picture book with everyone' },
    { adult: 'A2', text: 'Sit with the youngest children' },
    { adult: 'A3', text: 'Sit with the older children' },
  ]);
});
