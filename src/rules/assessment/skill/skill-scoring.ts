/*
 * Turns the marks of one part of a skill check into its figures and a status. scorePart hands the
 * input to partFigures, which picks the calculation for the part, and then lets an early stop
 * override the status. The calculations share a few small helpers: rightCount and reachedCount
 * count marks, perMinute and percent round, and `band` compares a value with two limits from
 * SKILL_CHECK_THRESHOLDS. They differ in what they divide by: all items, only those reached, or
 * all but the untaught ones read wrong. Nothing is stored between calls.
 */
import type { PartStatus, SkillCheckPartResult } from './part-results.ts';
import type { SkillCheckPart, SkillCheckPurpose } from './skill-enums.ts';
import { SKILL_CHECK_THRESHOLDS } from './skill-thresholds.ts';

/**
 * Responses are told apart by position alone: outside a move-up check the first five of
 * subtest3_blend are real words and the rest made-up. The order of the items must keep to this.
 */
const REAL_WORDS = 5;
/**
 * The first three of the five questions are the literal ones, and the two after them the
 * inferential ones.
 */
const LITERAL_QUESTIONS = 3;
const QUESTIONS = 5;
const FEWEST_QUESTIONS = 3;

/**
 * True is right, false is wrong and null is not reached. Wrong and not reached must stay apart,
 * because reachedCount counts the first and skips the second.
 */
type Responses = readonly (boolean | null)[];

export interface PartToScore {
  part: SkillCheckPart;
  purpose: SkillCheckPurpose;
  responses: Responses;
  elapsed_sec: number;
  early_stop: boolean;
  /** Only before a move-up: the places of the words that don't count when they are read wrong. */
  untaught?: readonly number[];
  /** Only for 4B. */
  self_corrections?: number;
  /** Only for Understand. */
  used_igbo_bridge?: boolean;
  /** The check's 4B result. */
  passage?: SkillCheckPartResult | null;
}

/**
 * The figures are worked out even for a part that was stopped early, so they stay in the result
 * and only the status is replaced. The responses are copied so that the result does not share its
 * array with the input.
 */
export function scorePart(input: PartToScore): SkillCheckPartResult {
  const { responses, elapsed_sec, early_stop } = input;
  const { status, ...figures } = partFigures(input);
  return {
    responses: [...responses],
    elapsed_sec,
    early_stop,
    ...figures,
    status: early_stop ? 'GAP' : status,
  };
}

type PartFigures = Omit<SkillCheckPartResult, 'responses' | 'elapsed_sec' | 'early_stop'>;

function partFigures(input: PartToScore): PartFigures {
  const { part, responses, elapsed_sec } = input;
  const { letters, sounds, read_words, grammar } = SKILL_CHECK_THRESHOLDS;
  const right = rightCount(responses);
  switch (part) {
    case 'subtest1_letters':
    case 'subtest2_sounds': {
      const score = perMinute(right, elapsed_sec);
      return { score, status: band(score, part === 'subtest1_letters' ? letters : sounds) };
    }
    case 'subtest3_blend':
      return input.purpose === 'MOVE_UP_CHECK' ? nonwordFigures(input) : blendFigures(input);
    case '4A': {
      const { mastered_pct: mastered, developing_pct: developing } = read_words;
      // The status goes by the share of all the words, so 6 of 12 are 50 percent and DEVELOPING,
      // while the score stays the plain count of 6.
      const status = band(percent(right, responses.length), { mastered, developing });
      return { score: right, status };
    }
    case '4B':
      return passageFigures(input);
    case 'subtest5_understand':
      return understandFigures(input);
    case 'subtest6_grammar':
      // Here the count itself is compared with the limits, not a percentage, so they depend on how
      // many items the form has.
      return { score: right, status: band(right, grammar) };
  }
}

/**
 * Unreached made-up words stay in the whole, so running out of time lowers nonword_pct. The rate
 * covers real and made-up words together.
 */
function blendFigures({ responses, elapsed_sec }: PartToScore): PartFigures {
  const { nonword_pct_min, mastered_nonword_pct, mastered_per_min } = SKILL_CHECK_THRESHOLDS.blend;
  const nonwords = responses.slice(REAL_WORDS);
  const real_correct = rightCount(responses.slice(0, REAL_WORDS));
  const nonword_pct = percent(rightCount(nonwords), nonwords.length);
  const score = perMinute(rightCount(responses), elapsed_sec);
  // Both limits have to be met. Nine of ten made-up words and all five real ones in 75 seconds are
  // 90 percent but 11.2 a minute, which is DEVELOPING. Speed never causes a GAP here; only the
  // percentage does.
  const isMastered = nonword_pct >= mastered_nonword_pct && score >= mastered_per_min;
  const status = nonword_pct < nonword_pct_min ? 'GAP' : isMastered ? 'MASTERED' : 'DEVELOPING';
  return { score, status, nonword_pct, real_correct };
}

/**
 * For the made-up words alone, so the responses are not split. The positions in `untaught` must
 * refer to this same list.
 */
function nonwordFigures({ responses, elapsed_sec, untaught = [] }: PartToScore): PartFigures {
  const { mastered_pct: mastered, pass_pct: developing } = SKILL_CHECK_THRESHOLDS.nonword_check;
  // An untaught word that was read right still counts for the child, and one that was not reached
  // stays in the whole. Strict comparison with false keeps both out of this list.
  const left_out = untaught.filter(index => responses[index] === false);
  const right = rightCount(responses);
  const nonword_pct = percent(right, responses.length - left_out.length);
  // left_out is added only when it has entries; spreading false adds no key.
  return {
    score: perMinute(right, elapsed_sec),
    status: band(nonword_pct, { mastered, developing }),
    nonword_pct,
    variant: 'NONWORDS_30S',
    ...(left_out.length > 0 && { left_out }),
  };
}

function passageFigures({
  responses,
  elapsed_sec,
  self_corrections = 0,
}: PartToScore): PartFigures {
  const limits = SKILL_CHECK_THRESHOLDS.passage;
  const right = rightCount(responses);
  const wcpm = perMinute(right, elapsed_sec);
  // Divided by the words reached, not by the whole passage: a child who stops at word 42 with 4
  // errors gets 90 percent. How far it came shows in the rate instead.
  const accuracy_pct = percent(right, reachedCount(responses));
  // One weak figure is enough for GAP, while MASTERED needs both to be good. GAP is tested first.
  const isGap = wcpm < limits.gap_wcpm_below || accuracy_pct < limits.gap_accuracy_below;
  const isMastered = wcpm >= limits.mastered_wcpm && accuracy_pct >= limits.mastered_accuracy;
  const status = isGap ? 'GAP' : isMastered ? 'MASTERED' : 'DEVELOPING';
  return { score: wcpm, status, wcpm, accuracy_pct, self_corrections };
}

/** The answers of Understand that count: the retelling, last of the responses, never does. */
export function withoutRetelling(responses: Responses): Responses {
  return responses.slice(0, QUESTIONS);
}

/**
 * The score is the sum over the two kinds, which leaves the retelling out. passage_read_to_child
 * is true when there is no 4B result or when 4B was stopped early.
 */
function understandFigures({
  responses,
  used_igbo_bridge = false,
  passage,
}: PartToScore): PartFigures {
  const { literal, inferential } = answersByKind(responses);
  return {
    score: literal.right + inferential.right,
    status: understandStatus(responses),
    literal_correct: literal.right,
    inferential_correct: inferential.right,
    used_igbo_bridge,
    passage_read_to_child: !passage || passage.early_stop,
  };
}

export interface Answers {
  right: number;
  /** A question that the child did not read far enough for has no answer. */
  asked: number;
}

/** The answers to the questions of Understand. */
export function answersByKind(responses: Responses): Record<'literal' | 'inferential', Answers> {
  return {
    literal: answersIn(responses.slice(0, LITERAL_QUESTIONS)),
    inferential: answersIn(withoutRetelling(responses).slice(LITERAL_QUESTIONS)),
  };
}

/** Judged by the questions that were asked; null when those are too few. */
export function understandStatus(responses: Responses): PartStatus | null {
  const { right, asked } = answersIn(withoutRetelling(responses));
  // Callers must allow for null, which is a finished part without a judgement and not a GAP.
  if (asked < FEWEST_QUESTIONS) return null;
  // Scales to five questions without rounding, so 3 of 4 give 3.75: above the 3 for DEVELOPING,
  // below the 4 for MASTERED.
  return band((right * QUESTIONS) / asked, SKILL_CHECK_THRESHOLDS.understand);
}

function answersIn(responses: Responses): Answers {
  return {
    right: rightCount(responses),
    asked: reachedCount(responses),
  };
}

function rightCount(responses: Responses): number {
  return responses.filter(response => response === true).length;
}

function reachedCount(responses: Responses): number {
  return responses.filter(response => response !== null).length;
}

/** With one decimal; less than a second counts as one. */
function perMinute(right: number, seconds: number): number {
  // Multiplying by 10 before rounding and dividing after it keeps one decimal: 21 in 62 seconds
  // are 203.2, rounded to 203, so 20.3. The floor of one second also prevents a division by zero.
  return Math.round((right * 60 * 10) / Math.max(1, seconds)) / 10;
}

function percent(count: number, whole: number): number {
  // An empty whole gives 0 instead of NaN. The limits are compared with the rounded number, so 43
  // of 48, which is 89.58 percent, counts as 90.
  return whole === 0 ? 0 : Math.round((100 * count) / whole);
}

/**
 * Both limits are inclusive, and `mastered` must not be below `developing`, because it is tested
 * first.
 */
function band(value: number, from: { mastered: number; developing: number }): PartStatus {
  if (value >= from.mastered) return 'MASTERED';
  return value >= from.developing ? 'DEVELOPING' : 'GAP';
}
