/*
 * Gathers what a child should practise next: sounds picked by their state, and the weakest parts
 * of the last skill check that wasn't a move-up check. `has_marks` goes with the sound lists and
 * tells whether their being empty means anything.
 */
import { PREFILL_PART_LABELS } from '../../assessment/notes/tag-suggestions.ts';
import type { SoundCellState } from '../../assessment/sounds/sound-matrix.ts';
import { newestResult } from '../../club/move-up/move-up-advice.ts';
import {
  completedSkillChecks,
  type GrowthSourceWithSounds,
  type SkillResult,
  skillParts,
} from './growth-source.ts';

const MOST_SOUNDS_TO_CHECK = 8;
const MOST_WEAK_PARTS = 2;
/**
 * Stands in for a missing percentage, so that such a part sorts behind one with 100.
 */
const AFTER_EVERY_PERCENT = 101;

export interface PractiseNext {
  needs_work: string[];
  /** Sounds that were right once only. */
  check_again: string[];
  /** Of the last skill check, the weakest first. */
  weakest: (SkillResult & { diagnostic_id: string; label: string })[];
  /** False where a phone has kept the marks of the newest result: empty lists then don't mean that no sound needs work. */
  has_marks: boolean;
}

export function buildPractiseNext(source: GrowthSourceWithSounds): PractiseNext {
  const soundsIn = (wanted: SoundCellState) =>
    (source.sounds ?? []).filter(({ state }) => state === wanted).map(({ sound }) => sound);
  return {
    needs_work: soundsIn('NEEDS_WORK'),
    check_again: soundsIn('SEEN_ONCE').slice(0, MOST_SOUNDS_TO_CHECK),
    weakest: weakestParts(source),
    has_marks: hasNewestMarks(source),
  };
}

function hasNewestMarks({ student, assessments }: GrowthSourceWithSounds): boolean {
  // A child never assessed counts as having marks. One with an assessment date but no result to be
  // found does not, as undefined isn't `true`.
  return !student.last_assessed_at || newestResult(student, assessments)?.has_marks === true;
}

function weakestParts({ student, diagnostics }: GrowthSourceWithSounds): PractiseNext['weakest'] {
  // Takes the last match, which is the newest one as long as the checks come oldest first.
  const check = completedSkillChecks(student.student_id, diagnostics).findLast(
    ({ purpose }) => purpose !== 'MOVE_UP_CHECK',
  );
  if (!check) return [];
  return skillParts(check)
    .filter(({ status }) => status === 'GAP' || status === 'DEVELOPING')
    .sort((a, b) => (a.pct ?? AFTER_EVERY_PERCENT) - (b.pct ?? AFTER_EVERY_PERCENT))
    .slice(0, MOST_WEAK_PARTS)
    .map(part => ({ ...part, diagnostic_id: check.id, label: PREFILL_PART_LABELS[part.id] }));
}
