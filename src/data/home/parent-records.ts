import { type HomeBook, lastBookLesson, lastWeekBook } from '../../rules/home/home-book.ts';
import type { HomePlan } from '../../rules/home/home-payload.ts';
import { missedLesson } from '../../rules/home/phone-plans.ts';
import { homeStore } from './home-store.ts';
import { homeLessonContext } from './lesson-context.ts';

export type ParentRecords = Awaited<ReturnType<typeof loadParentRecords>>;

export async function loadParentRecords(plan: HomePlan) {
  const [days, hasPin, cap, missedBook] = await Promise.all([
    homeStore.days(plan.level),
    homeStore.hasParentPin(),
    homeStore.cap(),
    // The settings must open even when the lessons can't be fetched.
    missedBookOf(plan).catch(() => null),
  ]);
  return { plan, days, hasPin, cap, missedBook };
}

/** Last week's book, when the family has missed it; without one, the lessons are not fetched. */
async function missedBookOf(plan: HomePlan): Promise<HomeBook | null> {
  const { payload } = plan;
  const lesson = lastBookLesson(payload);
  if (!lesson || !missedLesson(plan, lesson, await homeStore.plans())) return null;
  return lastWeekBook(payload, await homeLessonContext(payload));
}
