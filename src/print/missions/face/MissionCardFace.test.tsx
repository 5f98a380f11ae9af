/*
 * Mounts card faces and reads back their text, marks and positions. One group of cases compares
 * whole sides of a card; the others swap in a single block and look only at how that is drawn. The
 * layout cases measure real offsets, so they need a browser with the styles applied.
 */
import { expect, test } from 'vitest';
import { EXTRA_CARDS } from '../../../content/seasons/extra-cards.ts';
import { SEASON_A_PACK } from '../../../content/seasons/season-a/season-a.ts';
import { classesByBand } from '../../../rules/club/classes/band-rows.ts';
import type { CardBlock } from '../../../rules/course/cards/mission-cards.ts';
import { aClass } from '../../../testing/club/club.ts';
import { mount } from '../../../testing/mount.tsx';
import { MissionCardFace } from './MissionCardFace.tsx';

/**
 * A real card with a note of known wording, so that both sides can be searched for it.
 */
const CARD = { ...SEASON_A_PACK.mission_cards[0]!, teacher_note: 'Sit beside Obi.' };
const BANDS = classesByBand([
  aClass({ team_id: 'a', name: 'Eagles', level: 'INT' }),
  aClass({ team_id: 'b', name: 'Lions', level: 'INT' }),
  aClass({ team_id: 'c', name: 'Stars', level: 'ADV' }),
]);
const texts = (host: Element, selector: string) =>
  [...host.querySelectorAll(selector)].map(found => found.textContent);
/**
 * Only the front blocks are replaced. Title, header and footer are still drawn, so selectors must
 * be narrow enough to miss them.
 */
const drawn = (block: CardBlock) =>
  mount(<MissionCardFace card={{ ...CARD, front: [block] }} side="front" />);

test('each side has its own lines, and neither the note for the adults', () => {
  // Empty materials make the line about the pair end after the minutes, as the exact match needs.
  // The rule note is moved to the back, so the front must not show it.
  const card = { ...CARD, minutes: 15, materials: [], rule_note_side: 'back' } as const;
  const front = mount(<MissionCardFace card={card} side="front" bands={BANDS} />);
  const back = mount(<MissionCardFace card={card} side="back" />);
  // The mark has no text, so the line opens with the space before the names. Stars is missing
  // because its level is ADV.
  expect(texts(front, 'p')[0]).toBe(' Eagles · Lions · Card #1A · SA-L01');
  expect(texts(front, 'p')).toContain('Two of you, together. About 15 minutes.');
  expect(front.textContent).not.toMatch(/Remember|sleeve|dictation|Sit beside/);
  // No bands are passed here, so the line has no class names. The pattern also fixes the order:
  // rule, dictation, sleeve.
  expect(back.textContent).toMatch(/^ · Card #1A · SA-L01 · Back.*Remember.*dictation.*sleeve/);
  expect(back.textContent).not.toMatch(/When you finish|Sit beside/);
});

test('an extra card names its class and the Book Circle, and has no dictation', () => {
  const back = mount(<MissionCardFace card={EXTRA_CARDS[0]!} side="back" bands={BANDS} />);
  // The two spaces stand on either side of the mark, which has no text.
  expect(texts(back, 'p')[0]).toBe('Extra card ·  Stars and Book Circle · Back');
  expect(back.textContent).not.toContain('dictation');
});

test('letters are marked only where the word has them', () => {
  const slide = drawn({
    kind: 'SLIDE',
    words: [
      { word: 'ground', glue: ['gr', 'nd'] },
      { word: 'stand', glue: ['nd', 'st'] },
    ],
  });
  // `stand` lists its glue in the opposite order to its letters. Of four entries in all only two
  // marks are expected, yet both words keep every letter.
  expect([texts(slide, 'li'), texts(slide, 'li b')]).toEqual([
    ['ground', 'stand'],
    ['gr', 'nd'],
  ]);
  const magic = drawn({
    kind: 'MAGIC_E',
    words: [{ word: 'cape', from: 'cap' }, { word: 'tree' }],
  });
  expect(texts(magic, 'li')).toEqual(['cap → cape', 'tree']);
  // The arc of `cape` starts at its vowel and leaves out the c; `tree` has none. The arrow is a
  // span too, and `:not([role])` skips it.
  expect(texts(magic, 'li span:not([role])')).toEqual(['ape']);
});

test('a bingo board is filled row by row, and a fifth branch finds a free cell without a line', () => {
  expect(texts(drawn({ kind: 'BINGO', size: 3, words: [...'abcdefghi'] }), 'tr')).toEqual([
    'abc',
    'def',
    'ghi',
  ]);
  const map = drawn({ kind: 'MIND_MAP', centre: 'x', branches: [...'abcde'] });
  const boxes = [...map.querySelectorAll<HTMLElement>('[data-kind] p')];
  // The centre and five branches make six places; two in the same cell would leave fewer in the
  // set.
  expect(new Set(boxes.map(box => `${box.offsetLeft} ${box.offsetTop}`)).size).toBe(6);
  expect(map.querySelectorAll('line')).toHaveLength(4);
});

test('boxes to write in stand four to a row', () => {
  const face = drawn({ kind: 'BOXES', label: 'My plan', boxes: [...'abcde'] });
  const tops = [...face.querySelectorAll('li')].map(box => box.offsetTop);
  // The first four boxes share one top, and only the fifth lies lower.
  expect(tops.map(top => top > tops[0]!)).toEqual([false, false, false, false, true]);
});
