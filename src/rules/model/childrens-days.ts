import { dayNumberOf } from '../../base/dates.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { presentIds } from './attendance-weeks.ts';
import type { MarkedSession } from './check-in.ts';

/** To a single one of them few may have come. */
const DAYS_COMPARED = 3;

/**
 * The earlier days of the children who come to a session. A club may have one weekday for the little ones and one for
 * the older children: what was taught on one, the others have not had.
 */
export function daysOfTheseChildren<S extends MarkedSession>(
  session: MarkedSession,
  newestFirst: readonly S[],
): readonly S[] {
  const weekday = weekdayOf(session);
  if (newestFirst.every(day => weekdayOf(day) === weekday)) return newestFirst;
  const days = groupedBy<number, MarkedSession>([session, ...newestFirst], weekdayOf);
  const here = regularsOf(days.get(weekday)!);
  const ofOthers = [...days.keys()].filter(
    other => other !== weekday && areOthers(here, regularsOf(days.get(other)!)),
  );
  if (ofOthers.length === 0) return newestFirst;
  return newestFirst.filter(day => !ofOthers.includes(weekdayOf(day)));
}

/** Who came to most of the last days. */
function regularsOf(newestFirst: readonly MarkedSession[]): Set<string> {
  const last: ReadonlySet<string>[] = [];
  for (const day of newestFirst) {
    if (last.length === DAYS_COMPARED) break;
    const here = idsOf(day);
    if (here.size > 0) last.push(here);
  }
  const isRegular = (id: string) => last.filter(here => here.has(id)).length * 2 > last.length;
  return new Set(last.flatMap(here => [...here]).filter(isRegular));
}

/** Whether two days have different children. Some come along with a brother or sister. */
function areOthers(a: ReadonlySet<string>, b: ReadonlySet<string>): boolean {
  const onBoth = [...a].filter(id => b.has(id)).length;
  return onBoth < Math.min(a.size, b.size) / 4;
}

export function idsHere(sessions: readonly MarkedSession[]): Set<string> {
  return new Set(sessions.flatMap(day => [...idsOf(day)]));
}

/** Every page asks for the same days many times over. A stored register is never changed in place. */
const registers = new WeakMap<object, ReadonlySet<string>>();
const weekdays = new Map<string, number>();

function weekdayOf({ session_date: date }: MarkedSession): number {
  const weekday = weekdays.get(date) ?? dayNumberOf(date) % 7;
  weekdays.set(date, weekday);
  return weekday;
}

function idsOf({ attendance_records }: MarkedSession): ReadonlySet<string> {
  if (!attendance_records) return new Set();
  const here = registers.get(attendance_records) ?? presentIds({ attendance_records });
  registers.set(attendance_records, here);
  return here;
}
