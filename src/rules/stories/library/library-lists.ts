/*
 * Checks the two JSON lists of a book library, the catalogue of packs and the book list of one
 * pack, and works out which listed books a device still lacks. Both validators parse the text,
 * test the format, gather the problems of all fields, and only then copy the named members and
 * look for repeats. The rule tables drive both the testing and the copying, so a result holds
 * nothing that was not tested.
 */
import {
  type Fields,
  isFields,
  isListOf,
  isOneOf,
  isWholeNumber,
  parseJson,
} from '../../../base/fields.ts';
import { isSha256, type ListedFile } from '../../../base/listed-file.ts';
import { STORY_LEVELS, type StoryLevel } from '../pack/story-pack.ts';
import { isStoryId } from '../pack/validate-story-pack.ts';

export const CATALOGUE_FILE = 'library.json';
export const INDEX_FILE = 'library-index.json';

/** The book packs of the online library. */
export interface LibraryCatalogue {
  readonly format: 'qv-library/1';
  readonly generated_at: string;
  readonly packs: readonly LibraryPackEntry[];
}

export interface LibraryPackEntry {
  /** Also the name of its folder. */
  readonly name: string;
  readonly title: string;
  readonly level: StoryLevel | null;
  readonly books: number;
  readonly bytes: number;
  /** Of the exact bytes of the pack's book list. */
  readonly index_sha256: string;
  readonly sources: readonly LibraryPackSource[];
}

export interface LibraryPackSource {
  readonly source_platform: string;
  readonly books: number;
}

/** The book list of one pack, online or in a folder. */
export interface LibraryIndex {
  readonly format: 'qv-library-index/1';
  readonly name: string;
  readonly title: string;
  readonly level: StoryLevel | null;
  readonly generated_at: string;
  readonly books: readonly LibraryBookEntry[];
}

export interface LibraryBookEntry extends ListedFile {
  readonly story_id: string;
  readonly title: string;
  /** Tells whether the device has this very story already. */
  readonly content_sha256: string;
}

/**
 * Callers must test `ok` first: a refused list carries only sentences to show, never a partly
 * checked value.
 */
export type CheckedList<Value> =
  | { readonly ok: true; readonly value: Value }
  | { readonly ok: false; readonly errors: readonly string[] };

/** The members of a record, each with its test and what to say when that fails. */
type Rules = Readonly<
  Record<string, readonly [test: (value: unknown) => boolean, problem: string]>
>;

/**
 * The patterns must stay without the `g` flag, which would make `test` remember its position from
 * one value to the next.
 */
const matches = (pattern: RegExp) => (value: unknown) =>
  typeof value === 'string' && pattern.test(value);
/**
 * One to 64 characters, with no dot, slash or capital, because the name also serves as a folder
 * name.
 */
const isPackName = matches(/^[a-z0-9][a-z0-9-]{0,63}$/);
/**
 * The lookahead refuses two dots in a row anywhere, as in "a..b.storypack.json". Slashes are not
 * in the allowed set, so the name can't lead into another folder.
 */
const isBookFile = matches(/^(?!.*\.\.)[A-Za-z0-9][A-Za-z0-9._-]{0,120}\.storypack\.json$/);
const isTitle = matches(/\S/);
/**
 * Null means a pack without a single level. A missing member is undefined and fails, so a list has
 * to say null outright.
 */
const isLevel = (value: unknown) => value === null || isOneOf(STORY_LEVELS, value);
const isCount = (value: unknown) => isWholeNumber(value, 0, Infinity);
const isSource = (value: unknown): value is LibraryPackSource =>
  isFields(value) && typeof value['source_platform'] === 'string' && isCount(value['books']);

/**
 * Any string passes, even an empty one; the text is not read as a date.
 */
const DATED: Rules = { generated_at: [value => typeof value === 'string', 'The date is missing.'] };

/**
 * A key here is both tested and copied. A member added to the type but not to this table would be
 * missing from the result, and the cast in `membersOf` would hide that from the type checker.
 */
const PACK: Rules = {
  name: [isPackName, 'the name is missing or not allowed.'],
  title: [isTitle, 'the title is missing.'],
  level: [isLevel, 'the level must be 1–5 or empty.'],
  books: [isCount, 'the number of books is missing.'],
  bytes: [isCount, 'the size is missing.'],
  index_sha256: [isSha256, 'the SHA-256 check of its list is missing.'],
  sources: [value => isListOf(value, isSource), 'the sources are missing.'],
};

/**
 * The order of the keys is the order in which problems are reported. `format` and `books` are left
 * out because the validator handles them itself.
 */
const INDEX: Rules = {
  name: [isPackName, 'The book pack name is missing or not allowed.'],
  title: [isTitle, 'The book pack title is missing.'],
  level: [isLevel, 'The book pack level must be 1–5 or empty.'],
  ...DATED,
};

const BOOK: Rules = {
  story_id: [isStoryId, 'the story id is missing or not allowed.'],
  title: [isTitle, 'the title is missing.'],
  file: [isBookFile, 'the file name is not allowed.'],
  bytes: [value => isWholeNumber(value, 1, Infinity), 'the size is missing.'],
  sha256: [isSha256, 'the SHA-256 check is missing.'],
  content_sha256: [isSha256, 'the content fingerprint is missing.'],
};

/**
 * Stops at the first of three stages that fails: unreadable text or a wrong format gives one
 * sentence, field problems come all together, and repeats are reported last.
 */
export function validateLibraryCatalogue(text: string): CheckedList<LibraryCatalogue> {
  const list = parseJson(text);
  if (list === undefined) return refused('The online library list is not readable.');
  const format = 'qv-library/1';
  if (!isFields(list) || list['format'] !== format)
    return refused('This is not a Lumbrel library.');
  // An empty list of packs gives no problems and is accepted; only a value that is not a list
  // gives null and so the fallback sentence.
  const errors = [
    ...problemsOf(list, DATED),
    ...(problemsOfEach(list['packs'], 'Book pack', PACK) ?? ['The list of book packs is missing.']),
  ];
  if (errors.length > 0) return { ok: false, errors };
  const packs = (list['packs'] as Fields[]).map(entry => {
    const pack = membersOf<LibraryPackEntry>(entry, PACK);
    // `membersOf` copies the sources array as it stands, so its entries are rebuilt here to drop
    // their extra members.
    return {
      ...pack,
      sources: pack.sources.map(({ source_platform, books }) => ({ source_platform, books })),
    };
  });
  if (hasRepeats(packs, 'name')) return refused('A book pack is listed twice.');
  return { ok: true, value: { format, generated_at: list['generated_at'] as string, packs } };
}

export function validateLibraryIndex(text: string): CheckedList<LibraryIndex> {
  const list = parseJson(text);
  if (list === undefined) return refused('The book list (library-index.json) is not readable.');
  const format = 'qv-library-index/1';
  if (!isFields(list) || list['format'] !== format)
    return refused('This is not a Lumbrel book list.');
  const errors = [
    ...problemsOf(list, INDEX),
    ...(problemsOfEach(list['books'], 'Book', BOOK) ?? ['The list of books is missing.']),
  ];
  // The casts below hold only because of this return: past it, `books` is a list and each entry
  // has passed its rules.
  if (errors.length > 0) return { ok: false, errors };
  const books = (list['books'] as Fields[]).map(book => membersOf<LibraryBookEntry>(book, BOOK));
  // Both repeats are checked before returning, so a book listed twice is reported for its id and
  // for its file.
  if (hasRepeats(books, 'story_id')) errors.push('A story id is listed twice.');
  if (hasRepeats(books, 'file')) errors.push('A file is listed twice.');
  if (errors.length > 0) return { ok: false, errors };
  const head = membersOf<Omit<LibraryIndex, 'format' | 'books'>>(list, INDEX);
  return { ok: true, value: { format, ...head, books } };
}

/**
 * The content fingerprint of each story on a device, by story id. A built-in story has none: whatever a list says of
 * it, nothing can replace it.
 */
export type PresentStories = ReadonlyMap<string, string | null>;

/** `todo` also holds a book that is here with other content: the listed one replaces it. */
export function splitPresentBooks(
  books: readonly LibraryBookEntry[],
  present: PresentStories,
): { have: LibraryBookEntry[]; todo: LibraryBookEntry[] } {
  const isHere = ({ story_id, content_sha256 }: LibraryBookEntry) => {
    const here = present.get(story_id);
    return here === null || here === content_sha256;
  };
  return { have: books.filter(isHere), todo: books.filter(book => !isHere(book)) };
}

/**
 * Tests each rule even after one fails, so a single pass reports everything. An empty array adds
 * nothing to the flattened result, and a problem adds itself.
 */
function problemsOf(record: Fields, rules: Rules): string[] {
  return Object.entries(rules).flatMap(([key, [test, problem]]) =>
    test(record[key]) ? [] : problem,
  );
}

/** Null when there is no list. */
function problemsOfEach(items: unknown, noun: string, rules: Rules): string[] | null {
  if (!Array.isArray(items)) return null;
  return items.flatMap((item: unknown, index) => {
    // Counts from 1 for the reader: the entry at index 2 is "Book 3".
    const label = `${noun} ${index + 1}`;
    if (!isFields(item)) return `${label} is not a record.`;
    return problemsOf(item, rules).map(problem => `${label}: ${problem}`);
  });
}

/** Copies the members that the rules name, from a record that has passed them. */
function membersOf<Checked>(record: Fields, rules: Rules): Checked {
  return Object.fromEntries(Object.keys(rules).map(key => [key, record[key]])) as Checked;
}

/**
 * A set keeps equal values once, so ids a, a, b leave 2 of 3 and count as repeated. Strings that
 * differ in case are different here.
 */
function hasRepeats<Item>(items: readonly Item[], key: keyof Item): boolean {
  return new Set(items.map(item => item[key])).size < items.length;
}

function refused(sentence: string): CheckedList<never> {
  return { ok: false, errors: [sentence] };
}
