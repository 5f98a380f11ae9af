/*
 * Checks how the query of a link becomes a catch-up card: which values are taken over, what
 * replaces unknown ones, and where lists are cut. All tests share three children, one set of last
 * lessons and week 8.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../testing/club/club.ts';
import { catchUpGameFor } from '../assessment/sounds/catch-up-games.ts';
import { catchUpWordsFor } from '../assessment/sounds/catch-up-words.ts';
import { catchUpCard } from './catch-up-card.ts';

const CHILDREN = [
  aChild({ student_id: 'a', display_name: 'Ada', current_group: 'ODUM_B' }),
  aChild({ student_id: 'b', display_name: 'Bola F2 (slow)', current_group: 'UGO_A2' }),
  aChild({ student_id: 'c', display_name: 'Chidi', current_group: 'ENYI_C' }),
];
/**
 * B2 has a lesson of its own, so the words show which track decided.
 */
const LESSONS = { B1: 'L08', B2: 'L02', INT: 'L08', ADV: 'L08' } as const;
const cardOf = (query: string) => catchUpCard(new URLSearchParams(query), 8, CHILDREN, LESSONS);

test('leader, time and game are those of the link, or else the usual ones', () => {
  expect(cardOf('sounds=s&leader=c&when=HALFWAY&game=sound-hunt')).toMatchObject({
    leader: 'Chidi',
    when: 'Halfway through Groups',
    game: { name: 'Sound hunt' },
  });
  expect(cardOf('sounds=s&leader=x&when=LATER&game=chess')).toMatchObject({
    leader: 'A3',
    when: 'Before class',
    game: catchUpGameFor(['s'], 8),
  });
});

test('the words come from the lesson of the lowest track; Advanced children have no say', () => {
  const mixed = cardOf('sounds=b,g&kids=a,b').words;
  expect(mixed).toEqual(catchUpWordsFor(['b', 'g'], ['B2'], 'L02'));
  expect(cardOf('sounds=sh,ch&kids=a,b').words).not.toEqual(cardOf('sounds=sh,ch&kids=a').words);
  expect(cardOf('sounds=b,sh&kids=c').words).toEqual(catchUpWordsFor(['b', 'sh'], ['B1'], 'L08'));
  // Without sounds there are no words, whatever the group.
  expect(cardOf('kids=a').words).toEqual([]);
});

test('a card has two sounds and five children, without the remarks beside their names', () => {
  // The list is cut to five before the ids are looked up: x, y and z match nobody but use up
  // places, so c is lost as the sixth. The empty sound between the commas uses up none.
  expect(cardOf('sounds=sh,,ch,th&kids=x,b,y,z,a,c')).toMatchObject({
    sounds: ['sh', 'ch'],
    names: ['Bola', 'Ada', '', '', ''],
  });
});
