import type { BuddyGroup, ClassSession } from '../../model/class-session.ts';

/** By club week, the pairs of children who shared a group: two ids in order, `ada|obi`. */
export type PairHistory = ReadonlyMap<number, ReadonlySet<string>>;

type PlannedSession = Pick<ClassSession, 'week_number' | 'buddy_plan'>;

/** The weeks before the given one. */
export function buddyPairHistory(sessions: readonly PlannedSession[], week: number): PairHistory {
  const history = new Map<number, Set<string>>();
  for (const { week_number, buddy_plan } of sessions) {
    if (!buddy_plan || week_number >= week) continue;
    const pairs = history.get(week_number) ?? new Set();
    history.set(week_number, pairs);
    for (const group of buddy_plan.groups) {
      for (const [a, b] of pairsOf(group)) pairs.add(pairKey(a, b));
    }
  }
  return history;
}

/** Two children who shared a group in both weeks just before; a third time would be too much. */
export function isPairBlocked(history: PairHistory, week: number, a: string, b: string): boolean {
  const key = pairKey(a, b);
  return [week - 1, week - 2].every(earlier => history.get(earlier)?.has(key));
}

/** How many of the members shared a group with the child last week. */
export function lastWeekCount(
  history: PairHistory,
  week: number,
  memberIds: readonly string[],
  childId: string,
): number {
  const lastWeek = history.get(week - 1);
  return memberIds.filter(member => lastWeek?.has(pairKey(member, childId))).length;
}

/** The buddy first, then the readers. */
export function membersOf({ buddy_id, reader_ids }: BuddyGroup): string[] {
  return [buddy_id, ...reader_ids];
}

/** Every two members of a group, in member order. */
export function pairsOf(group: BuddyGroup): [string, string][] {
  const members = membersOf(group);
  return members.flatMap((a, i) => members.slice(i + 1).map((b): [string, string] => [a, b]));
}

function pairKey(a: string, b: string): string {
  return a < b ? `${a}|${b}` : `${b}|${a}`;
}
