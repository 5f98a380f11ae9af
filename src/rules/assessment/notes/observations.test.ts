/*
 * Checks how one filled-in note form becomes a stored record per child, and how tag ids turn into
 * labels, domains and suspected items. The builder gets its time and its record ids from outside,
 * so the expected records can be written out in full. The later tests make single notes with the
 * `aNote` helper or ask the tag lookups directly.
 */
import { expect, test } from 'vitest';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { buildObservations } from './new-observations.ts';
import { tagDefinition, tagLabel } from './observation-tags.ts';

const CONTEXT = {
  cohort_id: 'club-1',
  session_id: 'session-1',
  week_number: 2,
  // Obi alone is on another lesson, so the L04 expected in the middle record shows that the lesson
  // is looked up per child.
  lessonOf: (id: string) => (id === 'obi' ? 'L04' : 'L03') as LessonId,
  block: null,
  observer_teacher_id: 'teacher-1',
  device_id: 'device-1',
  now: '2026-01-17T10:00:00.000Z',
};

test('a note about three children that asks for a skill check gives three records', () => {
  // The repeated tag, the padded text and the absent mode all matter: the tag must come out once,
  // the text trimmed and the mode as QUEUE_FOR_BUDDY.
  const input = {
    student_ids: ['ada', 'obi', 'eze'],
    signal: 'SUSPECTED_GAP' as const,
    tags: ['th_to_t_d', 'letter_b_d', 'th_to_t_d', 'from_next_year'],
    note: '  said dis  ',
    trigger: { type: 'TYPE2_EGRA' as const },
  };
  const notes = buildObservations(input, CONTEXT, ['1', '2', '3']);
  expect(notes.map(({ id, student_id, lesson_ref }) => [id, student_id, lesson_ref])).toEqual([
    ['1', 'ada', 'L03'],
    ['2', 'obi', 'L04'],
    ['3', 'eze', 'L03'],
  ]);
  // Letters come before sounds here although the sound tag was chosen first, so domains and parts
  // do not follow the order of the tags.
  expect(notes[2]).toMatchObject({
    tags: ['th_to_t_d', 'letter_b_d', 'from_next_year'],
    note: 'said dis',
    skill_domains: ['letters', 'sounds'],
    suspected_items: { letters: ['b', 'd'], phonemes: ['th'], words: [], grammar: [] },
    trigger: {
      type: 'TYPE2_EGRA',
      mode: 'QUEUE_FOR_BUDDY',
      status: 'QUEUED',
      prefill_subtests: ['subtest1_letters', 'subtest2_sounds'],
    },
  });
  // Without a block the key itself must be absent, not present with the value undefined.
  expect(notes[0]).not.toHaveProperty('block_type');
  expect(() => buildObservations(input, CONTEXT, ['1'])).toThrow('one id per child');
});

test('a placement begins without chosen parts', () => {
  const note = aNote({}, { tags: ['letter_b_d'], trigger: { type: 'TYPE1_TARL' } });
  expect(note.trigger.prefill_subtests).toEqual([]);
});

test('a long text is cut between letters, a blank one is left out', () => {
  // An emoji takes two UTF-16 units, so a plain cut at 140 units would leave half of the first
  // one. Counted by whole characters, 139 letters and one emoji make 140.
  expect(aNote({}, { note: `${'a'.repeat(139)}😀😀` }).note).toBe(`${'a'.repeat(139)}😀`);
  expect(aNote({}, { note: '   ' })).not.toHaveProperty('note');
});

test('sounds and words have tags of their own, unknown tags are shown by their id', () => {
  expect(tagDefinition('sound:ai')).toMatchObject({
    label: 'Sound ai',
    items: { phonemes: ['ai'] },
  });
  expect(tagDefinition('word:ship')).toMatchObject({ label: '“ship”', domains: ['blend'] });
  expect([tagDefinition('sound:'), tagDefinition('word:')]).toEqual([null, null]);
  expect(tagLabel('from_next_year')).toBe('from next year');
});
