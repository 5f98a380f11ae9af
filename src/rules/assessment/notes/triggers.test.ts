/*
 * Checks the life of a check that a note asks for: where it opens, in which session's queue it
 * stands, and what settles it. The queue tests vary session, attendance and times around one note;
 * the later tests pass placements, skill checks or children to `completeTriggers`, which returns
 * just the notes that it changed. The times matter throughout, as small shifts around the note
 * decide the outcome.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import type { CheckType, TriggerMode } from './observations.ts';
import {
  completeTriggers,
  sessionTriggerQueue,
  splitTriggers,
  triggerLaunchTarget,
} from './triggers.ts';

/**
 * Without a mode the builder's default applies.
 */
const asks = (type: CheckType, mode?: TriggerMode) => ({ trigger: { type, mode } });
const skillCheckNote = aNote({}, asks('TYPE2_EGRA'));
const placementNote = aNote({}, asks('TYPE1_TARL'));
const linkOf = (notes: ReturnType<typeof completeTriggers>) =>
  notes.map(({ trigger }) => [trigger.status, trigger.linked_assessment_id]);

test('a note opens the check it asks for, with the parts that its tags point to', () => {
  const note = aNote({}, { ...asks('TYPE2_EGRA'), tags: ['th_to_t_d', 'blending_slow'] });
  // A skill check is opened with the note's id and the parts from its tags, a placement with the
  // class session instead.
  expect(triggerLaunchTarget(note, 'session-9')).toEqual({
    path: '/student/assess',
    query: { id: 'child-1', obs: 'note-1', prefill: 'subtest2_sounds,subtest3_blend' },
  });
  expect(triggerLaunchTarget(placementNote, 'session-9')).toEqual({
    path: '/assess',
    query: { student: 'child-1', class_session: 'session-9' },
  });
});

test('what is still open from earlier weeks comes back in the next session', () => {
  // Each note stands for one case: 'own' is recorded a week later than the rest, 'own, now' was to
  // be launched at once, 'last week' is due now, 'friday' is of the same week but waits for the
  // next, 'absent' is about a second child, and the last asks for nothing.
  const notes = [
    aNote({ id: 'own' }, asks('TYPE2_EGRA'), { now: '2026-01-24T10:00:00.000Z' }),
    aNote({ id: 'own, now' }, asks('TYPE2_EGRA', 'LAUNCH_NOW')),
    aNote(
      { id: 'last week', session_id: 'before', week_number: 1 },
      asks('TYPE1_TARL', 'QUEUE_NEXT_WEEK'),
    ),
    aNote({ id: 'friday', session_id: 'friday' }, asks('TYPE2_EGRA', 'QUEUE_NEXT_WEEK')),
    aNote({ id: 'absent', student_id: 'child-2' }, asks('TYPE2_EGRA')),
    aNote({ id: 'no check' }),
  ];
  const idsIn = (session: ReturnType<typeof aSession>) =>
    sessionTriggerQueue(notes, session).map(row => [row.observation_id, row.rolled]);
  const here = marks({ 'child-1': 'P', 'child-2': 'A' });
  // With attendance taken, the note about the absent child drops out and the one from last week is
  // rolled in.
  expect(idsIn(aSession({ attendance_records: here }))).toEqual([
    ['last week', true],
    ['own', false],
  ]);
  // Without attendance nothing is rolled in, but the session's own notes stay, whoever they are
  // about. 'own' comes second because it was recorded later.
  expect(idsIn(aSession())).toEqual([
    ['absent', false],
    ['own', false],
  ]);
  // Both notes have the same time, so their ids decide the order. This list takes in 'friday' too,
  // although the queue above does not show it yet.
  expect(splitTriggers(notes, 'session-1').earlier.map(({ id }) => id)).toEqual([
    'friday',
    'last week',
  ]);
});

test('a check that was done today stays on the list, an older one goes', () => {
  const done = {
    ...skillCheckNote.trigger,
    status: 'DONE' as const,
  } as typeof skillCheckNote.trigger;
  // For a note that is done, `updated_at` tells the day on which it was settled, as long as no
  // child record says otherwise.
  const queue = (updated_at: string) =>
    sessionTriggerQueue([{ ...skillCheckNote, trigger: done, updated_at }], aSession());
  expect(queue('2026-01-17T11:00:00.000Z')).toHaveLength(1);
  expect(queue('2026-01-24T11:00:00.000Z')).toEqual([]);
});

// Each row names the field that answers this type of check and the field of the other type, which
// must not.
test.each([
  ['TYPE1_TARL', 'last_assessed_at', 'skill_checked_at'],
  ['TYPE2_EGRA', 'skill_checked_at', 'last_assessed_at'],
] as const)(
  'a %s done last week is off the list, also when that is stored late',
  (type, asked, other) => {
    const lastWeek = { session_id: 'before', week_number: 1 };
    const note = aNote(lastWeek, asks(type), { now: '2026-01-10T10:00:00.000Z' });
    const trigger = { ...note.trigger, status: 'DONE' } as typeof note.trigger;
    // The note was marked as done a week after the check itself, so its `updated_at` alone would
    // make it look like today's work.
    const storedToday = { ...note, trigger, updated_at: '2026-01-17T09:00:00.000Z' };
    const session = aSession({ attendance_records: marks({ 'child-1': 'P' }) });
    const isListed = (time: string, by: string = asked, asking = note) =>
      sessionTriggerQueue([asking], session, [aChild({ [by]: time })]).length > 0;
    // The check took place half an hour after the note but a week before this session, so there is
    // nothing left to show.
    expect(isListed('2026-01-10T10:30:00.000Z')).toBe(false);
    expect(isListed('2026-01-10T10:30:00.000Z', asked, storedToday)).toBe(false);
    // A check from before the note cannot answer it, so the note stays open.
    expect(isListed('2026-01-10T09:30:00.000Z')).toBe(true);
    expect(isListed('2026-01-10T10:30:00.000Z', other)).toBe(true);
    // A check on the day of the session stays visible, as the list also shows what was done today.
    expect(isListed('2026-01-17T09:30:00.000Z')).toBe(true);
  },
);

test('a placement that began after the note settles it, one from before does not', () => {
  const at = (time: string, fields = {}) =>
    aPlacement({ assessment_id: time, started_at: `2026-01-17T${time}:00.000Z`, ...fields });
  const before = at('09:59');
  // It falls after the note like a real placement, so the practice flag alone keeps it from
  // settling anything.
  const practice = at('10:01', { is_irr_practice: true });
  expect(completeTriggers([placementNote], [before, practice], [])).toEqual([]);
  // Two placements follow the note, and the later one stands first in the list. The link must go
  // to 10:05, the earliest after the note, and not to the first one found.
  const settled = completeTriggers([placementNote], [before, at('10:30'), at('10:05')], []);
  expect(linkOf(settled)).toEqual([['DONE', '10:05']]);
  // The note is already done, so even an earlier placement does not change its link.
  expect(completeTriggers(settled, [at('10:02')], [])).toEqual([]);
});

test('a paper sheet of an earlier day does not settle a note when it is typed in', () => {
  // The sheet was typed in after the note was taken, but the check itself was a week before it.
  // The day of the check decides, not `started_at`.
  const typedIn = aPlacement({
    assessed_on: '2026-01-10',
    source: 'PAPER',
    started_at: '2026-01-18T09:00:00.000Z',
  });
  expect(completeTriggers([placementNote], [typedIn], [])).toEqual([]);

  // Nor on a phone, which gets the child without the sheet.
  const at = typedIn.started_at;
  const doneByList = (assessed_on: string) => {
    // Here the child's own record is all there is. Its `last_sheet` gives the true day for the
    // same moment, and a sheet of the note's own day is enough to settle it.
    const child = aChild({ last_assessed_at: at, last_sheet: { at, assessed_on } });
    return completeTriggers([placementNote], [], [], [child]).length > 0;
  };
  expect(['2026-01-10', '2026-01-17'].map(doneByList)).toEqual([false, true]);
});

test('only the skill check that was made for a note settles it', () => {
  // Both checks below are stored after the note, so being newer is not enough to settle it.
  const updated_at = '2026-01-18T09:00:00.000Z';
  const old = aSkillCheck({ id: 'old', assessed_on: '2026-01-10', updated_at });
  const moveUp = aSkillCheck({ purpose: 'MOVE_UP_CHECK', updated_at });
  expect(completeTriggers([skillCheckNote], [], [old, moveUp])).toEqual([]);
  // It keeps the old day of the check and settles the note all the same: the link to the note
  // decides, not the date.
  const own = { ...old, id: 'own', trigger_observation_id: skillCheckNote.id };
  expect(linkOf(completeTriggers([skillCheckNote], [], [old, own]))).toEqual([['DONE', 'own']]);
});
