import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { QuizAttempt } from '../../assessment/sounds/quiz-attempt.ts';
import {
  type DayOfChild,
  lessonSkillsFor,
  type SessionSkills,
  type SessionSkillsOf,
  timingAfter,
  type WeekSkills,
  type WeekSkillsOf,
} from '../../assessment/sounds/week-skills.ts';
import type { LessonFacts } from '../../club/classes/session-lessons.ts';
import { levelSince, teamOfStudent } from '../../club/classes/team-members.ts';
import { isOnLessonScreen } from '../../course/plan/session-templates.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { phonicsTeamOf } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { sortLiveTeams, type Team } from '../../model/team.ts';
import { GROUP_CODE_OF_TRACK, type Track, trackOfGroupCode } from '../../model/tracks.ts';
import { lessonsTaughtIn } from './lessons-taught.ts';
import { skillsKnownBefore, skillsOfLessons } from './level-lessons.ts';

/** Before the first lesson of each level. */
const KNOWN: Readonly<Record<Track, readonly string[]>> = {
  B1: skillsKnownBefore('B1', 'L01'),
  B2: skillsKnownBefore('B2', 'L01'),
  INT: skillsKnownBefore('INT', 'L01'),
  ADV: skillsKnownBefore('ADV', 'L01'),
};

interface ClassOfLevel {
  readonly key: string;
  readonly level: Track;
}

interface ScoredClub {
  readonly config: ClubConfig;
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  readonly sessions: readonly ClassSession[];
}
type DaysOfChildren = ReadonlyMap<string, readonly DayOfChild[]>;

/**
 * The scores with how long before each its skill was taught. The device that gave them may have lacked sessions and
 * check-ins that came here since, so what it stored stands only for a child with no earlier day here.
 */
export function withTimings(attempts: readonly QuizAttempt[], club: ScoredClub): QuizAttempt[] {
  const scored = new Set(attempts.map(({ student_id }) => student_id));
  const students = club.students.filter(({ student_id }) => scored.has(student_id));
  const daysOf = daysOfChildren({ ...club, students });
  return attempts.map(attempt => {
    const { student_id, skill_id, answered_on } = attempt;
    const days = daysOf.get(student_id) ?? [];
    if (!days.some(({ date }) => date < answered_on)) return attempt;
    const { quiz_context, days_since_last_taught } = timingAfter(days, skill_id, answered_on);
    return { ...attempt, quiz_context, days_since_last_taught };
  });
}

/** What each session taught the child's class, whose lesson may be behind the week's. */
export function skillsTaughtTo(
  child: Student,
  club: Omit<ScoredClub, 'students'>,
  ofWeek: WeekSkillsOf,
): SessionSkillsOf {
  const skillsIn = skillsInSession(club, ofWeek);
  return (_, __, session) => skillsIn(session)(child);
}

/** The club days to which each child came since it is in its level, in order. */
function daysOfChildren(club: ScoredClub): DaysOfChildren {
  const skillsIn = skillsInSession(club, lessonSkillsFor(club));
  const inOrder = [...club.sessions].sort((a, b) =>
    compareCodeUnits(a.session_date, b.session_date),
  );
  const children = club.students.map(child => ({ child, since: levelSince(child) }));
  const days = inOrder.flatMap(session => {
    const { session_date: date } = session;
    const here = presentIds(session);
    const taught = children.filter(
      ({ child, since }) => since <= date && here.has(child.student_id),
    );
    if (taught.length === 0) return [];
    const skillsOf = skillsIn(session);
    return taught.map(({ child }) => ({ id: child.student_id, date, skills: skillsOf(child) }));
  });
  return groupedBy(days, ({ id }) => id);
}

function skillsInSession(club: Omit<ScoredClub, 'students'>, ofWeek: WeekSkillsOf) {
  const held = club.sessions.filter(isCheckedIn);
  const firstDay = held.map(({ session_date }) => session_date).sort()[0];
  const classes = sortLiveTeams(club.teams);
  return (session: ClassSession) => {
    const isFirst = session.session_date === firstDay;
    const byClass = new Map<string | null, SessionSkills | null>();
    return (child: Student) => {
      const cls = classOfChild(child, classes);
      const key = cls?.key ?? null;
      if (!byClass.has(key)) {
        const team = phonicsTeamOf(cls && GROUP_CODE_OF_TRACK[cls.level]);
        const week = ofWeek(team, session.week_number);
        byClass.set(key, cls ? skillsOfClass(cls, session, club, week, isFirst) : week);
      }
      return byClass.get(key) ?? null;
    };
  };
}

/** Null for who has no level yet, and hears what the week teaches the youngest. */
function classOfChild(child: Student, classes: readonly Team[]): ClassOfLevel | null {
  const own = teamOfStudent(child, classes);
  if (own) return { key: own.team_id, level: own.level };
  const level = trackOfGroupCode(child.current_group);
  const team = classes.find(other => other.level === level);
  return level && { key: team?.team_id ?? level, level };
}

/** The phone of an adult who joined late has no sessions from before: by its first one the class is in mid-course. */
function skillsOfClass(
  { key, level }: ClassOfLevel,
  session: ClassSession,
  facts: LessonFacts,
  week: WeekSkills | null,
  isFirst: boolean,
): SessionSkills {
  if (isOnLessonScreen(session)) return { taught: [], reviewed: [], ...week, known: KNOWN[level] };
  const lessons = lessonsTaughtIn(session, { key, level }, facts).map(each => ({ level, ...each }));
  const [first] = lessons;
  const known = isFirst && first ? skillsKnownBefore(level, first.lesson) : KNOWN[level];
  return { ...skillsOfLessons(lessons), known };
}
