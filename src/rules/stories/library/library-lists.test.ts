/*
 * Checks both list validators from JSON text to result. Each case changes a few members of a sound
 * list and expects the exact sentences in order, so rewording or reordering the rules breaks these
 * tests.
 */
import { expect, test } from 'vitest';
import { validateLibraryCatalogue, validateLibraryIndex } from './library-lists.ts';

/**
 * Only the form of a checksum is tested, so 64 equal hexadecimal letters will do.
 */
const SHA = 'a'.repeat(64);
const BOOK = {
  story_id: 'goat',
  title: 'Goat',
  file: 'goat.storypack.json',
  bytes: 1,
  sha256: SHA,
  content_sha256: SHA,
};
const INDEX = {
  format: 'qv-library-index/1',
  name: 'one',
  title: 'One',
  level: null,
  generated_at: '',
  books: [BOOK],
};
/**
 * Zero is allowed for a pack's books and bytes, whereas a book of 0 bytes is refused below.
 */
const PACK = {
  name: 'one',
  title: 'One',
  level: 1,
  books: 0,
  bytes: 0,
  index_sha256: SHA,
  sources: [{ source_platform: 'X', books: 0 }],
};
const CATALOGUE = { format: 'qv-library/1', generated_at: '', packs: [PACK] };

test('a sound list comes back without what it does not need', () => {
  // The extra member is added to the list and to a book, since both must lose it.
  const index = JSON.stringify({ more: 1, ...INDEX, books: [{ ...BOOK, more: 1 }] });
  expect(validateLibraryIndex(index)).toEqual({ ok: true, value: INDEX });
  const packs = [{ ...PACK, more: 1, sources: [{ ...PACK.sources[0], more: 1 }] }];
  expect(validateLibraryCatalogue(JSON.stringify({ ...CATALOGUE, packs }))).toEqual({
    ok: true,
    value: CATALOGUE,
  });
});

test.each<[object, string[]]>([
  [{ format: 'qv-library-index/2' }, ['This is not a Lumbrel book list.']],
  [
    { name: '../x', level: undefined, books: {} },
    [
      'The book pack name is missing or not allowed.',
      'The book pack level must be 1–5 or empty.',
      'The list of books is missing.',
    ],
  ],
  [
    { books: [BOOK, null, { ...BOOK, file: 'a..b.storypack.json', bytes: 0 }] },
    [
      'Book 2 is not a record.',
      'Book 3: the file name is not allowed.',
      'Book 3: the size is missing.',
    ],
  ],
  [{ books: [BOOK, BOOK] }, ['A story id is listed twice.', 'A file is listed twice.']],
])('a book list with %j is refused', (changes, errors) => {
  // JSON leaves out a member that is undefined, so `level: undefined` tests a missing level; null
  // would pass. Book 3 repeats the first story id without a message, because repeats are looked
  // for only after all fields pass.
  expect(validateLibraryIndex(JSON.stringify({ ...INDEX, ...changes }))).toEqual({
    ok: false,
    errors,
  });
});

test.each<[object, string[]]>([
  [
    { generated_at: 1, packs: null },
    ['The date is missing.', 'The list of book packs is missing.'],
  ],
  [
    { packs: [{ ...PACK, level: undefined, sources: [{}] }] },
    ['Book pack 1: the level must be 1–5 or empty.', 'Book pack 1: the sources are missing.'],
  ],
  [{ packs: [PACK, PACK] }, ['A book pack is listed twice.']],
])('a catalogue with %j is refused', (changes, errors) => {
  expect(validateLibraryCatalogue(JSON.stringify({ ...CATALOGUE, ...changes }))).toEqual({
    ok: false,
    errors,
  });
});
