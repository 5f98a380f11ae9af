import { hasLostTime, localDate, localDateOf } from '../../../base/dates.ts';
import { withField } from '../../../base/fields.ts';
import type { ClassSession } from '../../model/class-session.ts';

const LONGEST_CLASS_MS = 8 * 60 * 60 * 1000;

/**
 * Whether a class that was going on then is over since another day. The clock may change its day while a class
 * goes on: a laptop has a foreign time zone.
 */
export function isOfEarlierDay(moment: string, now: Date): boolean {
  const isOver = now.getTime() - Date.parse(moment) > LONGEST_CLASS_MS;
  return isOver && (localDateOf(moment) ?? '') < localDate(now);
}

/**
 * On its day a class begins with the first block, also when somebody has rehearsed it before. A time from before the
 * session was made, or from before there were clubs, says nothing: the laptop woke up years ago, and its clock was set
 * right since.
 */
export function withoutRehearsal(session: ClassSession, now: Date): ClassSession {
  const { timeline_run: run, session_date, ended_at, created_at } = session;
  if (!run || ended_at || session_date !== localDate(now)) return session;
  const lastMoved = [run.started_at, ...run.events.map(({ at }) => at)].findLast(
    moment => moment >= created_at && !hasLostTime(moment),
  );
  const isRehearsal = lastMoved !== undefined && isOfEarlierDay(lastMoved, now);
  return isRehearsal ? withField(session, 'timeline_run', undefined) : session;
}

/** Whether the class was taken on its day, or still is. One that was only rehearsed or looked at may have fallen out. */
export function hasRunOnItsDay({ ended_at: _, ...session }: ClassSession): boolean {
  const endOfDay = new Date(`${session.session_date}T23:59`);
  const { timeline_run: run } = withoutRehearsal(session, endOfDay);
  return run !== undefined && !run.looks_ahead;
}
