import { compareCodeUnits } from '../../../base/compare.ts';
import type { BuddyPlan } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { isMentor } from '../../model/tiers.ts';
import { type Track, trackOfGroupCode } from '../../model/tracks.ts';
import { isPairBlocked, lastWeekCount, type PairHistory } from './pair-history.ts';

/*
 * Older readers lead small groups of younger ones through the week's little book, while the
 * youngest stay with adult A3. The groups change from week to week with the same children.
 */

export type BuddyChild = Pick<
  Student,
  | 'student_id'
  | 'learner_code'
  | 'age_years'
  | 'current_group'
  | 'mentor_since'
  | 'is_table_captain'
>;

type CodedChild = Pick<BuddyChild, 'student_id' | 'learner_code'>;

export interface PairingInput {
  /** The active children who are here. */
  readonly children: readonly BuddyChild[];
  readonly week: number;
  readonly history: PairHistory;
}

/** A group while it is being made up. */
export interface FormingGroup {
  readonly buddy: BuddyChild;
  readonly readers: BuddyChild[];
}

export interface FormedGroups {
  readonly groups: readonly FormingGroup[];
  readonly withA3: readonly BuddyChild[];
}

export const TRACK_RANK: Readonly<Record<Track, number>> = { B1: 0, B2: 1, INT: 2, ADV: 3 };

const MOST_READERS = 3;

/** A child without a known group reads with the beginners. */
export function buddyTrackOf(group: string | null | undefined): Track {
  return group === 'MIXED_BC' ? 'INT' : (trackOfGroupCode(group) ?? 'B1');
}

export function buddyTracks(
  children: readonly Pick<BuddyChild, 'student_id' | 'current_group'>[],
): Map<string, Track> {
  return new Map(children.map(child => [child.student_id, buddyTrackOf(child.current_group)]));
}

export function mentorIds(
  children: readonly Pick<BuddyChild, 'student_id' | 'mentor_since'>[],
): Set<string> {
  return new Set(children.filter(isMentor).map(child => child.student_id));
}

/** The children who are first in line to be a buddy. */
export function tableCaptains<
  Child extends Pick<BuddyChild, 'student_id' | 'learner_code' | 'is_table_captain'>,
>(children: readonly Child[]): Child[] {
  return children.filter(child => child.is_table_captain).sort(byLearnerCode);
}

export function isWithA3Age({ age_years }: Pick<BuddyChild, 'age_years'>): boolean {
  return age_years <= 6;
}

export function suggestBuddyPlan(input: PairingInput): BuddyPlan {
  return finishBuddyPlan(formGroups(input));
}

export function formGroups(input: PairingInput): FormedGroups {
  const { children, week } = input;
  const pairing = children.filter(child => !isWithA3Age(child));
  const readersOf = (track: Track) =>
    rotateByWeek(
      pairing.filter(child => !isMentor(child) && trackOf(child) === track),
      week,
    );
  const buddies = rotateByWeek(pairing.filter(isLeader), week).sort(
    (a, b) =>
      Number(isMentor(b)) - Number(isMentor(a)) ||
      Number(b.is_table_captain) - Number(a.is_table_captain),
  );
  const groups = buddies.map((buddy): FormingGroup => ({ buddy, readers: [] }));
  const mentorGroups = groups.filter(({ buddy }) => isMentor(buddy));

  const waiting = joinCheapest(readersOf('B1'), mentorGroups, input);
  const leftOver = joinCheapest([...readersOf('B2'), ...waiting], groups, input);
  const idle = groups.filter(({ readers }) => readers.length === 0).map(({ buddy }) => buddy);

  const readerPairs = pairAmong(leftOver, input);
  const buddyPairs = pairAmong(idle, input);
  const formed = [
    ...groups.filter(({ readers }) => readers.length > 0),
    ...readerPairs.groups,
    ...buddyPairs.groups,
  ];
  const stillAlone = joinSmallest(readerPairs.alone, formed, input);
  return {
    groups: formed,
    withA3: [...children.filter(isWithA3Age), ...stillAlone, ...buddyPairs.alone],
  };
}

/** The plan in display order: mentors lead first, then the better readers. */
export function finishBuddyPlan({ groups, withA3 }: FormedGroups): BuddyPlan {
  const rankOf = ({ buddy }: FormingGroup) =>
    isMentor(buddy) ? TRACK_RANK.ADV + 1 : TRACK_RANK[trackOf(buddy)];
  return {
    groups: [...groups]
      .sort((a, b) => rankOf(b) - rankOf(a) || byLearnerCode(a.buddy, b.buddy))
      .map(({ buddy, readers }) => ({
        buddy_id: buddy.student_id,
        reader_ids: [...readers].sort(byLearnerCode).map(idOf),
        book: bookFor([buddy, ...readers].map(trackOf)),
      })),
    with_a3: [...withA3].sort(byLearnerCode).map(idOf),
  };
}

/** The little book that everybody in a group can follow. */
export function bookFor(tracks: readonly Track[]): 'B1' | 'B2' {
  return tracks.includes('B1') ? 'B1' : 'B2';
}

/** Each child joins the group with the fewest readers that may take it; returns those left over. */
export function joinSmallest(
  children: readonly BuddyChild[],
  groups: readonly FormingGroup[],
  input: PairingInput,
): BuddyChild[] {
  return joinEach(children, groups, (group, child) =>
    group.readers.length >= MOST_READERS || hasBlockedPair(group, child, input)
      ? Infinity
      : group.readers.length,
  );
}

function joinCheapest(
  readers: readonly BuddyChild[],
  groups: readonly FormingGroup[],
  input: PairingInput,
): BuddyChild[] {
  return joinEach(readers, groups, (group, reader) => joinCost(group, reader, input));
}

/** What speaks against a reader in a group; advanced buddies take two readers easily. */
function joinCost(group: FormingGroup, reader: BuddyChild, input: PairingInput): number {
  const { buddy, readers } = group;
  if (readers.length >= 2 || hasBlockedPair(group, reader, input)) return Infinity;
  const isAdvanced = isMentor(buddy) || trackOf(buddy) === 'ADV';
  const track = trackOf(reader);
  let cost = track === (isAdvanced ? 'B1' : 'B2') ? 0 : 5;
  if (readers.length === 1) cost += isAdvanced ? 3 : 20;
  if (readers.some(other => trackOf(other) !== track)) cost += 4;
  return cost + 2 * togetherLastWeek([buddy, ...readers], reader, input);
}

/** Pairs the children off in their order; the first of each pair leads. */
function pairAmong(children: readonly BuddyChild[], input: PairingInput) {
  const groups: FormingGroup[] = [];
  const alone: BuddyChild[] = [];
  let waiting = children;
  while (waiting[0]) {
    const [buddy, ...others] = waiting as [BuddyChild, ...BuddyChild[]];
    const partner = cheapest(others, other =>
      hasBlockedPair({ buddy, readers: [] }, other, input)
        ? Infinity
        : Number(trackOf(other) === trackOf(buddy)) + 2 * togetherLastWeek([buddy], other, input),
    );
    if (partner) groups.push({ buddy, readers: [partner] });
    else alone.push(buddy);
    waiting = others.filter(other => other !== partner);
  }
  return { groups, alone };
}

/** Puts each child into its cheapest group; returns those whom no group takes. */
function joinEach(
  children: readonly BuddyChild[],
  groups: readonly FormingGroup[],
  costOf: (group: FormingGroup, child: BuddyChild) => number,
): BuddyChild[] {
  const leftOver: BuddyChild[] = [];
  for (const child of children) {
    const group = cheapest(groups, candidate => costOf(candidate, child));
    if (group) group.readers.push(child);
    else leftOver.push(child);
  }
  return leftOver;
}

/** The first item of the lowest cost; an infinite cost rules an item out. */
function cheapest<Item>(items: readonly Item[], costOf: (item: Item) => number): Item | null {
  let best: Item | null = null;
  let lowest = Infinity;
  for (const item of items) {
    const cost = costOf(item);
    if (cost < lowest) [best, lowest] = [item, cost];
  }
  return best;
}

function hasBlockedPair(group: FormingGroup, child: BuddyChild, input: PairingInput): boolean {
  return [group.buddy, ...group.readers].some(member =>
    isPairBlocked(input.history, input.week, member.student_id, child.student_id),
  );
}

function togetherLastWeek(
  members: readonly BuddyChild[],
  child: BuddyChild,
  { history, week }: PairingInput,
): number {
  return lastWeekCount(history, week, members.map(idOf), child.student_id);
}

/** Another child comes first every week. */
function rotateByWeek(children: readonly BuddyChild[], week: number): BuddyChild[] {
  const sorted = [...children].sort(byLearnerCode);
  const first = week % sorted.length || 0;
  return [...sorted.slice(first), ...sorted.slice(0, first)];
}

function isLeader(child: BuddyChild): boolean {
  return isMentor(child) || TRACK_RANK[trackOf(child)] >= TRACK_RANK.INT;
}

function trackOf(child: BuddyChild): Track {
  return buddyTrackOf(child.current_group);
}

/** Two phones can give out one code before they sync; the id then decides. */
export function byLearnerCode(a: CodedChild, b: CodedChild): number {
  return (
    compareCodeUnits(a.learner_code, b.learner_code) || compareCodeUnits(a.student_id, b.student_id)
  );
}

function idOf(child: BuddyChild): string {
  return child.student_id;
}
