import type { Stamps } from '../../../base/stamps.ts';
import type { LastEdits, Student } from '../../model/student.ts';
import { isCanonicallyEqual } from './canonical-json.ts';
import { compareStamps } from './pick-newer.ts';

/*
 * What adults change in a child, each part by its own last change: an age corrected on a phone must not take back
 * the class into which the laptop has moved the child meanwhile.
 */

export type ChildPart = Exclude<keyof LastEdits, 'earlier'>;

const ROLL = [
  'display_name',
  'active',
  'enrollment_status',
  'back_since',
  'current_group',
  'group_assigned_at',
  'team_id',
] as const;

const VALUES: Readonly<Record<Exclude<ChildPart, 'others'>, (child: Student) => unknown>> = {
  roll: child => ROLL.map(field => child[field]),
  // A new level by hand ends the wait, also one that began on another device.
  watch: child => [child.active_flags.includes('FLAG_PROMOTION_WATCH'), child.current_group],
  age_years: child => child.age_years,
  igbo_dialect_note: child => child.igbo_dialect_note,
  mentor_since: child => child.mentor_since,
  follow_up_contacted_on: child => child.follow_up_contacted_on,
};
export const CHILD_PARTS = [...Object.keys(VALUES), 'others'] as readonly ChildPart[];

/** Notes what an adult changed in a child that has its new stamps. */
export function noteEdits(before: Student, after: Student): Student {
  const changed = Object.entries(VALUES)
    .filter(([, read]) => !isCanonicallyEqual(read(before), read(after)))
    .map(([part]) => part);
  const edits = (changed.length > 0 ? changed : ['others']).map(part => [part, stampsOf(after)]);
  return { ...after, last_edits: { ...editsOf(before), ...Object.fromEntries(edits) } };
}

/** When this part of the child was last changed, and on which device. */
export function editOf(child: Student, part: ChildPart): Stamps {
  const edits = editsOf(child);
  return edits[part] ?? edits.earlier;
}

/** A change that none of the edits explains, as by an older version, counts for the whole child. */
export function editsOf(child: Student): LastEdits {
  const { last_edits: edits } = child;
  const isExplained = edits && Object.values(edits).some(edit => compareStamps(edit, child) === 0);
  return isExplained ? edits : { earlier: stampsOf(child) };
}

function stampsOf({ updated_at, updated_by_device }: Stamps): Stamps {
  return { updated_at, updated_by_device };
}
