/*
 * Checks how a child's answers on a sound become a state, and how those states are laid out,
 * counted and sorted in a matrix of sounds by children. The times are single digits, which is
 * enough because they are compared as text.
 */
import { expect, test } from 'vitest';
import type { SoundEvidenceItem } from './sound-evidence.ts';
import {
  cellState,
  needsWorkSounds,
  sortSoundRows,
  soundMatrix,
  soundRows,
  studentColumn,
} from './sound-matrix.ts';

const answer = (correct: boolean, at: string, fields: Partial<SoundEvidenceItem> = {}) => ({
  student_id: 'ada',
  sound: 's',
  correct,
  at,
  week: 2,
  source: 'QUIZ' as const,
  ref: at,
  ...fields,
});

// The sound ck at index 6 is the first of group 2, so six sounds come before it. A sound that
// occurs in several groups keeps the first.
test('the course has 40 sounds in the order of its groups', () => {
  const rows = soundRows();
  expect(rows).toHaveLength(40);
  expect(rows[6]).toEqual({ sound: 'ck', group: 2 });
  expect(rows.filter(({ sound }) => sound === 'oo' || sound === 'th')).toEqual([
    { sound: 'oo', group: 5 },
    { sound: 'th', group: 6 },
  ]);
});

// Some lists run newest first, since the state must not depend on their order. At equal times the
// wrong answer counts as the later one.
test.each([
  ['no answer', [], 'NONE'],
  ['one right answer', [answer(true, '1')], 'SEEN_ONCE'],
  ['two right answers', [answer(true, '2'), answer(true, '1')], 'SECURE'],
  [
    'a wrong one after them',
    [answer(false, '3'), answer(true, '2'), answer(true, '1')],
    'NEEDS_WORK',
  ],
  ['a right one after a wrong one', [answer(false, '1'), answer(true, '2')], 'SEEN_ONCE'],
  ['right and wrong at once', [answer(false, '1'), answer(true, '1')], 'NEEDS_WORK'],
])('%s gives %s', (_, items, state) => {
  expect(cellState(items)).toBe(state);
});

test('only the children, sounds and weeks asked for are counted', () => {
  const evidence = [
    answer(false, '1'),
    answer(true, '2', { week: 30 }),
    answer(false, '1', { sound: 'a' }),
    answer(false, '1', { sound: 'a', student_id: 'obi' }),
    answer(false, '1', { student_id: 'gone' }),
  ];
  // The right answer of week 30 is out of range; counted, it would make ada's s SEEN_ONCE. The
  // child gone is not asked for.
  const matrix = soundMatrix(evidence, ['ada', 'obi'], soundRows(), { from: 1, to: 24 });
  expect(matrix.rows[0]).toEqual({
    sound: 's',
    group: 1,
    cells: ['NEEDS_WORK', 'NONE'],
    needsWork: 1,
    order: 0,
  });
  // Two children need a and one needs s, so a leads although it is taught later.
  expect(needsWorkSounds(matrix.rows).map(({ sound }) => sound)).toEqual(['a', 's']);
  expect(sortSoundRows(needsWorkSounds(matrix.rows), 'JOLLY')[0]!.sound).toBe('s');
  expect(studentColumn(matrix, 'obi').get('a')).toBe('NEEDS_WORK');
  expect(studentColumn(matrix, 'gone').size).toBe(0);
  expect(soundMatrix(evidence, ['ada'], soundRows(), { from: 40, to: null }).hasEvidence).toBe(
    false,
  );
});
