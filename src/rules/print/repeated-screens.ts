import { isOneOf } from '../../base/fields.ts';
import { levelsWithoutChildren } from '../club/classes/taught-levels.ts';
import { minutesOfPart } from '../club/run/part-tasks.ts';
import { type ScriptAdult, screenOf } from '../course/lesson/lesson-script.ts';
import { bringList, thingsOfTask } from '../course/run/script-bring-list.ts';
import { adultsLessonOf, wantedStoryId } from '../screen/club/club-books.ts';
import { clubViewOf } from '../screen/club/club-day.ts';
import type { ScriptDay } from './script-day.ts';
import type { PartRow } from './task-cards.ts';

export type RepeatedScreens = ReadonlyMap<string, Pick<PartRow, 'doing' | 'bring'>>;

/**
 * What an adult does and brings in a second picture book or game, by the minutes of the part: a lesson's card has a row
 * of its own only for the first.
 */
export function repeatedScreens(
  { club, shortened }: ScriptDay,
  { adult, verbatim }: { readonly adult: ScriptAdult; readonly verbatim: boolean },
): RepeatedScreens {
  const day = verbatim ? club : shortened;
  if (!day) return new Map();
  const { stops, pacing } = day.run;
  const facts = { lesson_id: null, absent: levelsWithoutChildren(day.records) };
  const rows = stops.flatMap((stop, at) => {
    const { view, segment } = stop;
    const isFirst = stops.findIndex(other => other.view === view) === at;
    if (isFirst || segment === null || !isOneOf(['P2', 'P6'] as const, view)) return [];
    const shown = clubViewOf(day, stop);
    // The task for a book of the library is in the part's usual words.
    if (wantedStoryId(day, shown)) return [];
    const screen = screenOf(adultsLessonOf(day, shown, null), view);
    if (!screen?.teacher_actions[adult]) return [];
    const row = {
      doing: screen.teacher_actions[adult],
      bring: [...bringList(screen, adult, facts), ...thingsOfTask(screen, adult, facts)],
    };
    return [[minutesOfPart(pacing.segments[segment]!), row] as const];
  });
  return new Map(rows);
}
