import type {
  LessonScript,
  ScriptAdult,
  SplitStationScreen,
} from '../../course/lesson/lesson-script.ts';
import { isShowDay } from '../../course/lesson/lesson-stages.ts';
import type { RedAlert } from '../../course/lesson/red-alert-lines.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import {
  type LessonsBySlot,
  withoutEmptyLevels,
} from '../../course/plan/lessons/lessons-by-slot.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubTier } from '../../model/tiers.ts';
import type { Track } from '../../model/tracks.ts';
import { classesOnDay } from './default-teams.ts';
import { withLevelsToCome } from './levels-to-come.ts';
import {
  type LessonFacts,
  lessonOfMost,
  lessonsOfTracks,
  scriptOfMost,
} from './session-lessons.ts';
import { type ClubChildren, planClassesOf } from './taught-levels.ts';

/*
 * The families come on the show day of most classes. A class that is behind has its own show on another day, to which
 * nobody has invited them.
 */

/** Whether the families come to see what the children have learned. */
export function isClubShow(lessons: LessonsBySlot, classes: readonly PlanClass[]): boolean {
  return isShowDay(scriptOfMost(lessons, classes)?.lesson_id);
}

/** The same of a session that may have no plan yet. */
export function isShowSession(session: ClassSession, club: ClubChildren & LessonFacts): boolean {
  if (!hasGroups(session)) return false;
  const ofDay = classesOnDay(club, session);
  const classes = planClassesOf(withLevelsToCome(ofDay, session));
  return isShowDay(lessonOfMost(lessonsOfTracks(club, classes, session), classes)?.lesson);
}

/** Every ready-made lesson has group rounds, for which the adults bring things. */
export function hasGroups({ club_plan }: Pick<ClassSession, 'club_plan'>): boolean {
  return (
    !club_plan ||
    club_plan.blocks.some(block => block.enabled && block.block_type === 'station_split')
  );
}

/** The lessons for the warm-up, which welcomes the families: all classes join in that day, and none on another. */
export function warmUpLessons(
  lessons: LessonsBySlot,
  deciding: readonly PlanClass[],
  empty: readonly ClubTier[],
): LessonsBySlot {
  const shared = scriptOfMost(lessons, deciding);
  if (!shared) return lessons;
  const isShow = isShowDay(shared.lesson_id);
  const taken = (lesson: LessonScript | null) =>
    lesson && isShowDay(lesson.lesson_id) !== isShow ? shared : lesson;
  const joined = {
    WHOLE: shared,
    B1: taken(lessons.B1),
    B2: taken(lessons.B2),
    INT: taken(lessons.INT),
    ADV: taken(lessons.ADV),
  };
  return withoutEmptyLevels(joined, empty);
}

/**
 * The class that waits away from the big screen while its show is in the other round. With the families it would watch
 * what is on the screen; without them it needs something to do.
 */
export function waitsWithoutFamilies(
  lessons: LessonsBySlot,
  classes: readonly PlanClass[],
  waiting: Track,
): boolean {
  return isShowDay(lessons[waiting]?.lesson_id) && !isClubShow(lessons, classes);
}

/** What the show's texts say of the families, and what holds among the children alone. */
const AMONG_CHILDREN: readonly (readonly [RegExp, string])[] = [
  [/ before the families/, ''],
  [/; the families have time/, ''],
  [/Tell the families[^“]*“[^”]*” ?/, ''],
  [/(read|Read) (their|your) writing to the families/, '$1 $2 writing to each other'],
  [/They may ask one question/, 'Ask one question each'],
  [/a family may ask/, 'somebody may ask'],
  [/Show the families/, 'Show the others'],
  [/Let the families/, 'Let some of the children'],
  [/the families came to enjoy the reading/, 'the children read for joy'],
  [/ that the family understands/, ' that the others understand'],
];

/** The lesson of a day on which a class has its show and nobody is invited. */
export function showAmongChildren(lesson: LessonScript): LessonScript {
  return {
    ...lesson,
    screens: lesson.screens.map(screen =>
      screen.layout_mode === 'SPLIT_STATION' ? roundAmongChildren(screen) : screen,
    ),
  };
}

/** What the adults read of such a lesson's sounds. */
export function alertAmongChildren(alert: RedAlert): RedAlert {
  const { let_go, watch } = alert.accent;
  return {
    ...alert,
    teacher: amongChildren(alert.teacher),
    accent: { let_go: amongChildren(let_go), watch },
  };
}

function amongChildren(text: string): string {
  return AMONG_CHILDREN.reduce((result, [said, instead]) => result.replace(said, instead), text);
}

function roundAmongChildren(screen: SplitStationScreen): SplitStationScreen {
  const { teacher_actions, big_screen_ui } = screen;
  const { INT, ADV } = big_screen_ui.right;
  const taskOf = (adult: ScriptAdult) => amongChildren(teacher_actions[adult]);
  return {
    ...screen,
    teacher_actions: { A1: taskOf('A1'), A2: taskOf('A2'), A3: taskOf('A3') },
    big_screen_ui: {
      ...big_screen_ui,
      right: {
        INT: { ...INT, instruction: amongChildren(INT.instruction) },
        ADV: { ...ADV, instruction: amongChildren(ADV.instruction) },
      },
    },
  };
}
