/*
 * Makes the lists of children whom A1 and A2 check while the buddies read. The session's placement
 * queue comes first; children whom class notes ask for are merged in, each row is marked with what
 * was asked, and the rows are then split over the two seats. A row's status speaks of the
 * placement until the marking step replaces it for a child who was asked to do a skill check.
 */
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
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { masteryWatchIds } from '../../assessment/sounds/mastery.ts';
import { type QuickCheckSeats, splitQuickCheckSeats } from '../../course/buddies/quick-checks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { nominationsOf } from '../assess-board/nominations.ts';
import { childrenToHearAgain } from '../move-up/to-hear-again.ts';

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
  records: QueueRecords & {
    readonly observations: readonly LiveObservation[];
    readonly diagnostics: readonly SkillCheck[];
    readonly sessions: readonly ClassSession[];
  },
  config: ClubConfig,
): QuickCheckLists {
  const { assessments, device, observations } = records;
  // Both the queue and the notes work from this list, so a child who has left is dropped even when
  // queued or asked for.
  const students = records.students.filter(child => child.active);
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
    hearFirst: childrenToHearAgain(students, records.sessions),
    watchFirst: masteryWatchIds(students),
  });
  // Returns before the notes are read, so without a queue not even a child whom a note asks for is
  // listed.
  if (!queue) return { A1: [], A2: [], preview: false };

  const triggers = sessionTriggerQueue(observations, session, students);
  // Gets the unfiltered records, but is asked only about ids that already have a row.
  const waiting = nominationsOf(records);
  // Kept from before the merge, to tell a child who was due for a placement from one who is here
  // only because of a note.
  const queued = queue.rows.map(row => row.student.student_id);
  // The rows are built again only when a note asks for someone, since a child from outside the
  // queue has no row yet.
  const rows =
    triggers.length === 0
      ? queue.rows
      : queueRows({
          ...given,
          snapshot: mergeChildIds(queued, observedChildIds(triggers)),
          week: session.week_number,
          sessionDate: session.session_date,
          sessionId: session.class_session_id,
        });
  const marked = rows.map((row): QuickCheckRow => {
    const id = row.student.student_id;
    const own = triggers.filter(({ student_id }) => student_id === id);
    if (own.length === 0) return { ...row, nominated: null };
    // Tested before the skill check, so a child with both kinds of note is marked for a placement.
    if (own.some(({ type }) => type === 'TYPE1_TARL')) return { ...row, nominated: 'PLACEMENT' };
    // A placement says nothing about the skill check that was asked for, nor the other way round.
    if (waiting.skill.has(id)) return { ...row, status: 'TODO', nominated: 'SKILL_CHECK' };
    // Reached only when the skill check that was asked for is no longer waiting. A queued child
    // without a finished placement keeps a plain row, so that the placement is not lost; any other
    // child shows the skill check as done.
    const isLeftToPlace = queued.includes(id) && row.status !== 'DONE';
    return isLeftToPlace
      ? { ...row, nominated: null }
      : { ...row, status: 'DONE', nominated: 'SKILL_CHECK' };
  });
  return { ...splitQuickCheckSeats(marked), preview: queue.preview };
}
