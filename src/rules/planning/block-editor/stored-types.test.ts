/*
 * Checks how edits, removals and deletions of block types survive a merge between two devices.
 * Most tests build one config by passing each result into the next call with a later day, then
 * merge an older copy with a newer one and look at the names still usable. The stamps decide which
 * copy wins, so the order of the days matters.
 */
import { expect, test } from 'vitest';
import { aBlockType } from '../../../testing/course/plans.ts';
import {
  type BlockTypesConfig,
  builtinType,
  isBuiltinEdited,
  usableBlockTypes,
} from '../../course/plan/block-types/block-types.ts';
import { BUILTIN_BLOCK_TYPES } from '../../course/plan/block-types/builtin-block-types.ts';
import { normalizeBlockType } from '../../course/plan/block-types/clean-block-type.ts';
import { mergeBlockTypes } from '../../course/plan/block-types/merge-block-types.ts';
import {
  deleteCustomType,
  isCatalogueForm,
  removeBuiltinType,
  restoreBuiltinType,
  saveBlockType,
  saveEditedType,
} from './stored-types.ts';

/**
 * The zero is fixed, so `n` has to be a single digit from 1 to 9.
 */
const day = (n: number) => `2026-03-0${n}T10:00:00.000Z`;
const REST = { ...BUILTIN_BLOCK_TYPES.break, name: 'Rest' };
const namesIn = (club_block_types: BlockTypesConfig | undefined) =>
  usableBlockTypes({ club_block_types }).map(({ name }) => name);

test.each(Object.values(BUILTIN_BLOCK_TYPES))(
  '$id counts as unchanged until it is changed',
  type => {
    expect(isCatalogueForm(type)).toBe(true);
    // A trailing space is no edit, because both sides are normalized before they are compared.
    expect(isCatalogueForm({ ...normalizeBlockType(type), name: `${type.name} ` })).toBe(true);
    expect(isCatalogueForm({ ...type, about: 'Other words.' })).toBe(false);
  },
);

test('an edit taken back is taken back on the other device, too', () => {
  expect(saveEditedType(undefined, BUILTIN_BLOCK_TYPES.break, day(1))).toBeUndefined();
  const edited = saveEditedType(undefined, REST, day(1));
  // Taking the edit back stores the catalogue form with `deleted_at` and a day 2 stamp. Dropping
  // the entry instead would let the day 1 edit return in the merge below.
  const takenBack = saveEditedType(edited, BUILTIN_BLOCK_TYPES.break, day(2));
  expect(isBuiltinEdited({ club_block_types: takenBack }, 'break')).toBe(false);
  expect(namesIn(mergeBlockTypes(edited, takenBack))).not.toContain('Rest');
  expect(namesIn(mergeBlockTypes(takenBack, saveEditedType(takenBack, REST, day(3))))).toContain(
    'Rest',
  );
});

test('a removed type comes back in the form it had', () => {
  const edited = saveBlockType(undefined, REST, day(1));
  const removed = removeBuiltinType(edited, REST, day(2));
  expect(namesIn(mergeBlockTypes(edited, removed))).not.toContain('Rest');
  const restored = restoreBuiltinType(removed, 'break', day(3));
  expect(builtinType({ club_block_types: restored }, 'break')).toEqual({
    ...REST,
    updated_at: day(3),
  });
  // The entry no longer has `removed_at`, so the same object comes back and day 4 is not stamped.
  expect(restoreBuiltinType(restored, 'break', day(4))).toBe(restored);
});

test('an own type is stored once however often it is saved, and stays deleted after a merge', () => {
  const song = aBlockType({ id: 'bt-song', name: 'Song' });
  const saved = saveBlockType(
    saveBlockType(undefined, song, day(1)),
    { ...song, name: 'Songs' },
    day(2),
  );
  expect(saved.custom?.map(({ name }) => name)).toEqual(['Songs']);
  // The second config still holds the live type from day 2; the deleted entry from day 3 has to
  // outrank it.
  expect(namesIn(mergeBlockTypes(deleteCustomType(saved, 'bt-song', day(3)), saved))).not.toContain(
    'Songs',
  );
});

test('a correction and a deletion hold against the copy of a device whose clock ran ahead', () => {
  const ahead = '2027-03-01T10:00:00.000Z';
  const song = aBlockType({ id: 'bt-song', name: 'Song' });
  const theirs = saveBlockType(saveBlockType(undefined, REST, ahead), song, ahead);
  // The stored stamps lie in 2027 while this device's clock says 2026. The new stamp is therefore
  // made from both the clock and the entry's earlier stamp; the clock alone would lose to
  // `theirs`.
  const corrected = saveBlockType(theirs, { ...REST, name: 'Pause' }, day(1));
  const mine = deleteCustomType(corrected, 'bt-song', day(1));
  const names = namesIn(mergeBlockTypes(mine, theirs));
  expect(names).toContain('Pause');
  expect(names).not.toContain('Song');
});
