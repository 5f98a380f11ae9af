/*
 * The step-by-step life of a check is played through here as lists of events, from opening a part
 * to completing or giving up the check. The constants build on each other: a new check, the same
 * with letters running, then with one error and a pause at 40 seconds. Several tests start from
 * the same constants, so a step has to return a new record and leave its input as it was. Refused
 * steps are compared by their exact message, accepted ones by the record that results.
 */
import { expect, test } from 'vitest';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import {
  aNewSkillCheck,
  aSkillCheck,
  runSkillCheck,
} from '../../../testing/assessment/skill-checks.ts';
import { lastItemEvents, lastMarkedIndex } from './last-item-events.ts';
import type { SkillCheck } from './skill-check.ts';
import type { SkillCheckEvent } from './skill-check-events.ts';
import { finishSkillCheck, skillCheckReducer, stopSkillCheck } from './skill-check-run.ts';

const NEW = aNewSkillCheck();

/** An instant in the check, by its seconds. */
function sec(seconds: number): string {
  // Time enters a check only through the `at` of its events, so tests need no waiting: `sec(90)`
  // is a minute and a half after nine.
  return new Date(Date.parse('2026-01-17T09:00:00.000Z') + seconds * 1000).toISOString();
}

function wrong(...indexes: number[]): SkillCheckEvent[] {
  return indexes.map(index => ({ type: 'MARK', index, correct: false }));
}

const OPEN_LETTERS: SkillCheckEvent = { type: 'OPEN', part: 'subtest1_letters' };
const LETTERS = runSkillCheck(NEW, [OPEN_LETTERS, { type: 'START', at: sec(0) }]);
/**
 * The pause banks 40 of the 60 seconds, and index 3 stays marked wrong. Later tests count on both.
 */
const PAUSED = runSkillCheck(LETTERS, [...wrong(3), { type: 'PAUSE', at: sec(40) }]);
const UPPER = aNewSkillCheck({ track: 'INT' });
/**
 * Reading words needs the `INT` track here, because the plan of `NEW` has no 4A. This part runs
 * without a timer.
 */
const WORDS = runSkillCheck(UPPER, [
  { type: 'OPEN', part: '4A' },
  { type: 'START', at: sec(0) },
]);

/**
 * A string from the reducer is a refusal and a record is a success. Turning the record into one
 * word keeps a failed comparison readable.
 */
function refusal(check: SkillCheck, event: SkillCheckEvent): unknown {
  const next = skillCheckReducer(skillCheckBank, check, event);
  return typeof next === 'string' ? next : 'accepted';
}

// Only errors are marked while the child reads. Naming 15 as the last letter then fills indexes 0
// to 15 except 3, which makes 15 right answers; in 30 seconds that fits the score of 30, as 15 ×
// 60 / 30. Finishing at second 90 adds no time, since the timer stopped at 30.
test('a timed part runs, stops and is finished with its errors and the last letter read', () => {
  const stopped = runSkillCheck(LETTERS, [...wrong(3, 20), { type: 'STOP', at: sec(30) }]);
  const responses = stopped.run!.works.subtest1_letters!.responses;
  const done = runSkillCheck(stopped, [
    ...lastItemEvents(responses, 15),
    { type: 'CLEAR', index: 20 },
    { type: 'FINISH_PART', at: sec(90) },
  ]);
  expect(done.subtests.subtest1_letters).toMatchObject({ elapsed_sec: 30, score: 30 });
  expect(lastMarkedIndex(done.subtests.subtest1_letters!.responses)).toBe(15);
  expect(done.run).toEqual({ track: 'B1', current: null, works: {} });
});

// Index 1 is already marked wrong and gets no event. The gaps up to index 2 become right answers,
// and the right answers after it are cleared.
test('the last item read completes a marking of errors only', () => {
  expect(lastItemEvents([null, false, null, true, true], 2)).toEqual([
    { type: 'MARK', index: 0, correct: true },
    { type: 'MARK', index: 2, correct: true },
    { type: 'CLEAR', index: 3 },
    { type: 'CLEAR', index: 4 },
  ]);
});

// Each row pairs a state with one event that it must turn down. Some states are chosen for a
// limit: letters have 26 items, so index 26 is one too far, and a first row has five, so four
// errors are too few for an early stop. An empty plan contains no forbidden subtest and is caught
// only by the later check for at least one part.
test.each<[string, SkillCheck, SkillCheckEvent, string]>([
  ['mark with no open part', NEW, { type: 'MARK', index: 0, correct: true }, 'Open a part first.'],
  [
    'mark before Start',
    runSkillCheck(NEW, [OPEN_LETTERS]),
    { type: 'MARK', index: 0, correct: true },
    'Press Start first.',
  ],
  ['start twice', LETTERS, { type: 'START', at: sec(1) }, 'This part has already started.'],
  ['start over after a mark', PAUSED, { type: 'RESTART' }, 'Answers are already marked.'],
  ['mark item 27', LETTERS, { type: 'MARK', index: 26, correct: true }, 'There is no such item.'],
  ['pause twice', PAUSED, { type: 'PAUSE', at: sec(50) }, 'The timer is not running.'],
  ['resume a running part', LETTERS, { type: 'RESUME', at: sec(50) }, 'Nothing to resume.'],
  [
    'finish before the time is up',
    PAUSED,
    { type: 'FINISH_PART', at: sec(41) },
    'Stop the timer first.',
  ],
  ['run out of no time', WORDS, { type: 'TIME_UP', at: sec(60) }, 'This part has no timer.'],
  [
    'count self-corrections of letters',
    LETTERS,
    { type: 'SET_SELF_CORRECTIONS', count: 1 },
    'Self-corrections are counted on 4B only.',
  ],
  [
    'note Igbo answers on letters',
    LETTERS,
    { type: 'SET_IGBO_BRIDGE', used: true },
    'Igbo answers are noted on Understand only.',
  ],
  [
    'open a part while another runs',
    LETTERS,
    { type: 'OPEN', part: 'subtest2_sounds' },
    'Pause this part first.',
  ],
  ['open an unplanned part', NEW, { type: 'OPEN', part: '4A' }, 'That part is not planned.'],
  [
    'stop early with four errors',
    runSkillCheck(LETTERS, wrong(0, 1, 2, 3)),
    { type: 'EARLY_STOP', at: sec(9) },
    'Early stop needs the whole first row marked wrong.',
  ],
  [
    'change the form after Start',
    LETTERS,
    { type: 'SET_FORM', form_id: 'B' },
    'The form can only change before the first part starts.',
  ],
  ['choose form E', NEW, { type: 'SET_FORM', form_id: 'E' }, 'Unknown form.'],
  [
    'drop a part that has begun',
    LETTERS,
    { type: 'SET_PLANNED', subtests: ['subtest2_sounds'] },
    'A part that has started stays in the plan.',
  ],
  [
    'plan grammar for an F1 child',
    NEW,
    { type: 'SET_PLANNED', subtests: ['subtest6_grammar'] },
    'That part is not for this child.',
  ],
  ['plan nothing', NEW, { type: 'SET_PLANNED', subtests: [] }, 'Choose at least one part.'],
  ['go on with a finished check', aSkillCheck(), OPEN_LETTERS, 'This skill check is closed.'],
])('an adult cannot %s', (_, check, event, reason) => {
  expect(refusal(check, event)).toBe(reason);
});

// The minute between the pause at 40 and the return at 100 isn't counted. The second stretch would
// bring the sum to 61, which is capped at 60 and stops the part for good.
test('a paused part keeps its marks and its time while another part runs', () => {
  const back = runSkillCheck(PAUSED, [
    { type: 'OPEN', part: 'subtest2_sounds' },
    OPEN_LETTERS,
    { type: 'RESUME', at: sec(100) },
    { type: 'PAUSE', at: sec(121) },
  ]);
  // 40 and 21 seconds: the part lasts 60 and has no time left.
  expect(back.run!.works.subtest1_letters).toMatchObject({ banked_sec: 60, stopped: true });
  expect(back.run!.works.subtest1_letters!.responses[3]).toBe(false);
  expect(refusal(back, { type: 'RESUME', at: sec(130) })).toBe('Nothing to resume.');
});

// Six errors go in and five remain: the early stop keeps the first row, indexes 0 to 4, and drops
// the mark on 7.
test('a first row of errors ends the part as a gap', () => {
  const done = runSkillCheck(LETTERS, [
    ...wrong(0, 1, 2, 3, 4, 7),
    { type: 'EARLY_STOP', at: sec(12) },
  ]);
  const { responses, ...result } = done.subtests.subtest1_letters!;
  expect(result).toMatchObject({ early_stop: true, status: 'GAP', elapsed_sec: 12 });
  expect(responses.filter(response => response === false)).toHaveLength(5);
});

// Form A's passage has 45 items, so index 44 is its last. The mark is accepted only if the
// responses were laid out anew for A. The form has to change before Start, as it is fixed from
// then on.
test('another form brings a part that was only opened the room for its own items', () => {
  const onC = aNewSkillCheck({ track: 'INT', form_id: 'C' });
  const onA = runSkillCheck(onC, [
    { type: 'OPEN', part: '4B' },
    { type: 'SET_FORM', form_id: 'A' },
    { type: 'START', at: sec(0) },
    { type: 'MARK', index: 44, correct: true },
  ]);
  expect(onA.run!.works['4B']!.responses).toHaveLength(45);
});

// The plan comes back in the fixed order of the subtests, not in the order asked for. Start is
// refused because letters were the open part and no other takes their place.
test('a part that was only opened closes when it leaves the plan', () => {
  const check = runSkillCheck(NEW, [
    OPEN_LETTERS,
    { type: 'SET_PLANNED', subtests: ['subtest3_blend', 'subtest2_sounds'] },
  ]);
  expect(check.planned_subtests).toEqual(['subtest2_sounds', 'subtest3_blend']);
  expect(refusal(check, { type: 'START', at: sec(0) })).toBe('Open a part first.');
});

// The purpose overrules the subtest that was asked for. No Stop is needed here, since at second 31
// the time has run out, and the elapsed time is held at 30.
test('before a move-up a child reads ten made-up words in 30 seconds', () => {
  const check = aNewSkillCheck({ purpose: 'MOVE_UP_CHECK', planned_subtests: ['subtest4_read'] });
  expect(check.planned_subtests).toEqual(['subtest3_blend']);
  const done = runSkillCheck(check, [
    { type: 'OPEN', part: 'subtest3_blend' },
    { type: 'START', at: sec(0) },
    ...lastItemEvents(Array(10).fill(null), 9),
    { type: 'FINISH_PART', at: sec(31) },
  ]);
  expect(done.subtests.subtest3_blend).toMatchObject({ elapsed_sec: 30, nonword_pct: 100 });
});

// `toBe` compares identity, so an equal copy would fail. The form is tried on `NEW` because
// `PAUSED` has a started part and would refuse the event before comparing forms.
test('an event that changes nothing gives the very same record back', () => {
  for (const event of [OPEN_LETTERS, ...wrong(3), { type: 'SET_FORM', form_id: 'A' } as const]) {
    const check = event.type === 'SET_FORM' ? NEW : PAUSED;
    expect(skillCheckReducer(skillCheckBank, check, event)).toBe(check);
  }
});

const CONTEXT = { reads_familiar_text: false };
/**
 * The cast hides that a refusal comes back as a string; the tests below still compare such a
 * string directly.
 */
const finish = (check: SkillCheck, at = sec(600)) =>
  finishSkillCheck(skillCheckBank, check, CONTEXT, at, 'device-2') as SkillCheck;

// The three calls meet the conditions in turn: no finished part, then a running timer, then
// success. The sounds part was only paused, so its work goes with `run`, while the letters result
// stays. Index 3, the one letter marked wrong, is `i`.
test('a check is completed from its finished parts; one that is still open is dropped', () => {
  expect(finish(PAUSED)).toBe('Finish at least one part first.');
  const running = runSkillCheck(PAUSED, [
    { type: 'STOP', at: sec(41) },
    { type: 'FINISH_PART', at: sec(41) },
    { type: 'OPEN', part: 'subtest2_sounds' },
    { type: 'START', at: sec(50) },
  ]);
  expect(finish(running)).toBe('Pause or finish the open part first.');
  const done = finish(runSkillCheck(running, [{ type: 'PAUSE', at: sec(60) }]));
  expect(done).toMatchObject({
    status: 'COMPLETED',
    updated_at: sec(600),
    updated_by_device: 'device-2',
  });
  expect(done.computed?.weakness_profile.weak_letters).toEqual(['i']);
  expect(done).not.toHaveProperty('run');
  expect(stopSkillCheck(done, sec(700), 'device-2')).toBe(
    'Only a skill check in progress can be stopped.',
  );
});

// Giving up is final for notes too, although a completed check still accepts them.
test('a check that was given up stays so', () => {
  const stopped = stopSkillCheck(PAUSED, sec(60), 'device-1') as SkillCheck;
  expect(stopped).toMatchObject({ status: 'ABANDONED', computed: null });
  expect(finish(stopped)).toBe('This skill check was stopped.');
  expect(
    refusal(stopped, { type: 'REMOVE_MISREAD', subtest: 'subtest1_letters', item_index: 3 }),
  ).toBe('This skill check was stopped.');
});

/**
 * One wrong item in each of three finished parts gives the misread tests below something to attach
 * to.
 */
const CHECKED = aSkillCheck({
  parts: {
    subtest2_sounds: { wrong: [12] },
    '4A': { wrong: [2] },
    subtest5_understand: { wrong: [0] },
  },
});

// The second note on sound 12 replaces the first instead of merging with it, so `read_as: 'd'` is
// gone. The note on reading names no part and is filed under 4A, with its spaces trimmed.
// Finishing again takes the new note into the profile, though the check was complete before.
test('notes stay in the order of the parts, one on each item, and sharpen a finished check', () => {
  const noted = runSkillCheck(CHECKED, [
    { type: 'ADD_MISREAD', misread: { subtest: 'subtest4_read', item_index: 2, read_as: ' sop ' } },
    { type: 'ADD_MISREAD', misread: { subtest: 'subtest2_sounds', item_index: 12, read_as: 'd' } },
    {
      type: 'ADD_MISREAD',
      misread: { subtest: 'subtest2_sounds', item_index: 12, error_type: 'TH_TO_T_D' },
    },
  ]);
  expect(noted.misreads).toEqual([
    { subtest: 'subtest2_sounds', item_index: 12, error_type: 'TH_TO_T_D' },
    { subtest: 'subtest4_read', part: '4A', item_index: 2, read_as: 'sop' },
  ]);
  expect(finish(noted).computed?.weakness_profile.weak_phonemes).toEqual([
    { phoneme: 'th', error_type: 'TH_TO_T_D' },
  ]);
  const item = { subtest: 'subtest4_read', part: '4A', item_index: 2 } as const;
  expect(runSkillCheck(noted, [{ type: 'REMOVE_MISREAD', ...item }]).misreads).toHaveLength(1);
});

// The question at index 0 is marked wrong in `CHECKED`, so its refusal is about the kind of part.
// Sound 12 is wrong as well, which takes the last three rows past the first condition to the
// contents of the note. A lone space and an empty error type count as nothing said.
test.each([
  [
    'an item marked right',
    { subtest: 'subtest2_sounds', item_index: 0, read_as: 'n' },
    'Only an item marked wrong in a finished part takes a misread.',
  ],
  [
    'a question',
    { subtest: 'subtest5_understand', item_index: 0, read_as: 'n' },
    'Question answers do not take a misread.',
  ],
  [
    'a wrong item, saying nothing',
    { subtest: 'subtest2_sounds', item_index: 12, read_as: ' ', error_type: '' },
    'Write what the child said or pick an error type.',
  ],
  [
    'a wrong item with 41 letters',
    { subtest: 'subtest2_sounds', item_index: 12, read_as: 'x'.repeat(41) },
    'Keep it under 40 letters.',
  ],
  [
    'a wrong item with an unknown error',
    { subtest: 'subtest2_sounds', item_index: 12, error_type: 'LISP' },
    'Unknown error type.',
  ],
] as const)('no note is taken on %s', (_, misread, reason) => {
  expect(refusal(CHECKED, { type: 'ADD_MISREAD', misread })).toBe(reason);
});
