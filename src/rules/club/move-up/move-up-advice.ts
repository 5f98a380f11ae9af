import { localDateOf } from '../../../base/dates.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { compareAssessments, isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { assessedElsewhereOn } from '../../assessment/placement/newest-result.ts';
import {
  meetsPromotionRule,
  type PlacementResult,
  resultFlags,
} from '../../assessment/placement/placement-result.ts';
import {
  finishedAt,
  isFromRemoved,
  isRemovedResult,
} from '../../assessment/placement/removed-results.ts';
import { readsAboveClass } from '../../assessment/queue/waits-for-approval.ts';
import { PLACEMENT_LEVELS, type PlacementLevel } from '../../model/club-constants.ts';
import { bandOf, shortLevelName } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { nextTrack, TRACK_NAMES, type Track, trackOfGroupCode } from '../../model/tracks.ts';
import { mondayToMove } from './promotions.ts';

const WEEKS_WITHOUT_PROGRESS = 4;

export const CLASS_IN_DOUBT = 'Does the class fit?';
export const PLACE_AGAIN = 'Place again';

/** The lowest level that still fits a track. */
export const TRACK_MIN_LEVEL: Readonly<Record<Track, PlacementLevel>> = {
  B1: 'L0',
  B2: 'L2',
  INT: 'L3',
  ADV: 'L4',
};

export type AdviceState = 'STAY' | 'FLAG_FOR_DIAGNOSTIC' | 'READY_TO_MOVE_UP';

export type MoveUpReason =
  | 'NO_TRACK'
  | 'NO_PLACEMENT'
  | 'ROTE_MEMORIZER'
  | 'BELOW_TRACK'
  | 'ABOVE_TRACK'
  | 'MET_THRESHOLD'
  | 'REGROUPED'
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
  const own = assessments.filter(({ student_id }) => student_id === child.student_id);
  const results = realPlacements(child.student_id, own);
  const latest = newestOf(child, results);
  const advise = (state: AdviceState, ...reasons: MoveUpReason[]): MoveUpAdvice => ({
    student_id: child.student_id,
    track,
    to_track: state === 'READY_TO_MOVE_UP' && track ? nextTrack(track) : null,
    assessment_id: latest?.assessment_id ?? null,
    state,
    reasons,
  });

  if (!track) return advise('STAY', 'NO_TRACK');
  if (!latest) return advise('STAY', 'NO_PLACEMENT');
  const doubts = closerLookReasons(child, latest, own);
  if (doubts.length > 0) return advise('FLAG_FOR_DIAGNOSTIC', ...doubts);
  if (trackBelow(child, results)) return advise('STAY', 'ABOVE_TRACK');
  if (isReady(latest, track)) {
    return isSettled(child, latest)
      ? advise('STAY', 'REGROUPED')
      : advise('READY_TO_MOVE_UP', 'MET_THRESHOLD');
  }
  if (hasNoProgress(child, results)) return advise('FLAG_FOR_DIAGNOSTIC', 'NO_PROGRESS');
  return advise('STAY', track === 'ADV' ? 'TOP_TRACK' : 'BELOW_THRESHOLD');
}

/** Whether a child shows no progress because there is no higher level: below L4 it would be under its track. */
export function isAtTop({ track, reasons }: Pick<MoveUpAdvice, 'track' | 'reasons'>): boolean {
  return track === 'ADV' && reasons[0] === 'NO_PROGRESS';
}

/** Whether the newest result is a reason to move the child up, by way of the lead teacher or at once. */
export function speaksForMove({
  state,
  reasons,
}: Pick<MoveUpAdvice, 'state' | 'reasons'>): boolean {
  return state === 'READY_TO_MOVE_UP' || reasons.includes('ABOVE_TRACK');
}

/** None while only another device has it: an older result here no longer speaks for the child. */
export function newestResult(
  child: Student,
  assessments: readonly Assessment[],
): RealResult | undefined {
  return newestOf(child, realPlacements(child.student_id, assessments));
}

function newestOf(child: Student, results: readonly RealResult[]): RealResult | undefined {
  return assessedElsewhereOn(child, results) ? undefined : results[0];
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

function closerLookReasons(
  child: Student,
  newest: RealResult,
  own: readonly Assessment[],
): MoveUpReason[] {
  const reasons: MoveUpReason[] = [];
  const flags = resultFlags(newest.computed_result);
  if (flags.includes('FLAG_ROTE_MEMORIZER')) reasons.push('ROTE_MEMORIZER');
  if (trackAbove(child, own)) reasons.push('BELOW_TRACK');
  return reasons;
}

function isBelowTrack(
  { assigned_level }: Pick<PlacementResult, 'assigned_level'>,
  track: Track,
): boolean {
  return rankOf(assigned_level) < rankOf(TRACK_MIN_LEVEL[track]);
}

/**
 * The track that a child is in, where its newest result is below it and no adult has set the level since. Whom an adult
 * kept or put there in spite of a result is asked about again only once it reads less than that.
 */
export function trackAbove(child: Student, assessments: readonly Assessment[]): Track | null {
  const track = trackOfGroupCode(child.current_group);
  const newestFirst = realPlacements(child.student_id, assessments);
  const [newest] = newestFirst;
  if (!track || !newest || !isBelowTrack(newest.computed_result, track)) return null;
  const decided = settledResult(child, newestFirst, assessments);
  if (!decided || rankOfResult(newest) < rankOf(decided.assigned_level)) return track;
  const isMisled = assessments.some(
    record => finishedAt(record) > decided.finished_at && wasReasonForTrack(record, child, track),
  );
  return isMisled ? track : null;
}

/** Whether an adult may have put the child into its track for a result that turned out to be another child's since. */
function wasReasonForTrack(record: Assessment, child: Student, track: Track): boolean {
  if (record.student_id !== child.student_id || !isRemovedResult(record)) return false;
  // An approved move counts from its Monday on: the result may have been taken out before that.
  const decidedAt = child.last_edits?.current_group?.updated_at ?? child.group_assigned_at ?? '';
  return (
    !isBelowTrack(record.computed_result!, track) &&
    isRegroupedSince(child, record) &&
    (record.corrected_at ?? '') > decidedAt
  );
}

/** The latest result after which an adult has set the child's level, whichever device has it. */
function settledResult(
  child: Student,
  newestFirst: readonly RealResult[],
  assessments: readonly Assessment[],
): KnownResult | undefined {
  const isSettledBefore = ({ finished_at }: KnownResult) =>
    (child.level_kept_after === finished_at || isLevelSetAfter(child, finished_at)) &&
    !isFromRemoved(finished_at, assessments);
  return newestFirst.flatMap(result => {
    const { assigned_level } = result.computed_result;
    const finished_at = finishedAt(result);
    if (isKeptAfter(child, result) || isLevelSetAfter(child, finished_at)) {
      return { assigned_level, finished_at };
    }
    const before = resultElsewhere(result);
    return before && isSettledBefore(before) ? before : [];
  })[0];
}

/** Whether the child's last result before this one was below its track, too, and only another device has that. */
export function wasBelowTrackBefore(child: Student, result: RealResult): boolean {
  const track = trackOfGroupCode(child.current_group);
  const before = resultElsewhere(result);
  if (!track || !before) return false;
  return isBelowTrack(before, track) && !isLevelSetAfter(child, before.finished_at);
}

interface KnownResult {
  readonly assigned_level: PlacementLevel;
  readonly finished_at: string;
}

/** What is known here of the result before this one where only another device had that. */
function resultElsewhere({ child_before }: RealResult): KnownResult | null {
  const { current_level, last_assessed_at } = child_before ?? {};
  if (!current_level || current_level === 'UNASSESSED' || !last_assessed_at) return null;
  return { assigned_level: current_level, finished_at: last_assessed_at };
}

/** The first of the results that have all been below the child's track since it is there; none where the newest fits. */
export function firstBelowTrack(
  child: Student,
  newestFirst: readonly RealResult[],
): RealResult | undefined {
  const track = trackOfGroupCode(child.current_group);
  if (!track) return undefined;
  const end = newestFirst.findIndex((result, i) => {
    const between = i > 0 && resultElsewhere(newestFirst[i - 1]!);
    const isEnded = between && between.finished_at > finishedAt(result);
    return (
      (isEnded && !isBelowTrack(between, track)) ||
      !isBelowTrack(result.computed_result, track) ||
      isLevelSetAfter(child, finishedAt(result))
    );
  });
  return newestFirst.slice(0, end < 0 ? undefined : end).at(-1);
}

/**
 * The track that a child is in, where its first result was above it and the newest still is: an adult chose the class
 * before anybody knew how the child reads, and none has decided on its level since. Where the first result fitted the
 * class, or gave it, better ones speak for the next track only.
 */
export function trackBelow(child: Student, newestFirst: readonly RealResult[]): Track | null {
  const track = trackOfGroupCode(child.current_group);
  const [newest] = newestFirst;
  const first = newestFirst.at(-1);
  if (!track || !newest || !first || !child.group_assigned_at) return null;
  // The results before it, which only another device has, may have given the class.
  if (first.child_before) return null;
  if (!isAboveClass(first, child) || !isAboveClass(newest, child)) return null;
  return newestFirst.some(result => isSettled(child, result)) ? null : track;
}

function isAboveClass({ computed_result }: RealResult, child: Student): boolean {
  if (resultFlags(computed_result).includes('FLAG_ROTE_MEMORIZER')) return false;
  return readsAboveClass(child, computed_result.assigned_level);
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

/** Whether an adult has decided on the child's level since a result, which then speaks for no further move. */
export function isSettled(
  child: Pick<Student, 'current_group' | 'group_assigned_at' | 'level_kept_after'>,
  record: Pick<Assessment, 'computed_result' | 'completed_at' | 'entered_at'>,
): boolean {
  return isKeptAfter(child, record) || isRegroupedSince(child, record);
}

/** A lead teacher may set the level that the child already has. A phone hears of that by the child alone. */
function isKeptAfter(
  child: Pick<Student, 'current_group' | 'level_kept_after'>,
  record: Pick<Assessment, 'computed_result' | 'completed_at' | 'entered_at'>,
): boolean {
  if (child.level_kept_after === finishedAt(record)) return true;
  const result = record.computed_result;
  if (!result?.teacher_override_group) return false;
  return bandOf(result) === trackOfGroupCode(child.current_group);
}

/** Whether the child's group was set after a result. */
export function isRegroupedSince(
  child: Pick<Student, 'group_assigned_at'>,
  result: Pick<Assessment, 'completed_at' | 'entered_at'> | undefined,
): boolean {
  return result !== undefined && isRegroupedAfter(child, result.completed_at ?? result.entered_at);
}

export function isRegroupedAfter(
  { group_assigned_at }: Pick<Student, 'group_assigned_at'>,
  time: string,
): boolean {
  return group_assigned_at !== null && Date.parse(group_assigned_at) >= Date.parse(time);
}

/** Whether an adult has decided on the child's level after that time: an approved move counts only from its Monday on. */
function isLevelSetAfter(child: Student, time: string): boolean {
  const approvedAt = child.last_edits?.current_group?.updated_at;
  const isWaiting = approvedAt && mondayToMove(child, localDateOf(time) ?? '');
  return isWaiting ? approvedAt >= time : isRegroupedAfter(child, time);
}

/** No level gained over four weeks in the same group. */
function hasNoProgress(child: Student, results: readonly RealResult[]): boolean {
  const placed = results.find(result => finishedAt(result) === child.group_assigned_at);
  // A paper sheet gives the level when it is typed in, days after the child has read.
  const joinedOn = placed?.assessed_on ?? child.group_assigned_at?.slice(0, 10) ?? '';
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
export function moveUpAdviceLabel(
  advice: Pick<MoveUpAdvice, 'state' | 'reasons' | 'to_track'>,
): string | null {
  if (advice.state === 'FLAG_FOR_DIAGNOSTIC') return 'Skill check suggested';
  if (advice.reasons.includes('ABOVE_TRACK')) return CLASS_IN_DOUBT;
  if (!advice.to_track) return null;
  const isWrittenOut = advice.to_track === 'INT' || advice.to_track === 'ADV';
  const name = isWrittenOut ? TRACK_NAMES[advice.to_track] : shortLevelName(advice.to_track);
  return `Ready → ${name}?`;
}
