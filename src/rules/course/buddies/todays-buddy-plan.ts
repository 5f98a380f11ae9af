/*
 * Gives a session its buddy groups from the children who are both active and present. A saved plan
 * is fitted to them: groups with enough members left stay, and children without a place go through
 * the grouping steps for newcomers. A saved plan that still fits comes back as the same object.
 */
import { presentIds } from '../../model/attendance-weeks.ts';
import type { BuddyGroup, BuddyPlan, ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import {
  type BuddyChild,
  buddyTrackOf,
  byLearnerCode,
  type FormingGroup,
  finishBuddyPlan,
  formGroups,
  isWithA3Age,
  joinSmallest,
  type PairingInput,
  suggestBuddyPlan,
  TRACK_RANK,
} from './buddy-pairing.ts';
import { buddyPairHistory, membersOf } from './pair-history.ts';

/** The saved plan fitted to those who are here; without one a fresh suggestion. */
export function todaysBuddyPlan(
  session: Pick<ClassSession, 'week_number' | 'attendance_records' | 'buddy_plan'>,
  students: readonly Student[],
  sessions: readonly Pick<ClassSession, 'week_number' | 'buddy_plan'>[],
): BuddyPlan {
  const present = presentIds(session);
  const input = {
    children: students.filter(child => child.active && present.has(child.student_id)),
    week: session.week_number,
    history: buddyPairHistory(sessions, session.week_number),
  };
  return session.buddy_plan
    ? reconcileBuddyPlan(session.buddy_plan, input)
    : suggestBuddyPlan(input);
}

/** The very same plan when it still fits; else groups stay together as far as their children came. */
export function reconcileBuddyPlan(plan: BuddyPlan, input: PairingInput): BuddyPlan {
  const childrenHere = new Map(input.children.map(child => [child.student_id, child]));
  const presentOf = (ids: readonly string[]) => ids.flatMap(id => childrenHere.get(id) ?? []);

  const staying = plan.groups.flatMap(group => stayingGroup(group, presentOf(membersOf(group))));
  const withA3 = presentOf(plan.with_a3);
  // Holds the child objects, not their ids; the lookup below works because `presentOf` returns the
  // very objects of `input.children`.
  const placed = new Set([
    ...staying.flatMap(({ buddy, readers }) => [buddy, ...readers]),
    ...withA3,
  ]);
  const unplaced = input.children.filter(child => !placed.has(child));
  const named = [...plan.groups.flatMap(membersOf), ...plan.with_a3];
  // Both checks are needed: the first finds a child who came but has no place, the second one who
  // is named but absent. If one of two readers stays away, `unplaced` is empty, yet the plan must
  // be rebuilt.
  if (unplaced.length === 0 && named.every(id => childrenHere.has(id))) return plan;

  const added = formGroups({ ...input, children: unplaced });
  const withoutGroup = joinSmallest(
    added.withA3.filter(child => !isWithA3Age(child)).sort(byLearnerCode),
    staying,
    input,
  );
  const fitted = finishBuddyPlan({
    groups: [...staying, ...added.groups],
    withA3: [...withA3, ...added.withA3.filter(isWithA3Age), ...withoutGroup],
  });
  return { ...fitted, groups: fitted.groups.map(group => withSavedBook(group, plan)) };
}

/** None when nobody came, or only one child of several: that child is placed anew. */
function stayingGroup(group: BuddyGroup, members: readonly BuddyChild[]): FormingGroup[] {
  const isLeftAlone = members.length === 1 && group.reader_ids.length > 0;
  // A child left alone is missing from `placed`, so `reconcileBuddyPlan` groups it again with the
  // newcomers. A group saved without readers keeps its only member.
  if (members.length === 0 || isLeftAlone) return [];
  const buddy =
    members.find(({ student_id }) => student_id === group.buddy_id) ?? bestReaderOf(members);
  return [{ buddy, readers: members.filter(member => member !== buddy) }];
}

function bestReaderOf(members: readonly BuddyChild[]): BuddyChild {
  const rankOf = (child: BuddyChild) => TRACK_RANK[buddyTrackOf(child.current_group)];
  // On equal rank the earlier member stays. Without a start value `reduce` throws on an empty
  // list, which `stayingGroup` rules out beforehand.
  return members.reduce((best, member) => (rankOf(member) > rankOf(best) ? member : best));
}

/** An adult may have chosen the book of a group by hand; it stays while the group does. */
function withSavedBook(group: BuddyGroup, plan: BuddyPlan): BuddyGroup {
  const saved = plan.groups.find(({ buddy_id }) => buddy_id === group.buddy_id);
  // The order of readers does not matter: `[r1, r2]` equals `[r2, r1]`, but not `[r1]`. Without a
  // saved group the first comparison is already false.
  const isSameGroup =
    saved?.reader_ids.length === group.reader_ids.length &&
    saved.reader_ids.every(id => group.reader_ids.includes(id));
  return isSameGroup ? { ...group, book: saved.book } : group;
}
