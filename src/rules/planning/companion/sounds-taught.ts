import { compareCodeUnits } from '../../../base/compare.ts';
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
import {
  inWeekRange,
  SESSIONS_PER_CYCLE,
  type WeekRange,
} from '../../course/calendar/club-cycles.ts';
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

/** All that a child answers about a sound tells, when its class had the lesson without it. */
const MISSED: TaughtOn = { quizzesFrom: '', testsFrom: '' };

/**
 * When each child was last taught a sound by the end of these weeks, with the class that it was in then. Only the
 * sessions that somebody of that class came to count.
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
  // Who stays in a level has had its sounds in the cycle before, too.
  const sinceCycleBefore = weeks && { ...weeks, from: weeks.from - SESSIONS_PER_CYCLE };
  const held = records.sessions.filter(
    session =>
      inWeekRange(session.week_number, sinceCycleBefore) && hasHadGroups(session, config, today),
  );
  held.sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const hadByClasses = new Set<string>();
  for (const session of held) {
    const soundsOfClass = soundsOf(session);
    const classes = classesOfSession(records.teams, session).map(team => {
      const sounds = soundsOfClass(team);
      return { ...team, sounds, had: sounds.map(sound => `${team.team_id} ${sound}`) };
    });
    // Only the days of these weeks matter. Finding out who was in which class takes long in a large club.
    const isNew = classes.some(({ had }) => had.some(each => !hadByClasses.has(each)));
    if (!isNew && !inWeeks(session)) continue;
    const { session_date: date } = session;
    const lesson = { quizzesFrom: startOf(date), testsFrom: startOf(dayAfter(date)) };
    const here = presentIds(session);
    const byClass = groupedBy(childrenIn(session), ({ team_id }) => team_id);
    for (const { team_id, sounds, had } of classes) {
      const children = byClass.get(team_id) ?? [];
      if (!children.some(({ student_id }) => here.has(student_id))) continue;
      for (const each of had) hadByClasses.add(each);
      for (const sound of sounds) {
        const since = taught.get(sound) ?? new Map<string, TaughtOn>();
        taught.set(sound, since);
        for (const { student_id: id } of children) {
          const own = here.has(id) ? lesson : MISSED;
          if (own.testsFrom >= (since.get(id)?.testsFrom ?? '')) since.set(id, own);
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
