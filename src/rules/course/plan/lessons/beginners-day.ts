import { dayNumberOf } from '../../../../base/dates.ts';
import { hasAnybodyCome, type MarkedSession } from '../../../model/check-in.ts';
import { idsHere } from '../../../model/childrens-days.ts';
import { RECENT_DAYS } from '../../../model/club-weeks.ts';
import { heldDays } from '../../../model/used-session.ts';

const MOST_BROTHERS = 2;

/**
 * The club's first day, where a session is the first one on another weekday and hardly any of those who have come were
 * there before. The little ones may have one day and the older children another: they begin with the first lesson, too.
 */
export function firstDayOfOthers<S extends MarkedSession>(
  session: MarkedSession,
  sessions: readonly S[],
): S | null {
  const held = daysOnOtherWeekdays(session, sessions);
  if (held.length === 0) return null;
  const { session_date: date } = session;
  const here = idsHere([session, ...sessions.filter(other => other.session_date === date)]);
  const before = idsHere(held);
  const known = [...before].filter(id => here.has(id));
  // Some come along with a brother or sister.
  if (known.length >= here.size / 3) return null;
  // A whole class may come on both days: the notes on the marks then tell which others were away.
  const away = idsOfClassesAway(session);
  const isClass = 2 * known.length >= [...before].filter(id => !away.has(id)).length;
  if (isClass && known.length > MOST_BROTHERS) return null;
  return held.reduce((a, b) => (b.session_date < a.session_date ? b : a));
}

function idsOfClassesAway({ attendance_records = [] }: MarkedSession): ReadonlySet<string> {
  const notes = attendance_records.flatMap(({ classes_away: away }) => away ?? []);
  return new Set(notes.flatMap(note => (note.class_keys.length > 0 ? note.student_ids : [])));
}

/** Whether only the check-in will tell if a session is such a day. */
export function mayBringOthers(session: MarkedSession, sessions: readonly MarkedSession[]) {
  return !hasAnybodyCome(session) && daysOnOtherWeekdays(session, sessions).length > 0;
}

/** The days held before a session that is the first one on its weekday, in a club's first two weeks. */
function daysOnOtherWeekdays<S extends MarkedSession>(
  { session_date: date }: MarkedSession,
  sessions: readonly S[],
): readonly S[] {
  const earlier = sessions.filter(held => held.session_date < date);
  const daysSince = (held: MarkedSession) => dayNumberOf(date) - dayNumberOf(held.session_date);
  // Most clubs are past their first days: nothing more is asked of their registers.
  if (earlier.some(held => daysSince(held) > RECENT_DAYS)) return [];
  const held = heldDays(earlier);
  return held.every(day => hasAnybodyCome(day) && daysSince(day) % 7 !== 0) ? held : [];
}
