/*
 * Builds a club in which some classes have children and some have none, then compares what the
 * planning, script and screen code say in two worlds: the empty classes still present, or marked
 * as deleted. `clubWith` makes the records, `nextSession` stores a plan made while the empty
 * classes are there, and `saidOf` gathers the output into one plain object. Each case first checks
 * a few known values and then requires both worlds to be equal.
 */
import { expect, test } from 'vitest';
import { lessonStoryOf } from '../content/seasons/lesson-stories.ts';
import { seasonRegistry } from '../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../content/seasons/sample-lesson.ts';
import { lessonsHad } from '../rules/club/classes/lessons-had.ts';
import { classTimelines, timelineProblems } from '../rules/course/plan/classes/class-timelines.ts';
import type { LessonPlan, PlannedLesson } from '../rules/course/plan/lesson-plan.ts';
import type { LessonId } from '../rules/model/lesson-ids.ts';
import type { Track } from '../rules/model/tracks.ts';
import { planDay } from '../rules/planning/builder/plan-day.ts';
import { openedPlan, settledPlan } from '../rules/planning/builder/settled-plan.ts';
import { scriptDayOf, sessionScriptOf } from '../rules/print/script-day.ts';
import { clubViewOf } from '../rules/screen/club/club-day.ts';
import { clubPromptOf } from '../rules/screen/club/club-notes.ts';
import { aChild, aClass, aClub } from '../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../testing/course/plans.ts';

/*
 * The children of a class have moved to another one, and nobody has deleted it. Every page and paper must say what it
 * would say without that class.
 */

const club = aClub();
/**
 * The held session is in week 2 and the one being planned is in week 3, which is also today.
 */
const HELD = saturdayOf(2);
const TODAY = saturdayOf(3);

type Lessons = Readonly<Record<string, LessonId>>;

/**
 * aces and comets share B2 on purpose: an empty class can then disturb a class with children
 * through their common level.
 */
const LEVELS: Readonly<Record<string, Track>> = {
  sunrise: 'B1',
  aces: 'B2',
  comets: 'B2',
  drummers: 'INT',
  bookworms: 'ADV',
};

const lesson = (id: LessonId): PlannedLesson => ({ pack: 'SEASON_A', lesson: id });

/** The classes with the lessons that they had last. Only those in `taken` have children. */
function clubWith(had: Lessons, taken: readonly string[]) {
  // The name serves as the id too, and it must be a key of `LEVELS`, or the class would have no
  // level.
  const all = Object.keys(had).map(name =>
    aClass({ team_id: name, name, level: LEVELS[name]!, created_at: '2026-01-01T08:00:00.000Z' }),
  );
  const students = taken.flatMap(team_id =>
    ['a', 'b'].map(id => aChild({ student_id: `${team_id}-${id}`, team_id })),
  );
  const lessons = Object.entries(had).flatMap(([name, id]) =>
    [name, LEVELS[name]].map(key => [`station_split-1@${key}`, lesson(id)]),
  );
  // Attendance is built from the children alone, so the empty classes have a lesson in the plan
  // but nobody present.
  const held = sessionOfWeek(
    2,
    Object.fromEntries(students.map(({ student_id }) => [student_id, 'P'])),
    {
      club_plan: aPlan([aBlock('station_split')], { lessons: Object.fromEntries(lessons) }),
      ended_at: `${HELD}T12:00:00.000Z`,
    },
  );
  // Six hours after the held session ended, so the classes still existed while it ran.
  const deleted_at = `${HELD}T18:00:00.000Z`;
  // `left` keeps every class in the list, and only those without children gain `deleted_at`. The
  // rest are the same objects as in `all`, so a difference in the output can come only from the
  // deletion.
  const left = all.map(team => (taken.includes(team.team_id) ? team : { ...team, deleted_at }));
  return { held, students, all, left };
}

type Club = ReturnType<typeof clubWith>;

/** The next session as the schedule builder stores it while the empty classes are there. */
function nextSession({ held, students, all }: Club, edit: (plan: LessonPlan) => LessonPlan) {
  const session = sessionOfWeek(3);
  const day = dayOf(session, { held, students, teams: all });
  // The plan is opened, edited and then settled against the same day. A plan that cannot be
  // settled throws with its problems, so a bad setup is not mistaken for a failed comparison.
  const settled = settledPlan(edit(openedPlan(day, [held]).plan), day);
  if (!settled.ok) throw new Error(settled.problems.join(' '));
  return { ...session, club_plan: settled.schedule };
}

type Session = ReturnType<typeof sessionOfWeek>;
type Records = Pick<Club, 'held' | 'students'> & { readonly teams: Club['all'] };

/**
 * The session under test comes after the held one in `sessions`, and the day is worked out afresh
 * for each list of teams.
 */
const dayOf = (session: Session, { held, students, teams }: Records) =>
  planDay({
    seasons: seasonRegistry,
    storyOf: lessonStoryOf,
    club,
    session,
    sessions: [held, session],
    teams,
    students,
    today: TODAY,
  });

/** What the pages and papers of the session say. */
function saidOf(session: Session, records: Records) {
  const { held, students, teams } = records;
  const day = dayOf(session, records);
  const { plan } = openedPlan(day, [held]);
  const timelines = classTimelines(plan, day.lessons, day.options);
  const script = scriptDayOf(
    club,
    { classSessions: [held, session], teams, students },
    { session: session.class_session_id, week: null },
    TODAY,
    seasonRegistry,
    SAMPLE_LESSON,
  );
  const screen = script.club!;
  const card = sessionScriptOf(script, script.lesson!, null);
  // The levels that have children. Each child's class must be in `teams`, which holds for both
  // lists because deleted classes stay in them.
  const levels = new Set(
    students.map(child => teams.find(({ team_id }) => team_id === child.team_id)!.level),
  );
  // Entries of levels without children are left out, since they would not concern any child and
  // may differ between the two worlds.
  const ofLevels = <Value>(values: Readonly<Record<Track, Value>>) =>
    Object.fromEntries(Object.entries(values).filter(([level]) => levels.has(level as Track)));
  // Everything is reduced to plain values, so that `toEqual` can compare the two worlds field by
  // field.
  return {
    lessons: ofLevels(script.lessons),
    had: ofLevels(lessonsHad(club, { sessions: [held], students, teams }, TODAY)),
    story: day.nextStory!.lesson.lesson,
    clashes: timelineProblems(timelines).map(({ problem }) => problem.text),
    card: [card?.script, card?.warm_up, card?.blank, card?.absent],
    views: screen.run.stops.map(stop => {
      const view = clubViewOf(screen, stop);
      const { lines } = clubPromptOf(screen, view, null);
      return [stop.view, view.atScreen.lesson.lesson_id, view.hasNoLesson, lines];
    }),
  };
}

const asOpened = (plan: LessonPlan) => plan;
/**
 * Null is set for both rounds of comets, the class with children. aces, empty and on the same
 * level, keeps the lesson that the opened plan gave it.
 */
const withoutLesson = (plan: LessonPlan): LessonPlan => {
  const rounds = ['station_split-1@comets', 'station_split-2@comets'].map(key => [key, null]);
  return { ...plan, lessons: { ...plan.lessons, ...Object.fromEntries(rounds) } };
};

// Each row gives the classes with children, the last lessons had, the edit to the stored plan and
// some values that must appear. In the first row comets had L01, so B2 must come to L02 although
// the empty aces already had it. In the second, aces is behind at L01, and B2 must still count as
// having had L02. The third expects no particular value, so there the comparison of the two worlds
// does the work.
test.each<[string, readonly string[], Lessons, typeof asOpened, object]>([
  [
    'a class that is further on',
    ['sunrise', 'comets'],
    { sunrise: 'L02', aces: 'L02', comets: 'L01' },
    asOpened,
    { lessons: { B2: { lesson: 'L02' } } },
  ],
  [
    'a class that is behind',
    ['sunrise', 'comets'],
    { sunrise: 'L02', aces: 'L01', comets: 'L02' },
    asOpened,
    { had: { B2: 'L02' } },
  ],
  [
    'a class beside one with "No lesson"',
    ['sunrise', 'comets'],
    { sunrise: 'L02', aces: 'L02', comets: 'L02' },
    withoutLesson,
    {},
  ],
  [
    'classes that would have their show',
    ['sunrise'],
    { sunrise: 'L10', aces: 'L11', comets: 'L11', drummers: 'L11', bookworms: 'L11' },
    asOpened,
    { lessons: { B1: { lesson: 'L11' } } },
  ],
])('%s, left empty, changes nothing', (_, taken, had, edit, expected) => {
  const records = clubWith(had, taken);
  const { held, students, all, left } = records;
  // Both the week 3 session as the helper makes it and the one with a stored plan are tried. The
  // edit affects only the second.
  for (const session of [sessionOfWeek(3), nextSession(records, edit)]) {
    const said = saidOf(session, { held, students, teams: all });
    // The known values come first, because two worlds that were wrong in the same way would still
    // be equal.
    expect(said).toMatchObject(expected);
    expect(said).toEqual(saidOf(session, { held, students, teams: left }));
  }
});
