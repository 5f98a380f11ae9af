/*
 * Checks what `lessonCards` lists for printing: cards with the papers they ask for, bookmarks, and
 * the quick cards with their sounds and pages. Lessons come from the season registry, and the
 * children decide which levels count.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { everySlot } from '../course/plan/lessons/lessons-by-slot.ts';
import { lessonCards } from './lesson-cards.ts';

/**
 * A club without any children still gets the cards of both tracks.
 */
const NOBODY_YET = { students: [], teams: [] };

test.each([
  ['L01', ['Card #1A (INT) INT-1A', 'Bookmark “My reading bookmark” (ADV) FOUR_SQUARE']],
  [
    'L06',
    [
      'Quick cards sounds',
      'Card #6A (INT) INT-6A',
      'One-minute reading record (INT) FLUENCY_RECORD',
      'Card #6A (ADV) ADV-6A',
      'Pause, Prompt, Praise bookmark (ADV) PAUSE_PROMPT_PRAISE',
    ],
  ],
  ['L12', ['Bookmark “Reading buddy” (ADV) PAUSE_PROMPT_PRAISE']],
] as const)(
  'for %s each printed card leads to its sheet, and nothing the children made',
  (id, names) => {
    const lessons = everySlot(seasonRegistry.lessonOf('SEASON_A', id)!);
    const cards = lessonCards(lessons, NOBODY_YET, seasonRegistry.mission_cards);
    // Name and query are joined into one string, so `Quick cards sounds` is the name `Quick cards`
    // with the part `sounds`.
    expect(cards.map(({ name, query }) => [name, ...Object.values(query)].join(' '))).toEqual(
      names,
    );
  },
);

test('of the quick cards a club reads which ones each class needs, and on which pages they are', () => {
  // The quick cards come first in the list and do not depend on mission cards, so an empty card
  // list will do here.
  const soundsOf = (id: 'L02' | 'L11') => {
    const lessons = everySlot(seasonRegistry.lessonOf('SEASON_A', id)!);
    return lessonCards(lessons, NOBODY_YET, [])[0]?.sounds;
  };
  expect(soundsOf('L02')).toBe('F1 s, a, t; F2 ai, j, oa, on pages 1 and 4');
  expect(soundsOf('L11')).toMatch(/, on all 7 pages$/);
});

test('a level without children needs no card', () => {
  const lessons = everySlot(seasonRegistry.lessonOf('SEASON_A', 'L02')!);
  const advanced = aClass({ level: 'ADV' });
  const students = [aChild({ team_id: advanced.team_id })];
  const cards = lessonCards(lessons, { students, teams: [advanced] }, []);
  // The quick cards and the INT card are gone, as the one child is in an ADV class.
  expect(cards).toEqual([{ level: 'ADV', name: 'Card #2A (ADV)', query: { card: 'ADV-2A' } }]);
});
