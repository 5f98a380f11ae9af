/*
 * Exercises the edits of the block type editor together with the copying, problem and usage
 * helpers around them. The edit functions return a type or field instead of changing their input,
 * so `own` and the built-in types can be shared by all tests. Several tests chain edits with
 * `reduce`, and some check identity with `toBe` where an edit must have no effect.
 */
import { expect, test } from 'vitest';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { BlockField, BlockType } from '../../course/plan/block-types/block-type-record.ts';
import { blockSettingValue } from '../../course/plan/block-types/block-types.ts';
import { BUILTIN_BLOCK_TYPES } from '../../course/plan/block-types/builtin-block-types.ts';
import { normalizeBlockType } from '../../course/plan/block-types/clean-block-type.ts';
import { copyBlockType, newBlockType } from './new-types.ts';
import {
  addSetting,
  changeFieldKind,
  changeMainKind,
  changeScreenKind,
  deleteField,
  missingAppFields,
  movedMainLabel,
  moveField,
  parseChoices,
  parseSounds,
  putBackField,
  renameType,
} from './type-edits.ts';
import { blockTypeProblems } from './type-problems.ts';
import { blockTypeUsage, usageText } from './type-usage.ts';

const NOW = '2026-03-02T10:00:00.000Z';
const { learning_game, station_split, fold_and_bookbank } = BUILTIN_BLOCK_TYPES;
const own = newBlockType('1', NOW);
const idsOf = ({ fields }: BlockType) => fields.map(({ id }) => id);

test.each(Object.values(BUILTIN_BLOCK_TYPES))(
  '$id and its copy can be stored as they are',
  type => {
    // The copy must already be in normalized form, so that storing it changes nothing.
    const copy = copyBlockType(type, '2', NOW);
    expect([...blockTypeProblems(type), ...blockTypeProblems(copy)]).toEqual([]);
    expect(normalizeBlockType(copy)).toEqual(copy);
  },
);

test('a copy keeps nothing that only the application could read', () => {
  // The name is cut to 23 characters, which with the 7 of the mark makes 30.
  expect(copyBlockType(fold_and_bookbank, '2', NOW).name).toBe('Little book and take ho (copy)');
  const game = copyBlockType(learning_game, '2', NOW);
  expect(game).toMatchObject({ id: 'bt-2', screen: 'CARD', screen_text: game.name });
  expect(game.main).toEqual({ kind: 'TEXT', label: 'Game' });
  const groups = copyBlockType(station_split, '2', NOW);
  // The prefix shows that these fields carried `app` in the built-in type and are now the copy's
  // own.
  expect(idsOf(groups)).toEqual(['f-left_group', 'f-red_card', 'f-a3_first', 'f-book_circle']);
  expect(groups.fields[0]?.value).toBe('F1');
});

test('a built-in type gets its own row control and its own settings back', () => {
  // The new text control has no `app`, so the label of the original is reported as moved. Going
  // back to CHOICE matches the kind of the catalogue's control, which is then reused whole.
  const moved = changeMainKind(learning_game, 'TEXT');
  expect(movedMainLabel(moved)).toBe('Game');
  expect(changeMainKind(moved, 'CHOICE')).toEqual(learning_game);
  const bare = deleteField(learning_game, 0);
  expect(missingAppFields(bare)).toEqual(learning_game.fields);
  // The second call finds nothing missing and leaves the type alone, so the field is not added
  // twice.
  expect(putBackField(putBackField(bare, 'word_pool'), 'word_pool')).toEqual(learning_game);
});

test('settings stop at twelve and at the ends of their list', () => {
  // Thirteen letters are tried; the last, `m`, meets a full list and is dropped.
  const full = [...'abcdefghijklm'].reduce((type, suffix) => addSetting(type, suffix), own);
  expect(full.fields).toHaveLength(12);
  expect(idsOf(moveField(full, 1, -1)).slice(0, 3)).toEqual(['f-b', 'f-a', 'f-c']);
  // There is no neighbour beyond either end, so the same object comes back.
  expect(moveField(full, 0, -1)).toBe(full);
  expect(moveField(full, 11, 1)).toBe(full);
});

test('typed lists are tidied, and a starting value stays one of its choices', () => {
  const field: BlockField = {
    id: 'f',
    label: 'Song',
    kind: 'CHOICE',
    options: ['a', 'b'],
    value: 'b',
  };
  // `b` is kept, so this is still the same list: `a` in first place counts as corrected to `c`,
  // and the start stays `b`. Blank lines go, but a repeated choice is not removed here.
  expect(parseChoices(field, 'c\n\n b \nc')).toMatchObject({
    options: ['c', 'b', 'c'],
    value: 'b',
  });
  // None of the old choices is left, so nothing is carried over and the start falls to the first
  // new one.
  expect(parseChoices(field, 'c\nd').value).toBe('c');
  // With no options there is no first one either, and the `value` key itself has to go.
  expect(parseChoices(field, ' ')).not.toHaveProperty('value');
  expect(changeFieldKind(field, 'TEXT')).toEqual({ id: 'f', label: 'Song', kind: 'TEXT' });
  expect(parseSounds('s, a t,ship\ns')).toEqual(['s', 'a', 't', 'ship']);
});

// Only the first edit of the first two cases records a renaming, `Helo` to `Hello`. In the second
// edit of the second case, `Sun` stands where `Hello` was, and as an old choice it is no
// correction; the start falls to the first option, `Hello!`. The last two cases also end at the
// first option.
test.each([
  ['a corrected spelling', 'Hello', ['Rain\nHello\nSun']],
  [
    'one corrected again, in an order of its own',
    'Hello!',
    ['Rain\nHello\nSun', 'Hello!\nSun\nRain'],
  ],
  ['a choice that was taken out', 'Rain', ['Rain\nSun']],
  ['another list', 'Drum', ['Drum\nClap\nHum']],
])('after %s a plan says "%s"', (_, says, edits) => {
  const songs = { label: 'Song', options: ['Rain', 'Helo', 'Sun'], value: 'Helo' };
  const correct = (type: BlockType, text: string) => {
    const fields = type.fields.map(field => parseChoices(field, text));
    return normalizeBlockType({ ...type, main: parseChoices(type.main, text), fields });
  };
  const type = edits.reduce<BlockType>(correct, {
    ...own,
    main: { ...songs, kind: 'CHOICE' },
    fields: [{ ...songs, kind: 'CHOICE', id: 'f' }],
  });
  const picked = { values: { main: 'Helo', f: 'Helo' } };
  // One block has stored the old spelling and the other has stored nothing, so both the renaming
  // and the starting value are read, each for the main control and a field.
  const shown = [picked, {}].flatMap(block =>
    ['main', 'f'].map(id => blockSettingValue(type, block, id)),
  );
  expect(shown).toEqual([says, says, says, says]);
});

test('a block without a screen is away, and a card starts with the name', () => {
  expect(changeScreenKind(own, 'NONE').place).toBe('AWAY');
  expect(changeScreenKind(learning_game, 'QUIET').screen_text).toBe(learning_game.name);
});

test('a card’s title follows the name until somebody writes another one', () => {
  const { screen_text: _, ...withoutText } = own;
  // The title is compared with the name before each change. Even an emptied name keeps the link,
  // since title and name are then both empty, and the line `Clap` stays.
  const typed = ['', 'Drums'].reduce(renameType, { ...own, screen_text: `${own.name}\nClap` });
  expect(typed).toMatchObject({ name: 'Drums', screen_text: 'Drums\nClap' });
  expect(renameType({ ...own, screen_text: 'Sit down' }, 'Drums').screen_text).toBe('Sit down');
  // A type without card text must not gain a `screen_text` key, not even an undefined one, which
  // the strict comparison would notice.
  expect(renameType(withoutText, 'Drums')).toStrictEqual({ ...withoutText, name: 'Drums' });
});

const REFUSED = 'cannot go on the big screen (no scores, levels or rankings).';

test.each<[Partial<BlockType>, string[]]>([
  [{ minutes: Number.NaN }, ['Minutes: whole numbers from 1 to 90.']],
  [{ name: 'Score' }, [`Name: "Score" ${REFUSED}`]],
  [{ screen_text: 'a\nb\nc\nd\ne' }, ['Big screen: a title and up to three lines.']],
  [{ screen_text: 'a\nb\nc\nd\n' }, []],
  [{ screen_text: 'x'.repeat(41) }, ['Big screen: the title is up to 40 letters.']],
  [{ screen_text: `a\n${'x'.repeat(61)}` }, ['Big screen: each line is up to 60 letters.']],
  [{ screen_text: 'a\n\nscores' }, [`Big screen, line 2: "score" ${REFUSED}`]],
  [{ screen: 'BOOK', screen_text: 'scores' }, []],
])('the problems of a type with %j', (changes, problems) => {
  expect(blockTypeProblems({ ...own, ...changes })).toEqual(problems);
});

test('a session counts once for a type that its plan uses', () => {
  // Two breaks in one plan count as one session, and a session without a plan counts for nothing.
  // `type_id` goes before `block_type`, so the second block counts for `bt-1` and not for `typed`.
  const sessions = [
    { club_plan: aPlan([aBlock('break'), aBlock('break')]), ended_at: NOW },
    { club_plan: aPlan([aBlock('break'), aBlock('typed', { type_id: 'bt-1' })]) },
    {},
  ];
  expect(['break', 'bt-1', 'typed'].map(id => usageText(blockTypeUsage(sessions, id)))).toEqual([
    'Used in 2 sessions (1 not ended).',
    'Used in 1 session (1 not ended).',
    'Not used in any session.',
  ]);
});
