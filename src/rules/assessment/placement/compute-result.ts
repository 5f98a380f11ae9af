/*
 * Turns the level and the counts of a finished run into the result stored with it. The profiles
 * are worked out first, from this run and partly from the one before; flags are then made from
 * them, and the flags can rule out a promotion. The recommended group depends on the level alone,
 * while promotion is judged by the track of the child's current group.
 */
import type { ClubConfig } from '../../model/club-config.ts';
import type { L1Flag, PlacementLevel } from '../../model/club-constants.ts';
import { bandOfGroup, type GroupCode } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { dominantResponseLang, type TagCounts } from '../marks/scoring.ts';
import type { Assessment } from './assessment-record.ts';
import { isRealAssessment } from './latest-results.ts';
import {
  type DiagnosticPersona,
  flagsOfPersonas,
  letterMixUps,
  meetsPromotionRule,
  type PlacementResult,
  type ResultFacts,
  type ResultInput,
} from './placement-result.ts';
import type { ScoringRules } from './scoring-rules.ts';

const SYLLABLE_TRANSFER_MIN = 2;
const LOW_COMPREHENSION_BELOW = 0.6;

export function computePlacementResult(
  input: ResultInput,
  rules: ScoringRules,
  config: ClubConfig,
): PlacementResult {
  // Must come before the flags, which are made from it. The first profile becomes the named one,
  // and an empty list gives P0_ON_TRACK.
  const personas = diagnosticPersonas(input, input.previousSession, rules, config);
  const flags = flagsOfPersonas(personas, input.machineFlags);
  return {
    assigned_level: input.level,
    recommended_group: groupOfLevel(input.level),
    diagnostic_persona: personas[0] ?? 'P0_ON_TRACK',
    diagnostic_flags: flags,
    promotion_eligible:
      !flags.includes('FLAG_ROTE_MEMORIZER') && isPromotionEligible(input, input.current),
  };
}

/** Every profile that the result meets, the one that names it first. */
export function diagnosticPersonas(
  input: ResultInput,
  previous: Assessment | null,
  rules: ScoringRules,
  config: ClubConfig,
): DiagnosticPersona[] {
  const { level, tag_counts, subtasks } = input;
  const { real_words, nonwords, comprehension } = subtasks;
  // The order of the steps below is a ranking: a child at L1 with two dropped consonants gets P1
  // and P3, and P1 names the result.
  const personas: DiagnosticPersona[] = [];

  if (level === 'L0' || level === 'L1' || letterMixUps(tag_counts) >= config.p1_bd_nm_min) {
    personas.push('P1_PHONEME_GAP');
  }
  // Both lists must have been read. A list that was left out is unknown, not a score of zero.
  if (
    real_words &&
    nonwords &&
    real_words.correct_count >= rules.real_words_min_for_L2 &&
    nonwords.correct_count < rules.nonwords_min_for_decoding_pass
  ) {
    personas.push('P2_ROTE_MEMORIZER');
  }
  const earlier = previous && isRealAssessment(previous) ? previous : null;
  // One dropped consonant now and one in the earlier assessment make 2, enough for P3 although
  // neither is enough alone.
  const transfers =
    syllableTransferCount(tag_counts, input.l1_flags) +
    (earlier ? syllableTransferCount(earlier.tag_counts, earlier.wave?.l1_flags) : 0);
  if (transfers >= SYLLABLE_TRANSFER_MIN) personas.push('P3_SYLLABLE_TRANSFER');

  const ratio = comprehension?.accuracy_ratio ?? null;
  // Without a ratio there is nothing to judge, so neither profile is given.
  if (level === 'L4' && comprehension && ratio !== null) {
    // A ratio of 0.5 gives P4, exactly 0.6 doesn't.
    if (ratio < LOW_COMPREHENSION_BELOW) personas.push('P4_DECODE_NO_COMP');
    const answersInIgbo = dominantResponseLang(comprehension.responses) === 'IG';
    if (ratio >= rules.comprehension_sufficient_ratio && answersInIgbo) {
      personas.push('P5_COMP_L2_OUTPUT_GAP');
    }
  }
  return personas;
}

/** Final consonants dropped and vowels added, as Igbo syllables have it. */
function syllableTransferCount(tagCounts: TagCounts, l1Flags: readonly L1Flag[] = []): number {
  // The larger of the two, not their sum, so the flag adds nothing to vowels already tagged: no
  // tags and the flag give 1, three tags and the flag stay 3.
  const extraVowels = Math.max(tagCounts['E-ep'], l1Flags.includes('L1-EP') ? 1 : 0);
  return tagCounts['E-cd'] + extraVowels;
}

export function isPromotionEligible(facts: ResultFacts, child: Student): boolean {
  // A child whose group belongs to no track has no rule to meet and isn't eligible.
  const track = bandOfGroup(child.current_group);
  return track !== null && meetsPromotionRule(track, facts);
}

export function groupOfLevel(level: PlacementLevel): GroupCode {
  if (level === 'L3') return 'ODUM_B';
  // Every level but L3 and L4 ends in UGO_A. UGO_A2 is never recommended here; it takes an
  // override.
  return level === 'L4' ? 'ENYI_C' : 'UGO_A';
}
