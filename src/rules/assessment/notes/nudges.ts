/*
 * Looks for notes that repeat about one child and suggests a check. patternNudges sorts the
 * child's notes, cuts them to a window of weeks per signal and hands them to two builders, one for
 * skill checks and one for placements. Both ask isAnswered whether such a check is already queued
 * or done, and give null if so. The notes must stay oldest first throughout, because isAnswered
 * takes the first as its starting date.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { localDateOf } from '../../../base/dates.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { isRealAssessment } from '../placement/latest-results.ts';
import { lastAssessedOn } from '../placement/newest-result.ts';
import type { SkillCheck } from '../skill/skill-check.ts';
import { type CheckType, compareObservations, type LiveObservation } from './observations.ts';

/** A check that repeated notes about a child suggest. */
export interface PatternNudge {
  /** A skill check (`TYPE2`) or a placement (`TYPE1`). */
  kind: 'TYPE2' | 'TYPE1';
  label: string;
  /** The skill or sound that the notes share. */
  focus: string | null;
  /** The notes behind it, oldest first. */
  observation_ids: string[];
}

export interface NudgeContext {
  /** Says when the child was checked on another device, whose checks are not among these. */
  readonly child?: Pick<Student, 'skill_checked_at' | 'last_assessed_at' | 'last_sheet'>;
  readonly diagnostics?: readonly SkillCheck[];
  readonly placements?: readonly Assessment[];
}

/**
 * Windows include the current week: in week 3, two weeks mean weeks 2 and 3, and three weeks mean
 * 1 to 3.
 */
const GAP_WEEKS = 2;
const PROGRESS_WEEKS = 3;
const MIN_NOTES = 2;

export function patternNudges(
  studentId: string,
  observations: readonly LiveObservation[],
  week: number,
  context: NudgeContext = {},
): PatternNudge[] {
  // filter makes a new array, so the sort leaves the caller's list alone.
  const ofChild = observations
    .filter(note => note.student_id === studentId)
    .sort(compareObservations);
  const recent = (signal: LiveObservation['signal_type'], weeks: number) =>
    ofChild.filter(
      ({ signal_type, week_number }) =>
        signal_type === signal && week_number <= week && week_number > week - weeks,
    );
  const skillCheck = skillCheckNudge(recent('SUSPECTED_GAP', GAP_WEEKS), context);
  const placement = placementNudge(recent('STRONG_PROGRESS', PROGRESS_WEEKS), context);
  return [...(skillCheck ? [skillCheck] : []), ...(placement ? [placement] : [])];
}

function skillCheckNudge(
  gaps: readonly LiveObservation[],
  { child, diagnostics = [] }: NudgeContext,
): PatternNudge | null {
  const shared = mostNamedArea(gaps);
  // An empty string sorts before any date, so a child without a known check never passes
  // `checkedOn >= since`.
  const checkedOn = localDateOf(child?.skill_checked_at ?? '') ?? '';
  // Dates are compared as year-month-day text, and a check on the day of the oldest note counts.
  // Move-up checks and unfinished ones don't.
  const wasChecked = (since: string, studentId: string) =>
    checkedOn >= since ||
    diagnostics.some(
      check =>
        check.student_id === studentId &&
        check.status === 'COMPLETED' &&
        check.purpose !== 'MOVE_UP_CHECK' &&
        check.assessed_on >= since,
    );
  // isAnswered gets all the gap notes, not just those that share the area, so a queued check on
  // any of them stops the suggestion.
  if (!shared || isAnswered(gaps, 'TYPE2_EGRA', wasChecked)) return null;
  const [focus, observation_ids] = shared;
  return { kind: 'TYPE2', label: 'Suggested: skill check', focus, observation_ids };
}

function placementNudge(
  progress: readonly LiveObservation[],
  { child, placements = [] }: NudgeContext,
): PatternNudge | null {
  const placedOn = (child && lastAssessedOn(child)) ?? '';
  const wasPlaced = (since: string, studentId: string) =>
    placedOn >= since ||
    placements.some(
      record =>
        record.student_id === studentId && isRealAssessment(record) && record.assessed_on >= since,
    );
  // Unlike gaps, progress notes need nothing in common; two of them will do.
  if (progress.length < MIN_NOTES || isAnswered(progress, 'TYPE1_TARL', wasPlaced)) return null;
  const observation_ids = progress.map(({ id }) => id);
  return { kind: 'TYPE1', label: 'Suggested: placement', focus: null, observation_ids };
}

/** The area that most notes name, with those notes; null when no two notes share one. */
function mostNamedArea(gaps: readonly LiveObservation[]): [area: string, ids: string[]] | null {
  const areas = new Map<string, string[]>();
  for (const note of gaps) {
    for (const area of areasOf(note)) areas.set(area, [...(areas.get(area) ?? []), note.id]);
  }
  // With blend on two notes and read on three, read wins. Equal counts go by name, so the result
  // doesn't depend on the order of the notes.
  const shared = [...areas].filter(([, ids]) => ids.length >= MIN_NOTES);
  shared.sort(
    ([a, idsOfA], [b, idsOfB]) => idsOfB.length - idsOfA.length || compareCodeUnits(a, b),
  );
  return shared[0] ?? null;
}

/**
 * Skills and single sounds compete as equals. The set makes a note count once per area. Engagement
 * is left out, as it must not lead to a skill check.
 */
function areasOf({ skill_domains, suspected_items }: LiveObservation): ReadonlySet<string> {
  const skills = skill_domains.filter(domain => domain !== 'engagement');
  return new Set([...skills, ...suspected_items.phonemes]);
}

/** A check that the notes would suggest is waiting already, or was done since the oldest of them. */
function isAnswered(
  notes: readonly LiveObservation[],
  type: CheckType,
  wasDone: (since: string, studentId: string) => boolean,
): boolean {
  const [oldest] = notes;
  const isWaiting = notes.some(
    ({ trigger }) => trigger.type === type && trigger.status === 'QUEUED',
  );
  // Without notes there is no starting date, so nothing counts as done.
  return isWaiting || (!!oldest && wasDone(oldest.recorded_at.slice(0, 10), oldest.student_id));
}
