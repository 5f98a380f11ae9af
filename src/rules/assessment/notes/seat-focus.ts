/*
 * Works out which children an adult looks after in a block and puts them at the top of the list.
 * `seatFocus` turns block type, seat and number of adults into a focus, which is plain data; the
 * same value then gives the caption in `seatFocusText` and the two lists in `splitBySeatFocus`.
 * Nothing is hidden from an adult: children outside the focus move to the second list.
 */
import { buddyTrackOf, isWithA3Age } from '../../course/buddies/buddy-pairing.ts';
import type { Seat, StaffMode } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { otherFundamental, TRACK_NAMES, type Track } from '../../model/tracks.ts';
import type { SessionBlock } from './session-blocks.ts';

/** The children whom one adult looks after in a block. */
export type SeatFocus =
  | { readonly kind: 'ALL' }
  | { readonly kind: 'TRACKS'; readonly tracks: readonly Track[] }
  /** The youngest, who stay with the third adult while the others read in pairs. */
  | { readonly kind: 'LITTLE' }
  /** One half of the quick-check list. */
  | { readonly kind: 'CHECK_IN'; readonly half: CheckInHalf };

/**
 * Also the keys of the `checkIns` record that `splitBySeatFocus` reads its lists from.
 */
export type CheckInHalf = 'A1' | 'A2';

const ALL: SeatFocus = { kind: 'ALL' };
const LITTLE: SeatFocus = { kind: 'LITTLE' };

export function seatFocus(
  block: Pick<SessionBlock, 'block_type' | 'left_group'> | null,
  seat: Seat | null,
  mode: StaffMode | null | undefined,
): SeatFocus {
  // Without a block or a known seat there is nothing to narrow by, so all children count as the
  // adult's own.
  if (!block || !seat) return ALL;
  const areTwo = mode === '2_ADULTS';
  switch (block.block_type) {
    case 'station_split': {
      // A split whose screen names no group is taken as B1, so T1 gets B1 and T2 the other
      // fundamental track.
      const left = block.left_group ?? 'B1';
      if (seat === 'T1') return { kind: 'TRACKS', tracks: [left] };
      if (seat === 'T3') return { kind: 'TRACKS', tracks: ['INT', 'ADV'] };
      const other = otherFundamental(left);
      return { kind: 'TRACKS', tracks: areTwo ? [other, 'INT', 'ADV'] : [other] };
    }
    case 'buddy_reading':
      if (areTwo) return seat === 'T2' ? LITTLE : ALL;
      // This line is reached when the mode is not '2_ADULTS', so a missing mode counts as three
      // adults: T1 takes list A1, T2 list A2.
      return seat === 'T3' ? LITTLE : { kind: 'CHECK_IN', half: seat === 'T1' ? 'A1' : 'A2' };
    case 'storytelling':
    case 'tiered_qa':
    case 'break':
      return seat === 'T2' ? LITTLE : ALL;
    default:
      return ALL;
  }
}

export function seatFocusText(focus: SeatFocus): string {
  switch (focus.kind) {
    case 'TRACKS':
      return `Your group: ${focus.tracks.map(track => TRACK_NAMES[track]).join(', ')}`;
    case 'LITTLE':
      return 'Your group: the youngest children';
    case 'CHECK_IN':
      return 'Your check-in list';
    case 'ALL':
      return 'Everyone here';
  }
}

type FocusFields = Pick<Student, 'student_id' | 'age_years' | 'current_group'>;

/** The adult's own children on top, everybody else below. */
export function splitBySeatFocus<Child extends FocusFields>(
  children: readonly Child[],
  focus: SeatFocus,
  checkIns: Readonly<Record<CheckInHalf, readonly string[]>>,
): { pinned: Child[]; others: Child[] } {
  if (focus.kind === 'CHECK_IN') {
    const byId = new Map(children.map(child => [child.student_id, child]));
    // Going through the ids keeps the list's own order, and an id with no child here adds nothing.
    const pinned = checkIns[focus.half].flatMap(id => byId.get(id) ?? []);
    return { pinned, others: children.filter(child => !pinned.includes(child)) };
  }
  return {
    pinned: children.filter(child => isInFocus(child, focus)),
    others: children.filter(child => !isInFocus(child, focus)),
  };
}

/**
 * The type leaves out CHECK_IN, which depends on lists and not on the child's own fields, so the
 * caller has to deal with it first.
 */
function isInFocus(child: FocusFields, focus: Exclude<SeatFocus, { kind: 'CHECK_IN' }>): boolean {
  switch (focus.kind) {
    case 'ALL':
      return true;
    case 'LITTLE':
      return isWithA3Age(child);
    case 'TRACKS':
      return focus.tracks.includes(buddyTrackOf(child.current_group));
  }
}
