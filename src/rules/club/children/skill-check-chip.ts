/*
 * Sums up a child's latest completed skill check in a short text, with a tone and the id of the
 * check behind it. `skillCheckChip` chooses the case and the helpers word it. A move-up check is
 * judged by its made-up words alone; for others the computed result decides. Where a number is
 * missing, a plainer text takes its place.
 */
import { type PartStatus, subtestStatus } from '../../assessment/skill/part-results.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { latestCompletedSkillCheck } from '../../assessment/skill/skill-check-choice.ts';
import type { Subtest } from '../../assessment/skill/skill-enums.ts';
import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import { nonwordPercent } from '../move-up/move-up-check.ts';

export interface SkillCheckChip {
  text: string;
  /**
   * `alert` marks memorisation or a word check below the pass mark, `gap` a weakest part, `ok`
   * neither of these, and `none` that there is no result to show.
   */
  tone: 'ok' | 'alert' | 'gap' | 'none';
  /** The skill check that the chip rests on. */
  diagnostic_id: string | null;
}

const PART_STATUS_WORDS: Readonly<Record<PartStatus, string>> = {
  MASTERED: 'OK',
  DEVELOPING: 'growing',
  GAP: 'gap',
};

/** A child's latest finished check in a few words. */
export function skillCheckChip(checks: readonly SkillCheck[], studentId: string): SkillCheckChip {
  const check = latestCompletedSkillCheck(checks, studentId);
  if (!check) return { text: '—', tone: 'none', diagnostic_id: null };
  // Has to come before the test of `computed`, because a move-up check takes its score from
  // `nonwordPercent` and may be shown without a computed result.
  if (check.purpose === 'MOVE_UP_CHECK') return chipOfWordCheck(check);
  if (!check.computed) return { text: '—', tone: 'none', diagnostic_id: null };

  const { memorisation_alert, weakest_subtest } = check.computed;
  const diagnostic_id = check.id;
  // The alert goes first: when a check has both an alert and a weakest part, only the alert is
  // shown.
  if (memorisation_alert) return { text: memorisationText(check), tone: 'alert', diagnostic_id };
  if (weakest_subtest) return { text: weakestText(check), tone: 'gap', diagnostic_id };
  const wpm = wordsPerMinute(check);
  return { text: wpm === null ? 'All OK' : `${wpm} wpm · OK`, tone: 'ok', diagnostic_id };
}

function chipOfWordCheck(check: SkillCheck): SkillCheckChip {
  // A missing percentage counts as 0. A score equal to the pass mark is a pass.
  const pct = nonwordPercent(check) ?? 0;
  return pct >= MOVE_UP_PASS_PCT
    ? { text: `Made-up words ${pct}% · OK`, tone: 'ok', diagnostic_id: check.id }
    : { text: `Blend ${pct}% · Memo`, tone: 'alert', diagnostic_id: check.id };
}

function memorisationText({ subtests }: SkillCheck): string {
  const pct = subtests.subtest3_blend?.nonword_pct;
  return pct === undefined ? 'Memorisation alert' : `Blend ${pct}% · Memo`;
}

/** The weakest part and how it stands: "Letters b/d · gap", "Sounds gap". */
function weakestText(check: SkillCheck): string {
  const subtest = check.computed?.weakest_subtest;
  if (!subtest) return '';
  const part = weakestPart(check, subtest);
  const status = subtestStatus(check.subtests, subtest);
  // A text with a blank or digit in it needs the dot to set the status apart: `Blend 40%` becomes
  // `Blend 40% · gap`, while `Grammar` becomes `Grammar gap`.
  const separator = /[\s\d]/.test(part) ? ' · ' : ' ';
  return status ? `${part}${separator}${PART_STATUS_WORDS[status]}` : part;
}

function weakestPart(check: SkillCheck, subtest: Subtest): string {
  const { subtests, computed } = check;
  const profile = computed?.weakness_profile;
  switch (subtest) {
    case 'subtest1_letters': {
      // At most two letters, in the profile's order. An empty list joins to an empty text and so
      // falls back to the bare word, as a missing profile does.
      const letters = profile?.weak_letters.slice(0, 2).join('/');
      return letters ? `Letters ${letters}` : 'Letters';
    }
    case 'subtest2_sounds':
      return profile?.weak_phonemes[0]?.phoneme ?? 'Sounds';
    case 'subtest3_blend': {
      const pct = subtests.subtest3_blend?.nonword_pct;
      return pct === undefined ? 'Blend' : `Blend ${pct}%`;
    }
    case 'subtest4_read': {
      const wpm = wordsPerMinute(check);
      return wpm === null ? 'Reading' : `${wpm} wpm`;
    }
    case 'subtest5_understand':
      return 'Understanding';
    case 'subtest6_grammar':
      return 'Grammar';
  }
}

/** Correct words per minute in the passage, rounded; null when it has no rate. */
export function wordsPerMinute({ subtests }: SkillCheck): number | null {
  const wcpm = subtests.subtest4_read?.['4B']?.wcpm;
  // A rate of 0 stays 0; null is kept for a missing one, by which callers choose a text without a
  // number.
  return wcpm === undefined ? null : Math.round(wcpm);
}
