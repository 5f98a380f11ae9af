import type { PlacementLevel } from '../../model/club-constants.ts';
import {
  PART_STATUSES,
  partResult,
  type SkillCheckSubtests,
  subtestStatus,
} from './part-results.ts';
import type { SkillCheck } from './skill-check.ts';
import type { SkillCheckForm } from './skill-check-bank.ts';
import { type SkillCheckPurpose, SUBTESTS, type Subtest } from './skill-enums.ts';
import { SKILL_CHECK_THRESHOLDS } from './skill-thresholds.ts';
import { type WeaknessProfile, weaknessProfile } from './weakness-profile.ts';

/** What a finished skill check says about the child. */
export interface SkillCheckComputed {
  weakness_profile: WeaknessProfile;
  /** The child seems to know texts by heart: it can't blend made-up words. */
  memorisation_alert: boolean;
  /** Null when every finished part is mastered. */
  weakest_subtest: Subtest | null;
}

export interface ReadingContext {
  reads_familiar_text: boolean;
}

export function computeSkillCheck(
  form: SkillCheckForm,
  check: Pick<SkillCheck, 'purpose' | 'subtests' | 'misreads'>,
  context: ReadingContext,
): SkillCheckComputed {
  return {
    weakness_profile: weaknessProfile(form, check),
    memorisation_alert: memorisationAlert(check.purpose, check.subtests, context),
    weakest_subtest: weakestSubtest(check.subtests),
  };
}

/** Whether a child placed at this level reads texts that it knows. */
export function readsFamiliarText(level: PlacementLevel | 'UNASSESSED'): boolean {
  return level === 'L3' || level === 'L4';
}

/** Also holds for an unfinished check, to warn the adult early. */
export function memorisationAlert(
  purpose: SkillCheckPurpose,
  subtests: SkillCheckSubtests,
  { reads_familiar_text }: ReadingContext,
): boolean {
  const { blend, memorisation } = SKILL_CHECK_THRESHOLDS;
  const blending = partResult(subtests, 'subtest3_blend');
  if (!blending || (blending.nonword_pct ?? 100) >= blend.nonword_pct_min) return false;
  if (purpose === 'MOVE_UP_CHECK' || reads_familiar_text) return true;
  const passage = partResult(subtests, '4B');
  return (
    passage !== null &&
    !passage.early_stop &&
    (passage.accuracy_pct ?? 0) >= memorisation.passage_accuracy_min
  );
}

/** The first subtest with a gap, else the first that is still developing. */
export function weakestSubtest(subtests: SkillCheckSubtests): Subtest | null {
  for (const weak of PART_STATUSES.filter(status => status !== 'MASTERED')) {
    const subtest = SUBTESTS.find(id => subtestStatus(subtests, id) === weak);
    if (subtest) return subtest;
  }
  return null;
}
