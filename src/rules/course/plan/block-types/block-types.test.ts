/*
 * Checks a club's block types from the stored setting to what a plan shows: which types are
 * offered, what a block of a deleted type turns into, which minutes and setting values hold, and
 * how two devices merge their edits. withTypes makes a club config from edited built-in types and
 * a list of own types, while aBlockType gives a sound type with the named parts changed. Unless a
 * test names them, that type has the id bt-1 and the name Drumming, and several expectations lean
 * on both. aBlockType also hands its parts through the cleaning, so the tests of screens and
 * choices read the cleaned result straight from it.
 */
import { expect, test } from 'vitest';
import { aBlock, aBlockType, withTypes } from '../../../../testing/course/plans.ts';
import { BLOCK_TYPES } from './block-catalogue.ts';
import { BLOCK_SETTING_KEYS, YES_NO_SETTINGS } from './block-settings.ts';
import {
  blockLimitsFor,
  blockSettingValue,
  blockTypeOf,
  builtinType,
  removedBuiltinTypes,
  removedTypeId,
  usableBlockTypes,
} from './block-types.ts';
import { BUILTIN_BLOCK_TYPES } from './builtin-block-types.ts';
import { checkBlockType } from './check-block-type.ts';
import { normalizeBlockType } from './clean-block-type.ts';
import { mergeBlockTypes } from './merge-block-types.ts';

/**
 * The merge test needs two stamps that differ; elsewhere only the presence of a stamp counts, not
 * its hour.
 */
const NOW = '2026-03-07T10:00:00.000Z';
const LATER = '2026-03-07T11:00:00.000Z';
const names = (types: readonly { name: string }[]) => types.map(type => type.name);

test('a club that changed nothing uses the ten built-in types as they are', () => {
  expect(usableBlockTypes(null)).toEqual(BLOCK_TYPES.map(id => BUILTIN_BLOCK_TYPES[id]));
  // Cleaning a built-in type must change nothing, or a club's untouched copy would differ from the
  // original. This also proves that the usual minutes of each lie between its limits.
  for (const type of usableBlockTypes(null)) {
    expect(normalizeBlockType(type)).toEqual(type);
    expect(checkBlockType(type)).toEqual([]);
  }
});

test('every yes-or-no setting can be ticked on a block of its type', () => {
  // A setting counts as offered when it is the app name of the main control or the id of a field,
  // so both are gathered before the keys of the type are compared.
  const offered = BLOCK_TYPES.flatMap(id => {
    const { main, fields } = BUILTIN_BLOCK_TYPES[id];
    const shown = [main.app, ...fields.map(field => field.id)];
    return BLOCK_SETTING_KEYS[id].filter(key => shown.includes(key));
  });
  // Only a plan's file can say that no paper books are lent today.
  expect(YES_NO_SETTINGS.filter(key => !offered.includes(key))).toEqual(['book_bank']);
});

test('types the club removed or deleted are not offered; its own come last, by name', () => {
  // The two stamps differ in effect: removed_at takes break off the list but keeps its new name,
  // while deleted_at voids the edited copy of storytelling, which is back under its catalogue
  // name.
  const config = withTypes(
    { break: { removed_at: NOW, name: 'Rest' }, storytelling: { name: 'Tales', deleted_at: NOW } },
    [
      aBlockType({ id: 'bt-2', name: 'Singing' }),
      aBlockType({ id: 'bt-3', name: 'Drumming' }),
      aBlockType({ id: 'bt-4', name: 'Art', deleted_at: NOW }),
    ],
  );
  const usable = names(usableBlockTypes(config));
  expect(usable).not.toContain('Rest');
  expect(usable).toContain('Picture book');
  expect(usable.slice(-2)).toEqual(['Drumming', 'Singing']);
  expect(names(removedBuiltinTypes(config))).toEqual(['Rest']);
});

test('a block of a deleted type stays in the plan as a card with that type’s name', () => {
  // The limits of the deleted type are not carried over: its max of 20 gives way to the 1 to 90 of
  // a card, so minutes already planned still fit.
  const deleted = aBlockType({ phase: 'PHASE_2_STORY', scope: 'CLASS', max: 20, deleted_at: NOW });
  const config = withTypes({ break: { removed_at: NOW, name: 'Rest' } }, [deleted]);
  const typed = (type_id: string) => blockTypeOf(config, { block_type: 'typed', type_id });
  expect(typed('bt-1')).toMatchObject({
    name: 'Drumming',
    phase: 'PHASE_2_STORY',
    scope: 'CLASS',
    screen: 'CARD',
    min: 1,
    max: 90,
  });
  // A removed built-in type is found again through its prefixed id and keeps the club's name. An
  // id with no record at all leaves only the name of the custom card.
  expect(typed(removedTypeId('break')).name).toBe('Rest');
  expect(typed('bt-unknown').name).toBe('Custom card');
});

test('the minutes of a block follow the club’s own limits', () => {
  const limits = blockLimitsFor(
    withTypes({ break: { max: 30 } }, [aBlockType({ min: 5, max: 9 })]),
  );
  // The stored copy of break holds only max, so min 8 comes from the catalogue. An own type that
  // can't be found gets the limits of a typed block, 1 to 90.
  expect(limits('break')).toEqual({ min: 8, max: 30 });
  expect(limits('typed', 'bt-1')).toEqual({ min: 5, max: 9 });
  expect(limits('typed', 'bt-gone')).toEqual({ min: 1, max: 90 });
});

test('a block keeps its own value of a setting only while the setting can hold it', () => {
  const type = aBlockType({
    fields: [{ id: 'speed', label: 'Speed', kind: 'CHOICE', options: ['slow', 'fast'] }],
  });
  const speedOf = (speed: string) =>
    blockSettingValue(type, aBlock('typed', { values: { speed } }), 'speed');
  expect(speedOf('fast')).toBe('fast');
  // furious is not among the options and no rename leads from it, so the default applies, which is
  // the first option.
  expect(speedOf('furious')).toBe('slow');
  // No field has this id, so the answer is undefined before the block's values are read.
  expect(blockSettingValue(type, aBlock('typed'), 'toString')).toBeUndefined();
});

test('a stored type is made sound: minutes in order, no doubled or reserved settings', () => {
  const field = (id: string) => ({ id, label: id, kind: 'TOGGLE' });
  // The shortest time wins: max 10 is raised to 30, then 50 is clamped to 30. Of the fields,
  // qa_text is reserved, main belongs to the main control and the second x is a double; x and a to
  // k fill the twelve places, so l and m fall away.
  const type = normalizeBlockType({
    id: 'tiered_qa',
    min: 30,
    max: 10,
    minutes: 50,
    fields: ['qa_text', 'main', 'x', 'x', ...'abcdefghijklm'].map(field),
  });
  expect([type.min, type.minutes, type.max]).toEqual([30, 30, 30]);
  expect(type.fields.map(({ id }) => id)).toEqual(['x', ...'abcdefghijk']);
});

test('a club’s own type has no screen of the application, and none at all when it is away', () => {
  expect(aBlockType({ screen: 'APP' })).toMatchObject({ screen: 'CARD', place: 'SCREEN' });
  // Without a screen the place is forced to AWAY, whatever was stored.
  expect(aBlockType({ screen: 'NONE', place: 'SCREEN' }).place).toBe('AWAY');
});

test('doubled and blank choices are dropped, and the first left is the default', () => {
  const fields = [{ id: 'c', label: 'C', kind: 'CHOICE' as const, options: ['a', ' a ', ''] }];
  expect(aBlockType({ fields }).fields).toEqual([{ ...fields[0], options: ['a'], value: 'a' }]);
});

test('an edit of a built-in setting changes its label and default, never its kind', () => {
  // The stored kind TEXT is ignored, yet false is kept because it fits a TOGGLE. The stored list
  // also replaces the built-in one, so the other settings of station_split don't come back.
  const fields = [{ id: 'red_card', label: 'Red strip', kind: 'TEXT' as const, value: false }];
  expect(builtinType(withTypes({ station_split: { fields } }), 'station_split').fields).toEqual([
    { id: 'red_card', label: 'Red strip', kind: 'TOGGLE', value: false, app: true },
  ]);
});

test('the editor names every fault of a type', () => {
  const sound = aBlockType();
  expect(checkBlockType(sound)).toEqual([]);
  // The order of the minutes is compared only once all three are whole numbers in range, hence a
  // single message.
  expect(checkBlockType({ ...sound, minutes: 2.5 })).toEqual([
    'Minutes: whole numbers from 1 to 90.',
  ]);
  // The messages come in the order of the checks. The label has 17 letters, one too many, and the
  // blank option doesn't count, which leaves one choice.
  expect(
    checkBlockType({
      ...sound,
      name: ' ',
      min: 10,
      minutes: 5,
      main: { kind: 'CHOICE', label: 'Seventeen letters', options: ['one', ' '] },
      fields: [
        { id: 'a', label: '', kind: 'LINES' },
        { id: 'a', label: 'A', kind: 'CHOICE', options: ['one'] },
      ],
    }),
  ).toEqual([
    'Name: up to 30 letters.',
    'Minutes: the shortest is not above the usual, and the usual is not above the longest.',
    'On the row: the label is up to 16 letters.',
    'On the row: 2 to 12 choices, each up to 40 letters.',
    'Setting 1: a name up to 60 letters.',
    'Setting 1: pick a kind.',
    'Setting 2: used twice.',
    'Setting 2: 2 to 12 choices, each up to 40 letters.',
  ]);
});

test('two devices agree on every type: the later edit wins, a deletion too', () => {
  // bt-1 has equal stamps on both sides, so the winner must not depend on which device is named
  // first; bt-2 is decided by the later stamp.
  const here = {
    custom: [
      aBlockType({ id: 'bt-1', name: 'Drums', updated_at: NOW }),
      aBlockType({ id: 'bt-2', updated_at: NOW }),
    ],
  };
  const there = {
    builtin: { break: { ...BUILTIN_BLOCK_TYPES.break, name: 'Rest', updated_at: NOW } },
    custom: [
      aBlockType({ id: 'bt-1', name: 'Beats', updated_at: NOW }),
      aBlockType({ id: 'bt-2', updated_at: LATER, deleted_at: LATER }),
    ],
  };
  const merged = mergeBlockTypes(here, there);
  expect(mergeBlockTypes(there, here)).toEqual(merged);
  expect(merged?.custom?.map(({ name, deleted_at }) => [name, deleted_at])).toEqual([
    ['Drums', undefined],
    ['Drumming', LATER],
  ]);
  expect(merged?.builtin?.break?.name).toBe('Rest');
});
