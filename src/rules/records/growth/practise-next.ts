import { PREFILL_PART_LABELS } from '../../assessment/notes/tag-suggestions.ts';
import { openInSkillChecks } from '../../assessment/skill/open-parts.ts';
import { hasSoundsElsewhere } from '../../assessment/sounds/scores-only.ts';
import type { SoundCellState } from '../../assessment/sounds/sound-matrix.ts';
import type { Cohort } from '../../model/club-config.ts';
import { type GrowthSourceWithSounds, type SkillResult, skillParts } from './growth-source.ts';

const MOST_SOUNDS_TO_CHECK = 8;
const MOST_WEAK_PARTS = 2;
const AFTER_EVERY_PERCENT = 101;

export interface PractiseNext {
  needs_work: string[];
  /** Sounds that were right once only. */
  check_again: string[];
  /** What skill checks have shown and no later one has taken back, the weakest first. */
  weakest: (SkillResult & { diagnostic_id: string; checked_on: string; label: string })[];
  /** Another device has a placement whose sounds are missing here. */
  is_partial: boolean;
}

export function buildPractiseNext(
  source: GrowthSourceWithSounds,
  club: Pick<Cohort, 'config' | 'start_date'> | null = null,
): PractiseNext {
  const soundsIn = (wanted: SoundCellState) =>
    (source.sounds ?? []).filter(({ state }) => state === wanted).map(({ sound }) => sound);
  const { student, assessments } = source;
  const own = assessments.filter(({ student_id }) => student_id === student.student_id);
  return {
    needs_work: soundsIn('NEEDS_WORK'),
    check_again: soundsIn('SEEN_ONCE').slice(0, MOST_SOUNDS_TO_CHECK),
    weakest: weakestParts(source),
    is_partial: club !== null && hasSoundsElsewhere(own, club, source.today),
  };
}

function weakestParts({ student, diagnostics }: GrowthSourceWithSounds): PractiseNext['weakest'] {
  return openInSkillChecks(diagnostics, student.student_id)
    .flatMap(({ id, check }) =>
      skillParts(check)
        .filter(part => part.id === id)
        .map(part => ({
          ...part,
          diagnostic_id: check.id,
          checked_on: check.assessed_on,
          label: PREFILL_PART_LABELS[id],
        })),
    )
    .sort((a, b) => (a.pct ?? AFTER_EVERY_PERCENT) - (b.pct ?? AFTER_EVERY_PERCENT))
    .slice(0, MOST_WEAK_PARTS);
}
