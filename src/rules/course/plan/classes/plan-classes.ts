import { isOneOf, withField } from '../../../../base/fields.ts';
import { SEATS, type Seat } from '../../../model/club-constants.ts';
import { seatLabel } from '../../../model/seats.ts';
import { CLUB_TIERS, type ClubTier } from '../../../model/tiers.ts';
import { TRACK_NAMES } from '../../../model/tracks.ts';
import {
  type LessonPlan,
  type PlanAdults,
  type PlanBlock,
  withPlanVersion,
} from '../lesson-plan.ts';
import type { ClassBlock } from './class-only-parts.ts';

/*
 * One plan serves the whole club, which sits in several classes. This is the plan as one class sees
 * it: its rows, who leads each, and which teacher sits in which seat.
 */

export interface PlanClass {
  /** A class record's id, or a level that has no class of its own. */
  readonly key: string;
  readonly level: ClubTier;
  readonly name?: string;
  /** Nobody is in it: it speaks neither for its level nor for the club. */
  readonly is_empty?: boolean;
}

export const PLAN_CLASS_KEYS = CLUB_TIERS;
export const PLAN_CLASSES: readonly PlanClass[] = CLUB_TIERS.map(level => ({ key: level, level }));

export const PLAN_CLASS_NAMES: Readonly<Record<ClubTier, string>> = {
  ...TRACK_NAMES,
  MENTOR: 'Mentors (Book Circle)',
};

/** An adult seat, a mentor, or the children on their own. */
export const WHO_OPTIONS = [...SEATS, 'MENTOR', 'SELF'] as const;
export type WhoLeads = (typeof WHO_OPTIONS)[number];

/** One row of a class's session: a plan block, half of a group split, or a part of its own. */
export interface ClassRow {
  readonly key: string;
  readonly block_index: number | null;
  readonly half: 1 | 2 | null;
  readonly class_block: ClassBlock | null;
}

interface PlanTeacher {
  readonly teacher_id: string;
  readonly seat: Seat | null;
}

type RowBlock = Pick<PlanBlock, 'instance_id' | 'block_type' | 'only'>;

export function isPlanLevel(value: unknown): value is ClubTier {
  return isOneOf(CLUB_TIERS, value);
}

export function isWhoLeads(value: unknown): value is WhoLeads {
  return isOneOf(WHO_OPTIONS, value);
}

export function whoLabel(who: WhoLeads): string {
  if (who === 'MENTOR') return 'Mentor';
  return who === 'SELF' ? 'On their own' : seatLabel(who);
}

/** What may name a class in a plan; `:` and `@` join it with other keys. */
export function isClassName(value: unknown): value is string {
  return typeof value === 'string' && /^[^:@]{1,60}$/s.test(value);
}

export function planClassName({ name, level }: Pick<PlanClass, 'name' | 'level'>): string {
  return name ?? PLAN_CLASS_NAMES[level];
}

/** The level of a class that is known by its key alone, as far as its own parts betray it. */
export function levelOfClassTrack(
  classKey: string,
  blocks: readonly RowBlock[],
  parts: readonly ClassBlock[] = [],
): ClubTier {
  if (isPlanLevel(classKey)) return classKey;
  const halves = new Set(blocks.filter(isSplit).flatMap(halfKeys));
  const standsInHalves = parts.some(part => part.track === classKey && halves.has(part.after));
  return standsInHalves ? 'INT' : 'B1';
}

/** The older classes change tables halfway through a group split. */
export function rowKeysOfBlock(block: RowBlock, level: ClubTier): string[] {
  const isHalved = isSplit(block) && !block.only && (level === 'INT' || level === 'ADV');
  return isHalved ? halfKeys(block) : [block.instance_id];
}

/** Every key that rows of the block have in any class. */
export function allRowKeysOfBlock(block: RowBlock): string[] {
  return isSplit(block) ? [block.instance_id, ...halfKeys(block)] : [block.instance_id];
}

export function classRows(
  blocks: readonly RowBlock[],
  parts: readonly ClassBlock[] = [],
  classKey: string,
  level: ClubTier = levelOfClassTrack(classKey, blocks, parts),
): ClassRow[] {
  const isOfClass = (name: string) => name === classKey || name === level;
  const own = parts.filter(part => isOfClass(part.track));
  const waiting = new Set(own);
  const rows: ClassRow[] = [];

  const place = (part: ClassBlock) => {
    if (!waiting.delete(part)) return;
    rows.push({ key: part.id, block_index: null, half: null, class_block: part });
    placeAfter(part.id);
  };
  const placeAfter = (key: string) => own.filter(part => part.after === key).forEach(place);

  placeAfter('');
  blocks.forEach((block, block_index) => {
    if (block.only && !isOfClass(block.only)) return;
    const keys = rowKeysOfBlock(block, level);
    keys.forEach((key, i) => {
      const half = keys.length === 1 ? null : i === 0 ? 1 : 2;
      rows.push({ key, block_index, half, class_block: null });
      placeAfter(key);
    });
    // A part may stand after the whole split though its class sees two halves, or the reverse.
    allRowKeysOfBlock(block).forEach(placeAfter);
  });
  // What a part came after may be gone, or two parts may name each other: no part is lost.
  own.forEach(place);
  return rows;
}

export function whoKey(classKey: string, rowKey: string): string {
  return `${classKey}:${rowKey}`;
}

/** Who the plan says leads a row: for the class itself, else for its level. */
export function whoFor(
  who: LessonPlan['who'],
  rowKey: string,
  classKey: string,
  level: ClubTier,
): WhoLeads | undefined {
  return who?.[whoKey(classKey, rowKey)] ?? who?.[whoKey(level, rowKey)];
}

/** Null gives a block's row back to its usual lead; a class-only part always has one. */
export function setWhoLeads(
  plan: LessonPlan,
  classKey: string,
  rowKey: string,
  who: WhoLeads | null,
  level?: ClubTier,
): LessonPlan {
  const parts = plan.class_blocks;
  const row = classRows(plan.blocks, parts, classKey, level).find(({ key }) => key === rowKey);
  if (!row) return plan;
  if (row.class_block) {
    if (!who || who === row.class_block.who) return plan;
    const changed = { ...row.class_block, who };
    const class_blocks = parts?.map(part => (part === row.class_block ? changed : part));
    return withPlanVersion({ ...plan, class_blocks });
  }
  const key = whoKey(classKey, rowKey);
  if ((plan.who?.[key] ?? null) === who) return plan;
  const entries = withField({ ...plan.who }, key, who ?? undefined);
  const isEmpty = Object.keys(entries).length === 0;
  return withPlanVersion(withField(plan, 'who', isEmpty ? undefined : entries));
}

/** Who sits in each seat: the plan's choice, else the teacher whose usual seat it is. */
export function resolveAdults(
  { adults = {} }: Pick<LessonPlan, 'adults'>,
  teachers: readonly PlanTeacher[],
): Record<Seat, string | null> {
  const taken = new Set(Object.values(adults));
  const adultOf = (seat: Seat) => {
    const chosen = adults[seat];
    if (chosen !== undefined) return chosen;
    const usual = teachers.find(teacher => teacher.seat === seat && !taken.has(teacher.teacher_id));
    return usual?.teacher_id ?? null;
  };
  return { T1: adultOf('T1'), T2: adultOf('T2'), T3: adultOf('T3') };
}

/** The day runs with three adults only when every seat has one. */
export function setAdults(
  plan: LessonPlan,
  adults: PlanAdults,
  teachers: readonly PlanTeacher[],
): LessonPlan {
  const chosen: PlanAdults = Object.fromEntries(
    SEATS.filter(seat => adults[seat] !== undefined).map(seat => [seat, adults[seat]]),
  );
  const isEmpty = Object.keys(chosen).length === 0;
  const everySeat = Object.values(resolveAdults({ adults: chosen }, teachers));
  return withPlanVersion({
    ...withField(plan, 'adults', isEmpty ? undefined : chosen),
    staff_mode: everySeat.includes(null) ? '2_ADULTS' : '3_ADULTS',
  });
}

function isSplit(block: RowBlock): boolean {
  return block.block_type === 'station_split';
}

function halfKeys({ instance_id }: RowBlock): string[] {
  return [`${instance_id}-1`, `${instance_id}-2`];
}
