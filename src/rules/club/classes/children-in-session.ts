import { localDateOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { lastAssessedOn } from '../../assessment/placement/newest-result.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { type Team, teamsInSession } from '../../model/team.ts';
import { endOf } from '../../model/used-session.ts';
import {
  approvedMoves,
  earlierGroupsOf,
  firstLevelOn,
  lessonTracksOf,
} from '../move-up/level-history.ts';
import { groupSince, promotionDecisionsOf } from '../move-up/promotions.ts';
import { classesOfSession } from './classes-of-session.ts';
import { type ClubChildren, planClassesOf } from './taught-levels.ts';
import { teamOfStudent } from './team-members.ts';

export interface ClubRecords {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  readonly sessions: readonly ClassSession[];
  readonly assessments: readonly Assessment[];
}

export type ChildrenInSession = (session: ClassSession) => readonly Student[];

/**
 * Gives the children in the classes that they had in a session, as `teamsThen` gives the classes. Where several
 * classes had a child's level of that day, only an approved move up tells which one was its own. The very same list
 * comes back when nobody has changed class since.
 */
export function childrenInSessions(club: ClubRecords): ChildrenInSession {
  const { students, teams, assessments } = club;
  // After a result was taken out, the date of a child's group no longer tells since when the child has it.
  const regrouped = new Set(
    assessments.filter(({ seat_before }) => seat_before).map(({ student_id }) => student_id),
  );
  const known = new Map<string, readonly Student[]>();
  let levelsOf: ReturnType<typeof levelsByChild> | undefined;

  const childrenIn = (session: ClassSession) => {
    const at = endOf(session);
    const ofDay = classesOfSession(teams, session);
    const then = students.map(child => {
      const own = teamOfStudent(child, ofDay);
      // Null for one who had a class: it may have moved up to a level that has none yet.
      const hasLeft = child.team_id === null;
      const isSettled = (own || hasLeft) && groupSince(child) <= at;
      const isAsNow = isSettled || !(hasLeft || teamOfStudent(child, teams));
      if (isAsNow && !regrouped.has(child.student_id)) return child;
      levelsOf ??= levelsByChild(club);
      const { groupAt, trackAt, since, moves } = levelsOf.get(child)!;
      const former = teamOfStudent(groupAt(at) ?? {}, ofDay);
      if (former) return former === own ? child : { ...child, team_id: former.team_id };
      if (isAsNow) return child;
      const isWithClass = own !== null && cameAlong(child, own);
      const joined = since ?? (!isWithClass && firstGroupOn(child));
      if (joined && joined > session.session_date) return { ...child, team_id: null };
      if (isWithClass) return child;
      const track = trackAt(at);
      const ofTrack = ofDay.filter(({ level }) => level === track);
      const left = moves.find(({ starts }) => starts > session.session_date)?.from_team_id;
      const team = ofTrack.length > 1 ? ofTrack.find(each => each.team_id === left) : ofTrack[0];
      return team && own?.level !== track ? { ...child, team_id: team.team_id } : child;
    });
    return then.some((child, i) => child !== students[i]) ? then : students;
  };
  return session => {
    const id = session.class_session_id;
    const children = known.get(id) ?? childrenIn(session);
    known.set(id, children);
    return children;
  };
}

/** The classes as the lessons of a session see them: one that was left empty since had its children then. */
export function planClassesOn(
  club: ClubChildren & Pick<ClubRecords, 'sessions'>,
  session: ClassSession | null,
): PlanClass[] {
  const ofDay = { ...club, teams: teamsInSession(club.teams, session) };
  if (!session?.ended_at) return planClassesOf(ofDay);
  const students = childrenInSessions({ ...club, assessments: [] })(session);
  return planClassesOf({ ...ofDay, students });
}

/**
 * For a child without results here: the day of its first placement, on another device, or the one on which
 * somebody chose its class without any.
 */
function firstGroupOn(child: Student): string | null {
  const { group_assigned_at: at, last_assessed_at } = child;
  if (!last_assessed_at) return localDateOf(at ?? '');
  return last_assessed_at === at ? lastAssessedOn(child) : null;
}

/** The child got its level with its whole class, and so was in that class before. */
function cameAlong({ group_assigned_at }: Student, { earlier_levels = [] }: Team): boolean {
  return earlier_levels.some(({ until }) => until === group_assigned_at);
}

function levelsByChild({ students, sessions, assessments }: ClubRecords) {
  const resultsOf = groupedBy(assessments, record => record.student_id);
  const decided = sessions.flatMap(session =>
    promotionDecisionsOf(session).map(({ student_id }) => ({ student_id, session })),
  );
  const reviewsOf = groupedBy(decided, ({ student_id }) => student_id);
  return new Map(
    students.map(student => {
      const own = {
        student,
        assessments: resultsOf.get(student.student_id) ?? [],
        sessions: (reviewsOf.get(student.student_id) ?? []).map(({ session }) => session),
      };
      const levels = { trackAt: lessonTracksOf(own), since: firstLevelOn(own) };
      return [student, { groupAt: earlierGroupsOf(own), ...levels, moves: approvedMoves(own) }];
    }),
  );
}
