import { localDate, localDateOf } from '../../../base/dates.ts';
import { withField } from '../../../base/fields.ts';
import type { ClassSession } from '../../model/class-session.ts';

/**
 * On its day a class begins with the first block: volunteers try out the big screen the evening before.
 */
export function withoutRehearsal(session: ClassSession, now: Date): ClassSession {
  const { timeline_run: run, session_date } = session;
  const isRehearsal = run && (localDateOf(run.started_at) ?? '') < session_date;
  return isRehearsal && session_date <= localDate(now)
    ? withField(session, 'timeline_run', undefined)
    : session;
}
