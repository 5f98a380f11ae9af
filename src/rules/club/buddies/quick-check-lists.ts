import type { LiveObservation } from '../../assessment/notes/observations.ts';
import {
  mergeChildIds,
  observedChildIds,
  sessionTriggerQueue,
} from '../../assessment/notes/triggers.ts';
import { nextPlacementForm } from '../../assessment/placement/placement-result.ts';
import {
  type QueueRecords,
  type QueueRow,
  queueRows,
  sessionQueueRows,
} from '../../assessment/queue/session-queue.ts';
import { masteryWatchIds } from '../../assessment/sounds/mastery.ts';
import { type QuickCheckSeats, splitQuickCheckSeats } from '../../course/buddies/quick-checks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';

export interface QuickCheckRow extends QueueRow {
  /** What a class note asked for; a placement counts before a skill check. */
  readonly nominated: 'PLACEMENT' | 'SKILL_CHECK' | null;
}

export interface QuickCheckLists extends QuickCheckSeats<QuickCheckRow> {
  /** The session has no stored queue yet. */
  readonly preview: boolean;
}

/** Whom A1 and A2 check while the buddies read: nominated children first. Nobody in week 1. */
export function quickCheckLists(
  session: ClassSession,
  records: QueueRecords & { readonly observations: readonly LiveObservation[] },
  config: ClubConfig,
): QuickCheckLists {
  const { students, assessments, device, observations } = records;
  const given = {
    students,
    assessments,
    chooseForm: nextPlacementForm,
    deviceLastForm: device.last_form_used,
  };
  const queue = sessionQueueRows({
    ...given,
    session,
    config,
    watchFirst: masteryWatchIds(students),
  });
  if (!queue) return { A1: [], A2: [], preview: false };

  const triggers = sessionTriggerQueue(observations, session);
  const rows =
    triggers.length === 0
      ? queue.rows
      : queueRows({
          ...given,
          snapshot: mergeChildIds(
            queue.rows.map(row => row.student.student_id),
            observedChildIds(triggers),
          ),
          week: session.week_number,
          sessionDate: session.session_date,
          sessionId: session.class_session_id,
        });
  const marked = rows.map((row): QuickCheckRow => {
    const own = triggers.filter(({ student_id }) => student_id === row.student.student_id);
    const kind = own.some(({ type }) => type === 'TYPE1_TARL') ? 'PLACEMENT' : 'SKILL_CHECK';
    return { ...row, nominated: own.length > 0 ? kind : null };
  });
  return { ...splitQuickCheckSeats(marked), preview: queue.preview };
}
