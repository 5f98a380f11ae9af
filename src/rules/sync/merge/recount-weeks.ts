import { isCalendarDate, localDateOf } from '../../../base/dates.ts';
import { withField } from '../../../base/fields.ts';
import { asPlannedInWeek } from '../../club/sessions/new-session.ts';
import { hasBegun } from '../../model/begun.ts';
import type { Cohort } from '../../model/club-config.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import type { RecordLists } from '../cohort-state.ts';

/**
 * Every record's week is that of its own date. A club's start date may have been corrected, on this device or on another
 * one. All devices count alike, so no record needs a new stamp. Codes for home practice keep the week that the family's
 * paper says.
 */
export function recountWeeks(lists: RecordLists, club: Cohort): RecordLists {
  const dayOf = new Map(
    lists.class_sessions.map(held => [held.class_session_id, held.session_date]),
  );
  const counted = <Held extends { readonly week_number: number }>(
    records: readonly Held[],
    dayOfRecord: (record: Held) => string | null | undefined,
  ) => records.map(record => inWeekOf(record, dayOfRecord(record), club));
  return {
    ...lists,
    students: lists.students.map(child => {
      const { latest_wave: held } = child;
      const wave = held && inWeekOf(held, localDateOf(held.at), club);
      return wave === held ? child : withField(child, 'latest_wave', wave);
    }),
    class_sessions: lists.class_sessions.map(session => {
      // Another device may have held one before the date that was chosen here: none comes before week 1.
      const moved = inWeekOf(session, session.session_date, club, 1);
      return moved === session || hasBegun(session) ? moved : asPlannedInWeek(moved, club.config);
    }),
    assessments: counted(lists.assessments, result => result.assessed_on),
    diagnostics: counted(lists.diagnostics, check => check.assessed_on),
    quiz_attempts: counted(lists.quiz_attempts, attempt => attempt.answered_on),
    live_observations: counted(
      lists.live_observations,
      note => dayOf.get(note.session_id) ?? localDateOf(note.recorded_at),
    ),
  };
}

/** The very same record where it is in that week. */
function inWeekOf<Held extends { readonly week_number: number }>(
  record: Held,
  day: string | null | undefined,
  { start_date }: Cohort,
  firstWeek = Number.NEGATIVE_INFINITY,
): Held {
  if (!day || !isCalendarDate(day)) return record;
  const week_number = Math.max(firstWeek, weekNumberOf(day, start_date));
  return week_number === record.week_number ? record : { ...record, week_number };
}
