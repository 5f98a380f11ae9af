/*
 * Tests the offline package report against a complete set of facts and files that the tests then
 * alter. `reportOf` lays a test's changes over `FILES` and `FACTS` and builds the report; the
 * tests read its verdict, build line and items. Both inputs are plain objects, so nothing is
 * fetched or stored.
 */
import { expect, test } from 'vitest';
import type { ContentFacts } from './content-facts.ts';
import { buildPackageReport, buildText, verdictOf } from './package-report.ts';

const passing = (...ids: string[]) => ids.map(id => ({ id, ok: true }));
const full = { have: 2, need: 2 };
const SEASON_A = {
  name: 'Season A · Farm',
  written: true,
  pictures: full,
  colorPictures: full,
  words: full,
};

const FACTS: ContentFacts = {
  fonts: ['Andika-Regular', 'Andika-Bold'],
  phonemes: 42,
  phonemeRecordings: ['s'],
  wordRecordings: ['Ọka'],
  demoVoice: true,
  diagnosticForms: passing('A', 'B', 'C', 'D'),
  rules: { version: 'rules-1', count: 5, homePacks: 1 },
  home: { pages: 4, loaded: 4 },
  lessons: passing('SB-L03', 'SA-L12', 'SA-L01'),
  presets: passing('compact_90'),
  themePacks: [SEASON_A],
  actionClips: { have: 1, need: 42 },
};

/**
 * The sizes add up to exactly 35,000,000 bytes: five files of 10 and one of 34,999,950. A changed
 * size moves the total off the cap that the first test relies on. The word's capital differs from
 * `wordRecordings` and one address starts with './', yet all must be counted as present.
 */
const FILES = {
  'assets/Andika-Regular-latin.woff2': 10,
  'assets/Andika-Bold-latin.woff2': 10,
  'assets/Andika-Bold-dots.woff2': 10,
  './audio/phonemes/s.opus': 10,
  'audio/words/ọka.opus': 10,
  'index.html': 34_999_950,
};

/**
 * A key that is already in `FILES` replaces its size, and null there means not stored; a new key
 * adds a file.
 */
function reportOf(files: Record<string, number | null>, facts: Partial<ContentFacts> = {}) {
  const listed = Object.entries({ ...FILES, ...files }).map(([url, bytes]) => ({ url, bytes }));
  return buildPackageReport({ version: '0123456789abcd', files: listed }, { ...FACTS, ...facts });
}

test('a complete package passes, up to its last allowed byte', () => {
  const report = reportOf({});
  expect(verdictOf(report)).toMatch(/^All checks passed/);
  expect(buildText(report)).toBe('Offline build v0123456 · 35.0 MB / 35 MB');
  expect(report.items.map(item => item.summary)).toEqual([
    'OK 2/2',
    'OK 43/43',
    'OK 4/4',
    'OK Ready',
    'OK 4/4',
    'OK 1/1',
  ]);
  // The lessons are given out of order, and 1 and 12 alone give the range 1–12.
  expect(report.items[4]!.label).toBe(
    'Curriculum & presets · Season A lessons 1–12, Season B lesson 3',
  );
  // One byte more makes 35,000,001, which is over the cap. The verdict prints the cap and not the
  // size.
  expect(verdictOf(reportOf({ 'one-more': 1 }))).toBe(
    'The offline package is bigger than 35.0 MB.',
  );
});

// Each row holds the name, the changed files, the changed facts and the items expected to fail.
// The script's list is empty because no item covers it: only the count of stored files fails the
// package. In the last row the failed lesson and the good preset give 1/2.
test.each<[string, Record<string, null>, Partial<ContentFacts>, string[]]>([
  ['a script', { 'assets/page.js': null }, {}, []],
  ['one file of a font', { 'assets/Andika-Bold-dots.woff2': null }, {}, ['FONTS Missing 1/2']],
  ['a word', { 'audio/words/ọka.opus': null }, {}, ['AUDIO Missing 42/43']],
  ['a form', {}, { diagnosticForms: passing('A', 'B', 'C') }, ['DIAGNOSTIC Missing 3/4']],
  ['a family page', {}, { home: { pages: 4, loaded: 3 } }, ['HOME Missing 3/4']],
  ['a lesson', {}, { lessons: [{ id: 'SA-L01', ok: false }] }, ['CURRICULUM Missing 1/2']],
])('without %s something is missing', (_, files, facts, missing) => {
  const report = reportOf(files, facts);
  expect(verdictOf(report)).toMatch(/^Something is missing/);
  const failed = report.items.filter(item => item.status === 'MISSING');
  expect(failed.map(item => `${item.id} ${item.summary}`)).toEqual(missing);
});

// With no manifest the total is 0 bytes, so the verdict passes over the size and comes to "not
// installed".
test('without a worker no file is said to be there', () => {
  const report = buildPackageReport(null, { ...FACTS, phonemeRecordings: [], wordRecordings: [] });
  expect(report.items.slice(0, 2).map(item => item.summary)).toEqual([
    'Not checked',
    'Not checked',
  ]);
  expect(verdictOf(report)).toBe('Not every check could run.');
  expect(buildText(report)).toBe('Offline build: not installed · 0.0 MB / 35 MB');
});

// The status NOTE does not count against the package, unlike MISSING and UNKNOWN.
test('an unwritten season and a missing drawing are noted, and the check still passes', () => {
  const themePacks = [
    { ...SEASON_A, pictures: { have: 1, need: 2 } },
    { name: 'Season B · River', written: false },
  ];
  const report = reportOf({}, { themePacks });
  expect(report.ok).toBe(true);
  expect(report.items[5]).toMatchObject({
    status: 'NOTE',
    summary: '1 of 2 written',
    detail:
      'Written: Season A · Farm. Still to write: Season B (stories and game words). Pictures: Season A 1 of 2. Pair-battle words recorded: Season A 2 of 2. Colour pictures for the screen: Season A 2 of 2. Action clips: 1 of 42 sounds.',
  });
});
