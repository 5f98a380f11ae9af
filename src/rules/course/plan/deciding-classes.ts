import { isShowDay } from '../lesson/lesson-stages.ts';
import type { TypesConfig } from './block-types/block-types.ts';
import {
  type ClassKey,
  type DayPlan,
  isLeftOut,
  isTakenClass,
  planLessonsOfClass,
} from './lessons/block-lessons.ts';
import { isWithoutTurn } from './screen-turns.ts';

/**
 * Those whose lessons decide what the whole club does: none that goes without one that day, or only repeats its show,
 * while others have theirs.
 */
export function decidingClasses<Class extends ClassKey>(
  classes: readonly Class[],
  plan: DayPlan | null | undefined,
  config: TypesConfig,
): readonly Class[] {
  const isOut = (cls: Class) => !!plan && (isLeftOut(plan, cls) || repeatsShow(plan, cls, config));
  const taught = classes.filter(cls => isTakenClass(cls) && !isOut(cls));
  return taught.length > 0 ? taught : classes;
}

/** Without its turn at the big screen a class takes its last lesson again, but the families have seen that show. */
function repeatsShow(plan: DayPlan, cls: ClassKey, config: TypesConfig): boolean {
  const { lessons } = planLessonsOfClass(plan, cls.key, cls.level);
  return lessons.some(({ lesson }) => isShowDay(lesson)) && isWithoutTurn(plan, cls, config);
}
