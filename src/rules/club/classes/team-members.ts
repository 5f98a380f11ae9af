import { compareCodeUnits } from '../../../base/compare.ts';
import { localDateOf } from '../../../base/dates.ts';
import type { EarlierGroup, Student } from '../../model/student.ts';
import { isLiveTeam, sortLiveTeams, type Team, teamLabel } from '../../model/team.ts';
import { isMentor, type TierFields, withoutEndedLevel } from '../../model/tiers.ts';
import { GROUP_CODE_OF_TRACK, type Track, trackOfGroupCode } from '../../model/tracks.ts';
import { withWatchFlag } from '../move-up/promotions.ts';

function byCode(a: Student, b: Student): number {
  return compareCodeUnits(a.learner_code, b.learner_code);
}

/** The child's live class; a class that this device doesn't have yet counts as none. */
export function teamOfStudent(
  child: Pick<Student, 'team_id'>,
  teams: readonly Team[],
): Team | null {
  if (!child.team_id) return null;
  return teams.find(team => team.team_id === child.team_id && isLiveTeam(team)) ?? null;
}

export function trackOfStudent(child: TierFields, teams: readonly Team[]): Track | null {
  return (
    teamOfStudent(child, teams)?.level ?? trackOfGroupCode(withoutEndedLevel(child).current_group)
  );
}

/**
 * The children as papers and files name their level today. An approved move up names the new group at once,
 * but the child stays in its class, and so in its level, until the Monday after.
 */
export function withGroupsOfToday(children: readonly Student[], teams: readonly Team[]): Student[] {
  return children.map(child => {
    const level = teamOfStudent(child, teams)?.level;
    const track = trackOfGroupCode(child.current_group);
    if (!level) return withoutEndedLevel(child);
    if (!track || level === track) return child;
    return { ...child, current_group: GROUP_CODE_OF_TRACK[level] };
  });
}

export function teamInfoOfStudent(
  child: TierFields,
  teams: readonly Team[],
): { team: Team | null; level: Track | null; mentor: boolean } {
  return {
    team: teamOfStudent(child, teams),
    level: trackOfStudent(child, teams),
    mentor: isMentor(child),
  };
}

export function teamMembers(
  team: Pick<Team, 'team_id'>,
  children: readonly Student[],
  activeOnly = true,
): Student[] {
  return children
    .filter(child => child.team_id === team.team_id && (child.active || !activeOnly))
    .sort(byCode);
}

export function childrenWithoutTeam(
  children: readonly Student[],
  teams: readonly Team[],
): Student[] {
  return children.filter(child => child.active && !teamOfStudent(child, teams)).sort(byCode);
}

/** Paused children count, too: they would lose their class. */
export function isEmptyTeam(team: Pick<Team, 'team_id'>, children: readonly Student[]): boolean {
  return !children.some(child => child.team_id === team.team_id);
}

export function crossesLevel(
  child: Student,
  team: Pick<Team, 'level'>,
  teams: readonly Team[],
): boolean {
  const track = trackOfStudent(child, teams);
  return track !== null && track !== team.level;
}

/** Whether ticking a child into a class needs a reason. A class that isn't stored yet has no id. */
export function joinsFromOtherLevel(
  child: Student,
  team: { team_id: string | null; level: Track },
  teams: readonly Team[],
): boolean {
  const isMember = team.team_id !== null && child.team_id === team.team_id;
  return !isMember && crossesLevel(child, team, teams);
}

/** The date of the group is kept when only the code changes and not the track. */
export function setTrackGroup(child: Student, track: Track, time: string): Student {
  const group = GROUP_CODE_OF_TRACK[track];
  if (child.current_group === group) return child;
  const staysInTrack = trackOfGroupCode(child.current_group) === track;
  if (staysInTrack) return { ...child, current_group: group };
  const back = backInTrack(child, track, time);
  if (back) return back;
  return { ...withEarlierGroup(child, time), current_group: group, group_assigned_at: time };
}

/**
 * The child as it was before somebody gave it a wrong level, where that is put right on the same day. Dated from now,
 * its level would seem decided: nobody would hear that it is ready to move up.
 */
function backInTrack(child: Student, track: Track, time: string): Student | null {
  const { earlier_groups: groups = [], group_assigned_at, mentor_since: _, ...rest } = child;
  const last = groups.at(-1);
  const isLast = last && last.until === group_assigned_at && trackOfGroupCode(last.group) === track;
  if (!isLast || localDateOf(last.until) !== localDateOf(time)) return null;
  const { group: current_group, team_id, since, mentor_since, was_sent_up } = last;
  const before = groups.slice(0, -1);
  const back: Student = {
    ...rest,
    current_group,
    team_id,
    group_assigned_at: since,
    ...(before.length > 0 && { earlier_groups: before }),
    ...(mentor_since && { mentor_since }),
  };
  return was_sent_up ? withWatchFlag(back, true) : back;
}

/** Keeps where the child was, as its past sessions must not change with its level. */
function withEarlierGroup(child: Student, until: string): Student {
  const { current_group: group, group_assigned_at: since, team_id, earlier_groups = [] } = child;
  if (!group || !since || !team_id || since >= until) return child;
  const { mentor_since, active_flags } = child;
  const left: EarlierGroup = {
    group,
    team_id,
    since,
    until,
    ...(mentor_since && { mentor_since }),
    ...(active_flags.includes('FLAG_PROMOTION_WATCH') && { was_sent_up: true }),
  };
  return { ...child, earlier_groups: [...earlier_groups, left] };
}

export function assignToTeam(child: Student, team: Team, time: string): Student {
  const grouped = setTrackGroup(withoutEndedLevel(child), team.level, time);
  return grouped.team_id === team.team_id ? grouped : { ...grouped, team_id: team.team_id };
}

/**
 * What an adult arranges. Who only changes class within its level keeps its group: that may already be the
 * one of an approved move up.
 */
export function placeInTeam(
  child: Student,
  team: Team,
  teams: readonly Team[],
  time: string,
): Student {
  if (teamOfStudent(child, teams)?.level !== team.level) return assignToTeam(child, team, time);
  return child.team_id === team.team_id ? child : { ...child, team_id: team.team_id };
}

export function unassignTeam(child: Student): Student {
  return child.team_id == null ? child : { ...child, team_id: null };
}

/**
 * The children that change when the ticked ones become the members of a class. `teams` holds the
 * class as it was saved; children who aren't active stay where they are.
 */
export function applyTeamMembers(
  team: Team,
  tickedIds: ReadonlySet<string>,
  children: readonly Student[],
  teams: readonly Team[],
  time: string,
): { students: Student[]; cross_level: string[] } {
  const students: Student[] = [];
  const cross_level: string[] = [];
  for (const child of children.filter(({ active }) => active).sort(byCode)) {
    if (tickedIds.has(child.student_id)) {
      const placed = placeInTeam(child, team, teams, time);
      if (placed === child) continue;
      students.push(placed);
      if (joinsFromOtherLevel(child, team, teams)) cross_level.push(child.student_id);
    } else if (child.team_id === team.team_id) {
      students.push(unassignTeam(child));
    }
  }
  return { students, cross_level };
}

export interface TeamFilterOption {
  /** `ALL`, `NONE` or the id of a class. */
  value: string;
  label: string;
  n: number;
}

/** A class that is gone filters nothing, so that an old link never shows an empty roster. */
export function filterByTeam(
  children: readonly Student[],
  teams: readonly Team[],
  filter: string,
): Student[] {
  if (filter === 'NONE') return children.filter(child => !teamOfStudent(child, teams));
  const team = teams.find(({ team_id }) => team_id === filter);
  if (!team || !isLiveTeam(team)) return [...children];
  return children.filter(child => child.team_id === filter);
}

export function teamFilterOptions(
  children: readonly Student[],
  teams: readonly Team[],
): TeamFilterOption[] {
  const withoutTeam = children.filter(child => !teamOfStudent(child, teams)).length;
  return [
    { value: 'ALL', label: 'All classes', n: children.length },
    ...sortLiveTeams(teams).map(team => ({
      value: team.team_id,
      label: teamLabel(team).label,
      n: children.filter(child => child.team_id === team.team_id).length,
    })),
    ...(withoutTeam > 0 ? [{ value: 'NONE', label: 'Not in a class yet', n: withoutTeam }] : []),
  ];
}
