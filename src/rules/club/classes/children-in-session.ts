import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { sortLiveTeams, type Team, teamsInSession } from '../../model/team.ts';
import { lessonTracksOf } from '../move-up/level-history.ts';
import { promotionDecisionsOf } from '../move-up/promotions.ts';
import { teamOfStudent } from './team-members.ts';

interface ClubRecords {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  readonly sessions: readonly ClassSession[];
  readonly assessments: readonly Assessment[];
}

export type ChildrenInSession = (session: ClassSession) => readonly Student[];

/**
 * Gives the children in the classes that they had in a session, as `teamsInSession` gives the classes their levels.
 * Where several classes had a child's level of that day, nothing tells which one was its own. The very same list comes
 * back when nobody has changed class since.
 */
export function childrenInSessions(club: ClubRecords): ChildrenInSession {
  const { students, teams } = club;
  const known = new Map<string, readonly Student[]>();
  let tracksOf: ReturnType<typeof tracksByChild> | undefined;

  const childrenIn = (session: ClassSession) => {
    const at = endOf(session);
    if (students.every(child => (child.group_assigned_at ?? '') <= at)) return students;
    tracksOf ??= tracksByChild(club);
    const live = sortLiveTeams(teamsInSession(teams, session));
    const then = students.map(child => {
      const own = teamOfStudent(child, live);
      // Whoever is in no class yet has never been in one.
      if (!own || (child.group_assigned_at ?? '') <= at || cameAlong(child, own)) return child;
      const track = tracksOf!.get(child)!(at);
      const [team, another] = live.filter(({ level }) => level === track);
      const isClear = team && !another && own.level !== track;
      return isClear ? { ...child, team_id: team.team_id } : child;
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

/** The child got its level with its whole class, and so was in that class before. */
function cameAlong({ group_assigned_at }: Student, { earlier_levels = [] }: Team): boolean {
  return earlier_levels.some(({ until }) => until === group_assigned_at);
}

/** "End session" may be pressed days later. */
function endOf({ session_date, ended_at }: ClassSession): string {
  const endOfDay = `${session_date}T23:59:59.999Z`;
  return ended_at && ended_at < endOfDay ? ended_at : endOfDay;
}

function tracksByChild({ students, sessions, assessments }: ClubRecords) {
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
      return [student, lessonTracksOf(own)];
    }),
  );
}
