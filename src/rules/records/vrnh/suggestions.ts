/*
 * Turns one assessment result into suggested answers for a form, each with a short basis that
 * tells the adult what it rests on. `vrnhPrefill` runs the rules in a table, one for each item
 * covered; a rule returns the place of an option, which is then looked up in the form layout to
 * get its text. Measured counts come first, and the level stands in for some tests that were not
 * given. The child's details and the form's header are returned apart from the suggestions, as
 * answers, and are there even without a result.
 */
import { countText, percentOf } from '../../../base/figure-text.ts';
import type { ComprehensionQuestion } from '../../assessment/placement/placement-bundle.ts';
import type { DiagnosticPersona } from '../../assessment/placement/placement-result.ts';
import type { RealResult } from '../../club/move-up/move-up-advice.ts';
import { PLACEMENT_LEVELS, type PlacementLevel } from '../../model/club-constants.ts';
import { LEVEL_LABELS, PERSONA_LABELS, type Student } from '../../model/student.ts';
import type { VrnhFormType, VrnhSuggestion } from '../../model/vrnh-form-record.ts';
import { vrnhHeaderAnswers } from './finishing.ts';
import { vrnhItem } from './form-layout.ts';
import { profileAnswers } from './profile-answers.ts';

// `prefill-rules.ts` tells the adults these rules in words: change both together.

/** By question id. */
export type QuestionTypes = ReadonlyMap<string, ComprehensionQuestion['type']>;

/** The place of the suggested option among the item's, from 0, and what it rests on. */
type Advice = [option: number | undefined, basis: string] | null;
/**
 * Null and an undefined option both lead to no suggestion, so a rule may return a table lookup
 * without checking for a gap.
 */
type Rule = (result: RealResult, questionTypes: QuestionTypes) => Advice;

/**
 * The numbers are places in the item's option list, here and in the two tables below. Reordering
 * the options in the form layout would change the suggested text without a type error. L2 is left
 * out, so it suggests nothing.
 */
const TEXT_OF_LEVEL: Partial<Record<PlacementLevel, number>> = { L0: 3, L1: 3, L3: 1, L4: 2 };
const START_OF_LEVEL: Partial<Record<PlacementLevel, number>> = {
  L0: 0,
  L1: 1,
  L2: 2,
  L3: 4,
  L4: 5,
};
/**
 * P0 and P5 have no entry. P0 gets its one suggestion, at L3, in `skillToSupport`.
 */
const SKILL_OF_PROFILE: Partial<Record<DiagnosticPersona, number>> = {
  P1_PHONEME_GAP: 1,
  P2_ROTE_MEMORIZER: 2,
  P3_SYLLABLE_TRANSFER: 3,
  P4_DECODE_NO_COMP: 6,
};

/**
 * The rules are function declarations, which are hoisted, so the table can name them before they
 * appear. An item without a row here never gets a suggestion.
 */
const RULES: readonly [item: number, rule: Rule][] = [
  [7, letterSounds],
  [8, blending],
  [11, result => [TEXT_OF_LEVEL[levelOf(result)], levelWords(result)]],
  [12, readingAloud],
  [15, questions],
  [21, skillToSupport],
  [22, result => [START_OF_LEVEL[levelOf(result)], levelWords(result)]],
];

/** The child's details as answers, and what an assessment suggests for the other items. */
export function vrnhPrefill(
  child: Pick<Student, 'display_name' | 'age_years'>,
  form_type: VrnhFormType,
  assessed_on: string,
  assessor_name: string,
  result: RealResult | null,
  questionTypes: QuestionTypes,
): { answers: Record<number, string>; suggestions: Record<number, VrnhSuggestion> } {
  const header = vrnhHeaderAnswers({ form_type, assessed_on, assessor_name });
  const suggestions: Record<number, VrnhSuggestion> = {};
  for (const [no, rule] of RULES) {
    // Without a result, or when the rule returns null, the empty array leaves `option` undefined.
    const [option, basis = ''] = (result && rule(result, questionTypes)) ?? [];
    // Option 0 is a real choice, so the test is against undefined and not for truth. Both
    // assertions rely on the layout having the item and an option at that place.
    if (option !== undefined) suggestions[no] = { value: vrnhItem(no)!.options[option]!, basis };
  }
  return { answers: { ...profileAnswers(child), ...header }, suggestions };
}

function levelOf(result: RealResult): PlacementLevel {
  return result.computed_result.assigned_level;
}

function levelWords(result: RealResult): string {
  return `Level ${LEVEL_LABELS[levelOf(result)]}`;
}

/**
 * Compares places in `PLACEMENT_LEVELS`, which therefore has to run from the lowest level to the
 * highest.
 */
function reaches(result: RealResult, level: PlacementLevel): boolean {
  return PLACEMENT_LEVELS.indexOf(levelOf(result)) >= PLACEMENT_LEVELS.indexOf(level);
}

/** Of a big assessment its timed grids tell the adult, who chooses: the tests that place a child count otherwise. */
function letterSounds(result: RealResult): Advice {
  // Undefined means not tested. A count of 0 is a tested result and gets option 2.
  const right = result.subtasks.letter_sounds?.correct_count;
  if (right === undefined) {
    if (result.wave) return null;
    const basis = `Letter sounds not tested (read words instead); ${levelWords(result)}`;
    return reaches(result, 'L2') ? [0, basis] : null;
  }
  // 5 right is below 8 but reaches 4, which gives option 1.
  return [optionByCount(right, [8, 4, 0]), `Letter sounds: ${right} of 10 right`];
}

function blending(result: RealResult): Advice {
  const right = result.subtasks.nonwords?.correct_count;
  if (right === undefined) {
    if (result.wave) return null;
    const basis = `Made-up words not tested (read the paragraph); ${levelWords(result)}`;
    return reaches(result, 'L3') ? [0, basis] : null;
  }
  return [optionByCount(right, [4, 3, 1, 0]), `Made-up words: ${right} of 5 right`];
}

/** `least` holds the smallest count that each option takes. */
function optionByCount(count: number, least: readonly number[]): number {
  // The first match wins, so `least` must fall from left to right. It must end in 0, or a low
  // count would give -1, which is not undefined and would be looked up as an option.
  return least.findIndex(smallest => count >= smallest);
}

function readingAloud({ subtasks: { paragraph, story_orf } }: RealResult): Advice {
  // Without an attempted paragraph there is no suggestion, even if a story was read.
  if (!paragraph?.attempted) return null;
  // Comes before the story is looked at, so a stopped paragraph decides alone.
  if (paragraph.early_stop_triggered) {
    return [4, 'Paragraph: stopped early (first sentence all wrong)'];
  }
  const [name, errors, isFluent] = story_orf?.attempted
    ? ['Story', story_orf.true_errors, story_orf.fluent]
    : ['Paragraph', paragraph.true_errors, paragraph.fluent_sentence_reading && !paragraph.halting];
  const basis = `${name}: ${countText(errors, 'error')}, ${isFluent ? 'fluent' : 'not fluent'}`;
  // Errors are judged before fluency: 4 errors read fluently still give option 2.
  if (errors > 3) return [2, basis];
  return [isFluent ? 0 : 1, basis];
}

function questions(result: RealResult, types: QuestionTypes): Advice {
  const { asked, correct, answers } = questionsOf(result);
  // Has to come first, as the shares below divide by `asked`.
  if (asked === 0) return [4, 'No story questions were asked'];
  // A question that got no answer is not right, however it was marked.
  const right = answers.filter(answer => answer.is_correct && answer.response_lang !== 'NONE');
  const hasInference = right.some(({ q_id }) => types.get(q_id) === 'INFERENTIAL');
  const hasOnlyFacts = !hasInference && right.some(({ q_id }) => types.get(q_id) === 'LITERAL');

  // The percentage is for the reader; the limits below compare the share itself.
  let basis = `Questions: ${correct} of ${asked} right (${percentOf(correct, asked)}%)`;
  if (hasInference) basis += ', including an inference question';
  if (hasOnlyFacts) basis += ', fact questions only';
  // A low share outweighs the kind of question: 1 of 5 right gives option 3 even if that one was
  // an inference question.
  if (correct / asked < 0.4) return [3, basis];
  if (hasInference && correct / asked >= 0.6) return [0, basis];
  // Null covers an inference question right with a share from 40% to below 60%, and right answers
  // whose types are not known.
  return hasOnlyFacts ? [1, basis] : null;
}

/** A big assessment asks its questions after the timed passage, outside the opening placement. */
function questionsOf({ wave, subtasks: { comprehension } }: RealResult) {
  if (wave) return { ...wave.comprehension, answers: wave.comprehension.items };
  // A placement without comprehension data counts as 0 asked, and so as "no questions".
  return {
    asked: comprehension?.activated_question_count ?? 0,
    correct: comprehension?.correct_count ?? 0,
    answers: comprehension?.responses ?? [],
  };
}

function skillToSupport(result: RealResult): Advice {
  const profile = result.computed_result.diagnostic_persona;
  const basis = `Profile ${PERSONA_LABELS[profile]}`;
  if (profile === 'P0_ON_TRACK' && levelOf(result) === 'L3') {
    return [5, `${basis}; ${levelWords(result)}`];
  }
  // For P0 at a level other than L3 the lookup is undefined, which leaves the item empty.
  return [SKILL_OF_PROFILE[profile], basis];
}
