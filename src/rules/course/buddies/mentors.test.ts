/*
 * Pins down how mentors are picked, counted and given a task, and how the Book Circle strip and
 * paper log are filled. The functions under test work only on their arguments, so each case passes
 * small literals and compares the result.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import {
  activeMentors,
  bookCircleLog,
  bookCircleStripOn,
  mentorRoleOf,
  mentorsChipText,
} from './mentors.ts';

test('mentors are the active children who were made mentors, by name', () => {
  const mentor = { mentor_since: '2026-01-10' };
  const children = [
    aChild({ display_name: 'Uche', ...mentor }),
    aChild({ display_name: 'Ada', ...mentor }),
    aChild({ display_name: 'Obi' }),
    aChild({ display_name: 'Eze', ...mentor, active: false, enrollment_status: 'ALUMNI' }),
  ];
  // Ada comes first although Uche was listed first; Obi lacks the mentor date and Eze is no longer
  // enrolled.
  expect(activeMentors(children).map(child => child.display_name)).toEqual(['Ada', 'Uche']);
});

test.each([
  [0, null],
  [1, '+ 1 mentor'],
  [3, '+ 3 mentors'],
  [1.5, null],
])('%d mentors read "%s"', (count, text) => {
  expect(mentorsChipText(count)).toBe(text);
});

test('a mentor does what the lead teacher wrote, else what is usual in the block', () => {
  const block = { block_type: 'tiered_qa' } as const;
  // A note of blanks counts as no note, so the default for the block type stands and `edited`
  // stays false.
  expect(mentorRoleOf({ ...block, mentor_note: '  ' })).toEqual({
    text: 'Help ask the Advanced questions',
    edited: false,
  });
  // Trimming has to come before the cut to 160 characters: the other way round, the leading space
  // would use up one place and leave 159.
  const note = mentorRoleOf({ ...block, mentor_note: ` ${'x'.repeat(200)}` });
  expect(note).toEqual({ text: 'x'.repeat(160), edited: true });
});

test('the Book Circle has its strip in the groups block unless it is switched off', () => {
  // Only an explicit `false` switches the strip off; the first block has no content at all and
  // still shows it.
  const stripOn = [
    bookCircleStripOn({ block_type: 'station_split' }),
    bookCircleStripOn({ block_type: 'station_split', content: { book_circle: false } }),
    bookCircleStripOn({ block_type: 'storytelling' }),
  ];
  expect(stripOn).toEqual([true, false, false]);
});

test.each([
  { names: 5, rows: 12, left_out: 0 },
  { names: 20, rows: 18, left_out: 2 },
])('$names helpers get a log of $rows rows', ({ names, rows, left_out }) => {
  const log = bookCircleLog('Saturday', Array(names).fill('Ada'));
  expect(log.helpers).toHaveLength(rows);
  // Equal names are not merged. Five names are padded with 7 empty rows to reach 12, while 20 are
  // cut to 18 and the other 2 are reported as left out.
  expect(log.helpers.filter(name => name === 'Ada')).toHaveLength(names - left_out);
  expect(log.helpers_left_out).toBe(left_out);
});
