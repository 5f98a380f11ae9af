import { type HomeBook, lastWeekBook } from '../../rules/home/home-book.ts';
import type { HomePlan } from '../../rules/home/home-payload.ts';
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

/** Last week's book, when last week's link was never opened on this phone. */
async function missedBookOf({ weeks, payload }: HomePlan): Promise<HomeBook | null> {
  if (weeks.includes(payload.week - 1)) return null;
  return lastWeekBook(payload, await homeLessonContext(payload));
}
