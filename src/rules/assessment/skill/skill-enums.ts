import type { HomePackId } from '../../course/cards/home-packs.ts';

// Families' codes carry positions in the home-practice lists: add at the end, never reorder.

export const SKILL_CHECK_FORMS = ['A', 'B', 'C', 'D'] as const;
export type SkillCheckFormId = (typeof SKILL_CHECK_FORMS)[number];

/** `MOVE_UP_CHECK` is the 30 seconds of made-up words before a child moves up a track. */
export const SKILL_CHECK_PURPOSES = ['ON_DEMAND', 'MOVE_UP_CHECK', 'TRIGGERED'] as const;
export type SkillCheckPurpose = (typeof SKILL_CHECK_PURPOSES)[number];

export const SUBTESTS = [
  'subtest1_letters',
  'subtest2_sounds',
  'subtest3_blend',
  'subtest4_read',
  'subtest5_understand',
  'subtest6_grammar',
] as const;
export type Subtest = (typeof SUBTESTS)[number];

/** What runs one at a time: reading has two parts, `4A` with words and `4B` with a passage. */
export const SKILL_CHECK_PARTS = [
  'subtest1_letters',
  'subtest2_sounds',
  'subtest3_blend',
  '4A',
  '4B',
  'subtest5_understand',
  'subtest6_grammar',
] as const;
export type SkillCheckPart = (typeof SKILL_CHECK_PARTS)[number];

/** Why a child misread an item, where the adult knows. */
export const MISREAD_ERROR_TYPES = [
  'UH_ADDED',
  'TH_TO_T_D',
  'V_TO_F_B',
  'NG_EXTRA',
  'CODA_VOWEL',
] as const;
export type MisreadErrorType = (typeof MISREAD_ERROR_TYPES)[number];

export const SIGNAL_TYPES = ['SUSPECTED_GAP', 'STRONG_PROGRESS', 'LEARNING_NOTE'] as const;
export type SignalType = (typeof SIGNAL_TYPES)[number];

/** What the tags of a class note are about. */
export const SKILL_DOMAINS = [
  'letters',
  'sounds',
  'blend',
  'read',
  'understand',
  'grammar',
  'engagement',
] as const;
export type SkillDomain = (typeof SKILL_DOMAINS)[number];

export const HOME_PACK_IDS = [
  'HP_WEEK',
  'HP_SOUNDS',
  'HP_BLEND',
  'HP_READ',
  'HP_UNDERSTAND',
  'HP_GRAMMAR',
] as const satisfies readonly HomePackId[];

export const HOME_PROGRESS_LEVELS = ['STRONG', 'GROWING', 'PRACTISING_NEXT'] as const;
export type HomeProgressLevel = (typeof HOME_PROGRESS_LEVELS)[number];

export const HOME_PROGRESS_SKILLS = ['letters', 'sounds', 'blend', 'read', 'understand'] as const;
export type HomeProgressSkill = (typeof HOME_PROGRESS_SKILLS)[number];

/** `4A` and `4B` together are one subtest; every other part is its own. */
export function subtestOfPart(part: SkillCheckPart): Subtest {
  return part === '4A' || part === '4B' ? 'subtest4_read' : part;
}
