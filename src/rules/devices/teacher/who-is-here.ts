import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import {
  mergeChildIds,
  observedChildIds,
  sessionTriggerQueue,
} from '../../assessment/notes/triggers.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { nextPlacementForm } from '../../assessment/placement/placement-result.ts';
import { presentChildren } from '../../assessment/queue/present-children.ts';
import { sessionQueueRows } from '../../assessment/queue/session-queue.ts';
import { masteryWatchIds } from '../../assessment/sounds/mastery.ts';
import { teamOfStudent } from '../../club/classes/team-members.ts';
import { childrenToHearAgain } from '../../club/move-up/to-hear-again.ts';
import { wasAddedBy } from '../../club/sessions/attendance.ts';
import { isNewcomer } from '../../club/sessions/first-time.ts';
import { type QuickCheckSeats, splitQuickCheckSeats } from '../../course/buddies/quick-checks.ts';
import {
  FIRST_TIME_LABEL,
  RETURNEE_LABEL,
  sessionReturnees,
} from '../../course/buddies/returnees.ts';
import { attendanceOfWeek, checkedInOrAll } from '../../model/attendance-weeks.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import { sortLiveTeams, type Team } from '../../model/team.ts';

/** The children marked present, by learner code; before check-in, everybody. */
export function childrenHere(
  students: readonly Student[],
  session: ClassSession,
): { children: Student[]; isCheckedIn: boolean } {
  const children = checkedInOrAll(students, session).sort((a, b) =>
    compareCodeUnits(a.learner_code, b.learner_code),
  );
  return { children, isCheckedIn: presentChildren(session, students).length > 0 };
}

/**
 * Without who was marked absent after being picked, and so can't be unticked any more. A child that only lacks its mark
 * stays: a phone may have got no more than the first marks of a check-in.
 */
export function stillPicked(ids: readonly string[], session: ClassSession): readonly string[] {
  if (!isCheckedIn(session)) return ids;
  const marks = attendanceOfWeek([session]);
  return ids.filter(id => marks.get(id) !== 'A');
}

/** What to say of each child here who is new, or back after a week away. */
export function newsOfChildren(
  students: readonly Student[],
  session: ClassSession,
  sessions: readonly ClassSession[],
): Map<string, string> {
  const { children, isCheckedIn: isAnyHere } = childrenHere(students, session);
  if (!isAnyHere) return new Map();
  const isBefore = (day: string) => day < session.session_date;
  const held = sessions.filter(other => isBefore(other.session_date) && isCheckedIn(other));
  const back = new Set(sessionReturnees(session, sessions));
  const labels = children.map(child => {
    const { student_id } = child;
    const isBack = back.has(student_id);
    const isAdded =
      held.length > 0 && !held.some(({ session_date }) => wasAddedBy(child, session_date));
    const isFirst = (isBack || isAdded) && isNewcomer(child, session, sessions);
    return [student_id, isFirst ? FIRST_TIME_LABEL : isBack ? RETURNEE_LABEL : ''] as const;
  });
  return new Map(labels.filter(([, label]) => label));
}

interface CheckInRecords {
  readonly students: readonly Student[];
  readonly observations: readonly LiveObservation[];
  readonly placements: readonly Assessment[];
  readonly sessions: readonly ClassSession[];
}

/**
 * Whom A1 and A2 check while the buddies read: first those that a note asks for, then the queue. Who has left since
 * counts no more, or these would be other halves than the big screen's.
 */
export function checkInHalves(
  { students, observations, placements, sessions }: CheckInRecords,
  session: ClassSession,
  config: ClubConfig,
): QuickCheckSeats<string> {
  const queue = sessionQueueRows({
    session,
    students,
    assessments: placements,
    config,
    chooseForm: nextPlacementForm,
    deviceLastForm: null,
    hearFirst: childrenToHearAgain(students, sessions),
    watchFirst: masteryWatchIds(students),
  });
  const queued = queue?.rows.map(row => row.student.student_id) ?? [];
  const noted = observedChildIds(sessionTriggerQueue(observations, session, students));
  const active = new Set(observedChildIds(students.filter(child => child.active)));
  return splitQuickCheckSeats(mergeChildIds(queued, noted).filter(id => active.has(id)));
}

/** Class by class, last the children without one; a class with none of them is left out. */
export function byClass(
  children: readonly Student[],
  teams: readonly Team[],
): { team: Team | null; members: Student[] }[] {
  const groups = groupedBy(children, child => teamOfStudent(child, teams)?.team_id ?? '');
  return [...sortLiveTeams(teams), null].flatMap(team => {
    const members = groups.get(team?.team_id ?? '');
    return members ? [{ team, members }] : [];
  });
}
