import type { BuddyGroup, BuddyPlan } from '../../model/class-session.ts';
import type { Track } from '../../model/tracks.ts';
import { bookFor } from './buddy-pairing.ts';
import { isPairBlocked, membersOf, type PairHistory, pairsOf } from './pair-history.ts';

/** Where an adult moves a child: into a group, to adult A3, or into a group of its own. */
export type BuddyMove =
  { readonly kind: 'GROUP'; readonly buddy_id: string } | { readonly kind: 'A3' | 'NEW' };

export interface BuddyPlanWarnings {
  /** Pairs who shared a group in both weeks before. */
  readonly repeats: readonly (readonly [string, string])[];
  /** Buddies without readers. */
  readonly alone: readonly string[];
}

type Tracks = ReadonlyMap<string, Track>;

export function moveBuddyChild(
  plan: BuddyPlan,
  id: string,
  target: BuddyMove,
  tracks: Tracks,
): BuddyPlan {
  // A group that is gone takes nobody: the child keeps its place.
  const isKnown =
    target.kind !== 'GROUP' || plan.groups.some(({ buddy_id }) => buddy_id === target.buddy_id);
  if (!isKnown || (target.kind === 'GROUP' && target.buddy_id === id)) return plan;

  const { groups, with_a3 } = removeFromPlan(plan, id, tracks);
  switch (target.kind) {
    case 'A3':
      return { groups, with_a3: [...with_a3, id] };
    case 'NEW':
      return { groups: [...groups, groupOf([id], tracks)], with_a3 };
    case 'GROUP':
      return {
        groups: groups.map(group =>
          group.buddy_id === target.buddy_id ? groupOf([...membersOf(group), id], tracks) : group,
        ),
        with_a3,
      };
  }
}

/** When a buddy leaves, the first reader leads; a group left empty is dropped. */
export function removeFromPlan(plan: BuddyPlan, id: string, tracks: Tracks): BuddyPlan {
  return {
    groups: plan.groups.flatMap(group => {
      const members = membersOf(group);
      const others = members.filter(member => member !== id);
      if (others.length === members.length) return group;
      return others.length > 0 ? groupOf(others, tracks) : [];
    }),
    with_a3: plan.with_a3.filter(other => other !== id),
  };
}

/** A reader leads; the buddy before becomes the first reader. */
export function swapBuddy(plan: BuddyPlan, id: string): BuddyPlan {
  const group = plan.groups.find(({ reader_ids }) => reader_ids.includes(id));
  if (!group) return plan;
  const otherReaders = group.reader_ids.filter(reader => reader !== id);
  return withGroup(plan, group, {
    ...group,
    buddy_id: id,
    reader_ids: [group.buddy_id, ...otherReaders],
  });
}

export function setGroupBook(
  plan: BuddyPlan,
  buddyId: string,
  book: BuddyGroup['book'],
): BuddyPlan {
  const group = plan.groups.find(({ buddy_id }) => buddy_id === buddyId);
  return group && group.book !== book ? withGroup(plan, group, { ...group, book }) : plan;
}

/** The plan as the session stores it. */
export function stampBuddyPlan(
  { groups, with_a3 }: BuddyPlan,
  edited: boolean,
  savedAt: string,
): BuddyPlan {
  return { groups, with_a3, edited, saved_at: savedAt };
}

export function buddyPlanWarnings(
  { groups }: BuddyPlan,
  week: number,
  history: PairHistory,
): BuddyPlanWarnings {
  return {
    repeats: groups.flatMap(pairsOf).filter(([a, b]) => isPairBlocked(history, week, a, b)),
    alone: groups
      .filter(({ reader_ids }) => reader_ids.length === 0)
      .map(({ buddy_id }) => buddy_id),
  };
}

/** The first of the members leads. */
function groupOf(members: readonly string[], tracks: Tracks): BuddyGroup {
  const [buddy_id, ...reader_ids] = members as [string, ...string[]];
  return { buddy_id, reader_ids, book: bookFor(members.map(id => tracks.get(id) ?? 'B1')) };
}

function withGroup(plan: BuddyPlan, old: BuddyGroup, changed: BuddyGroup): BuddyPlan {
  return { ...plan, groups: plan.groups.map(group => (group === old ? changed : group)) };
}
