/*
 * Describes the limits and thresholds for scoring a placement, and checks untyped content against
 * them. checkScoringRules reports problems to the validator by path and carries on where it can,
 * so one pass can find several. Two tables drive the checks and have to be kept in step with the
 * interfaces by hand.
 */
import type { ContentValidator } from '../../../base/content-validator.ts';

export interface ScoringRules {
  hesitation_timeout_sec: number;
  story_time_limit_sec: number;
  comprehension_item_soft_limit_sec: number;
  paragraph_max_true_errors_for_pass: number;
  story_max_true_errors_for_pass: number;
  real_words_min_for_nonword_check: number;
  real_words_min_for_L2: number;
  nonwords_min_for_decoding_pass: number;
  letters_min_for_L1: number;
  letter_name_prompt_max_count: number;
  comprehension_sufficient_ratio: number;
  orf_reference_cwpm: number;
  promotion_thresholds: PromotionThresholds;
}

/**
 * The min_ and max_ fields are numbers, the require_ fields switches; THRESHOLD_TYPES repeats that
 * for the check at run time.
 */
export interface PromotionThresholds {
  A_to_B: { min_letter_sounds: number; min_real_words: number; min_nonwords: number };
  B_to_C: {
    max_paragraph_true_errors: number;
    require_paragraph_fluid: boolean;
    min_nonwords: number;
  };
  L3_to_L4_captain: {
    max_story_true_errors: number;
    require_story_fluid: boolean;
    min_comp_ratio: number;
  };
}

/**
 * The satisfies clause refuses a name that is no rule, but does not notice a rule left out: a new
 * whole-number rule goes unchecked until it is added here. The ratio is missing because it may be
 * a fraction.
 */
const WHOLE_NUMBER_RULES = [
  'hesitation_timeout_sec',
  'story_time_limit_sec',
  'comprehension_item_soft_limit_sec',
  'paragraph_max_true_errors_for_pass',
  'story_max_true_errors_for_pass',
  'real_words_min_for_nonword_check',
  'real_words_min_for_L2',
  'nonwords_min_for_decoding_pass',
  'letters_min_for_L1',
  'letter_name_prompt_max_count',
  'orf_reference_cwpm',
] as const satisfies (keyof ScoringRules)[];

const THRESHOLD_TYPES: Readonly<Record<string, Readonly<Record<string, 'int' | 'num' | 'bool'>>>> =
  {
    A_to_B: { min_letter_sounds: 'int', min_real_words: 'int', min_nonwords: 'int' },
    B_to_C: {
      max_paragraph_true_errors: 'int',
      require_paragraph_fluid: 'bool',
      min_nonwords: 'int',
    },
    L3_to_L4_captain: {
      max_story_true_errors: 'int',
      require_story_fluid: 'bool',
      min_comp_ratio: 'num',
    },
  };

/**
 * Gives back the record even if fields in it failed, and undefined just where the value is no
 * object. Whether the rules hold is for the validator to tell, not the return value.
 */
export function checkScoringRules(
  validator: ContentValidator,
  value: unknown,
  path: string,
): Readonly<Record<string, unknown>> | undefined {
  const rules = validator.obj(value, path);
  if (!rules) return undefined;
  for (const rule of WHOLE_NUMBER_RULES) validator.int(rules[rule], `${path}.${rule}`);
  validator.num(rules.comprehension_sufficient_ratio, `${path}.comprehension_sufficient_ratio`);
  const limit = rules.story_time_limit_sec;
  // 60 passes, 0 and 61 fail. A value that is no number was already passed to the whole-number
  // check above.
  if (typeof limit === 'number' && (limit === 0 || limit > 60)) {
    validator.fail(`${path}.story_time_limit_sec`, 'must be in 1..60');
  }

  const thresholdsPath = `${path}.promotion_thresholds`;
  const thresholds = validator.obj(rules.promotion_thresholds, thresholdsPath);
  if (!thresholds) return rules;
  for (const [step, types] of Object.entries(THRESHOLD_TYPES)) {
    const stepPath = `${thresholdsPath}.${step}`;
    const fields = validator.obj(thresholds[step], stepPath);
    // A step that is no object is skipped, so that the steps after it are still checked.
    if (!fields) continue;
    for (const [field, type] of Object.entries(types)) {
      // The type names in the table are also the names of validator methods: 'bool' calls
      // validator.bool. A new type needs a method of that name.
      validator[type](fields[field], `${stepPath}.${field}`);
    }
  }
  return rules;
}
