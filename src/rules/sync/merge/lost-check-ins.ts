import { localDateOf } from '../../../base/dates.ts';
import { listText } from '../../../base/figure-text.ts';
import { mergeSessionTombstones } from '../../club/sessions/session-deletion.ts';
import { namesById } from '../../model/child-names.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import { sessionLabel } from '../../model/session-label.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';
import { compareStamps } from './pick-newer.ts';

/**
 * Names the children whose check-in was unknown where their session was deleted, as one that seems to have fallen
 * out is: it was taken later, or a phone had not sent it yet. The merge drops such a session, and nothing else says
 * that they came. Whoever is marked in a session that was made in its place is left out.
 */
export function lostCheckIns({ local, bundle }: Pick<MergePreview, 'local' | 'bundle'>): string[] {
  const tombstones = mergeSessionTombstones(
    local.session_tombstones,
    bundle.session_tombstones ?? [],
  );
  const deletions = new Map(tombstones.map(gone => [gone.class_session_id, gone]));
  const names = namesById(local.students);
  const sessions = [...local.class_sessions, ...incomingLists(bundle).class_sessions];
  const kept = sessions.filter(({ class_session_id }) => !deletions.has(class_session_id));
  return sessions.flatMap(session => {
    const deletion = deletions.get(session.class_session_id);
    if (!deletion) return [];
    const { was_unmarked, deleted_at } = deletion;
    const lost = session.attendance_records
      .filter(mark => mark.status === 'P')
      .filter(mark => was_unmarked || mark.updated_at > deleted_at)
      .filter(
        mark => !kept.some(other => takesPlaceOf(session, other, mark) && knows(other, mark)),
      );
    const came = lost.flatMap(({ student_id }) => names.get(student_id) ?? []);
    const next = kept.find(other => lost.some(mark => takesPlaceOf(session, other, mark)));
    return came.length > 0 ? textOf(session, came, next) : [];
  });
}

/**
 * Whether the other session is of the same day, or of the day in that week to which the club was moved: a phone that had
 * not heard of it marked the children then, but in the old session.
 */
function takesPlaceOf(deleted: ClassSession, other: ClassSession, mark: AttendanceRecord): boolean {
  const markedOn = localDateOf(mark.updated_at);
  const isMoved = other.week_number === deleted.week_number && other.session_date === markedOn;
  return other.session_date === deleted.session_date || isMoved;
}

/** An absence there counts as it would in a merge of the two marks. */
function knows({ attendance_records }: ClassSession, mark: AttendanceRecord): boolean {
  const own = attendance_records.find(({ student_id }) => student_id === mark.student_id);
  return own !== undefined && (own.status === 'P' || compareStamps(own, mark) > 0);
}

function textOf(session: ClassSession, came: readonly string[], next?: ClassSession): string {
  const whatToDo = next
    ? `If they came, mark them in the session that took its place: ${sessionLabel(next)}.`
    : 'If the club met, make the session again on the laptop and mark them there.';
  return `${sessionLabel(session)} was deleted on one device and checked in on another, so the check-in is not kept. Present: ${listText(came)}. ${whatToDo}`;
}
