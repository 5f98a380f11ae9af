import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { soundOfSkill } from '../../assessment/sounds/sound-evidence.ts';
import type { TaughtOn, TaughtSince } from '../../assessment/sounds/sound-matrix.ts';
import { lessonSkillsFor } from '../../assessment/sounds/week-skills.ts';
import { type ClubRecords, childrenInSessions } from '../../club/classes/children-in-session.ts';
import { classesOfSession } from '../../club/classes/classes-of-session.ts';
import {
  type ClubDate,
  type LessonFacts,
  lessonOfClassOnDay,
} from '../../club/classes/session-lessons.ts';
import { areGroupsOver } from '../../club/run/groups-over.ts';
import { inWeekRange, type WeekRange } from '../../course/calendar/club-cycles.ts';
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import {
  classOfTeam,
  type LessonRef,
  planLessonsOfClass,
  sameLessonRef,
} from '../../course/plan/lessons/block-lessons.ts';
import { normaliseSoundId } from '../../course/words/phonemes.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { phonicsTeamOf } from '../../model/club-constants.ts';
import type { Team } from '../../model/team.ts';
import { GROUP_CODE_OF_TRACK } from '../../model/tracks.ts';
import { isLessonOfWeek } from './level-lessons.ts';

/**
 * When each child was last taught a sound in these weeks. Only the sessions that it came to count, each with the
 * class that it was in then.
 */
export function soundsTaughtSince(
  config: ClubConfig,
  records: ClubRecords,
  weeks: WeekRange | null,
  today: string,
): TaughtSince {
  const inWeeks = ({ week_number }: { week_number: number }) => inWeekRange(week_number, weeks);
  // Some pages read the results of these weeks alone, and must come to the same answer.
  const assessments = records.assessments.filter(inWeeks);
  const childrenIn = childrenInSessions({ ...records, assessments });
  const soundsOf = soundsByClass({ config, sessions: records.sessions });
  const taught = new Map<string, Map<string, TaughtOn>>();
  const held = records.sessions.filter(
    session => inWeeks(session) && hasHadGroups(session, config, today),
  );
  for (const session of held) {
    const { session_date: date } = session;
    const lesson = { quizzesFrom: startOf(date), testsFrom: startOf(dayAfter(date)) };
    const here = presentIds(session);
    const present = childrenIn(session).filter(({ student_id }) => here.has(student_id));
    const byClass = groupedBy(present, ({ team_id }) => team_id);
    const soundsOfClass = soundsOf(session);
    for (const team of classesOfSession(records.teams, session)) {
      const children = byClass.get(team.team_id) ?? [];
      for (const sound of children.length > 0 ? soundsOfClass(team) : []) {
        const since = taught.get(sound) ?? new Map<string, TaughtOn>();
        taught.set(sound, since);
        for (const { student_id: id } of children) {
          if (lesson.testsFrom > (since.get(id)?.testsFrom ?? '')) since.set(id, lesson);
        }
      }
    }
  }
  return (studentId, sound) => taught.get(sound)?.get(studentId);
}

const dayAfter = (date: string) => dateOfDay(dayNumberOf(date) + 1);

const startOf = (date: string) => new Date(`${date}T00:00:00.000`).toISOString();

function hasHadGroups(session: ClassSession, config: ClubConfig, today: string): boolean {
  const { session_date, ended_at } = session;
  if (session_date !== today) return session_date < today;
  return Boolean(ended_at) || areGroupsOver(session, config);
}

/** Gives the new sounds that each class had in a session. */
function soundsByClass(facts: LessonFacts & { config: ClubConfig }) {
  const ofWeek = lessonSkillsFor(facts);
  return (session: ClassSession) => {
    const { session_date, week_number, club_plan: plan } = session;
    if (isLessonOfWeek(session)) {
      return ({ level }: Team) => {
        const skills = ofWeek(phonicsTeamOf(GROUP_CODE_OF_TRACK[level]), week_number);
        return skills?.taught.flatMap(skill => soundOfSkill(skill) ?? []) ?? [];
      };
    }
    // Of the next week: a first day, and a club that plans nothing, go by the calendar.
    const next = { session_date: dayAfter(session_date), week_number: week_number + 1 };
    return (team: Team) => {
      const cls = classOfTeam(team);
      const soundsOf = ({ lesson }: LessonRef) =>
        (lessonOutline(team.level, lesson).sounds ?? []).map(normaliseSoundId);
      // To catch up, each of the day's groups may have a lesson of its own.
      const inGroups = plan ? planLessonsOfClass(plan, cls.key, cls.level).in_groups : [];
      if (inGroups.length > 0) return inGroups.flatMap(soundsOf);

      const lessonOn = (day: ClubDate) => lessonOfClassOnDay(facts, cls, day);
      const lesson = lessonOn(session);
      const sounds = lesson ? soundsOf(lesson) : [];
      // After a day of stories or tests the class still has the same lesson before it.
      return sounds.length > 0 && !sameLessonRef(lesson, lessonOn(next)) ? sounds : [];
    };
  };
}
