import type { BuddyPlan } from '../../model/class-session.ts';
import type { Track } from '../../model/tracks.ts';

/*
 * The big screen shows the groups as shapes and seat labels, never as names: nobody can read there
 * who reads with whom.
 */

/** `CIRCLE` is the Book Circle mark of the mentors, not the circle of a class. */
export type BuddyMark = Track | 'CIRCLE';

export interface BuddySeats {
  readonly buddy: BuddyMark;
  readonly readers: readonly BuddyMark[];
}

/** Three or more children sit at a table, two make a pair. */
export type BuddySeatKind = 'T' | 'P';

/** Shown before any plan exists. */
export const SAMPLE_BUDDY_SEATS: readonly BuddySeats[] = [
  { buddy: 'ADV', readers: ['B1', 'B1'] },
  { buddy: 'INT', readers: ['B2'] },
];

const ROWS = 5;
const GROUPS_AT_FULL_SIZE = 15;
const MOST_COLUMNS = 4;

export function buddyShapeOf(
  id: string,
  tracks: ReadonlyMap<string, Track>,
  mentors: ReadonlySet<string>,
): BuddyMark {
  return mentors.has(id) ? 'CIRCLE' : (tracks.get(id) ?? 'B1');
}

export function buddyGroupShapes(
  plan: BuddyPlan,
  tracks: ReadonlyMap<string, Track>,
  mentors: ReadonlySet<string> = new Set(),
): BuddySeats[] {
  const shapeOf = (id: string) => buddyShapeOf(id, tracks, mentors);
  return plan.groups.map(({ buddy_id, reader_ids }) => ({
    buddy: shapeOf(buddy_id),
    readers: reader_ids.map(shapeOf),
  }));
}

/** `T1`, `T2`, … for tables and `P1`, `P2`, … for pairs, by the number of children. */
export function groupLabels(sizes: readonly number[]): string[] {
  const counts = { T: 0, P: 0 };
  return sizes.map(size => {
    const kind = kindOf(size);
    counts[kind] += 1;
    return `${kind}${counts[kind]}`;
  });
}

/** Tables first, then pairs. */
export function labelBuddyGroups<Seats extends { readonly readers: readonly unknown[] }>(
  groups: readonly Seats[],
): (Seats & { readonly label: string; readonly kind: BuddySeatKind })[] {
  const sizes = groups.map(({ readers }) => 1 + readers.length);
  const labels = groupLabels(sizes);
  const labelled = groups.map((group, i) => ({
    ...group,
    label: labels[i]!,
    kind: kindOf(sizes[i]!),
  }));
  return [
    ...labelled.filter(({ kind }) => kind === 'T'),
    ...labelled.filter(({ kind }) => kind === 'P'),
  ];
}

/** Many groups are drawn smaller, so that they all fit on the screen. */
export function buddyGridLayout(groups: number) {
  const count = Math.max(1, groups);
  const fits = count <= GROUPS_AT_FULL_SIZE;
  const cols = fits ? Math.ceil(count / ROWS) : MOST_COLUMNS;
  const rows = Math.ceil(count / cols);
  return { cols, rows, scale: fits ? 1 : Math.min(0.9, ROWS / rows) };
}

/** The space key shows that buddies and readers take turns. */
export function buddyKeyAction(key: string): 'SWAP' | null {
  return key === ' ' ? 'SWAP' : null;
}

function kindOf(size: number): BuddySeatKind {
  return size >= 3 ? 'T' : 'P';
}
