/*
 * Records marks, letter-name reminders, story timing and answers in `run.work` while a part stays
 * open. Steps check their input first and give a text if it does not fit; otherwise withWork
 * returns a copy of the run with the changed work. The story has an order: startStory, then
 * stopStory, then placeBracket where the time ran out. What is gathered here is read by the
 * finishing steps, which clear it when the part ends.
 */
import {
  editMark,
  type LineRange,
  type MarkAction,
  markAt,
  skipLine,
  subtaskLines,
  unskipLine,
} from '../marks/marks.ts';
import { type ComprehensionResponse, isAnswerCorrect } from '../marks/scoring.ts';
import type { ComprehensionQuestion } from './placement-bundle.ts';
import type { OpenPart, PlacementRunState, RunWork } from './placement-state.ts';

// What an adult notes while a part is open. Each step gives the next state or its refusal.

type Step = PlacementRunState | string;

export function markItem(part: OpenPart, index: number, action: MarkAction): Step {
  const { run, subtask, items } = part;
  if (!isItemOf(items, index)) return `item ${index} is out of range`;
  return withWork(run, { marks: editMark(run.work.marks, subtask, index, items[index]!, action) });
}

export function markLine(part: OpenPart, line: LineRange, skipped: boolean): Step {
  const { run, form, subtask, items } = part;
  // Both ends must match a line of the form, so a part of a line or two lines together are
  // refused.
  const isLine = subtaskLines(form, subtask).some(
    ({ start, end }) => start === line.start && end === line.end,
  );
  if (!isLine) return 'not a line of this subtask';
  const { marks } = run.work;
  return withWork(run, {
    marks: skipped ? skipLine(marks, subtask, items, line) : unskipLine(marks, line),
  });
}

/** The first reminder to say the sound is free; later letter names count as errors. */
export function noteLetterName(part: OpenPart, index: number | undefined): Step {
  const { run, rules, items } = part;
  const { letter_name_prompts, marks } = run.work;
  // A free reminder needs no index. With a maximum of 1, the first call raises the count from 0 to
  // 1, and the second must name a letter, which gets the error tag E-nm.
  if (letter_name_prompts < rules.letter_name_prompt_max_count) {
    return withWork(run, { letter_name_prompts: letter_name_prompts + 1 });
  }
  if (!isItemOf(items, index)) return 'reminder used up: an item index is required';
  const mark = markAt(marks, index);
  const isNoted = mark?.outcome === 'ERROR' && mark.error_tags?.includes('E-nm');
  // For a letter already noted the very same run comes back, so noting it twice changes nothing.
  return isNoted ? run : markItem(part, index, { kind: 'error', tag: 'E-nm' });
}

export function startStory({ run }: OpenPart, at: string): Step {
  const { story_elapsed_seconds, story_started_at, marks } = run.work;
  if (story_elapsed_seconds !== null) return 'the story timer is already stopped';
  // Before the first mark a new start is allowed and simply replaces the earlier time.
  if (story_started_at !== null && marks.length > 0) {
    return 'words are already marked; the timer cannot restart';
  }
  return withWork(run, { story_started_at: at });
}

/** A child who finished in time has read every word; else the adult marks the last one. */
export function stopStory({ run, form, items }: OpenPart, seconds: number): Step {
  const limit = form.story_orf.time_limit_sec;
  if (run.work.story_elapsed_seconds !== null) return 'the story timer is already stopped';
  // Written as a negation so that NaN is refused too: both comparisons are false for it.
  if (!(seconds > 0 && seconds <= limit)) return `elapsed seconds must be in (0, ${limit}]`;
  // With a limit of 60 and 120 words, 45 seconds sets the bracket to 119, while 60 leaves it null,
  // and finishStory refuses until it is placed.
  return withWork(run, {
    story_elapsed_seconds: seconds,
    story_bracket: seconds < limit ? items.length - 1 : null,
  });
}

export function placeBracket({ run, items }: OpenPart, index: number): Step {
  if (run.work.story_elapsed_seconds === null) {
    return 'stop the story timer before placing the bracket';
  }
  if (!isItemOf(items, index)) return `item ${index} is out of range`;
  // Also moves a bracket that is already there, including the one stopStory set.
  return withWork(run, { story_bracket: index });
}

export function answerQuestion(part: OpenPart, answer: ComprehensionResponse): Step {
  const { run, questions } = part;
  const responses = withAnswer(questions, run.work.responses, answer);
  return typeof responses === 'string' ? responses : withWork(run, { responses });
}

/** The answers in the order of the questions, a changed one in place of the earlier one. */
export function withAnswer(
  questions: readonly ComprehensionQuestion[],
  responses: readonly ComprehensionResponse[],
  answer: ComprehensionResponse,
): ComprehensionResponse[] | string {
  const { q_id, response_lang } = answer;
  if (!questions.some(question => question.q_id === q_id)) return `question ${q_id} is not active`;
  const answers = new Map(responses.map(response => [response.q_id, response]));
  answers.set(q_id, { q_id, is_correct: isAnswerCorrect(answer), response_lang });
  // Going through the questions sets the order and drops answers to questions that are no longer
  // active. If Q3 is answered before Q1, the list is Q1, Q3; the unanswered Q2 adds nothing.
  return questions.flatMap(question => answers.get(question.q_id) ?? []);
}

function withWork(run: PlacementRunState, change: Partial<RunWork>): PlacementRunState {
  return { ...run, work: { ...run.work, ...change } };
}

function isItemOf(items: readonly string[], index: number | undefined): index is number {
  // The upper bound is exclusive: with 5 items, 4 is accepted, while 5, -1 and 2.5 are not.
  return index !== undefined && Number.isInteger(index) && index >= 0 && index < items.length;
}
