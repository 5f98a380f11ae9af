/*
 * Sends lists of events through the big assessment's state machine and compares phases, results
 * and refusal texts. Most tests begin after the gate at a chosen level, walk on with the regular
 * events until the phase they need, and then send the few events they are about. The content and
 * the new run are shared between tests, which works because a step gives back a new state and
 * leaves the old one as it was.
 */
import { expect, test } from 'vitest';
import {
  bigRunContent,
  gateEvents,
  runBig,
  wayOn,
} from '../../../testing/assessment/big-assessments.ts';
import type { PlacementLevel } from '../../model/club-constants.ts';
import type { MarkAction } from '../marks/marks.ts';
import { suggestedL1Flags } from './l1-habits.ts';
import {
  activeWaveQuestions,
  applyWaveEvent,
  checkWaveEvent,
  newWaveRunState,
  type WaveEvent,
  waveCanEarlyStop,
} from './wave-run.ts';
import type { WavePhase, WaveRunState } from './wave-state.ts';

const CONTENT = bigRunContent();
const NEW_RUN = newWaveRunState('BASELINE', 'WAVE_A', '2026-01-17T09:00:00.000Z');
const at = '2026-01-17T09:05:00.000Z';

/** The run of a child of this level once the gate is over. */
function afterGate(level: PlacementLevel): WaveRunState {
  // L0, L1 and L2 come out of the gate at LETTER, L3 and L4 at COMPREHENSION.
  return runBig(CONTENT, NEW_RUN, gateEvents(level, CONTENT.form));
}

/**
 * The phase must be the present one or lie ahead on the regular way. A run that is already there
 * comes back unchanged.
 */
function runUntil(phase: WavePhase, start: WaveRunState): WaveRunState {
  let run = start;
  while (run.phase !== phase) run = runBig(CONTENT, run, wayOn(CONTENT, run));
  return run;
}

/**
 * Lists the starting phase too, then one entry for each round of regular events. A phase that
 * needed two rounds would show up twice.
 */
function phasesOf(start: WaveRunState): WavePhase[] {
  const phases = [start.phase];
  for (let run = start; run.phase !== 'DONE'; ) {
    run = runBig(CONTENT, run, wayOn(CONTENT, run));
    phases.push(run.phase);
  }
  return phases;
}

/**
 * Marks the items from index 0 on, so a count of 9 covers 0 to 8. A second toggle of the same
 * index would clear the mark again.
 */
function wrongItems(count: number): WaveEvent[] {
  return Array.from({ length: count }, (_, index) => ({ type: 'TOGGLE', index }));
}

// Only L2 reads the passage as a timed part. L0 and L1 skip it along with its questions, while L3
// and L4 begin with the questions and never enter ORF.
test.each<[PlacementLevel, WavePhase[]]>([
  ['L0', ['LETTER', 'NONWORD', 'WRAP_UP', 'DONE']],
  ['L1', ['LETTER', 'NONWORD', 'WRAP_UP', 'DONE']],
  ['L2', ['LETTER', 'NONWORD', 'ORF', 'COMPREHENSION', 'WRAP_UP', 'DONE']],
  ['L3', ['COMPREHENSION', 'LETTER', 'NONWORD', 'WRAP_UP', 'DONE']],
  ['L4', ['COMPREHENSION', 'LETTER', 'NONWORD', 'WRAP_UP', 'DONE']],
])('a child placed at %s goes through the parts for that level', (level, phases) => {
  expect(phasesOf(afterGate(level))).toEqual(phases);
});

test.each<WavePhase>(['LETTER', 'NONWORD', 'WRAP_UP'])(
  'an adult can still ask for the skipped passage in %s, and its questions follow it',
  phase => {
    const run = runUntil(phase, afterGate('L1'));
    expect(run.orf?.skipped_by_rule).toBe(true);
    const unlocked = runBig(CONTENT, run, [{ type: 'UNLOCK_ORF' }]);
    // In LETTER and NONWORD the open part goes on and the passage waits its turn. In WRAP_UP
    // nothing else is left, so the run goes back to ORF at once.
    expect(unlocked.phase).toBe(phase === 'WRAP_UP' ? 'ORF' : phase);
    // Only the last four phases are compared, since a run unlocked in LETTER still has LETTER and
    // NONWORD before them.
    expect(phasesOf(unlocked).slice(-4)).toEqual(['ORF', 'COMPREHENSION', 'WRAP_UP', 'DONE']);
    // Once the passage has been read, its result no longer says that the rule skipped it, so a
    // second unlock is refused.
    expect(checkWaveEvent(CONTENT, runUntil('WRAP_UP', unlocked), { type: 'UNLOCK_ORF' })).toBe(
      'the passage was not skipped',
    );
  },
);

test('a passage read in the gate is not read again, and its answers end the gate', () => {
  const mark = (index: number, taps: number): WaveEvent[] =>
    Array.from({ length: taps }, () => ({
      type: 'GATE',
      event: { type: 'ITEM', index, action: { kind: 'tap' } },
    }));
  const gate = gateEvents('L4', CONTENT.form);
  // The first four gate events lead into the passage. There index 3 is tapped once and stays
  // wrong, index 5 is tapped twice and is right again, and index 40 lies behind the bracket at 30.
  const run = runBig(CONTENT, NEW_RUN, [
    ...gate.slice(0, 4),
    ...mark(3, 1),
    ...mark(5, 2),
    ...mark(40, 1),
    { type: 'GATE', event: { type: 'STORY_STOP', elapsed_seconds: 60 } },
    { type: 'GATE', event: { type: 'STORY_BRACKET', index: 30 } },
    { type: 'GATE', event: { type: 'STORY_DONE', fluent: true, at } },
  ]);
  // Results count items from 1: the bracket at index 30 makes 31 items read, and the wrong index 3
  // becomes 4. That leaves 31 - 1 = 30 right in 60 seconds, a rate of 30.
  expect(run.orf).toEqual({
    skipped_by_rule: false,
    early_stop: false,
    elapsed_sec: 60,
    last_item_index: 31,
    incorrect_indices: [4],
    correct_count: 30,
    rate_per_min: 30,
  });
  const questions = activeWaveQuestions(CONTENT, run);
  expect(questions.map(({ q_id }) => q_id)).toEqual(['WA_Q1', 'WA_Q2', 'WA_Q3', 'WA_Q4']);

  // The first regular answer is replaced by one for WA_Q1 that is correct with no response
  // language. The other answers and the closing event stay as they are.
  const asked = runBig(CONTENT, run, [
    { type: 'COMPREHENSION_ANSWER', q_id: 'WA_Q1', is_correct: true, response_lang: 'NONE' },
    ...wayOn(CONTENT, run).slice(1),
  ]);
  // Finishing the questions also passes the answers on to the gate, which only then has its level.
  expect(asked.gate).toMatchObject({ status: 'COMPLETED', assigned_level: 'L4' });
  expect(asked.comprehension).toMatchObject({ asked: 4, correct: 3 });
  // A question that was not asked keeps its entry, with null for the answer, so it can't be
  // mistaken for a wrong one.
  expect(asked.comprehension?.items[4]).toEqual({
    q_id: 'WA_Q5',
    asked: false,
    is_correct: null,
    response_lang: null,
  });
});

test('a child who does not want to read is let go at once', () => {
  const run = runBig(CONTENT, NEW_RUN, [{ type: 'ASSENT', granted: false, at }]);
  expect(run.phase).toBe('ABORTED_NO_ASSENT');
  // The refusal has to reach the gate as well as the run around it.
  expect(run.gate.status).toBe('ABORTED_NO_ASSENT');
  expect(checkWaveEvent(CONTENT, run, { type: 'INTRO_DONE', at })).toBe(
    'INTRO_DONE is not allowed in ABORTED_NO_ASSENT',
  );
});

test('a part can stop early only when the whole first row is wrong', () => {
  const letters = afterGate('L2');
  const stop: WaveEvent = { type: 'EARLY_STOP', elapsed_sec: 20 };
  // The first row of the letter grid has ten items. Indices 0 to 8 are not enough, and index 9
  // completes the row.
  const nineWrong = runBig(CONTENT, letters, wrongItems(9));
  expect(waveCanEarlyStop(CONTENT, nineWrong)).toBe(false);
  expect(checkWaveEvent(CONTENT, nineWrong, stop)).toBe(
    'early stop needs the whole first row wrong',
  );
  const tenWrong = runBig(CONTENT, nineWrong, [{ type: 'TOGGLE', index: 9 }]);
  expect(waveCanEarlyStop(CONTENT, tenWrong)).toBe(true);
  // Stopping early counts the first row as read: ten items, ten wrong, so none right and a rate of
  // 0, however many seconds went by.
  expect(runBig(CONTENT, tenWrong, [stop]).letter).toMatchObject({
    early_stop: true,
    last_item_index: 10,
    correct_count: 0,
    rate_per_min: 0,
  });
});

test('a passage that stopped early has no questions', () => {
  const run = runUntil('ORF', afterGate('L2'));
  // Nine wrong items are enough here, because the first row of the passage is shorter than that of
  // the letter grid.
  const events: WaveEvent[] = [...wrongItems(9), { type: 'EARLY_STOP', elapsed_sec: 30 }];
  expect(runBig(CONTENT, run, events).phase).toBe('WRAP_UP');
});

test('only items up to the last one read count', () => {
  const run = runBig(CONTENT, afterGate('L2'), [
    { type: 'TIMER_START', at },
    { type: 'TOGGLE', index: 30 },
    { type: 'TOGGLE', index: 2 },
    { type: 'TOGGLE', index: 4 },
    { type: 'TOGGLE', index: 4 },
    { type: 'TIMER_STOP', elapsed_sec: 60 },
    { type: 'LAST_ITEM', index: 19 },
    { type: 'TIMED_DONE' },
  ]);
  // The last item at index 19 means 20 items read. Index 30 lies beyond it and drops out, index 4
  // was toggled back, and index 2 remains as item 3. So 19 are right in 60 seconds.
  expect(run.letter).toMatchObject({
    last_item_index: 20,
    incorrect_indices: [3],
    rate_per_min: 19,
  });
});

test('a child who finishes in time has reached the last item', () => {
  const run = runBig(CONTENT, afterGate('L2'), [
    { type: 'TIMER_STOP', elapsed_sec: 45 },
    { type: 'TIMED_DONE' },
  ]);
  // No last item was marked, so stopping at 45 seconds counts all 50 items: 50 / 45 * 60 = 66.67,
  // kept as 66.7.
  expect(run.letter).toMatchObject({ last_item_index: 50, rate_per_min: 66.7 });
});

const START: WaveEvent = { type: 'TIMER_START', at };
const STOP: WaveEvent = { type: 'TIMER_STOP', elapsed_sec: 60 };
const LIMIT = 'elapsed seconds must be in (0, 60]';

// Each row gives the refusal, the events played before on a fresh letter grid, and the event that
// must be refused. A lone STOP is enough to stop the timer; it needs no START before it.
test.each<[refusal: string, before: WaveEvent[], event: WaveEvent]>([
  ['FINISH is not allowed in LETTER', [], { type: 'FINISH' }],
  ['the timer is already stopped', [STOP], START],
  ['the timer is already stopped', [STOP], STOP],
  ['items are already marked; the timer cannot restart', [START, ...wrongItems(1)], START],
  [LIMIT, [], { type: 'TIMER_STOP', elapsed_sec: 0 }],
  [LIMIT, [], { type: 'TIMER_STOP', elapsed_sec: 61 }],
  [LIMIT, [], { type: 'TIMER_STOP', elapsed_sec: Number.NaN }],
  ['item 50 is out of range', [], { type: 'TOGGLE', index: 50 }],
  ['item 1.5 is out of range', [STOP], { type: 'LAST_ITEM', index: 1.5 }],
  ['stop the timer before marking the last item', [], { type: 'LAST_ITEM', index: 3 }],
  ['stop the timer and mark the last item first', [STOP], { type: 'TIMED_DONE' }],
  ['the reminder is used up', [{ type: 'LETTER_NAME_PROMPT' }], { type: 'LETTER_NAME_PROMPT' }],
  ['the passage was not skipped', [], { type: 'UNLOCK_ORF' }],
])('the letter grid refuses: %s', (refusal, before, event) => {
  const run = runBig(CONTENT, afterGate('L2'), before);
  expect(checkWaveEvent(CONTENT, run, event)).toBe(refusal);
  // A refused event must give back the very same object, since callers tell by identity that
  // nothing happened.
  expect(applyWaveEvent(CONTENT, run, event)).toBe(run);
});

test('questions need an answer each before the run goes on', () => {
  const run = afterGate('L3');
  expect(checkWaveEvent(CONTENT, run, { type: 'COMPREHENSION_DONE', at })).toBe(
    'every active question needs an answer',
  );
  // The content in use has questions such as WA_Q1, so this id is not among the active ones.
  const foreign = { q_id: 'WB_Q1', is_correct: true, response_lang: 'EN' } as const;
  expect(checkWaveEvent(CONTENT, run, { type: 'COMPREHENSION_ANSWER', ...foreign })).toBe(
    'question WB_Q1 is not active',
  );
});

test('the timed passage takes no tags, the other parts of the gate do', () => {
  const tag = (action: MarkAction): WaveEvent => ({
    type: 'GATE',
    event: { type: 'ITEM', index: 0, action },
  });
  const accent = tag({ kind: 'accent', tag: 'A-th' });
  // Two gate events bring the run to a part that accepts tags. The regular events then lead on to
  // the timed passage, where the same accent is refused.
  const paragraph = runBig(CONTENT, NEW_RUN, gateEvents('L4', CONTENT.form).slice(0, 2));
  const tagged = runBig(CONTENT, paragraph, [accent, tag({ kind: 'error', tag: 'E-ep' })]);
  const passage = runBig(CONTENT, tagged, wayOn(CONTENT, tagged));
  expect(checkWaveEvent(CONTENT, passage, accent)).toBe(
    'the timed passage only takes right / wrong taps (D28)',
  );
});

test('the wrap-up suggests the sound habits that the marks show, in a fixed order', () => {
  // The accent is put in after two gate events, while a part that takes tags is open. It accounts
  // for L1-TH, and the letter name reminder after the gate for L1-LET.
  const run = runBig(CONTENT, NEW_RUN, [
    ...gateEvents('L2', CONTENT.form).slice(0, 2),
    { type: 'GATE', event: { type: 'ITEM', index: 6, action: { kind: 'accent', tag: 'A-th' } } },
    ...gateEvents('L2', CONTENT.form).slice(2),
    { type: 'LETTER_NAME_PROMPT' },
  ]);
  expect(suggestedL1Flags(CONTENT, run)).toEqual(['L1-TH', 'L1-LET']);
  const wrapUp = runUntil('WRAP_UP', run);
  const set: WaveEvent = { type: 'SET_L1_FLAGS', flags: ['L1-LET', 'L1-TH'] };
  const flagged = runBig(CONTENT, wrapUp, [set]);
  expect(flagged.l1_flags).toEqual(['L1-TH', 'L1-LET']);
  // Setting the same flags again gives back the same object, although they come in another order
  // than the stored ones.
  expect(runBig(CONTENT, flagged, [set])).toBe(flagged);
  // The cast gets a flag past the type check, to show that the list is also checked at run time.
  const unknown = { type: 'SET_L1_FLAGS', flags: ['L1-XX'] } as unknown as WaveEvent;
  expect(checkWaveEvent(CONTENT, flagged, unknown)).toBe('unknown L1 flag');
});
