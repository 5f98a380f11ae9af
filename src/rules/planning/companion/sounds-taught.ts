/*
 * Works out from attendance and lesson plans which sounds each child has been taught, and from
 * when on its answers about them count. `soundsTaughtSince` goes back through the finished
 * sessions, takes the sounds of each class from `soundsByClass`, and notes the lesson for a child
 * who came and `MISSED` for one who was away. It returns a lookup by child and sound, which
 * `soundsOfLevels` hands to `soundsHadBy` to list the sounds of some levels.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { soundOfSkill } from '../../assessment/sounds/sound-evidence.ts';
import type { TaughtOn, TaughtSince } from '../../assessment/sounds/sound-matrix.ts';
import { soundsHadBy } from '../../assessment/sounds/sounds-had.ts';
import { lessonSkillsFor } from '../../assessment/sounds/week-skills.ts';
import type { LessonFacts } from '../../club/classes/session-lessons.ts';
import { levelSince, trackOfStudent } from '../../club/classes/team-members.ts';
import {
  countedWeeks,
  inWeekRange,
  SESSIONS_PER_CYCLE,
  type WeekRange,
} from '../../course/calendar/club-cycles.ts';
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import { classOfTeam, type LessonRef } from '../../course/plan/lessons/block-lessons.ts';
import { isOnLessonScreen } from '../../course/plan/session-templates.ts';
import { normaliseSoundId, PHONEMES } from '../../course/words/phonemes.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import { hasBegun } from '../../model/begun.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { phonicsTeamOf } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { isLiveTeam, type Team } from '../../model/team.ts';
import { GROUP_CODE_OF_TRACK, type Track } from '../../model/tracks.ts';
import { lessonsTaughtIn } from './lessons-taught.ts';
import type { LevelLesson } from './level-lessons.ts';

/** All that a child answers about a sound tells, when its class had the lesson without it. */
const MISSED: TaughtOn = { quizzesFrom: '', testsFrom: '' };

interface ClubRecords {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  readonly sessions: readonly ClassSession[];
}

/**
 * When each child was last taught a sound by the end of these weeks, since it is in its level. Only the sessions that
 * somebody of its class came to count.
 */
export function soundsTaughtSince(
  config: ClubConfig,
  records: ClubRecords,
  weeks: WeekRange | null,
  today: string,
): TaughtSince {
  const inWeeks = ({ week_number }: { week_number: number }) => inWeekRange(week_number, weeks);
  // Children who have left stay in, so a session that only they came to still counts for their
  // class.
  const members = groupedBy(
    records.students.map(({ student_id: id, team_id, ...child }) => {
      return { id, team_id, since: levelSince(child) };
    }),
    ({ team_id }) => team_id,
  );
  const teams = records.teams.filter(isLiveTeam);
  const soundsOf = soundsByClass({ config, sessions: records.sessions });
  const taught = new Map<string, Map<string, TaughtOn>>();
  // Who stays in a level has had its sounds in the cycle before, too.
  const sinceCycleBefore = weeks && { ...weeks, from: weeks.from - SESSIONS_PER_CYCLE };
  const held = records.sessions.filter(
    session => inWeekRange(session.week_number, sinceCycleBefore) && isOver(session, today),
  );
  // Newest first, so that `hadByClasses` holds what came later by the time the cycle before is
  // reached. `filter` has made a new array, so the caller's order stays as it was.
  held.sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const hadByClasses = new Set<string>();
  for (const session of held) {
    const soundsOfClass = soundsOf(session);
    const classes = teams.map(team => {
      const sounds = soundsOfClass(team);
      return { ...team, sounds, had: sounds.map(sound => `${team.team_id} ${sound}`) };
    });
    // Of the cycle before only what was not taught again matters.
    const isNew = classes.some(({ had }) => had.some(each => !hadByClasses.has(each)));
    if (!isNew && !inWeeks(session)) continue;
    const { session_date: date } = session;
    // A quiz counts from the start of the lesson's day, a test from the start of the next. After a
    // lesson on Saturday, a test of that Saturday is too early for `testsFrom`, and one on Sunday
    // is not.
    const lesson = {
      quizzesFrom: startOf(date),
      testsFrom: startOf(dateOfDay(dayNumberOf(date) + 1)),
    };
    const here = presentIds(session);
    const hasCome = ({ id }: { id: string }) => here.has(id);
    for (const { team_id, sounds, had } of classes) {
      const children = (members.get(team_id) ?? []).filter(({ since }) => since <= date);
      if (!children.some(hasCome)) continue;
      // Noted only once somebody of the class has come: a lesson without children must not hide
      // the same sounds in an older session.
      for (const each of had) hadByClasses.add(each);
      for (const sound of sounds) {
        const since = taught.get(sound) ?? new Map<string, TaughtOn>();
        taught.set(sound, since);
        for (const child of children) {
          const own = hasCome(child) ? lesson : MISSED;
          // `MISSED` has an empty `testsFrom`, which sorts before any date. It is set where
          // nothing is noted yet, gives way to an older lesson that the child came to, and does
          // not replace a lesson: away in week 3 but there in week 1 leaves week 1.
          if (own.testsFrom >= (since.get(child.id)?.testsFrom ?? '')) since.set(child.id, own);
        }
      }
    }
  }
  return (studentId, sound) => taught.get(sound)?.get(studentId);
}

/**
 * All the sounds that some children of these levels have had by a session, in teaching order. Who stays for another
 * season still practises those of the one before.
 */
export function soundsOfLevels(
  levels: readonly LevelLesson[],
  { config, students, teams, sessions }: ClubRecords & { config: ClubConfig },
  { session_date, week_number }: Pick<ClassSession, 'session_date' | 'week_number'>,
): string[] {
  const ofLevels = (level: Track | null) => levels.some(lesson => lesson.level === level);
  // Inactive children drop out here, so a sound that only they have had is not listed.
  const records = {
    students: students.filter(child => child.active && ofLevels(trackOfStudent(child, teams))),
    teams: teams.filter(({ level }) => ofLevels(level)),
    sessions,
  };
  const weeks = countedWeeks(config, week_number);
  const taughtSince = soundsTaughtSince(config, records, weeks, session_date);
  const had = levels.map(({ level, lesson }) => {
    const children = records.students.filter(child => trackOfStudent(child, teams) === level);
    const haveHad = soundsHadBy(level, lesson, { taughtSince });
    // The empty list asks about the level and lesson alone. The children are then asked one by
    // one, so a single child who has had the sound is enough.
    return (sound: string) =>
      haveHad(sound, []) || children.some(({ student_id }) => haveHad(sound, [student_id]));
  });
  return PHONEMES.map(({ id }) => id).filter(id =>
    had.some(haveHad => haveHad(normaliseSoundId(id))),
  );
}

/**
 * Without a zone the text is read as local midnight; the result is in UTC, so it compares as text
 * with other ISO times.
 */
const startOf = (date: string) => new Date(`${date}T00:00:00.000`).toISOString();

function isOver(session: ClassSession, today: string): boolean {
  const { session_date, ended_at } = session;
  // A session of an earlier day counts even if nobody ended it, one of today only when it has been
  // ended.
  return hasBegun(session) && (session_date < today || (session_date === today && !!ended_at));
}

/** Gives the new sounds that each class had in a session. */
function soundsByClass(facts: LessonFacts & { config: ClubConfig }) {
  const ofWeek = lessonSkillsFor(facts);
  return (session: ClassSession) => {
    if (isOnLessonScreen(session)) {
      return ({ level }: Team) => {
        const skills = ofWeek(phonicsTeamOf(GROUP_CODE_OF_TRACK[level]), session.week_number);
        return skills?.taught.flatMap(skill => soundOfSkill(skill) ?? []) ?? [];
      };
    }
    return (team: Team) => {
      // Normalised like the ids that `soundsOfLevels` looks up, so that both meet under the same
      // key of `taught`.
      const soundsOf = ({ lesson }: LessonRef) =>
        (lessonOutline(team.level, lesson).sounds ?? []).map(normaliseSoundId);
      return lessonsTaughtIn(session, classOfTeam(team), facts).flatMap(soundsOf);
    };
  };
}
