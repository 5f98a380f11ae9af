import { classesOnItsDay } from '../club/classes/default-teams.ts';
import { withLevelsToCome } from '../club/classes/levels-to-come.ts';
import {
  lessonOfMost,
  lessonsOfTracks,
  lessonsOfTracksInWeek,
  withComingLessons,
} from '../club/classes/session-lessons.ts';
import { levelsWithoutChildren, planClassesOf } from '../club/classes/taught-levels.ts';
import type { PartsDay } from '../club/run/part-tasks.ts';
import { readyMadePlan } from '../club/run/ready-made-plan.ts';
import { nextClubDay } from '../club/sessions/session-days.ts';
import { type LessonScreen, type LessonScript, screenOf } from '../course/lesson/lesson-script.ts';
import type { SeasonRegistry } from '../course/lesson/season-registry.ts';
import {
  type BlockView,
  isScreenId,
  TYPED_BLOCK,
} from '../course/plan/block-types/block-catalogue.ts';
import { blocksForAdults } from '../course/plan/block-types/type-tasks.ts';
import { type LessonRef, sameLessonRef } from '../course/plan/lessons/block-lessons.ts';
import type { SharedWarmUp } from '../course/run/adult-scripts.ts';
import { viewStops } from '../course/run/stop-navigation.ts';
import type { ClassSession } from '../model/class-session.ts';
import type { Cohort } from '../model/club-config.ts';
import type { StaffMode } from '../model/club-constants.ts';
import type { Student } from '../model/student.ts';
import type { Team } from '../model/team.ts';
import { TRACKS, type Track } from '../model/tracks.ts';
import { adultsLessonOf } from '../screen/club/adults-lesson.ts';
import { wantedStoryId } from '../screen/club/club-books.ts';
import {
  type ClubDay,
  type ClubScreenRecords,
  clubDayOf,
  clubViewOf,
  partsOfClubDay,
  sharedWarmUpOf,
} from '../screen/club/club-day.ts';
import { type ClubRun, clubRunOf } from '../screen/club/club-run.ts';
import type { OpenedStory } from '../stories/story-entry.ts';
import { type ScriptPlan, scriptPlanOf } from './script-plan.ts';

/** The day that script cards are for. */
export interface ScriptDay {
  readonly week: number;
  readonly lessons: TrackLessonRefs;
  /** Of most classes. */
  readonly lesson: LessonRef | null;
  readonly plan: ScriptPlan | null;
  /** The session as the big screen shows it; null when the cards are for none. */
  readonly club: ClubDay | null;
}

/** What the adults of a session do: its classes may be at different lessons. */
export interface SessionScript {
  readonly script: LessonScript;
  readonly lessons: TrackLessonRefs;
  readonly seasons: SeasonRegistry;
  readonly warm_up: SharedWarmUp | null;
  /** Group rounds in which the class at the big screen has no lesson: A1 has nothing to teach there. */
  readonly blank: ReadonlySet<BlockView>;
  readonly absent: readonly Track[];
}

type TrackLessonRefs = Readonly<Record<Track, LessonRef | null>>;

interface ScriptRecords {
  readonly classSessions: readonly ClassSession[];
  readonly teams: readonly Team[];
  readonly students: readonly Student[];
  /** For how many adults this device plans a session. */
  readonly staffMode?: StaffMode | undefined;
  /** Their sounds come again in the warm-up. */
  readonly plans?: ClubScreenRecords['plans'];
}

/** Without a session or a week the cards are for the club's next session. */
export function scriptDayOf(
  { config, start_date }: Pick<Cohort, 'config' | 'start_date'>,
  club: ScriptRecords,
  asked: { readonly session: string | null; readonly week: number | null },
  today: string,
  seasons: SeasonRegistry,
  sampleLesson: LessonScript,
): ScriptDay {
  const { classSessions: sessions, staffMode, plans = [] } = club;
  const session = sessions.find(({ class_session_id }) => class_session_id === asked.session);
  const { teams, students } = classesOnItsDay(club, session, today);
  const read = { sessions, teams, students, observations: [], plans, homeCap: undefined };
  const records = withLevelsToCome(read, session ?? null);
  const classes = planClassesOf(records);
  const facts = withComingLessons({ config, sessions }, classes, today);
  if (!session) {
    const next = nextClubDay(sessions, today, start_date);
    const week = asked.week ?? next.week_number;
    const lessons =
      asked.week === null
        ? lessonsOfTracks(facts, classes, next)
        : lessonsOfTracksInWeek(facts, classes, week);
    const lesson = lessonOfMost(lessons, classes);
    return { week, lessons, lesson, plan: null, club: null };
  }
  const stored = scriptPlanOf(session, config);
  const ready = stored ? null : readyMadePlan({ config, sessions }, session, staffMode);
  // Any other ready-made plan is a lesson, and the page offers its lengths. They know nothing of removed types.
  const isFollowed =
    ready &&
    (ready.preset_id === 'week1_baseline' ||
      ready.blocks.some(({ block_type }) => block_type === TYPED_BLOCK));
  const plan = isFollowed ? scriptPlanOf({ club_plan: ready }, config) : stored;
  const usual = clubRunOf(session, config, ready, session.updated_at);
  const run: ClubRun = plan
    ? {
        ...usual,
        pacing: plan.pacing,
        stops: viewStops(plan.pacing),
        staff_mode: plan.staff_mode,
        blocks: blocksForAdults(config, plan.blocks),
      }
    : usual;
  const lessons = lessonsOfTracks(facts, classes, session);
  return {
    week: session.week_number,
    lessons,
    lesson: lessonOfMost(lessons, classes),
    plan,
    club: clubDayOf(
      { seasons, config, records, session, today, run, chosenClass: null },
      sampleLesson,
    ),
  };
}

/** What the adults do in the parts of the session; null when the cards are for none. */
export function partsDayOf({ club }: Pick<ScriptDay, 'club'>): PartsDay | null {
  return club && partsOfClubDay(club);
}

/** The library book that the session reads: the picture book's, else that of a block of the club's own type. */
export function storyIdOfDay({ club }: ScriptDay): string | null {
  if (!club) return null;
  const { stops } = club.run;
  const ids = [...stops.filter(({ view }) => view === 'P2'), ...stops].flatMap(
    stop => wantedStoryId(club, clubViewOf(club, stop)) ?? [],
  );
  return ids[0] ?? null;
}

/** Null for a lesson that the session doesn't teach. `opened` is the story of `storyIdOfDay`. */
export function sessionScriptOf(
  { club, lessons }: ScriptDay,
  lesson: LessonRef,
  opened: OpenedStory | null,
): SessionScript | null {
  const isTaught = TRACKS.some(track => sameLessonRef(lessons[track], lesson));
  if (!club || !isTaught) return null;
  const screens = new Map<string, LessonScreen>();
  let { tiered_qa } = club.dayLesson;
  // The words of the class away from the screen stand in the other round, which may be hidden.
  let groups = club.dayLesson;
  let warm_up: SharedWarmUp | null = null;
  const blank = new Set<BlockView>();
  for (const stop of [...club.run.stops].reverse()) {
    const { view } = stop;
    const clubView = clubViewOf(club, stop);
    const shown = adultsLessonOf(club, clubView, opened);
    if (clubView.hasNoLesson) blank.add(view);
    else blank.delete(view);
    if (view === 'P1') warm_up = sharedWarmUpOf(club, clubView);
    const screen = isScreenId(view) && screenOf(shown, view);
    if (screen) screens.set(view, screen);
    if (screen && screen.layout_mode === 'SPLIT_STATION') groups = shown;
    if (view === 'QA') tiered_qa = shown.tiered_qa;
  }
  const script = {
    ...club.dayLesson,
    tiered_qa,
    screens: groups.screens.map(screen => screens.get(screen.screen_id) ?? screen),
  };
  const absent = levelsWithoutChildren(club.records);
  return { script, lessons, seasons: club.seasons, warm_up, blank, absent };
}
