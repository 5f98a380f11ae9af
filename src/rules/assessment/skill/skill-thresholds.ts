/** Rates are right items a minute. */
export const SKILL_CHECK_THRESHOLDS = {
  letters: { mastered: 30, developing: 15 },
  sounds: { mastered: 25, developing: 12 },
  blend: { nonword_pct_min: 70, mastered_nonword_pct: 90, mastered_per_min: 12 },
  nonword_check: { pass_pct: 70, mastered_pct: 90 },
  read_words: { mastered_pct: 80, developing_pct: 50 },
  passage: {
    mastered_wcpm: 40,
    mastered_accuracy: 90,
    gap_wcpm_below: 20,
    gap_accuracy_below: 75,
  },
  /** Of all five questions. */
  understand: { mastered: 4, developing: 3 },
  grammar: { mastered: 9, developing: 6 },
  memorisation: { passage_accuracy_min: 80 },
} as const;

/** Percent of made-up words that pass the check before a move-up. */
export const MOVE_UP_PASS_PCT = SKILL_CHECK_THRESHOLDS.nonword_check.pass_pct;
