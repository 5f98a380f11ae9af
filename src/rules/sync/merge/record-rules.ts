import { withField } from '../../../base/fields.ts';
import { withFormSequence } from '../../assessment/big/form-rotation.ts';
import { withKnownWave } from '../../assessment/big/latest-wave.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import { withLatestCheck } from '../../assessment/notes/skill-checked.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { withIds } from '../../assessment/placement/removed-results.ts';
import { withAssessmentFields, withFlagsOf } from '../../assessment/placement/student-after-run.ts';
import { isToCatchUp, withCatchUpFlag } from '../../assessment/queue/absent-catch-up.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { withWatchFlag } from '../../club/move-up/promotions.ts';
import { withRemovals } from '../../club/move-up/removed-checks.ts';
import { withWordCheck } from '../../club/move-up/word-check.ts';
import type { Student } from '../../model/student.ts';
import { isLiveTeam, type Team } from '../../model/team.ts';
import { hasEndedLevel } from '../../model/tiers.ts';
import { trackOfGroupCode } from '../../model/tracks.ts';
import type { BankBook } from '../../stories/bank/bank-book.ts';
import { stripMarks } from '../bundle/bundled-results.ts';
import { isCanonicallyEqual } from './canonical-json.ts';
import { ROLL_PARTS, type RollPart } from './child-edits.ts';
import { compareEdits, laterEdits } from './later-edits.ts';
import { compareStamps, compareTexts, compareTimes, pickNewer } from './pick-newer.ts';

/**
 * A level or a first class that a device worked out leaves the stamps as they were, and still has to
 * win over the copies from before. The two are decided apart: `last_assessed_at` goes back when a
 * paper sheet typed in late gives way to a newer result, and the class must not go back with it.
 */
export function pickStudent(here: Student, there: Student): Student {
  const [local, incoming] = [withFirstLevel(here, there), withFirstLevel(there, here)];
  const isMissed = hasMissedAssessment(local, incoming);
  const coded =
    compareTimes(incoming.learner_code_at, local.learner_code_at) > 0 ? incoming : local;
  const withShared = (child: Student) => {
    const copies = [local, incoming] as const;
    const known = withAllHeard(withCatchUp(withCodeOf(coded, child), isMissed), copies);
    const edited = withLaterEdits(withLaterWatch(withSheetOf(known, copies), copies), copies);
    const grouped = withTeamsBefore(withGroupsBefore(edited, copies), copies);
    const settled = withoutPastWatch(grouped, copies);
    // Each device has its own: only a children's list tells another one.
    return withField(settled, 'known_advice', here.known_advice);
  };
  const order = compareStamps(incoming, local);
  if (order > 0) return withShared(withDerivedSince(incoming, local));
  if (order < 0) return withShared(withDerivedSince(local, incoming));
  const seated = compareSeating(incoming, local) > 0 ? incoming : local;
  const versionOf = (child: Student) => withShared(withSeatingOf(seated, child));
  return pickNewer(versionOf(local), versionOf(incoming), compareDerived);
}

/**
 * The level of a child's first placement takes the place of one that ended with its class, however late either device
 * hears of the other's.
 */
function withFirstLevel(child: Student, other: Student): Student {
  const placed = [child, other].find(copy => copy.last_assessed_at && copy.current_group);
  const ended = [child, other].find(hasEndedLevel);
  if (!placed || !ended || placed.group_assigned_at === ended.group_assigned_at) return child;
  return withSeatingOf({ ...placed, team_id: placed.team_id ?? null }, child);
}

/** Each copy may have heard of something that the other doesn't know, such as a removed result or a skill check. */
function withAllHeard(child: Student, copies: readonly Student[]): Student {
  const removals = copies.flatMap(copy => copy.removed_checks ?? []);
  const heard = (copy: Student) => withRemovals(copy, removals);
  return copies.map(heard).reduce((known, copy) => {
    const assessed = withKnownWave(known, copy.latest_wave);
    const checked = withLatestCheck(assessed, copy);
    const ordered = withFormSequence(checked, copy.wave_form_sequence);
    return withIds(withWordCheck(ordered, copy.word_check), copy.removed_results);
  }, heard(child));
}

/** An older version passes the result on without the day on its sheet. */
function withSheetOf(child: Student, copies: readonly Student[]): Student {
  const sheets = copies.flatMap(copy => copy.last_sheet ?? []);
  const last_sheet = sheets.find(({ at }) => at === child.last_assessed_at);
  return withField(child, 'last_sheet', last_sheet);
}

/** An older version passes the group on without those before it. */
function withGroupsBefore(child: Student, copies: readonly Student[]): Student {
  const [longest] = copies
    .filter(copy => copy.group_assigned_at === child.group_assigned_at)
    .flatMap(copy => (copy.earlier_groups ? [copy.earlier_groups] : []))
    .sort((a, b) => b.length - a.length || compareTexts(b, a));
  return longest ? { ...child, earlier_groups: longest } : child;
}

/** Those of both copies, whichever class holds: each was the child's until then. */
function withTeamsBefore(child: Student, copies: readonly Student[]): Student {
  const teams = copies.flatMap(copy => copy.earlier_teams ?? []);
  const byTime = new Map(teams.map(team => [`${team.until} ${team.team_id}`, team]));
  if (byTime.size === 0) return child;
  const earlier_teams = [...byTime.keys()].sort().map(key => byTime.get(key)!);
  return { ...child, earlier_teams };
}

const CHILD_DETAILS = [
  'age_years',
  'igbo_dialect_note',
  'mentor_since',
  'follow_up_contacted_on',
] as const;

/** Each part of the child from the copy in which an adult changed it last. */
function withLaterEdits(child: Student, [a, b]: readonly [Student, Student]): Student {
  if (!a.last_edits && !b.last_edits) return child;
  const edited = CHILD_DETAILS.reduce((changed, field) => {
    const order = compareEdits(a, b, field);
    return order === 0 ? changed : withField(changed, field, (order > 0 ? a : b)[field]);
  }, child);
  const enrolled = ROLL_PARTS.reduce((changed, part) => {
    const order = compareEdits(a, b, part);
    return order === 0 ? changed : withPartOf(order > 0 ? a : b, part, changed);
  }, edited);
  return withField(enrolled, 'last_edits', laterEdits(a, b));
}

/** The child with another copy's name, or its status, or its level and class. */
export function withPartOf(source: Student, part: RollPart, child: Student): Student {
  switch (part) {
    case 'display_name':
      return { ...child, display_name: source.display_name };
    case 'active': {
      const { active, enrollment_status, back_since } = source;
      const listed = withField({ ...child, active }, 'enrollment_status', enrollment_status);
      return withField(listed, 'back_since', back_since);
    }
    case 'current_group':
      // Nobody takes a child's group away: this copy only predates the placement.
      return source.current_group ? withSeatingOf(seatedSince(source, child), child) : child;
  }
}

/** Whether the child waits for the lead teacher's yes, which adults and the mastery watch say. */
function withLaterWatch(child: Student, [a, b]: readonly [Student, Student]): Student {
  const watchedAt = ({ last_edits, mastery_watch }: Student) =>
    [last_edits?.watch?.updated_at, mastery_watch?.set_at].reduce((time, other) =>
      compareTimes(other, time) > 0 ? other : time,
    );
  const order = compareTimes(watchedAt(a), watchedAt(b));
  if (order === 0) return child;
  const isLater = compareTimes(a.mastery_watch?.set_at, b.mastery_watch?.set_at) > 0;
  const { mastery_watch } = isLater ? a : b;
  const watched = withField(child, 'mastery_watch', mastery_watch);
  return withFlagsOf(order > 0 ? a : b, ['FLAG_PROMOTION_WATCH'], watched);
}

/** Whom a device sent to the lead teacher without having heard of the move up: a yes would now be for the next level. */
function withoutPastWatch(child: Student, copies: readonly Student[]): Student {
  const isWatched = ({ active_flags }: Student) => active_flags.includes('FLAG_PROMOTION_WATCH');
  if (!isWatched(child)) return child;
  const level = trackOfGroupCode(child.current_group);
  const sentFrom = copies.filter(isWatched).map(copy => trackOfGroupCode(copy.current_group));
  const isSentFromHere = sentFrom.some(from => from === null || from === level);
  return isSentFromHere ? child : withWatchFlag(child, false);
}

/** Codes that were never changed come with the child. */
function withCodeOf({ learner_code, learner_code_at }: Student, child: Student): Student {
  if (!learner_code_at || learner_code_at === child.learner_code_at) return child;
  return { ...child, learner_code, learner_code_at };
}

/**
 * The copy with the later result knows whether the child still has to catch up. Between equal ones a
 * flag stays: a children's list comes without the queues that it follows from.
 */
function hasMissedAssessment(a: Student, b: Student): boolean {
  const order = compareTimes(a.last_assessed_at, b.last_assessed_at);
  if (order === 0) return isToCatchUp(a) || isToCatchUp(b);
  return isToCatchUp(order > 0 ? a : b);
}

export function withCatchUp(child: Student, isMissed: boolean): Student {
  if (isToCatchUp(child) === isMissed) return child;
  return { ...child, active_flags: withCatchUpFlag(child.active_flags, isMissed) };
}

/**
 * The copy that was edited last, with what only the other knows. A children's list brings no results,
 * so a phone that has changed a child would else never get the child's next level.
 */
function withDerivedSince(edited: Student, other: Student): Student {
  const isAssessed = compareTimes(other.last_assessed_at, edited.last_assessed_at) > 0;
  return seatedSince(isAssessed ? withResultOf(other, edited) : edited, other);
}

/** A copy that was never in a class predates the first one, however new it is. Only its group may be newer. */
function seatedSince(edited: Student, other: Student): Student {
  if (edited.team_id !== undefined || other.team_id === undefined) return edited;
  const isGroupNewer = compareTimes(edited.group_assigned_at, other.group_assigned_at) > 0;
  return isGroupNewer ? { ...edited, team_id: other.team_id } : withSeatingOf(other, edited);
}

/** The child with what another copy has from its latest result; of the groups only a first one. */
export function withResultOf(source: Student, child: Student): Student {
  const flagged = withAssessmentFields(source, child);
  return child.current_group ? flagged : withSeatingOf(source, flagged);
}

/** The copy that has seen more: a later result, a later mastery watch. */
function compareDerived(a: Student, b: Student): number {
  return (
    compareTimes(a.last_assessed_at, b.last_assessed_at) ||
    compareTimes(a.mastery_watch?.set_at, b.mastery_watch?.set_at)
  );
}

/** Of two first groups the earlier holds, as a later result leaves a child's group alone. */
function compareSeating(a: Student, b: Student): number {
  return (
    classStep(a) - classStep(b) ||
    Number(Boolean(a.current_group)) - Number(Boolean(b.current_group)) ||
    compareTimes(b.group_assigned_at, a.group_assigned_at) ||
    compareTexts([a.current_group, a.team_id], [b.current_group, b.team_id])
  );
}

/** Never in a class, taken out of one, in one. */
function classStep({ team_id }: Student): number {
  if (team_id === undefined) return 0;
  return team_id === null ? 1 : 2;
}

export function withSeatingOf(seated: Student, child: Student): Student {
  const { current_group, group_assigned_at, team_id, earlier_groups, left_untaught } = seated;
  const grouped = withField({ ...child, current_group, group_assigned_at }, 'team_id', team_id);
  const left = withField(grouped, 'left_untaught', left_untaught);
  const kept = withField(left, 'level_kept_after', seated.level_kept_after);
  return withField(kept, 'earlier_groups', earlier_groups);
}

/** A summary copy never wipes the marks of the full record that it was made from. */
export function pickAssessment(local: Assessment, incoming: Assessment): Assessment {
  const winner = pickNewer(local, incoming, (a, b) => Number(a.has_marks) - Number(b.has_marks));
  const other = winner === local ? incoming : local;
  const isSummaryOfOther =
    !winner.has_marks &&
    other.has_marks &&
    isCanonicallyEqual(winner.subtasks, stripMarks(other.subtasks));
  const marked = isSummaryOfOther
    ? { ...winner, has_marks: true, subtasks: other.subtasks }
    : winner;
  return withCorrectionOf(other, marked);
}

/** What was taken out under the wrong name stays out, whoever edits the record without having heard of it. */
export function withCorrectionOf(
  { status, corrected_at, seat_before }: Assessment,
  record: Assessment,
): Assessment {
  if (!corrected_at || !record.computed_result) return record;
  const isLater = compareTimes(corrected_at, record.corrected_at) > 0;
  if (!isLater) return record;
  return withField({ ...record, status, corrected_at }, 'seat_before', seat_before);
}

/** The same for a skill check. */
export function pickSkillCheck(local: SkillCheck, incoming: SkillCheck): SkillCheck {
  const newer = pickNewer(local, incoming);
  const { status, corrected_at } = newer === local ? incoming : local;
  const isLater = compareTimes(corrected_at, newer.corrected_at) > 0;
  return isLater ? { ...newer, status, corrected_at: corrected_at! } : newer;
}

/** A note that was taken out stays out, though a phone may have done the check that it asked for since. */
export function pickNote(local: LiveObservation, incoming: LiveObservation): LiveObservation {
  const newer = pickNewer(local, incoming);
  const { removed_at } = newer === local ? incoming : local;
  return removed_at && !newer.removed_at ? { ...newer, removed_at } : newer;
}

/** Whoever corrects a book's title may not have heard that it is no longer lent, and the other way round. */
export function mergeBook(local: BankBook, incoming: BankBook): BankBook {
  const newer = pickNewer(local, incoming);
  const other = newer === local ? incoming : local;
  const { title, level_color, copies, entered_at, retired, retired_at } = other;
  return {
    ...newer,
    ...(compareTimes(entered_at, newer.entered_at) > 0 && {
      title,
      level_color,
      copies,
      entered_at: entered_at!,
    }),
    ...(compareTimes(retired_at, newer.retired_at) > 0 && { retired, retired_at: retired_at! }),
  };
}

/**
 * What an adult decided on a plan holds, and a replaced plan stays replaced: a phone that never heard
 * of it may have replaced or remade the plan since. Where two adults decided without knowing of each other, one who
 * wrote a plan of their own counts more than one who said yes to the suggestion.
 */
export function mergePlan(local: NextStepPlan, incoming: NextStepPlan): NextStepPlan {
  const order = planStep(incoming) - planStep(local);
  if (order === 0) return pickNewer(local, incoming);
  return order > 0 ? incoming : local;
}

function planStep({ decision, decided_at, override_note }: NextStepPlan): number {
  if (decision === 'PENDING_REVIEW') return 0;
  // One that was decided on is replaced only while its skill check is taken out.
  if (decision === 'SUPERSEDED' && !decided_at) return 1;
  return override_note ? 3 : 2;
}

/**
 * A class deleted on one device stays deleted, however old the deletion. A name given on a device that had not
 * heard of the class's new level must not take the class back: its children would be put out of it.
 */
export function mergeTeam(local: Team, incoming: Team): Team {
  if (isLiveTeam(local) !== isLiveTeam(incoming)) return isLiveTeam(local) ? incoming : local;
  // Which club day was the last of a level, any device may find out later.
  const byLastDay = (a: Team, b: Team) =>
    compareTimes(formerLevel(a)?.last_day, formerLevel(b)?.last_day);
  const newer = pickNewer(local, incoming, byLastDay);
  const { level, earlier_levels, created_at } = newer === local ? incoming : local;
  const isLevelNewer =
    compareTimes(formerLevel({ earlier_levels })?.until, formerLevel(newer)?.until) > 0;
  const team = isLevelNewer ? { ...newer, level, earlier_levels: earlier_levels! } : newer;
  // Two devices may have made the same class, one of them only after its first session.
  return compareTimes(created_at, team.created_at) < 0 ? { ...team, created_at } : team;
}

const formerLevel = ({ earlier_levels }: Pick<Team, 'earlier_levels'>) => earlier_levels?.at(-1);
