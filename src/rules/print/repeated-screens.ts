import { isOneOf } from '../../base/fields.ts';
import { sameJson } from '../../base/same-json.ts';
import { levelsWithoutChildren } from '../club/classes/taught-levels.ts';
import { minutesOfPart } from '../club/run/part-tasks.ts';
import { type ScriptAdult, screenOf } from '../course/lesson/lesson-script.ts';
import { bringList, thingsOfTask } from '../course/run/script-bring-list.ts';
import type { ViewStop } from '../course/run/stop-navigation.ts';
import { adultsLessonOf, wantedStoryId } from '../screen/club/club-books.ts';
import { clubViewOf } from '../screen/club/club-day.ts';
import type { ScriptDay } from './script-day.ts';
import type { PartRow } from './task-cards.ts';

export type RepeatedScreens = ReadonlyMap<string, Pick<PartRow, 'doing' | 'bring'>>;

/**
 * What an adult does and brings in a second picture book or game, or in Groups for one class, by the minutes of the
 * part: a lesson's card has a row of its own only for the first.
 */
export function repeatedScreens(
  { club, shortened }: ScriptDay,
  { adult, verbatim }: { readonly adult: ScriptAdult; readonly verbatim: boolean },
): RepeatedScreens {
  const day = verbatim ? club : shortened;
  if (!day) return new Map();
  const { stops, pacing } = day.run;
  const facts = { lesson_id: null, absent: levelsWithoutChildren(day.records) };
  const minutesAt = (segment: number) => minutesOfPart(pacing.segments[segment]!);
  // Groups for one class have a lesson of their own at the big screen; the other adults stay with the rest.
  const forOneClass = new Set(
    stops.filter(stop => clubViewOf(day, stop).oneClass !== null).map(({ view }) => view),
  );
  const rowAt = (stop: ViewStop) => {
    const isOwnRound = adult === 'A1' && forOneClass.has(stop.view);
    const told = isOwnRound ? (['P2', 'P3', 'P4', 'P6'] as const) : (['P2', 'P6'] as const);
    if (!isOneOf(told, stop.view)) return null;
    const shown = clubViewOf(day, stop);
    // The task for a book of the library is in the part's usual words.
    if (wantedStoryId(day, shown)) return null;
    const screen = screenOf(adultsLessonOf(day, shown, null), stop.view);
    const doing = screen?.teacher_actions[adult];
    if (!screen || !doing) return null;
    return {
      doing,
      bring: [...bringList(screen, adult, facts), ...thingsOfTask(screen, adult, facts)],
    };
  };
  const rows = stops.flatMap(stop => {
    const { view, segment } = stop;
    const first = stops.find(other => other.view === view);
    const row = first === stop || segment === null ? null : rowAt(stop);
    if (!first || !row || segment === null) return [];
    const isSame = first.segment !== null && sameJson(row, rowAt(first));
    const told = isSame
      ? { doing: `The same again as at ${minutesAt(first.segment)}.`, bring: [] }
      : row;
    return [[minutesAt(segment), told] as const];
  });
  return new Map(rows);
}
