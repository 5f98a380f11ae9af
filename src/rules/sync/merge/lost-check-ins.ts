import { listText } from '../../../base/figure-text.ts';
import { mergeSessionTombstones } from '../../club/sessions/session-deletion.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import { markedAtMs } from '../../model/check-in.ts';
import { namesById } from '../../model/child-names.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { sessionLabel } from '../../model/session-label.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';

/**
 * Names the children whose check-in was unknown where their session was deleted, as one that seems to have fallen
 * out is: it was taken later, or a phone had not sent it yet. The merge drops such a session, and nothing else says
 * that they came. Whoever is marked in a session that was made again for that day is left out.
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
    const sameDay = kept.filter(({ session_date }) => session_date === session.session_date);
    const known = new Set(sameDay.flatMap(other => [...presentIds(other)]));
    const came = session.attendance_records
      .filter(mark => mark.status === 'P')
      .filter(mark => was_unmarked || markedAtMs(mark, session) > Date.parse(deleted_at))
      .filter(({ student_id }) => !known.has(student_id))
      .flatMap(({ student_id }) => names.get(student_id) ?? []);
    return came.length > 0 ? textOf(session, came) : [];
  });
}

function textOf(session: ClassSession, came: readonly string[]): string {
  return `${sessionLabel(session)} was deleted on one device and checked in on another, so the check-in is not kept. Present: ${listText(came)}. If the club met, make the session again on the laptop and mark them there.`;
}
