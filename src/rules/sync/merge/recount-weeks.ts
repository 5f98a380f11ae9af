import { isCalendarDate, localDateOf } from '../../../base/dates.ts';
import { withField } from '../../../base/fields.ts';
import { asPlannedInWeek } from '../../club/sessions/new-session.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { RecordLists } from '../cohort-state.ts';

/** Another device may have held one before the date that was chosen here: no session comes before week 1. */
const sessionsCounted = (sessions: readonly ClassSession[], club: Cohort) =>
  recounted(sessions, club, session => session.session_date, 1);

function recounted<Held extends { readonly week_number: number }>(
  records: readonly Held[],
  { start_date }: Cohort,
  dayOfRecord: (record: Held) => string | null | undefined,
  firstWeek = Number.NEGATIVE_INFINITY,
): Held[] {
  return records.map(record => {
    const day = dayOfRecord(record);
    if (!day || !isCalendarDate(day)) return record;
    const week_number = Math.max(firstWeek, weekNumberOf(day, start_date));
    return week_number === record.week_number ? record : { ...record, week_number };
  });
}

/**
 * A record's week is that of its own date: a device may not have heard of the club's week 1. Codes for home practice keep
 * the week that the family's paper says. `others` are the sessions of a second device: what it knows to have been held
 * stays as it was held.
 */
export function recountWeeks(
  lists: RecordLists,
  club: Cohort,
  others: readonly ClassSession[],
): RecordLists {
  const held = new Set(
    [...lists.class_sessions, ...others]
      .filter(({ ended_at, timeline_run }) => ended_at || timeline_run)
      .map(({ class_session_id }) => class_session_id),
  );
  const dayOf = new Map(
    lists.class_sessions.map(session => [session.class_session_id, session.session_date]),
  );
  return {
    ...lists,
    students: lists.students.map(child => {
      const { latest_wave } = child;
      const [wave] = recounted(latest_wave ? [latest_wave] : [], club, ({ at }) => localDateOf(at));
      return wave === latest_wave ? child : withField(child, 'latest_wave', wave);
    }),
    class_sessions: sessionsCounted(lists.class_sessions, club).map((session, i) => {
      const isKept = session === lists.class_sessions[i] || held.has(session.class_session_id);
      return isKept ? session : asPlannedInWeek(session, club.config);
    }),
    assessments: recounted(lists.assessments, club, result => result.assessed_on),
    diagnostics: recounted(lists.diagnostics, club, check => check.assessed_on),
    quiz_attempts: recounted(lists.quiz_attempts, club, attempt => attempt.answered_on),
    live_observations: recounted(
      lists.live_observations,
      club,
      note => dayOf.get(note.session_id) ?? localDateOf(note.recorded_at),
    ),
  };
}
