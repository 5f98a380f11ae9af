/*
 * Turns one skill check into a suggested plan: a focus, items to practise, a classroom sentence,
 * home practice and a tier text. suggestNextStep gathers the rule hits, settles on one focus rule
 * and uses it as the key into the lookup tables; without a focus, fixed on-track values stand in.
 * The targeted items come before the classroom sentence, which quotes their sounds and grammar
 * card but takes its words straight from the weakness profile.
 */
import { distinctTexts } from '../../../base/typed-text.ts';
import type { HomePackId } from '../../course/cards/home-packs.ts';
import type { Track } from '../../model/tracks.ts';
import type { FocusSkill, NextStepPlan } from './next-step-plans.ts';
import {
  type CheckForPlan,
  focusRuleOf,
  type PlanRule,
  planRuleHits,
  type RuleHit,
} from './next-step-rules.ts';
import { homePracticeOf } from './plan-decisions.ts';
import { takesGrammar } from './planned-parts.ts';
import { type Answers, answersByKind } from './skill-scoring.ts';
import type { WeakGrammar, WeaknessProfile } from './weakness-profile.ts';

export const PLAN_ENGINE_VERSION = 'rules-1';

/**
 * Keyed by every PlanRule, so a new rule needs an entry here and in the two tables below. The
 * value without a focus, 'on_track', is set in suggestNextStep.
 */
export const RULE_FOCUS: Readonly<Record<PlanRule, FocusSkill>> = {
  SOUNDS: 'sounds',
  BLEND: 'blend',
  READ: 'read',
  UNDERSTAND: 'understand',
  GRAMMAR: 'grammar',
};

export const RULE_HOME_PACK: Readonly<Record<PlanRule, HomePackId>> = {
  SOUNDS: 'HP_SOUNDS',
  BLEND: 'HP_BLEND',
  READ: 'HP_READ',
  UNDERSTAND: 'HP_UNDERSTAND',
  GRAMMAR: 'HP_GRAMMAR',
};

export const TIER_SUGGESTIONS: Readonly<Record<PlanRule, string>> = {
  SOUNDS: 'Stay / consolidate F1',
  BLEND: 'Hold move-up · F1–F2 bridge',
  READ: 'F2 / Intermediate',
  UNDERSTAND: 'Intermediate / Advanced',
  GRAMMAR: 'Advanced / reading buddy prep',
};

export const GRAMMAR_CARDS = {
  CAPITALISATION_PROPER_NOUNS: 'Capital letters for names and places',
  CAPITALISATION: 'Capital letters',
  PUNCTUATION: 'Full stops and question marks',
  PARTS_OF_SPEECH: 'Colour-underline word types',
  SPELLING_AFFIXES: 'Spelling and word endings',
} as const;
export type GrammarCard = keyof typeof GRAMMAR_CARDS;

/** What the rules suggest; an adult reviews it as a plan. */
export type NextStepSuggestion = Pick<
  NextStepPlan,
  | 'engine_version'
  | 'primary_focus_skill'
  | 'targeted_items'
  | 'classroom_next_step'
  | 'home_pack'
  | 'parent_tip_id'
  | 'parent_tip_en'
  | 'parent_tip_ig'
  | 'tier_suggestion'
> & { hits: RuleHit[] };

const SOUNDS_TO_FLASH = 4;
const WORDS_FOR_CHAIN = 6;

/**
 * Stands in for a check without computed results, so the code below can read the lists without
 * testing for null.
 */
const NOTHING_WEAK: WeaknessProfile = {
  weak_letters: [],
  weak_phonemes: [],
  weak_words: { decodable: [], nonwords: [], tricky: [] },
  weak_grammar: [],
};

export function suggestNextStep(
  check: CheckForPlan,
  child: { first_name: string; track: Track },
): NextStepSuggestion {
  const profile = check.computed?.weakness_profile ?? NOTHING_WEAK;
  const hits = planRuleHits(check, child.track);
  const focus = focusRuleOf(hits);
  const targeted_items = targetedItems(profile, child.track);
  return {
    engine_version: PLAN_ENGINE_VERSION,
    primary_focus_skill: focus ? RULE_FOCUS[focus] : 'on_track',
    targeted_items,
    classroom_next_step: classroomStepText(focus, check, targeted_items, child.first_name),
    ...homePracticeOf(focus ? RULE_HOME_PACK[focus] : 'HP_WEEK', child.first_name),
    tier_suggestion: focus ? TIER_SUGGESTIONS[focus] : 'Stay in the current track',
    hits,
  };
}

function targetedItems(
  { weak_phonemes, weak_letters, weak_words, weak_grammar }: WeaknessProfile,
  track: Track,
): NextStepPlan['targeted_items'] {
  // Phonemes come first, so letters get only the places left: three phonemes and two letters, all
  // different, give the three phonemes and the first letter.
  const sounds = [...weak_phonemes.map(({ phoneme }) => phoneme), ...weak_letters];
  // Made-up words go before decodable ones, and tricky words are not used for the chain.
  // Duplicates go before the cut, so a repeated word takes no place.
  const words = [...weak_words.nonwords, ...weak_words.decodable].map(({ word }) => word);
  // Only the first weak grammar entry counts. With none, or on a track without grammar, the
  // grammar_card key is absent from the result.
  const grammar = takesGrammar(track) ? weak_grammar[0] : undefined;
  return {
    phonemes_to_flash: distinctTexts(sounds).slice(0, SOUNDS_TO_FLASH),
    words_for_chain: distinctTexts(words).slice(0, WORDS_FOR_CHAIN),
    ...(grammar && { grammar_card: grammarCardFor(grammar) }),
  };
}

/**
 * Looks for word parts in the lower-cased category and rule together; the first test that fits
 * decides, so their order matters.
 */
export function grammarCardFor({
  category,
  rule,
}: Pick<WeakGrammar, 'rule'> & { category: string }): GrammarCard {
  const key = `${category} ${rule}`.toLowerCase();
  const mentions = (...parts: string[]) => parts.some(part => key.includes(part));
  // Must stand before 'capital': a key such as "capitalisation proper_nouns" contains both and
  // would otherwise get the general card.
  if (mentions('proper')) return 'CAPITALISATION_PROPER_NOUNS';
  if (mentions('capital')) return 'CAPITALISATION';
  if (mentions('punct', 'full_stop', 'question_mark')) return 'PUNCTUATION';
  if (mentions('spell', 'affix', 'suffix', 'magic', 'soft_')) return 'SPELLING_AFFIXES';
  return 'PARTS_OF_SPEECH';
}

/** What the class teacher does next with the child; without a focus the week's plan goes on. */
export function classroomStepText(
  focus: PlanRule | null,
  { subtests, computed }: CheckForPlan,
  { phonemes_to_flash, grammar_card }: NextStepPlan['targeted_items'],
  firstName: string,
): string {
  const { nonwords, tricky, decodable } = (computed?.weakness_profile ?? NOTHING_WEAK).weak_words;
  switch (focus) {
    case 'SOUNDS': {
      // Names three sounds at most, though up to four are targeted. An empty list joins to '',
      // which is why || is used here and not ??.
      const sounds = phonemes_to_flash.slice(0, 3).join(', ') || 'the missed sounds';
      return `Add ${sounds} to the Silent Signal 3+2+1 cards and the Minimal Pair Battle.`;
    }
    case 'BLEND':
      return `Hold the move-up; run Arm Tapping, Word Chain and made-up word breakdown${inBrackets(nonwords, 3)}.`;
    case 'READ':
      return `Run a Minimal Pair Battle and a tricky-word flash${inBrackets([...tricky, ...decodable], 4)}.`;
    case 'UNDERSTAND': {
      const name = firstName.trim() || 'the child';
      const kinds = weakerQuestions(subtests.subtest5_understand?.responses ?? []);
      return `In Tiered Q&A, ask ${name} the ${kinds} questions first and use the four-part bookmark.`;
    }
    case 'GRAMMAR': {
      const card = grammar_card ? ` (${GRAMMAR_CARDS[grammar_card].toLowerCase()})` : '';
      return `Use the Jolly Grammar colour-underline and punctuation fix card${card}.`;
    }
    case null:
      return 'On track: keep to this week’s plan and check again in four weeks.';
  }
}

/**
 * Brings its own leading space, so an empty list leaves the sentence without a gap or empty
 * brackets.
 */
function inBrackets(words: readonly { word: string }[], max: number): string {
  const first = distinctTexts(words.map(({ word }) => word)).slice(0, max);
  return first.length === 0 ? '' : ` (${first.join(', ')})`;
}

/**
 * Compares shares, not counts, as the two kinds may differ in number: 3 of 4 literal (0.75)
 * against 1 of 2 inferential (0.5) gives 'Why and How'. Equal shares, also when nothing was asked,
 * name all four.
 */
function weakerQuestions(responses: readonly (boolean | null)[]): string {
  const { literal, inferential } = answersByKind(responses);
  const difference = shareRight(literal) - shareRight(inferential);
  if (difference === 0) return 'Who, What, Why and How';
  return difference < 0 ? 'Who and What' : 'Why and How';
}

/** Nothing speaks against questions that were never asked. */
function shareRight({ right, asked }: Answers): number {
  // Without this case 0 / 0 would be NaN, which fails both comparisons in weakerQuestions and
  // would end in 'Why and How'.
  return asked === 0 ? 1 : right / asked;
}
