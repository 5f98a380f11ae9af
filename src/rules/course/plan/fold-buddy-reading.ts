import type { LessonPlan } from './lesson-plan.ts';

/** Only plans of older versions have it, in which the big screen shows who reads with whom. */
export function hasBuddyReading(plan: Pick<LessonPlan, 'blocks'> | undefined): boolean {
  return !!plan?.blocks.some(
    ({ enabled, block_type }) => enabled && block_type === 'buddy_reading',
  );
}
