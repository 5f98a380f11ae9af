import { localDateOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { lastAssessedOn } from '../../assessment/placement/newest-result.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { type Team, teamsInSession } from '../../model/team.ts';
import { trackOfGroupCode } from '../../model/tracks.ts';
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
 * classes had a child's level of that day, only an approved move up, or the class's own, tells which one was the child's.
 * The very same list comes back when nobody has changed class since.
 */
export function childrenInSessions(club: ClubRecords): ChildrenInSession {
  const { students, teams, assessments } = club;
  // After a result was taken out, the date of a child's group no longer tells since when the child has it.
  const regrouped = new Set(
    assessments.filter(({ seat_before }) => seat_before).map(({ student_id }) => student_id),
  );
  const known = new Map<string, readonly Student[]>();
  let levelsOf: ReturnType<typeof levelsByChild> | undefined;

  // Whether the class got the child's level later than the child: then it was not the child's own yet.
  const gotLater = (then: Team | null, group: string | null) =>
    then !== null &&
    then.level !== trackOfGroupCode(group) &&
    then.level !== teams.find(({ team_id }) => team_id === then.team_id)?.level;

  const childThen = (
    child: Student,
    session: ClassSession,
    at: string,
    ofDay: readonly Team[],
  ): Student => {
    const own = teamOfStudent(child, ofDay);
    // Null for one who had a class: it may have moved up to a level that has none yet.
    const hasLeft = child.team_id === null;
    const hasItsLevel = groupSince(child) <= at;
    const isFromOther = hasItsLevel && gotLater(own, child.current_group);
    const isSettled = (own || hasLeft) && hasItsLevel && !isFromOther;
    const isAsNow = isSettled || !(hasLeft || teamOfStudent(child, teams));
    if (isAsNow && !regrouped.has(child.student_id)) return child;
    levelsOf ??= levelsByChild(club);
    const { groupAt, trackAt, since, moves } = levelsOf.get(child)!;
    const earlier = groupAt(at);
    const former = teamOfStudent(earlier ?? {}, ofDay);
    if (earlier && former && !gotLater(former, earlier.group)) {
      return former === own ? child : { ...child, team_id: former.team_id };
    }
    if (isAsNow) return child;
    // No record says it: the results and the approved moves have to tell.
    const next = moves.find(({ starts }) => starts > session.session_date);
    const isWithClass = own !== null && !former && !next && cameAlong(child, own);
    const joined = !former && (since ?? (!isWithClass && firstGroupOn(child)));
    if (joined && joined > session.session_date) return { ...child, team_id: null };
    if (isWithClass) return child;
    const track = trackAt(at);
    const ofTrack = ofDay.filter(({ level }) => level === track);
    const left = next?.from_team_id;
    const isOwn = (each: Team) => each.team_id === left || cameAlong(child, each);
    const team = ofTrack.length > 1 ? ofTrack.find(isOwn) : ofTrack[0];
    if (team && own?.level !== track) return { ...child, team_id: team.team_id };
    return isFromOther || former ? { ...child, team_id: null } : child;
  };

  const childrenIn = (session: ClassSession) => {
    const ofDay = classesOfSession(teams, session);
    const at = endOf(session);
    const then = students.map(child => childThen(child, session, at, ofDay));
    return then.some((child, i) => child !== students[i]) ? then : students;
  };
  return session => {
    const id = session.class_session_id;
    const children = known.get(id) ?? childrenIn(session);
    known.set(id, children);
    return children;
  };
}

/**
 * The classes as the lessons of a session see them: one that was left empty since had its children then. The club comes
 * with the levels that its classes have today, which tell who has moved with them.
 */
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
