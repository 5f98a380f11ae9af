import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { compareAssessments, isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { assessedElsewhereOn } from '../../assessment/placement/newest-result.ts';
import {
  meetsPromotionRule,
  type PlacementResult,
  resultFlags,
} from '../../assessment/placement/placement-result.ts';
import { PLACEMENT_LEVELS, type PlacementLevel } from '../../model/club-constants.ts';
import { shortLevelName } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { nextTrack, TRACK_NAMES, type Track, trackOfGroupCode } from '../../model/tracks.ts';

const WEEKS_WITHOUT_PROGRESS = 4;

/** The lowest level that still fits a track. */
export const TRACK_MIN_LEVEL: Readonly<Record<Track, PlacementLevel>> = {
  B1: 'L0',
  B2: 'L2',
  INT: 'L3',
  ADV: 'L4',
};

type AdviceState = 'STAY' | 'FLAG_FOR_DIAGNOSTIC' | 'READY_TO_MOVE_UP';

export type MoveUpReason =
  | 'NO_TRACK'
  | 'NO_PLACEMENT'
  | 'PLACED_ELSEWHERE'
  | 'ROTE_MEMORIZER'
  | 'BELOW_TRACK'
  | 'REGROUPED'
  | 'MET_THRESHOLD'
  | 'NO_PROGRESS'
  | 'TOP_TRACK'
  | 'BELOW_THRESHOLD';

export interface MoveUpAdvice {
  student_id: string;
  track: Track | null;
  /** The next track, only for a child who is ready for it. */
  to_track: Track | null;
  /** The result that the advice rests on. */
  assessment_id: string | null;
  state: AdviceState;
  reasons: MoveUpReason[];
}

/** A real assessment that has a result. */
export type RealResult = Assessment & { computed_result: PlacementResult };

/** Whether the latest result says that a child is ready, needs a closer look or stays. */
export function moveUpAdvice(child: Student, assessments: readonly Assessment[]): MoveUpAdvice {
  const track = trackOfGroupCode(child.current_group);
  const results = realPlacements(child.student_id, assessments);
  const isElsewhere = assessedElsewhereOn(child, results) !== null;
  const latest = isElsewhere ? undefined : results[0];
  const advise = (state: AdviceState, ...reasons: MoveUpReason[]): MoveUpAdvice => ({
    student_id: child.student_id,
    track,
    to_track: state === 'READY_TO_MOVE_UP' && track ? nextTrack(track) : null,
    assessment_id: latest?.assessment_id ?? null,
    state,
    reasons,
  });

  if (!track) return advise('STAY', 'NO_TRACK');
  if (!latest) return advise('STAY', isElsewhere ? 'PLACED_ELSEWHERE' : 'NO_PLACEMENT');
  const isSettled = isSettledSince(child, latest);
  const isBelow = rankOfResult(latest) < rankOf(TRACK_MIN_LEVEL[track]);
  const doubts: MoveUpReason[] = [];
  if (resultFlags(latest.computed_result).includes('FLAG_ROTE_MEMORIZER')) {
    doubts.push('ROTE_MEMORIZER');
  }
  if (isBelow && !isSettled) doubts.push('BELOW_TRACK');
  if (doubts.length > 0) return advise('FLAG_FOR_DIAGNOSTIC', ...doubts);
  // An adult has answered this result: it would move the child once more.
  if (isSettled && (isBelow || isReady(latest, track))) return advise('STAY', 'REGROUPED');
  if (isReady(latest, track)) return advise('READY_TO_MOVE_UP', 'MET_THRESHOLD');
  if (hasNoProgress(child, results)) return advise('FLAG_FOR_DIAGNOSTIC', 'NO_PROGRESS');
  return advise('STAY', track === 'ADV' ? 'TOP_TRACK' : 'BELOW_THRESHOLD');
}

/** A child's placements and big assessments that count, newest first. */
export function realPlacements(
  studentId: string,
  assessments: readonly Assessment[],
): RealResult[] {
  return assessments
    .filter((assessment): assessment is RealResult => {
      const isOfChild = assessment.student_id === studentId;
      return isOfChild && isRealAssessment(assessment) && assessment.computed_result !== null;
    })
    .sort(compareAssessments);
}

/** None while only another device has it: an older result here no longer speaks for the child. */
export function newestResult(
  child: Student,
  assessments: readonly Assessment[],
): RealResult | undefined {
  const results = realPlacements(child.student_id, assessments);
  return assessedElsewhereOn(child, results) ? undefined : results[0];
}

/** Whether an adult has decided on the child's level since a result. */
export function isSettledSince(
  child: Pick<Student, 'group_assigned_at'>,
  result: Pick<Assessment, 'computed_result' | 'completed_at' | 'entered_at'>,
): boolean {
  return Boolean(result.computed_result?.teacher_override_group) || isRegroupedSince(child, result);
}

/** Whether the child's group was set at or after the end of a result. */
export function isRegroupedSince(
  child: Pick<Student, 'group_assigned_at'>,
  { completed_at, entered_at }: Pick<Assessment, 'completed_at' | 'entered_at'>,
): boolean {
  return isRegroupedAfter(child, completed_at ?? entered_at);
}

function isRegroupedAfter(
  { group_assigned_at }: Pick<Student, 'group_assigned_at'>,
  time: string,
): boolean {
  return group_assigned_at !== null && Date.parse(group_assigned_at) >= Date.parse(time);
}

function isReady(
  { computed_result, tag_counts, subtasks, wave }: RealResult,
  track: Track,
): boolean {
  return meetsPromotionRule(track, {
    level: computed_result.assigned_level,
    tag_counts,
    subtasks,
    l1_flags: wave?.l1_flags ?? [],
  });
}

/** No level gained over four weeks in the same group. */
function hasNoProgress(child: Student, results: readonly RealResult[]): boolean {
  const joinedOn = child.group_assigned_at?.slice(0, 10) ?? '';
  const [newest, ...older] = results.filter(result => result.assessed_on >= joinedOn);
  if (!newest) return false;
  const before = older.find(
    result => result.week_number <= newest.week_number - WEEKS_WITHOUT_PROGRESS,
  );
  return before !== undefined && rankOfResult(newest) <= rankOfResult(before);
}

function rankOfResult(result: RealResult): number {
  return rankOf(result.computed_result.assigned_level);
}

function rankOf(level: PlacementLevel): number {
  return PLACEMENT_LEVELS.indexOf(level);
}

/** Null for a child who stays. */
export function moveUpAdviceLabel(advice: Pick<MoveUpAdvice, 'state' | 'to_track'>): string | null {
  if (advice.state === 'FLAG_FOR_DIAGNOSTIC') return 'Skill check suggested';
  if (!advice.to_track) return null;
  const isWrittenOut = advice.to_track === 'INT' || advice.to_track === 'ADV';
  const name = isWrittenOut ? TRACK_NAMES[advice.to_track] : shortLevelName(advice.to_track);
  return `Ready → ${name}?`;
}
