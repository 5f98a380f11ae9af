import { isOneOf, withField } from '../../../base/fields.ts';
import { CARD_TRACKS, type CardTrack } from '../../course/cards/mission-cards.ts';
import { isEveryClassSplit } from '../../course/plan/block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from '../../course/plan/block-types/block-types.ts';
import { leftGroupOf, type PlanBlock } from '../../course/plan/lesson-plan.ts';
import {
  type RunnablePlan,
  seatClassesOfBlock,
} from '../../course/plan/lessons/block-lesson-scripts.ts';
import { everySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import {
  FIRST_LESSON,
  HELP_ANOTHER_GROUP,
  HELP_WITH_FIRST_LESSON,
} from '../../course/plan/staff-note-texts.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import { shortLevelName } from '../../model/levels.ts';
import type { ClubTier } from '../../model/tiers.ts';
import type { Track } from '../../model/tracks.ts';
import { planClasses } from './band-rows.ts';
import {
  type ClubChildren,
  levelsWithoutChildren,
  mayBeInAnyLevel,
  taughtLevels,
} from './taught-levels.ts';

/**
 * In a group round one class works at the big screen. While it has no children, its lesson would only
 * puzzle the others.
 */
export function isNobodyAtScreen(
  config: TypesConfig,
  block: PlanBlock | null,
  children: ClubChildren,
): boolean {
  // A round for one class was added by hand.
  if (block?.block_type !== 'station_split' || block.only) return false;
  if (isEveryClassSplit(blockTypeOf(config, block), block)) return false;
  return !mayBeInAnyLevel(children) && !taughtLevels(children).has(leftGroupOf(block));
}

/**
 * What the adults read in place of the built-in task when no class that they would lead in the block has
 * children: lessons and notes are written for a club with every level. A note of the plan's own stays.
 */
export function nobodyYetNotes(
  plan: RunnablePlan,
  block: NotedBlock,
  children: ClubChildren,
): Partial<Record<Seat, string>> {
  const notes = ledLevels(plan, block, children).flatMap(({ seat, taught, empty }) =>
    empty.length > 0 && taught.length === 0
      ? [[seat, `${namesOf(empty)}: ${whyIdle(empty, children)}, ${HELP_ANOTHER_GROUP}`]]
      : [],
  );
  return Object.fromEntries(notes);
}

/**
 * The same for an adult who would change between two tables of which one has no children, and for one who has
 * the older classes in place of A3.
 */
export function oneTableNotes(
  plan: RunnablePlan,
  block: NotedBlock,
  children: ClubChildren,
): Partial<Record<Seat, string>> {
  const notes = ledLevels(plan, block, children).flatMap(({ seat, taught, empty, isForA3 }) => {
    const areTables = [...taught, ...empty].every(level => isOneOf(CARD_TRACKS, level));
    if (empty.length === 0 || taught.length === 0 || !(areTables || isForA3)) return [];
    const task = isForA3 ? `teach ${namesOf(taught)}` : `stay with ${namesOf(taught)}`;
    return [[seat, `${namesOf(empty)}: ${whyIdle(empty, children)}, so ${task}.`]];
  });
  return Object.fromEntries(notes);
}

/** What the adults read in place of a part's label. */
export function taskNotes(
  plan: RunnablePlan,
  block: NotedBlock,
  children: ClubChildren,
): Partial<Record<Seat, string>> {
  return {
    ...oneTableNotes(plan, block, children),
    ...nobodyYetNotes(plan, block, children),
  };
}

/** For the adult of an older class that nobody is in: one Fundamental class is at the big screen, then the other. */
const OFF_SCREEN = 'bottle caps with F2, halfway with F1';

/** The ready-made tasks at the end of the first day name every level: by then it is known who is in which. */
export function firstLessonOfTaught(task: string, emptyLevels: readonly ClubTier[]): string {
  const empty = emptyLevels.map(shortLevelName);
  return task.replace(FIRST_LESSON, (_, ...[first, second]: (string | undefined)[]) => {
    const taught = [first, second].filter(level => level && !empty.includes(level));
    if (taught.length > 0) return `first ${taught.join(' and ')} lesson`;
    // Of two who have no class, one is enough.
    const isFree = first === 'INT' || (first === 'ADV' && !empty.includes('INT'));
    const isOffScreen = isFree && !empty.includes('F1') && !empty.includes('F2');
    return isOffScreen ? OFF_SCREEN : HELP_WITH_FIRST_LESSON;
  });
}

/** Whether such a task is with the class that is not at the big screen. */
export const isOffScreenTask = (task: string) => task.includes(OFF_SCREEN);

/** Whether such a task has the first lesson of a class in it. */
export function hasFirstLesson(task: string, level: Track): boolean {
  return FIRST_LESSON.exec(task)?.slice(1).includes(shortLevelName(level)) ?? false;
}

/** The older classes that work at their tables in a group round. */
export function olderTables(children: ClubChildren): readonly CardTrack[] {
  if (mayBeInAnyLevel(children)) return CARD_TRACKS;
  const taught = taughtLevels(children);
  return CARD_TRACKS.filter(track => taught.has(track));
}

/** Of them, those who work in pairs on a day for two: an adult whose own class has no children leads them. */
export function tablesInPairs(children: ClubChildren): readonly CardTrack[] {
  const empty = levelsWithoutChildren(children);
  return empty.includes('B1') || empty.includes('B2') ? [] : olderTables(children);
}

type NotedBlock = Pick<PlanBlock, 'instance_id' | 'staff_notes'>;

interface LedLevels {
  readonly seat: Seat;
  readonly taught: readonly ClubTier[];
  readonly empty: readonly ClubTier[];
  /** The levels with children are those of A3, who isn't here. */
  readonly isForA3: boolean;
}

/** Of the adults for whom the plan has no note of its own. */
function ledLevels(plan: RunnablePlan, block: NotedBlock, children: ClubChildren): LedLevels[] {
  // On the first day there is no other group to help.
  if (mayBeInAnyLevel(children)) return [];
  const taught = taughtLevels(children);
  const ledWithout = (empty: readonly Track[], of = plan) =>
    seatClassesOfBlock(of, block.instance_id, everySlot(null), planClasses(children.teams), empty);
  const usual = ledWithout([]);
  const today = ledWithout(levelsWithoutChildren(children));
  const { block_type } = plan.blocks.find(each => each.instance_id === block.instance_id) ?? {};
  // In a group round the tasks of A1 and A2 are for the class at the screen and for the other one, whoever leads them,
  // and those of A3 for the older classes.
  const isChanged = block_type === 'station_split' && plan.who;
  const inTasks = isChanged ? ledWithout([], withField(plan, 'who', undefined)) : usual;
  return SEATS.filter(seat => !block.staff_notes?.[seat]).map(seat => {
    const isOlder = (level: ClubTier) => !isChanged || !isOneOf(['B1', 'B2'], level);
    const own = seat === 'T3' ? (usual.T3 ?? []).filter(isOlder) : (inTasks[seat] ?? []);
    const isInTask = (level: ClubTier) => own.includes(level) || isOlder(level);
    const led = (today[seat] ?? []).filter(level => taught.has(level) && isInTask(level));
    return {
      seat,
      taught: led,
      empty: own.filter(level => !taught.has(level)),
      isForA3: seat !== 'T3' && led.some(level => !own.includes(level)),
    };
  });
}

function whyIdle(
  levels: readonly ClubTier[],
  { withoutLesson = [] }: Pick<ClubChildren, 'withoutLesson'>,
): string {
  return levels.some(level => isOneOf(withoutLesson, level))
    ? 'no lesson in this round'
    : 'nobody yet';
}

const namesOf = (levels: readonly ClubTier[]) => levels.map(shortLevelName).join(' and ');
