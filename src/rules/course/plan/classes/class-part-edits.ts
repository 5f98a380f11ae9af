import { clamp } from '../../../../base/clamp.ts';
import { withChanges, withField } from '../../../../base/fields.ts';
import { trimmedTo } from '../../../../base/typed-text.ts';
import type { ClubTier } from '../../../model/tiers.ts';
import { type LessonPlan, type PlanBlock, withPlanVersion } from '../lesson-plan.ts';
import {
  CLASS_BLOCK_DEFAULTS,
  CLASS_BLOCK_MINUTES,
  CLASS_BLOCK_TEXT_MAX,
  type ClassBlock,
  type ClassBlockKind,
  MAX_CLASS_BLOCKS,
  type PartDefaults,
} from './class-only-parts.ts';
import { allRowKeysOfBlock, type ClassRow, classRows, levelOfClassTrack } from './plan-classes.ts';

export function newClassBlockId(
  blocks: readonly Pick<PlanBlock, 'instance_id'>[],
  parts: readonly ClassBlock[] = [],
): string {
  const used = new Set([...blocks.map(block => block.instance_id), ...parts.map(part => part.id)]);
  let n = 1;
  while (used.has(`class-${n}`)) n += 1;
  return `class-${n}`;
}

/** Adds a part after a row of the class; after nothing, it comes first. */
export function addClassBlock(
  plan: LessonPlan,
  classKey: string,
  after: string,
  kind: ClassBlockKind,
  level?: ClubTier,
): LessonPlan {
  const parts = plan.class_blocks ?? [];
  if (parts.length >= MAX_CLASS_BLOCKS) return plan;
  const rows = classRows(plan.blocks, parts, classKey, level);
  if (after && !rows.some(({ key }) => key === after)) return plan;
  const id = newClassBlockId(plan.blocks, parts);
  const part = { id, track: classKey, after, kind, ...CLASS_BLOCK_DEFAULTS[kind] };
  return withParts(plan, [part, ...parts]);
}

export function updateClassBlock(
  plan: LessonPlan,
  id: string,
  { title, where, minutes, who }: Partial<PartDefaults>,
): LessonPlan {
  const part = plan.class_blocks?.find(candidate => candidate.id === id);
  if (!part) return plan;
  const cleanTitle = title && trimmedTo(title, CLASS_BLOCK_TEXT_MAX);
  const changed = withChanges(part, {
    ...(cleanTitle && { title: cleanTitle }),
    ...(where !== undefined && { where: trimmedTo(where, CLASS_BLOCK_TEXT_MAX) }),
    ...(Number.isFinite(minutes) && { minutes: allowedMinutes(minutes!) }),
    ...(who && { who }),
  });
  if (changed === part) return plan;
  return withParts(
    plan,
    plan.class_blocks!.map(other => (other === part ? changed : other)),
  );
}

export function removeClassBlock(plan: LessonPlan, id: string): LessonPlan {
  const parts = plan.class_blocks ?? [];
  const left = withoutClassBlock(parts, id);
  return left === parts ? plan : withParts(plan, left);
}

/**
 * Moves a part up or down among the rows of its class. Say the class's level where it is known:
 * the older classes have two rows for a group split.
 */
export function moveClassBlock(
  plan: LessonPlan,
  id: string,
  step: number,
  level?: ClubTier,
): LessonPlan {
  const parts = plan.class_blocks ?? [];
  const part = parts.find(candidate => candidate.id === id);
  if (!part) return plan;
  // The part itself may be all that betrays the level: it must count while the part is taken out.
  const seenAs = level ?? levelOfClassTrack(part.track, plan.blocks, parts);
  const at = classRows(plan.blocks, parts, part.track, seenAs).findIndex(({ key }) => key === id);
  const others = withoutClassBlock(parts, id);
  const rows = classRows(plan.blocks, others, part.track, seenAs);
  const target = at + step;
  if (step === 0 || target < 0 || target > rows.length) return plan;
  const after = rows[target - 1]?.key ?? '';
  return withParts(plan, [{ ...part, after }, ...others]);
}

/** The parts that came after the removed one close up into its place. */
export function withoutClassBlock(parts: readonly ClassBlock[], id: string): readonly ClassBlock[] {
  const gone = parts.find(part => part.id === id);
  if (!gone) return parts;
  const followers = parts.filter(
    part => part !== gone && part.track === gone.track && part.after === id,
  );
  return parts.flatMap(part => {
    if (part === gone) return followers.map(follower => ({ ...follower, after: gone.after }));
    return followers.includes(part) ? [] : [part];
  });
}

/** What the plan keeps of its parts and leads once a block is gone. */
export function cleanupForRemovedBlock(
  { blocks, class_blocks: parts = [], who = {} }: LessonPlan,
  index: number,
): Pick<LessonPlan, 'class_blocks' | 'who'> {
  const goneKeys = allRowKeysOfBlock(blocks[index]!);
  const placeOf = ({ after }: ClassBlock) => goneKeys.indexOf(after);
  const newAnchors = new Map(
    parts.map(({ track }) => {
      const rows = classRows(blocks, parts, track);
      const first = rows.findIndex(row => row.block_index === index);
      // Without the class's level, its rows may hold parts of another one.
      const isOwn = ({ class_block }: ClassRow) => !class_block || class_block.track === track;
      return [track, rows.slice(0, Math.max(0, first)).findLast(isOwn)?.key ?? ''];
    }),
  );
  // Those from between the two halves of a group split come before those after it.
  const inOrder = [...parts].sort((a, b) => placeOf(a) - placeOf(b));
  const kept = inOrder.map(part =>
    placeOf(part) === -1 ? part : { ...part, after: newAnchors.get(part.track)! },
  );
  const leads = Object.entries(who).filter(
    ([key]) => !goneKeys.includes(key.slice(key.indexOf(':') + 1)),
  );
  return {
    ...(kept.length > 0 && { class_blocks: kept }),
    ...(leads.length > 0 && { who: Object.fromEntries(leads) }),
  };
}

function withParts(plan: LessonPlan, parts: readonly ClassBlock[]): LessonPlan {
  return withPlanVersion(withField(plan, 'class_blocks', parts.length > 0 ? parts : undefined));
}

function allowedMinutes(minutes: number): number {
  const { min, max } = CLASS_BLOCK_MINUTES;
  return clamp(Math.round(minutes), min, max);
}
