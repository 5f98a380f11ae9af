/*
 * Plays fixed lists of events through the placement machine and checks the path, the level, the
 * refusals and the stored work. Every run begins at the same `START`, and short event constants
 * are joined into the way to the words or to the story. Items are marked wrong with `wrongItems`;
 * an item without a mark counts as right when its part is finished in the normal way. One table
 * covers whole placements, a second the refused steps, and the remaining tests look at single
 * rules of the story, the questions and the letters.
 */
import { expect, test } from 'vitest';
import {
  builtInPlacement,
  placementEvents,
  runPlacement,
  wrongItems,
} from '../../../testing/assessment/placement-runs.ts';
import {
  activeQuestions,
  applyRunEvent,
  checkRunEvent,
  formOf,
  newRunState,
  type PlacementEvent,
} from './placement-run.ts';
import type { PlacementRunState } from './placement-state.ts';

const BUNDLE = builtInPlacement();
const AT = '2026-01-17T09:00:00.000Z';
/**
 * Shared by all tests, so a step that changed its input in place would carry over from one test to
 * the next.
 */
const START = newRunState('FORM_A', AT);

function play(...events: PlacementEvent[]): PlacementRunState {
  return runPlacement(BUNDLE, START, events);
}

const assent: PlacementEvent = { type: 'ASSENT', granted: true, at: AT };
/**
 * `halting` sends a child to the words even when `fluent` is true, so it defaults to false and has
 * to be asked for.
 */
const paragraphDone = (fluent: boolean, halting = false): PlacementEvent => ({
  type: 'PARAGRAPH_DONE',
  fluent,
  halting,
  at: AT,
});
const stepDown: PlacementEvent = { type: 'STEP_DOWN', at: AT };
const realWordsDone: PlacementEvent = { type: 'REAL_WORDS_DONE', at: AT };
const nonwordsDone: PlacementEvent = { type: 'NONWORDS_DONE', at: AT };
const lettersDone: PlacementEvent = { type: 'LETTERS_DONE', at: AT };
const storyDone: PlacementEvent = { type: 'STORY_DONE', fluent: true, at: AT };
const storyStop = (elapsed_seconds: number): PlacementEvent => ({
  type: 'STORY_STOP',
  elapsed_seconds,
});
const bracket = (index: number): PlacementEvent => ({ type: 'STORY_BRACKET', index });
/**
 * `is_correct` is true even together with `NONE`, to show that the machine itself turns such an
 * answer into a wrong one.
 */
const answer = (q_id: string, response_lang: 'EN' | 'NONE' = 'EN'): PlacementEvent => ({
  type: 'COMPREHENSION_ANSWER',
  q_id,
  is_correct: true,
  response_lang,
});

/**
 * The two ways out of the paragraph: not fluent leads to the words in `S3A`, fluent to the story
 * in `S2A`.
 */
const toWords = [assent, paragraphDone(false)];
const toStory = [assent, paragraphDone(true)];

// Neighbouring cases sit on both sides of a limit. Three paragraph errors still lead to the story
// and four do not. Two wrong real words leave three right and open the made-up words, while three
// wrong leave two and lead straight to the letters.
test.each<[string, PlacementEvent[], path: string, level: string | null]>([
  [
    'a child who does not want to read is not tested',
    [{ type: 'ASSENT', granted: false, at: AT }],
    'S0 ABORT_NO_PENALTY',
    null,
  ],
  [
    'a child who reads the story and answers reaches the top level',
    placementEvents('L4', formOf(BUNDLE, 'FORM_A')),
    'S0 S1 S2A S2B S5',
    'L4',
  ],
  [
    'a story read well that ends before the first question needs none',
    [...toStory, storyStop(60), bracket(4), storyDone],
    'S0 S1 S2A S5',
    'L4',
  ],
  [
    'a story with four errors places at the paragraph level',
    [...toStory, ...wrongItems(4), storyStop(40), storyDone],
    'S0 S1 S2A S5',
    'L3',
  ],
  [
    'a paragraph with three errors still leads to the story',
    [assent, ...wrongItems(3), paragraphDone(true), storyStop(40), { ...storyDone, fluent: false }],
    'S0 S1 S2A S5',
    'L3',
  ],
  [
    'a paragraph with four errors leads to the words',
    [assent, ...wrongItems(4), paragraphDone(true), realWordsDone, nonwordsDone],
    'S0 S1 S3A S3B S5',
    'L2',
  ],
  [
    'a halting paragraph leads to the words',
    [assent, paragraphDone(true, true), realWordsDone, nonwordsDone],
    'S0 S1 S3A S3B S5',
    'L2',
  ],
  [
    'three right words lead through the made-up words to the letters',
    [...toWords, ...wrongItems(2), realWordsDone, nonwordsDone, lettersDone],
    'S0 S1 S3A S3B S4 S5',
    'L1',
  ],
  [
    'two right words lead straight to the letters',
    [...toWords, ...wrongItems(3), realWordsDone, ...wrongItems(7), lettersDone],
    'S0 S1 S3A S4 S5',
    'L0',
  ],
  [
    'a child who gets every first row wrong is spared the rest',
    [assent, ...wrongItems(6), stepDown, ...wrongItems(5), stepDown, ...wrongItems(5), stepDown],
    'S0 S1 S3A S4 S5',
    'L0',
  ],
])('%s', (_title, events, path, level) => {
  const run = play(...events);
  expect(run.path.join(' ')).toBe(path);
  expect(run.assigned_level).toBe(level);
  // A run has no level only when assent was refused, so the expected status follows from the
  // level.
  expect(run.status).toBe(level === null ? 'ABORTED_NO_ASSENT' : 'COMPLETED');
});

test('real words right and made-up words wrong point to reading from memory', () => {
  // One real word and three made-up words wrong raise the flag. The run below has two made-up
  // words wrong and stays without it, even with every real word right.
  const run = play(...toWords, ...wrongItems(1), realWordsDone, ...wrongItems(3), nonwordsDone);
  expect(run).toMatchObject({ assigned_level: 'L2', flags: ['FLAG_ROTE_MEMORIZER'] });
  expect(play(...toWords, realWordsDone, ...wrongItems(2), nonwordsDone).flags).toEqual([]);
});

// Each case gives the events that lead up to the step, the step itself and the exact refusal.
// Several sit just past a limit: item 32 of the paragraph, item 63 of the story and 61 seconds.
// NaN is tried because it is neither below nor above any number, so a careless range check would
// let it through.
test.each<[events: PlacementEvent[], event: PlacementEvent, refusal: string]>([
  [[assent], lettersDone, 'LETTERS_DONE is not allowed in S1'],
  [
    [{ type: 'ASSENT', granted: false, at: AT }],
    assent,
    'ASSENT is not allowed in ABORT_NO_PENALTY',
  ],
  [[assent, ...wrongItems(5)], stepDown, 'early stop is not triggered'],
  [[assent], { type: 'ITEM', index: 32, action: { kind: 'tap' } }, 'item 32 is out of range'],
  [[assent], { type: 'SKIP_LINE', line: { start: 0, end: 3 } }, 'not a line of this subtask'],
  [toStory, storyStop(0), 'elapsed seconds must be in (0, 60]'],
  [toStory, storyStop(61), 'elapsed seconds must be in (0, 60]'],
  [toStory, storyStop(Number.NaN), 'elapsed seconds must be in (0, 60]'],
  [toStory, bracket(3), 'stop the story timer before placing the bracket'],
  [[...toStory, storyStop(42)], storyStop(43), 'the story timer is already stopped'],
  [
    [...toStory, storyStop(42)],
    { type: 'STORY_START', at: AT },
    'the story timer is already stopped',
  ],
  [
    [...toStory, { type: 'STORY_START', at: AT }, ...wrongItems(1)],
    { type: 'STORY_START', at: AT },
    'words are already marked; the timer cannot restart',
  ],
  [[...toStory, storyStop(60)], storyDone, 'stop the timer and place the bracket first'],
  [[...toStory, storyStop(60)], bracket(63), 'item 63 is out of range'],
  [
    [...toStory, storyStop(60), bracket(31), storyDone],
    answer('FA_Q4'),
    'question FA_Q4 is not active',
  ],
  [
    [...toStory, storyStop(60), bracket(31), storyDone, answer('FA_Q1'), answer('FA_Q3')],
    { type: 'COMPREHENSION_DONE', at: AT },
    'every active question needs an answer',
  ],
])('a step out of turn is refused in plain words (case %#)', (events, event, refusal) => {
  const run = play(...events);
  expect(checkRunEvent(BUNDLE, run, event)).toBe(refusal);
  // `toBe` asks for the same object and not an equal one; callers tell a refusal by that.
  expect(applyRunEvent(BUNDLE, run, event)).toBe(run);
});

test('a child who finishes in time has read to the last word', () => {
  // Stopping before 60 seconds means that the child reached the end, so the bracket goes to index
  // 62, the last word. At 60 the time ran out and the place is unknown, so it stays null until an
  // adult sets it.
  expect(play(...toStory, storyStop(42)).work.story_bracket).toBe(62);
  expect(play(...toStory, storyStop(60)).work.story_bracket).toBeNull();
});

test('only questions on what the child read are asked, and no answer is a wrong answer', () => {
  // With the bracket at 31 the first three questions are open and `FA_Q4` is not.
  const run = play(...toStory, storyStop(60), bracket(31), storyDone);
  expect(activeQuestions(BUNDLE, run).map(question => question.q_id)).toEqual([
    'FA_Q1',
    'FA_Q2',
    'FA_Q3',
  ]);
  // Sent out of order and with a second answer to `FA_Q1`. The stored list follows the order of
  // the questions, and the later answer replaces the earlier one.
  const events = [answer('FA_Q3'), answer('FA_Q1'), answer('FA_Q2'), answer('FA_Q1', 'NONE')];
  const { responses } = runPlacement(BUNDLE, run, events).work;
  expect(responses).toStrictEqual([
    { q_id: 'FA_Q1', is_correct: false, response_lang: 'NONE' },
    { q_id: 'FA_Q2', is_correct: true, response_lang: 'EN' },
    { q_id: 'FA_Q3', is_correct: true, response_lang: 'EN' },
  ]);
});

test('the first letter name is a free reminder, the next ones are errors', () => {
  const letterName: PlacementEvent = { type: 'LETTER_NAME' };
  // Five wrong real words skip the made-up words, so the run stands at the letters.
  const reminded = play(...toWords, ...wrongItems(5), realWordsDone, letterName);
  // The reminder is counted but leaves no mark, so it costs the child nothing.
  expect(reminded.work).toMatchObject({ letter_name_prompts: 1, marks: [] });
  expect(checkRunEvent(BUNDLE, reminded, letterName)).toBe(
    'reminder used up: an item index is required',
  );
  const named = applyRunEvent(BUNDLE, reminded, { ...letterName, index: 2 });
  expect(named.work.marks).toMatchObject([{ token: 'T', outcome: 'ERROR', error_tags: ['E-nm'] }]);
  // Naming the same letter twice leaves the state as it is, so one letter cannot count as two
  // errors.
  expect(applyRunEvent(BUNDLE, named, { ...letterName, index: 2 })).toBe(named);
});

test('each part notes when it began and ended, and the next one starts without marks', () => {
  // Each step has its own time, so that a wrong start or end would be noticed.
  const run = runPlacement(BUNDLE, START, [
    { ...assent, at: '2026-01-17T09:00:10.000Z' },
    ...wrongItems(6),
    { ...stepDown, at: '2026-01-17T09:01:00.000Z' },
  ]);
  // `S1` starts at the moment `S0` ends. `S3A` has no entry yet, because a part is noted when it
  // closes.
  expect(run.section_timestamps).toEqual({
    S0: { start: AT, end: '2026-01-17T09:00:10.000Z' },
    S1: { start: '2026-01-17T09:00:10.000Z', end: '2026-01-17T09:01:00.000Z' },
  });
  // The six marks have moved from the open work to the stored paragraph. Left behind, they would
  // count as errors in the real words.
  expect(run.work.marks).toEqual([]);
  expect(run.subtasks.paragraph).toMatchObject({ true_errors: 6, early_stop_triggered: true });
  expect(run.subtasks.paragraph?.marks).toHaveLength(6);
});

test('letters that were not asked after an early stop are not known', () => {
  const toLetters = [...toWords, ...wrongItems(5), realWordsDone];
  // Only five letters carry a mark. Counting the unmarked ones as right would credit the child
  // with letters nobody asked, so after an early stop the count is 0.
  const run = play(...toLetters, ...wrongItems(5), stepDown);
  expect(run.assigned_level).toBe('L0');
  expect(run.subtasks.letter_sounds?.correct_count).toBe(0);
});
