import { isFromRemoved, isRemovedResult } from '../../assessment/placement/removed-results.ts';
import { AUTO_TEAM_STAMP } from '../../club/classes/default-teams.ts';
import { teamOfStudent } from '../../club/classes/team-members.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { lacksLevel } from '../../model/tiers.ts';
import { trackOfGroupCode } from '../../model/tracks.ts';
import type { RecordLists } from '../cohort-state.ts';
import { compareEdits } from './later-edits.ts';
import { withSeatingOf } from './record-rules.ts';

type ClassLists = Pick<RecordLists, 'students' | 'teams'>;

/**
 * A phone that has not heard of the laptop's classes makes its own first ones, and two devices may each have
 * placed the same new child. So the children whom no adult has changed since get the group and class of the
 * list, or wait for a class as they do there. A class that was made by itself and isn't listed goes, unless
 * other children are in it.
 */
export function withListedClasses<T extends ClassLists & Pick<RecordLists, 'assessments'>>(
  merged: T,
  listed: ClassLists,
): T {
  const listedChildren = new Map(listed.students.map(child => [child.student_id, child]));
  const removed = merged.assessments.filter(isRemovedResult);
  const unchangedThere = (child: Student) => {
    const there = listedChildren.get(child.student_id);
    if (!there || lacksLevel(there)) return null;
    if (compareEdits(there, child, 'current_group') !== 0) return null;
    // An older list still has the group of a result that was taken out here.
    const own = removed.filter(({ student_id }) => student_id === there.student_id);
    return isFromRemoved(there.group_assigned_at, own) ? null : there;
  };
  const others = merged.students.filter(child => !unchangedThere(child));
  const needed = new Set(others.map(({ team_id }) => team_id));
  const known = new Set(listed.teams.map(({ team_id }) => team_id));
  const isEarly = ({ team_id, updated_by_device }: Team) =>
    known.size > 0 &&
    !known.has(team_id) &&
    updated_by_device === AUTO_TEAM_STAMP.updated_by_device;
  const teams = merged.teams.filter(team => !isEarly(team) || needed.has(team.team_id));

  const students = merged.students.map(child => {
    const there = unchangedThere(child);
    if (!there) return child;
    // An older list may not know yet that the child has got a class, unless that has another level since. Where a
    // result was taken out, the class may have gone with it.
    const isNewlyPlaced =
      !there.removed_results &&
      there.current_group === child.current_group &&
      !teamOfStudent(there, teams) &&
      teamOfStudent(child, teams)?.level === trackOfGroupCode(child.current_group);
    return isNewlyPlaced ? child : withSeatingOf(there, child);
  });
  return { ...merged, teams, students };
}

/**
 * Of two first classes the earlier holds, but on one device it may have been deleted or have got another level
 * before the other heard of it. The child is then in the class where the other copy has it.
 */
export function withoutLostClasses<T extends ClassLists>(merged: T, copies: readonly Student[]): T {
  const hold = (child: Student) => {
    const team = teamOfStudent(child, merged.teams);
    if (!team) return 0;
    return team.level === trackOfGroupCode(child.current_group) ? 2 : 1;
  };
  const students = merged.students.map(child => {
    if (!child.team_id || hold(child) === 2) return child;
    const isInOther = (copy: Student) =>
      copy.student_id === child.student_id &&
      compareEdits(copy, child, 'current_group') === 0 &&
      hold(copy) > hold(child);
    const other = copies.find(isInOther);
    return other ? withSeatingOf(other, child) : child;
  });
  return { ...merged, students };
}

/**
 * The copy that was changed last may have its group from a result that was taken out. Then the group and class
 * that an adult has given the child on the other device hold.
 */
export function withoutRemovedGroups<T extends ClassLists & Pick<RecordLists, 'assessments'>>(
  merged: T,
  copies: readonly Student[],
): T {
  const removed = merged.assessments.filter(isRemovedResult);
  if (removed.length === 0) return merged;
  const students = merged.students.map(child => {
    const own = removed.filter(({ student_id }) => student_id === child.student_id);
    if (!isFromRemoved(child.group_assigned_at, own)) return child;
    const isSound = (copy: Student) =>
      copy.student_id === child.student_id &&
      !lacksLevel(copy) &&
      !isFromRemoved(copy.group_assigned_at, own);
    const other = copies.find(isSound);
    return other ? withSeatingOf(other, child) : child;
  });
  return { ...merged, students };
}
