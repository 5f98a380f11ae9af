/*
 * Holds the shape of a placement result and the rules that read it: which flag belongs to a
 * profile, when a child may move up and which form comes next. Profiles become flags through
 * `PERSONA_FLAGS` and `flagsOfPersonas`, and `resultFlags` uses the same path for results without
 * a stored list. `meetsPromotionRule` compares level, story and comprehension with the entry for
 * the track in `PROMOTION_RULES`. The functions are pure: they read their arguments and constants
 * and change neither.
 */
import { isOneOf } from '../../../base/fields.ts';
import {
  type L1Flag,
  LEARNER_FLAGS,
  type LearnerFlag,
  PLACEMENT_FORMS,
  PLACEMENT_LEVELS,
  type PlacementFormId,
  type PlacementLevel,
} from '../../model/club-constants.ts';
import type { Band, GroupCode } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import type { TagCounts } from '../marks/scoring.ts';
import type { Assessment } from './assessment-record.ts';
import type { RunSubtasks } from './placement-state.ts';

export interface PlacementResult {
  assigned_level: PlacementLevel;
  recommended_group: GroupCode;
  /**
   * One profile only, while `diagnostic_flags` can stem from several.
   */
  diagnostic_persona: DiagnosticPersona;
  /** Records made before the flags were listed lack them: read them with `resultFlags`. */
  diagnostic_flags?: LearnerFlag[];
  promotion_eligible: boolean;
  teacher_override_group?: GroupCode;
  teacher_override_reason?: string;
}

/** Reading profiles help to plan teaching; they are no label for a child. */
export type DiagnosticPersona =
  | 'P0_ON_TRACK'
  | 'P1_PHONEME_GAP'
  | 'P2_ROTE_MEMORIZER'
  | 'P3_SYLLABLE_TRANSFER'
  | 'P4_DECODE_NO_COMP'
  | 'P5_COMP_L2_OUTPUT_GAP';

/**
 * Null means that the profile puts no flag on the child; `flagsOfPersonas` drops these entries.
 */
export const PERSONA_FLAGS: Readonly<Record<DiagnosticPersona, LearnerFlag | null>> = {
  P0_ON_TRACK: null,
  P1_PHONEME_GAP: null,
  P2_ROTE_MEMORIZER: 'FLAG_ROTE_MEMORIZER',
  P3_SYLLABLE_TRANSFER: 'FLAG_SYLLABLE_TRANSFER',
  P4_DECODE_NO_COMP: 'FLAG_DECODE_LOW_COMP',
  P5_COMP_L2_OUTPUT_GAP: 'FLAG_COMP_LOW_EN_OUTPUT',
};

/** The flags that each new result sets afresh on a child. */
export const ASSESSMENT_FLAGS: readonly LearnerFlag[] = [
  'FLAG_ROTE_MEMORIZER',
  'FLAG_SYLLABLE_TRANSFER',
  'FLAG_DECODE_LOW_COMP',
  'FLAG_COMP_LOW_EN_OUTPUT',
];

/**
 * Not every learner flag has a label here, so a lookup can give undefined.
 */
export const RESULT_FLAG_LABELS: Partial<Record<LearnerFlag, string>> = {
  FLAG_ROTE_MEMORIZER: 'Rote memorizer — reads known words, cannot blend new ones',
  FLAG_SYLLABLE_TRANSFER: 'Igbo syllable transfer — adds vowels or drops end sounds',
  FLAG_DECODE_LOW_COMP: 'Decodes but understands little',
  FLAG_COMP_LOW_EN_OUTPUT: 'Understands, answers in Igbo',
};

/** What a move-up is judged by. */
export interface ResultFacts {
  /**
   * Null means that no level was reached; it ranks below every level and so never meets a rule.
   */
  level: PlacementLevel | null;
  tag_counts: TagCounts;
  l1_flags?: readonly L1Flag[];
  subtasks: RunSubtasks;
}

export interface ResultInput extends ResultFacts {
  level: PlacementLevel;
  current: Student;
  previousSession: Assessment | null;
  /**
   * Flags raised during the run itself. `flagsOfPersonas` takes `FLAG_ROTE_MEMORIZER` from such a
   * list and ignores the rest.
   */
  machineFlags: readonly LearnerFlag[];
}

/**
 * All limits are inclusive, and an optional limit that is left out is not checked.
 */
export interface PromotionRule {
  min_level: PlacementLevel;
  min_comp_ratio?: number;
  min_cwpm?: number;
}

/** `B1` also asks for no extra vowels (`meetsPromotionRule`); nothing lies above `ADV`. */
export const PROMOTION_RULES: Readonly<Record<Band, PromotionRule | null>> = {
  B1: { min_level: 'L2' },
  B2: { min_level: 'L3' },
  INT: { min_level: 'L4', min_comp_ratio: 0.8, min_cwpm: 35 },
  ADV: null,
};

export function letterMixUps(tagCounts: TagCounts): number {
  return tagCounts['E-bd'] + tagCounts['E-nm'];
}

export function flagsOfPersonas(
  personas: readonly DiagnosticPersona[],
  machineFlags: readonly LearnerFlag[],
): LearnerFlag[] {
  // The set can hold null, from profiles without a flag, and merges a flag that arrives both from
  // a profile and from the machine.
  const set = new Set(personas.map(persona => PERSONA_FLAGS[persona]));
  if (machineFlags.includes('FLAG_ROTE_MEMORIZER')) set.add('FLAG_ROTE_MEMORIZER');
  // Filtering the full list, instead of spreading the set, drops the null and gives the flags in
  // the order of `LEARNER_FLAGS`, whatever the order of the profiles.
  return LEARNER_FLAGS.filter(flag => set.has(flag));
}

export function resultFlags(result: PlacementResult): LearnerFlag[] {
  // An empty stored list is kept, since `??` falls through for null and undefined only. The
  // fallback knows one profile and no machine flags, so it gives at most one flag.
  return result.diagnostic_flags ?? flagsOfPersonas([result.diagnostic_persona], []);
}

export function meetsPromotionRule(track: Band, facts: ResultFacts): boolean {
  const rule = PROMOTION_RULES[track];
  // `ADV` has no rule and ends here, whatever the child can do.
  if (!rule || levelRank(facts.level) < levelRank(rule.min_level)) return false;
  const { comprehension, story_orf } = facts.subtasks;
  // `B1` is decided at this point, so speed or comprehension limits added to its rule would have
  // no effect. Either sign of `E-ep`, a tag in this assessment or the noted flag, blocks the move.
  if (track === 'B1') {
    return facts.tag_counts['E-ep'] === 0 && !facts.l1_flags?.includes('L1-EP');
  }
  // Missing comprehension counts as 0 and fails the rule. Four of five gives 0.8 and passes.
  if (rule.min_comp_ratio && (comprehension?.accuracy_ratio ?? 0) < rule.min_comp_ratio) {
    return false;
  }
  // A missing story, unlike missing comprehension, does not block the move.
  return !rule.min_cwpm || !story_orf || story_orf.cwpm >= rule.min_cwpm;
}

/**
 * The rank is the position in `PLACEMENT_LEVELS`, so that list must stay in rising order. Null
 * gets -1, below the first level.
 */
function levelRank(level: PlacementLevel | null): number {
  return level === null ? -1 : PLACEMENT_LEVELS.indexOf(level);
}

/** A child alternates between the forms; a new child starts where the device left off. */
export function nextPlacementForm(
  childLastForm: PlacementFormId | null | undefined,
  deviceLastForm: PlacementFormId | null | undefined,
): PlacementFormId {
  // With no earlier form on either side the comparison is false and the answer is `FORM_A`.
  return (childLastForm ?? deviceLastForm) === 'FORM_A' ? 'FORM_B' : 'FORM_A';
}

export function isPlacementForm(value: unknown): value is PlacementFormId {
  return isOneOf(PLACEMENT_FORMS, value);
}
