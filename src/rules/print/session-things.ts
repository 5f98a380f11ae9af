import { levelsWithoutChildren } from '../club/classes/taught-levels.ts';
import { SCRIPT_ADULTS, screenOf } from '../course/lesson/lesson-script.ts';
import { isScreenId } from '../course/plan/block-types/block-catalogue.ts';
import {
  bringList,
  thingsForCards,
  thingsOfTask,
  withoutRepeats,
} from '../course/run/script-bring-list.ts';
import { adultsLessonOf } from '../screen/club/club-books.ts';
import { type ClubDay, clubViewOf, viewsInPlace } from '../screen/club/club-day.ts';
import { lessonCards } from './lesson-cards.ts';

/** For the short lessons at the end of the first day; empty for any other day without a lesson. */
export function firstLessonThings(day: ClubDay): string[] {
  const things = sessionThings(day);
  if (things.length === 0) return [];
  return [...lessonCards(day.taught.lessons, day.records).map(({ name }) => name), ...things];
}

/** What the adults of a session bring, all of them together; its printed cards are in `lessonCards`. */
export function sessionThings(day: ClubDay): string[] {
  if (!day.set) return [];
  const facts = {
    lesson_id: null,
    cards: day.seasons.mission_cards,
    absent: levelsWithoutChildren(day.records),
  };
  const things = day.run.stops.flatMap(stop =>
    viewsInPlace(day, stop).flatMap(view => {
      if (!isScreenId(view)) return [];
      const screen = screenOf(adultsLessonOf(day, clubViewOf(day, stop, view), null), view);
      if (!screen) return [];
      return [
        ...SCRIPT_ADULTS.flatMap(adult => thingsOfTask(screen, adult, facts)),
        ...thingsForCards(screen, facts),
        ...(view === 'P5' || view === 'P7' ? bringList(screen, 'A1', facts) : []),
      ];
    }),
  );
  return withoutRepeats(things);
}
