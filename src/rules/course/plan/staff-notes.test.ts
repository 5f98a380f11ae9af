/*
 * Checks the wording that each adult gets for a block, how placeholders in a label are filled, and
 * which bells a block rings. The notes depend on the block, its round and the number of adults, so
 * the cases vary these three. Placeholders stay in the notes that staffNotesFor returns; the
 * fillLabel tests put the numbers in separately.
 */
import { expect, test } from 'vitest';
import { blockBells } from './block-bells.ts';
import type { PlanBlock } from './lesson-plan.ts';
import { fillLabel, staffNotesFor } from './staff-notes.ts';

type NotedBlock = Parameters<typeof staffNotesFor>[0];

const FOLLOW = 'Help the children follow';
const READY = 'Get the next part ready';
/**
 * With two adults one helper has both tasks, joined into a single sentence.
 */
const BOTH = 'Help the children follow; get the next part ready';

// The title cases also pin trimming: `' Show day '` is quoted without its outer spaces, and a
// title of spaces alone counts as none.
test.each<[string, PlanBlock['content'], '3_ADULTS' | '2_ADULTS', string[]]>([
  ['A1 when nobody was chosen', {}, '3_ADULTS', ['Big screen: the custom card', FOLLOW, READY]],
  [
    'the chosen adult',
    { card_title: ' Show day ', card_lead: 'T3' },
    '3_ADULTS',
    [FOLLOW, READY, 'Big screen: the custom card "Show day"'],
  ],
  [
    'A2 when the chosen adult is not there',
    { card_title: '  ', card_lead: 'T3' },
    '2_ADULTS',
    [BOTH, 'Big screen: the custom card', ''],
  ],
])('a custom card is led by %s', (_, content, mode, notes) => {
  const block: NotedBlock = { block_type: 'custom_card', content };
  // Compares by position, so the notes must come back with their keys in the order T1, T2, T3.
  expect(Object.values(staffNotesFor(block, 0, mode))).toEqual(notes);
});

test('with two adults a test block names half the children, in its own notes too', () => {
  const block: NotedBlock = {
    block_type: 'one_to_one_tests',
    staff_notes: { T2: 'Test {quarter} children', T3: 'Keep the class' },
  };
  // T1 has no note of its own and gets the standard text, while T2 keeps its own; `{quarter}`
  // becomes `{half}` in both.
  expect(staffNotesFor(block, 0, '2_ADULTS')).toEqual({
    T1: 'Baseline tests one by one (about {half} children)',
    T2: 'Test {half} children',
    T3: '',
  });
  // Called without a round or mode, the function leaves `{quarter}` alone.
  expect(staffNotesFor(block).T2).toBe('Test {quarter} children');
});

test('with two adults A2 also has the tasks of A3; at the tables pairs work alone', () => {
  const staff_notes = { T2: 'Sing', T3: 'Tell a story' };
  const notesOf = (block_type: NotedBlock['block_type']) =>
    staffNotesFor({ block_type, staff_notes }, 0, '2_ADULTS');
  // The full stop after "Sing" is not in the note itself; it is added when the two tasks are
  // joined.
  expect(notesOf('custom_card')).toMatchObject({
    T2: 'Sing. Also (no A3 today): Tell a story',
    T3: '',
  });
  // T3's own note is dropped here instead of being passed on to T2.
  expect(notesOf('station_split')).toMatchObject({ T2: 'Sing', T3: '' });
});

test.each([
  ['B2', 0, 'Big screen: lead F2', 'Off-screen corner: take F1'],
  [
    'B1',
    1,
    'Children stay, you change groups. Big screen: lead F1',
    'Children stay, you change groups. Off-screen corner: lead F2',
  ],
] as const)('%s is at the screen in round %i, whatever the usual order', (...given) => {
  const [left_group, round, first, second] = given;
  const block: NotedBlock = { block_type: 'station_split', content: { left_group } };
  for (const mode of ['3_ADULTS', '2_ADULTS'] as const) {
    const { T1, T2 } = staffNotesFor(block, round, mode);
    // Only the beginnings are compared, so the rest of a note may differ between the two modes.
    expect([T1.slice(0, first.length), T2.slice(0, second.length)]).toEqual([first, second]);
  }
});

// Without settings the round decides: INT first, then ADV. A group at the screen overrides the
// round, so B2 gives ADV even in round 0, and `a3_first` overrides both.
test.each<[PlanBlock['content'], number, string]>([
  [{}, 0, 'INT'],
  [{}, 1, 'ADV'],
  [{ left_group: 'B2' }, 0, 'ADV'],
  [{ left_group: 'B1', a3_first: 'ADV' }, 0, 'ADV'],
  [{ left_group: 'B2', a3_first: 'INT' }, 1, 'INT'],
])('with %j in round %i A3 is told to start with %s', (content, round, first) => {
  const block: NotedBlock = { block_type: 'station_split', content };
  expect(staffNotesFor(block, round).T3).toContain(`start with ${first},`);
  expect(staffNotesFor(block, round, '2_ADULTS').T3).toBe('');
});

test('a label gets the day’s numbers, and a class name just as it was typed', () => {
  // Shares are rounded up: of 9 children a half is 5 and a quarter is 3. A placeholder that isn't
  // known, such as `{other}`, stays as written.
  const label = '{team}: {half} and {quarter} of {present}, {queue} to test, {other}';
  // In a replacement string `$&` would insert the matched text, so this class name shows that it
  // is put in literally.
  expect(fillLabel(label, { present: 9, queue: 4, team: 'A$&B' })).toBe(
    'A$&B: 5 and 3 of 9, 4 to test, {other}',
  );
  expect(fillLabel('{team}: {half}', { present: 0, queue: 0 })).toBe('your group: 0');
  // A quarter of 4 is 1, which also turns "children" into "child"; 0 keeps the plural.
  expect(fillLabel('about {quarter} children, {queue} children', { present: 4, queue: 0 })).toBe(
    'about 1 child, 0 children',
  );
});

test('before any child is here a label does without the number in brackets', () => {
  const label = 'Tests (about {quarter} children), then a game (in pairs)';
  // The bracket goes together with the space before it, but "(in pairs)" holds no number and
  // stays.
  expect(fillLabel(label, { present: 0, queue: 3 })).toBe('Tests, then a game (in pairs)');
  expect(fillLabel(label, { present: 8, queue: 0 })).toBe(
    'Tests (about 2 children), then a game (in pairs)',
  );
});

// The middle item is the full argument list of blockBells: block, round and mode. With two adults
// a split loses its halfway bell even if its settings ask for one, whereas reading buddies keep
// theirs.
test.each<[string, Parameters<typeof blockBells>, string[]]>([
  [
    'a first group split',
    [{ block_type: 'station_split' }],
    ['station_split:START', 'station_split:HALF'],
  ],
  [
    'a later group split',
    [{ block_type: 'station_split' }, 2],
    ['station_split:ROTATE', 'station_split:ROTATE_HALF'],
  ],
  [
    'a group split with two adults, whatever its settings',
    [{ block_type: 'station_split', chime: { midpoint: true } }, 0, '2_ADULTS'],
    ['station_split:START'],
  ],
  [
    'reading buddies without their start bell',
    [
      { block_type: 'buddy_reading', chime: { on_start: false, midpoint_banner: ' Swap ' } },
      0,
      '2_ADULTS',
    ],
    ['buddy_reading:HALF Swap'],
  ],
  ['a custom card', [{ block_type: 'custom_card' }], []],
])('%s rings its bells', (_, block, rung) => {
  // The banner is appended only where there is one; `' Swap '` must arrive trimmed, or the
  // expected text would not match.
  expect(
    blockBells(...block).map(({ bell, banner }) => (banner ? `${bell} ${banner}` : bell)),
  ).toEqual(rung);
});
