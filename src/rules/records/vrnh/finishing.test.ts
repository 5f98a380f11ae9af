/*
 * Checks the path of a form from edits through finishing to later revision. The cases share one
 * complete form and a finished copy of it, and each changes just the fields it is about.
 */
import { expect, test } from 'vitest';
import { aVrnhForm, FIRST_OPTIONS } from '../../../testing/assessment/vrnh-forms.ts';
import { finishVrnhForm, reviseVrnhForm } from './finishing.ts';
import { changesForm, editsSince, withEdits } from './form-edits.ts';

const complete = aVrnhForm({ answers: FIRST_OPTIONS });
/**
 * `as const` keeps the literal type; a plain string wouldn't fit the record's status.
 */
const finished = { ...complete, status: 'FINAL' as const };

test('a form is finished with the long items empty, and its header follows the record', () => {
  expect(
    finishVrnhForm({ ...complete, assessed_on: '2026-02-01', form_type: 'FINAL' }),
  ).toMatchObject({
    ok: true,
    record: { status: 'FINAL', answers: { 3: '2026-02-01', 5: 'Final assessment' } },
  });
});

test('blanks are no answer, nor is a suggestion, nor a cleared assessor', () => {
  // Item 7 is taken out of the answers and comes back below as a mere suggestion.
  const { 7: value, ...answers } = FIRST_OPTIONS;
  const form = aVrnhForm({
    answers: { ...answers, 13: '  ' },
    prefill: { 7: { value: value!, basis: '' } },
  });
  // Item 4 is missing although it was answered: the cleared `assessor_name` is written over that
  // answer first.
  expect(finishVrnhForm({ ...form, assessor_name: '' })).toEqual({
    ok: false,
    missing: [4, 7, 13],
  });
});

// The second row lacks both a reason and a date, which pins the order: the reason is checked
// before the items.
test.each([
  [complete, complete, 'Why', { reason: 'NOT_FINAL' }],
  [finished, { ...finished, assessed_on: '' }, '  ', { reason: 'REASON_REQUIRED' }],
  [finished, { ...finished, assessed_on: '' }, 'Why', { reason: 'MISSING', missing: [3] }],
])('a change is refused (%#)', (saved, working, reason, refusal) => {
  expect(reviseVrnhForm(saved, working, reason, 'Obi', 'now')).toEqual({ ok: false, ...refusal });
});

test('every change of a finished form adds its reason after the earlier ones', () => {
  const first = { revised_at: 'then', revised_by: 'Ngozi', reason: 'Wrong age' };
  // The working copy below lacks this revision, so the result shows that earlier reasons come from
  // the saved form.
  const saved = { ...finished, revisions: [first] };
  expect(
    reviseVrnhForm(saved, { ...finished, assessor_name: 'Obi' }, ' Wrong name ', 'Obi', 'now'),
  ).toMatchObject({
    record: {
      answers: { 4: 'Obi' },
      revisions: [first, { revised_at: 'now', revised_by: 'Obi', reason: 'Wrong name' }],
    },
  });
});

test('edits change the header, remove what was cleared and leave the rest of the record', () => {
  const stored = aVrnhForm({ answers: { 6: 'theirs', 20: 'Keen' }, observations: { 2: 'b, d' } });
  // Item 24 is typed as a letter plus a combining dot and must come out as one composed character.
  const edits = {
    answers: { 3: '2026-02-01', 5: 'Progress assessment', 20: '', 24: 'O\u0323ma' },
    observations: { 2: ' ', 3: ' cat ' },
  };
  const edited = withEdits(stored, edits);
  expect(edited).toMatchObject({ assessed_on: '2026-02-01', form_type: 'PROGRESS' });
  expect(edited.observations).toEqual({ 3: ' cat ' });
  expect([6, 20, 24].map(no => edited.answers[no])).toEqual(['theirs', undefined, '\u1ECCma']);
  // Laying the same edits over the edited form again changes nothing.
  expect([changesForm(stored, edits), changesForm(edited, edits)]).toEqual([true, false]);
  expect(editsSince({ ...edits, observations: { 2: ' ', 3: ' cat, dog' } }, edits)).toEqual({
    answers: {},
    observations: { 3: ' cat, dog' },
  });
});
