import { compareCodeUnits } from '../../../base/compare.ts';
import type { Student } from '../../model/student.ts';
import { isLiveTeam, sortLiveTeams, type Team, teamLabel } from '../../model/team.ts';
import { isMentor } from '../../model/tiers.ts';
import { GROUP_CODE_OF_TRACK, type Track, trackOfGroupCode } from '../../model/tracks.ts';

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

export function trackOfStudent(
  child: Pick<Student, 'team_id' | 'current_group'>,
  teams: readonly Team[],
): Track | null {
  return teamOfStudent(child, teams)?.level ?? trackOfGroupCode(child.current_group);
}

/**
 * The children as papers and files name their level today. An approved move up gives the new group at once, and the
 * class follows at the next check of the classes: until then the child is taught with its old level.
 */
export function withGroupsOfToday(children: readonly Student[], teams: readonly Team[]): Student[] {
  return children.map(child => {
    const level = teamOfStudent(child, teams)?.level;
    const track = trackOfGroupCode(child.current_group);
    if (!level || !track || level === track) return child;
    return { ...child, current_group: GROUP_CODE_OF_TRACK[level] };
  });
}

export function teamInfoOfStudent(
  child: Pick<Student, 'team_id' | 'current_group' | 'mentor_since'>,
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
  return {
    ...child,
    current_group: group,
    group_assigned_at: staysInTrack ? child.group_assigned_at : time,
  };
}

export function assignToTeam(child: Student, team: Team, time: string): Student {
  const grouped = setTrackGroup(child, team.level, time);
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
