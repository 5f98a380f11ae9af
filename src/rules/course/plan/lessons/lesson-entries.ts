import { isFields } from '../../../../base/fields.ts';
import { TRACKS } from '../../../model/tracks.ts';
import { isClassName, levelOfClassTrack, type PlanClass } from '../classes/plan-classes.ts';
import type { LessonPlan, PlanBlock, PlanLessons, PlannedLesson } from '../lesson-plan.ts';
import {
  blockShowsLesson,
  isLessonBlockType,
  isPerClassLessonBlock,
  type LessonRef,
} from './block-lessons.ts';
import { isLessonRef } from './is-lesson-ref.ts';

const MAX_ENTRIES = 400;

type PlanOfWeek = Pick<LessonPlan, 'lesson' | 'lessons'>;

/** Chooses the lesson of a class; null asks for the whole club's. */
export type LessonChooser = (cls: PlanClass | null) => LessonRef | null;

/**
 * The entries that the plan's lessons still lack; a "no lesson" is an entry. Each level has one beside its classes, so
 * that a class made in mid-season starts beside the others.
 */
export function missingLessonEntries(
  plan: Pick<LessonPlan, 'blocks' | 'lessons' | 'class_blocks'>,
  classes: readonly PlanClass[],
  lessonFor: LessonChooser,
): PlanLessons {
  const { blocks, class_blocks, lessons = {} } = plan;
  const missing = new Map<string, PlannedLesson | null>();
  const add = (key: string, choose: () => PlannedLesson | null) => {
    if (!Object.hasOwn(lessons, key)) missing.set(key, choose());
  };
  for (const block of blocks.filter(blockShowsLesson)) {
    const id = block.instance_id;
    if (!isPerClassLessonBlock(block)) {
      const cls = block.only ? classNamed(block.only) : null;
      add(id, () => asSuggested(lessonFor(cls)));
      continue;
    }
    for (const cls of classes) {
      // What was picked for the level while it had no class stays.
      const ofLevel = lessons[`${id}@${cls.level}`];
      const isPicked = ofLevel && !ofLevel.suggested;
      add(`${id}@${cls.key}`, () => (isPicked ? ofLevel : asSuggested(lessonFor(cls))));
    }
    for (const track of TRACKS) {
      const taken = classes
        .filter(({ level }) => level === track)
        .map(({ key }) => lessons[`${id}@${key}`] ?? missing.get(`${id}@${key}`))
        .find(ref => ref);
      add(`${id}@${track}`, () => asSuggested(taken ?? lessonFor({ key: track, level: track })));
    }
  }
  return Object.fromEntries(missing);

  function classNamed(name: string): PlanClass {
    return (
      classes.find(({ key }) => key === name) ??
      classes.find(({ level }) => level === name) ?? {
        key: name,
        level: levelOfClassTrack(name, blocks, class_blocks),
      }
    );
  }
}

export function asSuggested(ref: PlannedLesson | null): PlannedLesson | null {
  if (!ref) return null;
  const { pack, lesson } = ref;
  return { pack, lesson, suggested: true };
}

/**
 * The plan's entries that somebody has picked. In a plan for a week before the course, "no lesson" was the
 * calendar's word.
 */
export function pickedLessons({ lesson, lessons = {} }: PlanOfWeek): PlanLessons {
  const isPicked = (ref: PlannedLesson | null) => (ref ? !ref.suggested : lesson !== null);
  return Object.fromEntries(Object.entries(lessons).filter(([, ref]) => isPicked(ref)));
}

/** The parts without a lesson. They are how a club meets, where a lesson belongs to one day. */
export function partsWithoutLesson(lessons: PlanLessons = {}): PlanLessons {
  return Object.fromEntries(Object.entries(lessons).filter(([, ref]) => !ref));
}

/** Nothing when no entry is left. */
export function dropBlockLessons(
  lessons: PlanLessons | undefined,
  instanceId: string,
): PlanLessons | undefined {
  const left = Object.entries(lessons ?? {}).filter(([key]) => blockIdOf(key) !== instanceId);
  return left.length > 0 ? Object.fromEntries(left) : undefined;
}

export function copyBlockLessons(
  lessons: PlanLessons | undefined,
  fromId: string,
  toId: string,
): PlanLessons | undefined {
  const copies = Object.entries(lessons ?? {})
    .filter(([key]) => blockIdOf(key) === fromId)
    .map(([key, ref]) => [toId + key.slice(fromId.length), ref]);
  return copies.length > 0 ? { ...lessons, ...Object.fromEntries(copies) } : lessons;
}

/** The sound entries of a plan that was read; each other one leaves a line in `problems`. */
export function checkPlanLessons(
  lessons: unknown,
  blocks: readonly PlanBlock[],
  problems: string[],
): PlanLessons | undefined {
  if (lessons === undefined) return undefined;
  if (!isFields(lessons) || Object.keys(lessons).length > MAX_ENTRIES) {
    problems.push(`lessons: should list the lesson of each part (up to ${MAX_ENTRIES}).`);
    return undefined;
  }
  const sound = Object.entries(lessons).flatMap(([key, ref]): [string, PlannedLesson | null][] => {
    if (!isLessonKey(key, blocks)) {
      problems.push(`lessons.${key}: no part with a lesson is called that.`);
      return [];
    }
    if (ref !== null && !isLessonRef(ref)) {
      problems.push(
        `lessons.${key}: should be a season and a lesson, like SEASON_A and L03, or null.`,
      );
      return [];
    }
    const { pack, lesson, suggested } = (ref ?? {}) as PlannedLesson;
    return [[key, ref && { pack, lesson, ...(suggested === true && { suggested }) }]];
  });
  return sound.length > 0 ? Object.fromEntries(sound) : undefined;
}

function isLessonKey(key: string, blocks: readonly PlanBlock[]): boolean {
  const block = blocks.find(({ instance_id }) => instance_id === blockIdOf(key));
  if (!block || !isLessonBlockType(block.block_type)) return false;
  const isPerClass = isPerClassLessonBlock(block);
  if (!key.includes('@')) return !isPerClass || block.block_type === 'storytelling';
  return isPerClass && isClassName(key.slice(key.indexOf('@') + 1));
}

/** The block's part of an entry's key. */
export function blockIdOf(key: string): string {
  return key.split('@', 1)[0]!;
}
