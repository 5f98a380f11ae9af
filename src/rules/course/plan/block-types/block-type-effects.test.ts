/*
 * Checks how a club's edits of its block types reach the blocks of a plan: their settings, their
 * conversion to cards and back, their lessons, and the screens, labels and settings lines made
 * from them. The helpers build a types configuration and blocks, which go straight into the
 * functions under test; a null configuration stands for a club without edits. Several tests use
 * toBe on purpose, because returning the same object is how these functions report that nothing
 * changed.
 */
import { expect, test } from 'vitest';
import { aBlock, aBlockType, aPlan, withTypes } from '../../../../testing/course/plans.ts';
import type { PlanBlock } from '../lesson-plan.ts';
import {
  applyBlockTypes,
  convertRemovedTypes,
  sameLessonForEveryClass,
} from './block-type-effects.ts';
import { blockTypeLabel } from './block-type-label.ts';
import { BUILTIN_BLOCK_TYPES } from './builtin-block-types.ts';
import { settingsLine } from './settings-line.ts';
import { typedBlockScreen } from './typed-block-screen.ts';

const NOW = '2026-03-07T10:00:00.000Z';

/** The built-in type's settings with another default for one of them. */
function withDefault(id: keyof typeof BUILTIN_BLOCK_TYPES, field: string, value: string) {
  // Copies the field it changes, so the shared built-in record stays as it was for the other
  // tests.
  const { fields } = BUILTIN_BLOCK_TYPES[id];
  return { fields: fields.map(old => (old.id === field ? { ...old, value } : old)) };
}

// A row holds the title, the edits of the types, the block and the content expected. The first row
// sets a default by its option text and expects a code, because storedValue looks up the code at
// the option's position. In the last row `red_card` goes because it is not among PER_BLOCK_KEYS,
// while `left_group` is.
test.each<[string, Parameters<typeof withTypes>[0], PlanBlock, PlanBlock['content']]>([
  [
    'a changed default reaches every block of the type by its code',
    { learning_game: withDefault('learning_game', 'word_pool', 'This stage’s mix') },
    aBlock('learning_game'),
    { word_pool: 'WAVE' },
  ],
  [
    'a block keeps its own choice of cards',
    {
      silent_signal: {
        main: { ...BUILTIN_BLOCK_TYPES.silent_signal.main, value: 'This lesson’s cards' },
      },
    },
    aBlock('silent_signal', { content: { spiral: true } }),
    { spiral: true },
  ],
  [
    'a block without a choice follows the type’s cards',
    {
      silent_signal: {
        main: { ...BUILTIN_BLOCK_TYPES.silent_signal.main, value: 'This lesson’s cards' },
      },
    },
    aBlock('silent_signal'),
    { spiral: false },
  ],
  [
    'a setting that belongs to the type leaves the block',
    {},
    aBlock('station_split', { content: { left_group: 'B2', red_card: false } }),
    { left_group: 'B2' },
  ],
])('%s', (_, types, block, content) => {
  expect(applyBlockTypes(withTypes(types), [block])[0]?.content).toEqual(content);
});

test('blocks that no type changes are the very same list', () => {
  const blocks = [aBlock('station_split'), aBlock('break')];
  // The identity matters here: changeEach hands back its input when no block was replaced.
  expect(applyBlockTypes(null, blocks)).toBe(blocks);
});

test('the blocks of a removed type become cards until it is back', () => {
  const removed = withTypes({ station_split: { removed_at: NOW } });
  const plan = aPlan(
    [
      aBlock('station_split', { duration_min: 30 }),
      aBlock('station_split', { instance_id: 'station_split-2' }),
      aBlock('break'),
    ],
    { lessons: { 'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L03' } } },
  );
  const asCards = convertRemovedTypes(removed, plan);
  // The only lesson entry belonged to a block that became a card, so the whole `lessons` field
  // goes with it.
  expect(asCards.lessons).toBeUndefined();
  expect(asCards.blocks[0]).toMatchObject({
    block_type: 'typed',
    type_id: 'bt-removed-station_split',
    type_name: 'Groups',
  });
  // Converting a second time changes nothing, because a card of a type that is still removed is
  // left alone.
  expect(convertRemovedTypes(removed, asCards)).toBe(asCards);

  // Reading the plan back drops a card's settings, and a card may last 90 minutes.
  const reread = asCards.blocks.map(({ content: _, ...block }) => ({ ...block, duration_min: 90 }));
  // The 90 minutes are brought down to 40, within the type's own limits. The second block gets B2
  // because changeEach passes on the list with the first block already converted, so the group
  // taken there is visible.
  const back = convertRemovedTypes(null, { ...asCards, blocks: reread });
  expect(back.blocks.slice(0, 2)).toEqual([
    aBlock('station_split', { duration_min: 40 }),
    aBlock('station_split', {
      instance_id: 'station_split-2',
      duration_min: 40,
      content: { left_group: 'B2' },
    }),
  ]);
});

test('groups that every class does together have one lesson', () => {
  const lessons = { WHOLE: 'w', B1: null, B2: null, INT: 'int', ADV: 'adv' };
  const split = aBlock('station_split');
  expect(sameLessonForEveryClass(null, split, lessons)).toBe(lessons);
  const together = withTypes({ station_split: { scope: 'EVERY' } });
  // The tracks are searched before WHOLE and empty slots are skipped, so 'int' wins over 'w' and
  // fills the five slots.
  expect(Object.values(sameLessonForEveryClass(together, split, lessons))).toEqual(
    Array(5).fill('int'),
  );
});

// In the QUIET row the three lines after the title are taken before unsuitable ones are dropped.
// `Level 2` goes, yet the fifth line does not move up into its place.
test.each<[string, Parameters<typeof aBlockType>[0], object]>([
  [
    'words, without those that name a level',
    {
      screen: 'WORDS',
      fields: [{ id: 'w', label: 'Words', kind: 'SOUNDS', value: [' ship ', 'Level 2', ''] }],
    },
    { kind: 'WORDS', words: ['ship'], title: 'Drumming' },
  ],
  [
    'a plain card when no word is left',
    {
      screen: 'WORDS',
      fields: [{ id: 'w', label: 'Words', kind: 'SOUNDS', value: ['Level 2'] }],
    },
    { kind: 'CARD', card: { quiet: false, title: 'Drumming', lines: [] } },
  ],
  [
    'its name in place of a title that ranks children',
    { screen: 'QUIET', screen_text: 'Our winners\nSit down\nLevel 2\nDraw\nNo fifth line' },
    { kind: 'CARD', card: { quiet: true, title: 'Drumming', lines: ['Sit down', 'Draw'] } },
  ],
  [
    'no title at all when the name ranks children too',
    { name: 'Winners', screen: 'BOOK' },
    { kind: 'BOOK', book: { src: 'LESSON' }, title: '' },
  ],
])('a type of the club shows %s', (_, type, screen) => {
  const config = withTypes({}, [aBlockType(type)]);
  expect(typedBlockScreen(config, aBlock('typed', { type_id: 'bt-1' }))).toEqual(screen);
});

test('a built-in block shows its own screen until the club moves it away from the big screen', () => {
  const story = aBlock('storytelling');
  // Null means that the block has no screen from its type, so a rename alone must not produce one.
  expect(typedBlockScreen(null, story)).toBeNull();
  expect(typedBlockScreen(withTypes({ storytelling: { name: 'Tales' } }), story)).toBeNull();
  expect(typedBlockScreen(withTypes({ storytelling: { place: 'AWAY' } }), story)).toEqual({
    kind: 'CARD',
    card: { quiet: true, title: 'Reading away from the screen', lines: [] },
  });
});

test('rows and views carry the name that the club gave the type', () => {
  const split = aBlock('station_split');
  const renamed = withTypes({ station_split: { name: 'Phonics groups' } });
  expect(blockTypeLabel(renamed, split, 'P4', 'Groups 2')).toBe('Phonics groups, round 2');
  // An edit that leaves the name unchanged keeps the label passed in, with its own round number.
  expect(blockTypeLabel(withTypes({ station_split: {} }), split, 'P4', 'Groups 2')).toBe(
    'Groups 2',
  );
});

test('the settings line tells what was set for the block', () => {
  const type = aBlockType({
    main: { kind: 'CHOICE', label: 'Speed', options: ['slow', 'fast'] },
    fields: [
      { id: 'loud', label: 'Loud', kind: 'TOGGLE' },
      { id: 'lesson', label: 'Lesson', kind: 'LESSON' },
      { id: 'words', label: 'Words', kind: 'SOUNDS' },
    ],
  });
  const block = aBlock('typed', {
    type_id: 'bt-1',
    values: { loud: true, lesson: { pack: 'SEASON_B', lesson: 'L03' }, words: ['sh', 'ch'] },
  });
  // No main value is set on the block, so the line shows the first option, `slow`. A toggle that
  // is on shows just its label.
  expect(settingsLine(withTypes({}, [type]), block)).toBe(
    'Settings: Speed: slow · Loud · Lesson: SB-L03 · Words: sh, ch',
  );
  // Without the type there are no labels to print, so only values that read as text by themselves
  // remain and the toggle drops out.
  expect(settingsLine(null, block)).toBe('Settings: SB-L03 · sh, ch');
  expect(settingsLine(null, aBlock('one_to_one_tests'))).toBeNull();
});
