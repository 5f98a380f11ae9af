/*
 * Checks how children who miss the same sounds are put into catch-up groups, who is left over, and
 * which lesson limits the sounds that count. Most cases go through a helper that turns a short
 * table of children and sounds into wrong answers, builds the sound matrix from them and prints
 * the groups as text. The case about a track's first lesson calls the club-level function instead,
 * because that is where children of tracks without a lesson drop out.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../../testing/club/club.ts';
import type { Student } from '../../model/student.ts';
import {
  type CatchUpOptions,
  catchUpGroupKeys,
  catchUpGroups,
  catchUpMaxGroups,
  clubCatchUpGroups,
  groupLesson,
  mixedTracksText,
} from './catch-up-groups.ts';
import { soundMatrix, soundRows } from './sound-matrix.ts';

const missed = (student_id: string, sound: string) => ({
  student_id,
  sound,
  correct: false,
  at: '1',
  week: 2,
  source: 'QUIZ' as const,
  ref: '1',
});

/** The groups of children who need these sounds; each is an F1 child unless told otherwise. */
function groupsOf(
  needs: Record<string, string>,
  options?: CatchUpOptions,
  fields: Record<string, Partial<Student>> = {},
) {
  const ids = Object.keys(needs);
  // One wrong answer for each sound is enough here for the matrix to mark it as needing work.
  const evidence = ids.flatMap(student_id =>
    needs[student_id]!.split(' ').map(sound => missed(student_id, sound)),
  );
  // Fields given for a child come last, so they can override the UGO_A1 default.
  const children = ids.map(id =>
    aChild({ student_id: id, current_group: 'UGO_A1', ...fields[id] }),
  );
  const result = catchUpGroups(soundMatrix(evidence, ids, soundRows(), null), children, options);
  return {
    groups: result.groups.map(
      ({ sounds, students }) => `${sounds.join('+')}: ${students.join(' ')}`,
    ),
    ungrouped: result.ungrouped.join(' '),
    tracks: result.groups.map(({ tracks }) => tracks),
  };
}

// Four children share the pair, so it wins although ten need ai. That leaves six for ai alone: the
// first five fill the group and f stays over. The key reads ai+oa because pairs follow the order
// of the matrix rows, not the order in which a child's needs are written.
test('children who share two sounds come before the more who share one', () => {
  const needs = { a: 'ai', b: 'ai', c: 'ai', d: 'ai', e: 'ai', f: 'ai' };
  const pairs = { g: 'oa ai', h: 'oa ai', i: 'oa ai', j: 'oa ai' };
  expect(groupsOf({ ...needs, ...pairs }, { maxGroups: 2 })).toMatchObject({
    groups: ['ai+oa: g h i j', 'ai: a b c d e'],
    ungrouped: 'f',
  });
});

// Child c needs only skipped sounds, so c has no weak sound left and does not count as ungrouped
// either.
test('two children are too few for a group, and nobody catches up on th or er', () => {
  expect(groupsOf({ a: 's th er', b: 's th er', c: 'th er' })).toMatchObject({
    groups: [],
    ungrouped: 'a b',
  });
});

test('advanced readers, mentors, paused and excluded children take no part', () => {
  const needs = { a: 's', b: 's', c: 's', adv: 's', mentor: 's', paused: 's', busy: 's' };
  const fields = {
    c: { current_group: 'ODUM_B' as const },
    adv: { current_group: 'ENYI_C' as const },
    mentor: { mentor_since: '2026-01-10' },
    paused: { active: false },
  };
  expect(groupsOf(needs, { exclude: ['busy'] }, fields)).toEqual({
    groups: ['s: a b c'],
    ungrouped: '',
    tracks: [['B1', 'INT']],
  });
});

// Without a lesson every weak sound counts. A null entry in `lessons` also lifts the limit, and it
// wins over `lesson`, because only a missing entry falls back to it.
test('a sound that a track has not come to yet is no gap', () => {
  const needs = { a: 'ar', b: 'ar', c: 'ar' };
  expect(groupsOf(needs).groups).toEqual(['ar: a b c']);
  expect(groupsOf(needs, { lesson: 'L01' }).groups).toEqual([]);
  expect(groupsOf(needs, { lesson: 'L01', lessons: { B1: null } }).groups).toHaveLength(1);
});

// Unlike catchUpGroups, where a null lesson means no limit, the club-level function leaves out the
// children of a track whose lesson is null.
test('before its first lesson a track has nothing to catch up on', () => {
  const children = ['a', 'b', 'c'].map(student_id =>
    aChild({ student_id, current_group: 'UGO_A1' }),
  );
  const evidence = children.map(({ student_id }) => missed(student_id, 's'));
  const ids = children.map(child => child.student_id);
  const matrix = soundMatrix(evidence, ids, soundRows(), null);
  expect(clubCatchUpGroups(matrix, children, { B1: 'L01' }).groups).toHaveLength(1);
  expect(clubCatchUpGroups(matrix, children, { B1: null }).groups).toEqual([]);
});

test('groups are named by their sounds, and work with the lesson of their lowest track', () => {
  const keys = catchUpGroupKeys([{ sounds: ['ai'] }, { sounds: ['ai', 'oa'] }, { sounds: ['ai'] }]);
  expect(keys).toEqual(['ai', 'ai+oa', 'ai#2']);
  expect(groupLesson(['B2', 'INT'], { B1: 'L01', B2: 'L05', INT: 'L07' })).toBe('L05');
  expect(mixedTracksText(['B1', 'B2'])).toBe('Mixed F1 and F2');
  // One group for the third adult plus at most two for mentors: 7 mentors still give 3, and NaN
  // counts as no mentors.
  expect([0, 1, 7, Number.NaN].map(catchUpMaxGroups)).toEqual([1, 2, 3, 1]);
});
