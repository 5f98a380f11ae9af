/*
 * Checks how class notes, placements and skill checks of one session combine into the rows of A1's
 * list. The cases turn on the clock: a note asks at 08:55, the first placement starts at 09:00,
 * and the skill check is stamped 09:30.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../assessment/big/assessment-windows.ts';
import type { CheckType } from '../../assessment/notes/observations.ts';
import { quickCheckLists } from './quick-check-lists.ts';

/**
 * The one child is present and already in the stored queue, so a row appears even without a note.
 */
const session = aSession({
  attendance_records: marks({ 'child-1': 'P' }),
  scheduled_assessment_queue: ['child-1'],
});
const { session_date: assessed_on, week_number } = session;
const at = (time: string) => `${assessed_on}T${time}:00.000Z`;
const check = aSkillCheck({ assessed_on, updated_at: at('09:30') });
const placed = aPlacement({ assessed_on, week_number, started_at: at('09:00') });

function listed(done: Partial<Parameters<typeof quickCheckLists>[1]>): string[] {
  const records = {
    students: [aChild()],
    assessments: [],
    diagnostics: [],
    device: {},
    sessions: [],
  };
  const lists = quickCheckLists(session, { ...records, observations: [], ...done }, aClub().config);
  return lists.A1.map(({ nominated, status }) => `${nominated} ${status}`);
}

test.each<[string, CheckType, string, string]>([
  ['a placement before it', 'TYPE1_TARL', '08:55', 'PLACEMENT DONE'],
  ['a skill check', 'TYPE2_EGRA', '08:55', 'SKILL_CHECK TODO'],
])('a child was placed, and a note asks for %s', (_, type, time, expected) => {
  const note = aNote({}, { trigger: { type } }, { now: at(time) });
  const observations = [note];
  expect(listed({ observations, assessments: [placed] })).toEqual([expected]);
  const again = { ...placed, assessment_id: 'again', started_at: at('09:30') };
  const both = { assessments: [placed, again], diagnostics: [check] };
  expect(listed({ observations, ...both })).toEqual([expected.replace('TODO', 'DONE')]);
});

test('in the week of a big assessment nobody is listed for a placement', () => {
  const today = { ...session, scheduled_assessment_queue: [] };
  const records = { assessments: [], diagnostics: [], device: {}, sessions: [], observations: [] };
  const { config } = aClub();
  // Puts the baseline window on week 2 alone; the rest of the config stays the same for both
  // calls.
  const wave_windows = { ...DEFAULT_WAVE_WINDOWS, BASELINE: { from_week: 2, to_week: 2 } };
  const listsWith = (given: typeof config) =>
    quickCheckLists(today, { ...records, students: [aChild()] }, given);
  // With an empty queue the child is listed as a preview, so it is the window that empties the
  // lists in the next check.
  expect(listsWith(config)).toMatchObject({ A1: [{ status: 'TODO' }], preview: true });
  expect(listsWith({ ...config, wave_windows })).toEqual({ A1: [], A2: [], preview: false });
});

// The child could come in by two ways, the stored queue and the note, and must be dropped from
// both.
test('a child who left after being queued and asked for is on no list', () => {
  const note = aNote({}, { trigger: { type: 'TYPE1_TARL' } }, { now: at('08:55') });
  expect(listed({ observations: [note], students: [aChild({ active: false })] })).toEqual([]);
});

test('after the skill check that a note asked for, a child is still to be placed', () => {
  const note = aNote({}, { trigger: { type: 'TYPE2_EGRA' } }, { now: at('08:55') });
  // The check of 09:30 has answered the note, but the child is queued and not placed, so the row
  // goes back to a plain placement row instead of showing DONE.
  expect(listed({ observations: [note], diagnostics: [check] })).toEqual(['null TODO']);
});
