import { PREFILL_PART_LABELS } from '../../assessment/notes/tag-suggestions.ts';
import { RESULT_FLAG_LABELS, resultFlags } from '../../assessment/placement/placement-result.ts';
import { openInSkillChecks } from '../../assessment/skill/open-parts.ts';
import { hasSoundsElsewhere } from '../../assessment/sounds/scores-only.ts';
import type { SoundCellState } from '../../assessment/sounds/sound-matrix.ts';
import {
  isBlendingCheckedSince,
  isSkillCheckedSince,
  plansFrom,
  skillCheckedElsewhereOn,
} from '../../club/move-up/closer-look.ts';
import { approvedMoves } from '../../club/move-up/level-history.ts';
import { newestResult } from '../../club/move-up/move-up-advice.ts';
import { type MoveUpCheck, moveUpCheckState } from '../../club/move-up/move-up-check.ts';
import type { Cohort } from '../../model/club-config.ts';
import { type GrowthSourceWithSounds, type SkillResult, skillParts } from './growth-source.ts';

const MOST_SOUNDS_TO_CHECK = 8;
const MOST_WEAK_PARTS = 2;
const AFTER_EVERY_PERCENT = 101;

export interface PractiseNext {
  needs_work: string[];
  /** Sounds that were right once only. */
  check_again: string[];
  /** What skill checks have shown since the last move up and no later one has taken back, the weakest first. */
  weakest: (SkillResult & { diagnostic_id: string; checked_on: string; label: string })[];
  /** The made-up word check that the child has failed since, unless a skill check shows that gap too. */
  failed_word_check: MoveUpCheck | null;
  /** What the newest result says to watch for, until a skill check has looked closer. */
  watch_for: string[];
  /** Another device has a placement whose sounds are missing here. */
  is_partial: boolean;
  /** The day of the latest skill check, when only another device knows what it showed. */
  checked_elsewhere: string | null;
}

export function buildPractiseNext(
  source: GrowthSourceWithSounds,
  club: Pick<Cohort, 'config' | 'start_date'> | null = null,
): PractiseNext {
  const soundsIn = (wanted: SoundCellState) =>
    (source.sounds ?? []).filter(({ state }) => state === wanted).map(({ sound }) => sound);
  const { student, assessments } = source;
  const own = assessments.filter(({ student_id }) => student_id === student.student_id);
  const movedUpOn = lastMoveOn(source);
  const weakest = weakestParts(source, movedUpOn);
  const wordCheck = moveUpCheckState(source.diagnostics, student, movedUpOn);
  const isToldApart =
    wordCheck.state === 'MEMORISATION_ALERT' && !weakest.some(({ id }) => id === 'subtest3_blend');
  return {
    needs_work: soundsIn('NEEDS_WORK'),
    check_again: soundsIn('SEEN_ONCE').slice(0, MOST_SOUNDS_TO_CHECK),
    weakest,
    failed_word_check: isToldApart ? wordCheck : null,
    watch_for: toWatchFor(source),
    is_partial: club !== null && hasSoundsElsewhere(own, club, source.today),
    checked_elsewhere: skillCheckedElsewhereOn(student, source.diagnostics),
  };
}

function toWatchFor({ student, assessments, diagnostics }: GrowthSourceWithSounds): string[] {
  const newest = newestResult(student, assessments);
  if (!newest) return [];
  const since = [student, newest.assessed_on, diagnostics] as const;
  // Who practises understanding by a plan of the last weeks need not be checked for it again.
  const isUnderstandingPractised = openInSkillChecks(diagnostics, student.student_id).some(
    ({ id, check }) =>
      id === 'subtest5_understand' && check.assessed_on >= plansFrom(newest.assessed_on),
  );
  return resultFlags(newest.computed_result)
    .filter(flag => {
      if (flag === 'FLAG_ROTE_MEMORIZER') return !isBlendingCheckedSince(...since);
      if (flag === 'FLAG_DECODE_LOW_COMP' && isUnderstandingPractised) return false;
      return !isSkillCheckedSince(...since);
    })
    .flatMap(flag => RESULT_FLAG_LABELS[flag] ?? []);
}

function lastMoveOn(source: GrowthSourceWithSounds): string {
  const moves = approvedMoves(source).filter(
    ({ starts, is_called_off }) => starts <= source.today && !is_called_off,
  );
  return moves.at(-1)?.starts ?? '';
}

function weakestParts(
  { student, diagnostics }: GrowthSourceWithSounds,
  movedUpOn: string,
): PractiseNext['weakest'] {
  return openInSkillChecks(diagnostics, student.student_id)
    .filter(({ check }) => check.assessed_on >= movedUpOn)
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
