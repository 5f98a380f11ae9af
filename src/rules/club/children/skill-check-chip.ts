import { type OpenPart, openParts, weakestOf } from '../../assessment/skill/open-parts.ts';
import type { PartStatus } from '../../assessment/skill/part-results.ts';
import { areUsualParts } from '../../assessment/skill/planned-parts.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { latestCompletedSkillCheck } from '../../assessment/skill/skill-check-choice.ts';
import type { Subtest } from '../../assessment/skill/skill-enums.ts';
import { MOVE_UP_PASS_PCT } from '../../assessment/skill/skill-thresholds.ts';
import { nonwordPercent } from '../move-up/move-up-check.ts';

export interface SkillCheckChip {
  text: string;
  tone: 'ok' | 'alert' | 'gap' | 'none';
  /** The skill check that the chip rests on. */
  diagnostic_id: string | null;
}

const PART_STATUS_WORDS: Readonly<Record<PartStatus, string>> = {
  MASTERED: 'OK',
  DEVELOPING: 'growing',
  GAP: 'gap',
};

/**
 * A child's latest finished check in a few words, or what that has left open of an earlier one; a memorisation alert
 * until made-up words were read again.
 */
export function skillCheckChip(checks: readonly SkillCheck[], studentId: string): SkillCheckChip {
  const withWords = checks.filter(({ subtests }) => subtests.subtest3_blend);
  const blending = latestCompletedSkillCheck(withWords, studentId);
  const check = blending?.computed?.memorisation_alert
    ? blending
    : latestCompletedSkillCheck(checks, studentId);
  if (!check) return { text: '—', tone: 'none', diagnostic_id: null };
  if (check.purpose === 'MOVE_UP_CHECK') return chipOfWordCheck(check);
  if (!check.computed) return { text: '—', tone: 'none', diagnostic_id: null };

  const diagnostic_id = check.id;
  if (check.computed.memorisation_alert) {
    return { text: memorisationText(check), tone: 'alert', diagnostic_id };
  }
  const weakest = weakestOf(openParts(checks, studentId));
  if (weakest) {
    return { text: weakestText(weakest), tone: 'gap', diagnostic_id: weakest.check.id };
  }
  const wpm = wordsPerMinute(check);
  if (wpm !== null) return { text: `${wpm} wpm · OK`, tone: 'ok', diagnostic_id };
  return { text: rightText(check), tone: 'ok', diagnostic_id };
}

function chipOfWordCheck(check: SkillCheck): SkillCheckChip {
  const pct = nonwordPercent(check) ?? 0;
  return pct >= MOVE_UP_PASS_PCT
    ? { text: `Made-up words ${pct}% · OK`, tone: 'ok', diagnostic_id: check.id }
    : { text: `Blend ${pct}% · Memo`, tone: 'alert', diagnostic_id: check.id };
}

function memorisationText({ subtests }: SkillCheck): string {
  const pct = subtests.subtest3_blend?.nonword_pct;
  return pct === undefined ? 'Memorisation alert' : `Blend ${pct}% · Memo`;
}

/** A class note may have asked for single parts alone. */
function rightText({ planned_subtests, track }: SkillCheck): string {
  if (areUsualParts(planned_subtests, track)) return 'All OK';
  return planned_subtests.length === 1 ? 'Part asked for: OK' : 'Parts asked for: OK';
}

/** The weakest part and how it stands: "Letters b/d · gap", "Sounds gap". */
function weakestText({ id, status, check }: OpenPart): string {
  const part = weakestPart(check, id);
  const separator = /[\s\d]/.test(part) ? ' · ' : ' ';
  return `${part}${separator}${PART_STATUS_WORDS[status]}`;
}

function weakestPart(check: SkillCheck, subtest: Subtest): string {
  const { subtests, computed } = check;
  const profile = computed?.weakness_profile;
  switch (subtest) {
    case 'subtest1_letters': {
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
  return wcpm === undefined ? null : Math.round(wcpm);
}
