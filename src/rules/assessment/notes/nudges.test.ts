/*
 * Checks when repeated notes suggest a skill check or a placement, and what silences the
 * suggestion. Notes fall on fixed Saturdays, 10 January for week 1 and 17 January for week 2, so
 * that check dates can be set against them. Most cases compare kind and focus through focusOf.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { type NudgeContext, patternNudges } from './nudges.ts';

/** A note on the Saturday of that week. */
const noteIn = (week_number: number, tags: string[], signal = 'SUSPECTED_GAP') =>
  aNote(
    { id: `week ${week_number} ${tags}`, week_number },
    { tags, signal: signal as 'SUSPECTED_GAP' },
    { now: `2026-01-${10 + 7 * (week_number - 1)}T10:00:00.000Z` },
  );
const focusOf = (notes: ReturnType<typeof aNote>[], week: number, context?: NudgeContext) =>
  patternNudges('child-1', notes, week, context).map(({ kind, focus }) => [kind, focus]);

test('two notes on one skill within two weeks suggest a skill check', () => {
  // Passed newest first, to show that the ids still come back oldest first.
  const notes = [noteIn(2, ['blending_slow']), noteIn(1, ['blending_slow'])];
  expect(patternNudges('child-1', notes, 2)).toEqual([
    {
      kind: 'TYPE2',
      label: 'Suggested: skill check',
      focus: 'blend',
      observation_ids: ['week 1 blending_slow', 'week 2 blending_slow'],
    },
  ]);
  // Week 3 looks back over weeks 2 and 3, which leaves one note, too few for a suggestion.
  expect(focusOf(notes, 3)).toEqual([]);
  expect(patternNudges('child-2', notes, 2)).toEqual([]);
});

// Case one counts blend once and read twice. In case two blend and sounds have two notes each, and
// blend sorts first. In case three the sound th ties with the skill sounds, which sorts first.
test.each([
  ['the skill named most', ['possible_memorisation'], ['tricky_word'], 'read'],
  [
    'of equals the first by name',
    ['blending_slow', 'uh_added'],
    ['uh_added', 'blending_slow'],
    'blend',
  ],
  ['also a single sound', ['th_to_t_d'], ['sound:th'], 'sounds'],
])('the suggestion names %s', (_, first, second, focus) => {
  expect(focusOf([noteIn(1, first), noteIn(2, second)], 2)).toEqual([['TYPE2', focus]]);
});

test('children who don’t join in need no skill check for it', () => {
  expect(focusOf([noteIn(1, ['not_joining_in']), noteIn(2, ['not_joining_in'])], 2)).toEqual([]);
});

test('a skill check stops the suggestion, one for a move-up does not', () => {
  const notes = [noteIn(1, ['blending_slow']), noteIn(2, ['blending_slow'])];
  // Dated on the day of the oldest note, which is early enough to count.
  const check = aSkillCheck({ assessed_on: '2026-01-10' });
  const moveUp = aSkillCheck({ assessed_on: '2026-01-17', purpose: 'MOVE_UP_CHECK' });
  expect(focusOf(notes, 2, { diagnostics: [moveUp] })).toHaveLength(1);
  expect(focusOf(notes, 2, { diagnostics: [check] })).toEqual([]);
});

test('so does a check on another device, of which only the child tells', () => {
  const gaps = [noteIn(1, ['blending_slow']), noteIn(2, ['blending_slow'])];
  // The same notes as strong progress would suggest a placement as well, so the results show which
  // of the two suggestions each date stops.
  const strong = gaps.map(note => ({ ...note, signal_type: 'STRONG_PROGRESS' as const }));
  const child = { last_assessed_at: '2026-01-17T11:00:00.000Z' };
  expect(focusOf([...gaps, ...strong], 2, { child })).toEqual([['TYPE2', 'blend']]);
  const checked = { last_assessed_at: null, skill_checked_at: '2026-01-17T11:00:00.000Z' };
  expect(focusOf([...gaps, ...strong], 2, { child: checked })).toEqual([['TYPE1', null]]);
});

test('strong progress twice within three weeks suggests a placement, unless one waits or was done', () => {
  const strong = (week: number) => noteIn(week, ['clean_blending'], 'STRONG_PROGRESS');
  const notes = [strong(1), strong(3)];
  expect(focusOf(notes, 3)).toEqual([['TYPE1', null]]);
  // A practice placement doesn't answer the notes, though its date would.
  const practice = aPlacement({ assessed_on: '2026-01-24', is_irr_practice: true });
  expect(focusOf(notes, 3, { placements: [practice] })).toHaveLength(1);
  expect(focusOf(notes, 3, { placements: [aPlacement({ assessed_on: '2026-01-24' })] })).toEqual(
    [],
  );
  // A queued placement request on one of the notes is enough to stop the suggestion.
  const waiting = aNote(
    { week_number: 3 },
    { signal: 'STRONG_PROGRESS', trigger: { type: 'TYPE1_TARL' } },
  );
  expect(focusOf([...notes, waiting], 3)).toEqual([]);
});
