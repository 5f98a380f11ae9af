import type { Stamps } from '../../../base/stamps.ts';
import type { LastEdits, Student } from '../../model/student.ts';
import { isCanonicallyEqual } from './canonical-json.ts';
import { compareStamps } from './pick-newer.ts';

/*
 * What adults change in a child, each part by its own last change: an age corrected on a phone must not take back
 * the class into which the laptop has moved the child meanwhile.
 */

export type ChildPart = Exclude<keyof LastEdits, 'earlier' | 'roll'>;

/** What an adult is asked about where two devices changed it. */
export const ROLL_PARTS = ['display_name', 'active', 'current_group'] as const;
export type RollPart = (typeof ROLL_PARTS)[number];

/** The fields that change together. */
export const FIELDS_OF_PART = {
  display_name: ['display_name'],
  active: ['active', 'enrollment_status'],
  current_group: ['current_group', 'group_assigned_at', 'team_id'],
  age_years: ['age_years'],
  igbo_dialect_note: ['igbo_dialect_note'],
  mentor_since: ['mentor_since'],
  follow_up_contacted_on: ['follow_up_contacted_on'],
} as const satisfies Partial<Record<ChildPart, readonly (keyof Student)[]>>;
export type FieldPart = keyof typeof FIELDS_OF_PART;

const VALUES = {
  ...Object.fromEntries(
    Object.entries(FIELDS_OF_PART).map(([part, fields]) => [
      part,
      (child: Student) => fields.map(field => child[field]),
    ]),
  ),
  // A new level by hand ends the wait, also one that began on another device.
  watch: child => [child.active_flags.includes('FLAG_PROMOTION_WATCH'), child.current_group],
} as Readonly<Record<Exclude<ChildPart, 'others'>, (child: Student) => unknown>>;
export const CHILD_PARTS = [...Object.keys(VALUES), 'others'] as readonly ChildPart[];

/** Notes what an adult changed in a child that has its new stamps, or `decided` to leave as it was. */
export function noteEdits(before: Student, after: Student, decided?: ChildPart): Student {
  const changed = Object.entries(VALUES)
    .filter(([part, read]) => part === decided || !isCanonicallyEqual(read(before), read(after)))
    .map(([part]) => part);
  const edits = (changed.length > 0 ? changed : ['others']).map(part => [part, stampsOf(after)]);
  const last_edits = withRoll({ ...editsOf(before), ...Object.fromEntries(edits) });
  return { ...after, last_edits };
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
  return isExplained ? withRollParts(edits) : { earlier: stampsOf(child) };
}

export function withRoll(edits: LastEdits): LastEdits {
  const [roll] = ROLL_PARTS.flatMap(part => edits[part] ?? []).sort((a, b) => compareStamps(b, a));
  return roll ? { ...edits, roll } : edits;
}

/** A `roll` that none of its parts explains is an earlier version's change, and counts for all of them. */
function withRollParts({ roll, ...edits }: LastEdits): LastEdits {
  const isExplained = ROLL_PARTS.some(
    part => roll && edits[part] && compareStamps(edits[part], roll) === 0,
  );
  if (!roll || isExplained) return edits;
  return { ...edits, display_name: roll, active: roll, current_group: roll };
}

function stampsOf({ updated_at, updated_by_device }: Stamps): Stamps {
  return { updated_at, updated_by_device };
}
