import { isOneOf } from '../../../base/fields.ts';
import { listText } from '../../../base/figure-text.ts';
import { mayHaveBookCircle, withoutBookCircle } from '../../club/classes/book-circle.ts';
import {
  nobodyYetNotes,
  olderTables,
  oneTableNotes,
  tablesInPairs,
} from '../../club/classes/empty-classes.ts';
import {
  helpWithShapes,
  isForEmptyShapes,
  pairsAtTables,
  withEmptyClasses,
  withoutEmptyShapes,
} from '../../club/classes/one-table.ts';
import { noLessonNotes } from '../../club/classes/session-blocks.ts';
import { levelsOfOneChild, levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import { CARD_TRACKS, type CardTrack } from '../../course/cards/mission-cards.ts';
import {
  type LessonScript,
  type ScriptAdult,
  screenOf,
} from '../../course/lesson/lesson-script.ts';
import { isScreenId } from '../../course/plan/block-types/block-catalogue.ts';
import { textForTable } from '../../course/plan/lessons/table-texts.ts';
import { NO_A3_MARKER } from '../../course/plan/staff-note-texts.ts';
import { type OnlyChild, onlyChildNote } from '../../course/run/only-child.ts';
import { ADULT_SEATS } from '../../course/run/script-adults.ts';
import type { Track } from '../../model/tracks.ts';
import {
  type ClubDay,
  type ClubView,
  contentOf,
  idleAtScreen,
  levelsNotInView,
} from './club-day.ts';
import { withTasks } from './view-tasks.ts';

/** A club without mentors has no Book Circle to give tasks to. */
export function withoutMentors(
  { session, records }: ClubDay,
  { view }: ClubView,
  lesson: LessonScript,
): LessonScript {
  const isGroupRound = view === 'P3' || view === 'P4';
  if (!isGroupRound || mayHaveBookCircle(records.students, session)) return lesson;
  return withTasks(lesson, view, withoutBookCircle);
}

/**
 * An adult whose classes have no children yet, or no lesson, reads that in place of the task, and has nothing
 * to get ready for them.
 */
export function withoutIdleClasses(
  day: ClubDay,
  shown: ClubView,
  lesson: LessonScript,
): LessonScript {
  const { run, config, session, taught } = day;
  const { view, block, isNobodyAtScreen, children } = shown;
  const empty = levelsWithoutChildren(children);
  const others = levelsNotInView(shown);
  const idle = idleAtScreen(shown);
  const ofOne = levelsOfOneChild(children, session);
  const isUsual = empty.length === 0 && ofOne.length === 0 && !idle;
  if (!block || (isUsual && !block.only)) return lesson;
  const { plan, blocks, staff_mode } = run;
  const runPlan = { ...plan, blocks, staff_mode, blockTypes: config };
  const nobodyYet = nobodyYetNotes(runPlan, block, children);
  const notes = { ...noLessonNotes(taught, block), ...nobodyYet };
  const oneTable = oneTableNotes(runPlan, block, children);
  const inPairs = tablesInPairs(children);
  const isGroupRound = block.block_type === 'station_split';
  const standsIn = staff_mode === '2_ADULTS' && Boolean(oneTable.T1 || oneTable.T2);
  // On the first day A1 has the lesson that the card announces, also that of the tables.
  const hasFirstCards = isNobodyAtScreen && !isGroupRound;
  const withA3 =
    standsIn || (hasFirstCards && staff_mode === '2_ADULTS')
      ? withoutMentors(day, shown, contentOf(day, shown, '3_ADULTS').lesson)
      : lesson;
  const ofA3 = isScreenId(view) ? screenOf(withA3, view) : undefined;
  /** A table that the plan gives to an adult with a class of her own, while A3 reads only that the other is empty. */
  const besideOwnClass = (adult: ScriptAdult, atTables = ''): string[] => {
    const seat = ADULT_SEATS[adult];
    const isTold = adult === 'A3' || oneTable[seat] || block.staff_notes?.[seat];
    if (!isGroupRound || !nobodyYet.T3 || !atTables || isTold) return [];
    const led = olderTables(children).filter(track => shown.seatClasses[seat]?.includes(track));
    return led.length > 0 ? [textForLed(atTables, led)] : [];
  };
  const mended = (
    texts: Readonly<Record<ScriptAdult, string>>,
    atTables: string | undefined,
    isShort = false,
  ) => {
    const textOf = (adult: ScriptAdult) => {
      const seat = ADULT_SEATS[adult];
      if (hasFirstCards && adult === 'A1') return textForLed(atTables ?? '', olderTables(children));
      const [note, stays] = [notes[seat], oneTable[seat]];
      if (!isGroupRound && !note && !stays) {
        const isAway = adult === 'A3' && staff_mode === '2_ADULTS';
        if (block.staff_notes?.[seat]) return texts[adult];
        const help = isAway ? '' : helpWithShapes(empty);
        const task = taskTogether(texts[adult], { empty, why: 'nobody yet', help });
        return view === 'P5' ? withOtherBook(day, task, lesson, empty) : task;
      }
      const [own = '', ...takenOver] = texts[adult].split(NO_A3_MARKER);
      if (isGroupRound && block.only) return note ?? own;
      const led = CARD_TRACKS.filter(track => shown.seatClasses[seat]?.includes(track));
      const atTable = stays && atTables && textForLed(atTables, led);
      // A3 knows the tables, and hears of a single child with the cards; one adult alone with what comes first.
      const single = day.isAlone ? [] : notesOfOne(ofOne, led);
      const told = standsIn ? [stays, ...single] : [!isShort && stays];
      const ownTask = atTable ? [atTable, ...told].filter(Boolean).join(' ') : (note ?? own);
      const task = [ownTask, ...besideOwnClass(adult, atTables)].join(' Also: ');
      // What A2 takes over from A3 is for other classes.
      const ofOthers = takenOver.flatMap(text => pairsAtTables(text, inPairs, ofOne) ?? []);
      return [task, ...ofOthers].join(NO_A3_MARKER);
    };
    return { A1: textOf('A1'), A2: textOf('A2'), A3: textOf('A3') };
  };
  return {
    ...lesson,
    screens: lesson.screens.map(screen => {
      if (screen.screen_id !== view) return screen;
      const { teacher_actions, teacher_cues, things = {} } = screen;
      const student_actions = { ...screen.student_actions };
      for (const level of idle ? [...others, idle] : others) delete student_actions[level];
      const adults = {
        student_actions,
        teacher_actions: mended(teacher_actions, ofA3?.teacher_actions.A3),
        ...(teacher_cues && { teacher_cues: mended(teacher_cues, ofA3?.teacher_cues?.A3, true) }),
        ...(standsIn && {
          things: { ...things, A1: [...(things.A1 ?? []), ...(things.A3 ?? [])] },
        }),
      };
      if (screen.layout_mode !== 'SPLIT_STATION' || !(isNobodyAtScreen || idle)) {
        return { ...screen, ...adults };
      }
      const { left, right } = screen.big_screen_ui;
      const big_screen_ui = { left: { ...left, widgets: [] }, right };
      return { ...screen, ...adults, big_screen_ui };
    }),
  };
}

/** What an adult does while everybody is together; `help` where all of it was for groups that the screen leaves out. */
function taskTogether(
  text: string,
  { empty, why, help }: { empty: readonly Track[]; why: string; help: string },
): string {
  const tasks = text.split(NO_A3_MARKER).filter(task => !isForEmptyShapes(task, empty));
  if (tasks.length === 0) return help;
  return withEmptyClasses(withoutEmptyShapes(tasks.join(NO_A3_MARKER), empty), empty, why);
}

/** Where a class has no children, its little book is not there for the buddies. */
function withOtherBook(
  { seasons }: ClubDay,
  task: string,
  lesson: LessonScript,
  empty: readonly Track[],
): string {
  const reading = screenOf(lesson, 'P5')?.big_screen_ui.reading;
  const levels = (['B1', 'B2'] as const).filter(level => !empty.includes(level));
  const read = levels.map(level => reading?.[level]);
  const missing = seasons.with_content
    .flatMap(({ lessons }) => lessons)
    .flatMap(({ minibooks: { B1, B2 } }) => [B1.title, B2.title])
    .filter(title => !read.includes(title) && task.includes(`“${title}”`));
  if (missing.length === 0) return task;
  return `${task} No ${listText(missing.map(title => `“${title}”`))} today: any other little book will do.`;
}

/** What A3 does at the tables, for an adult who leads them or one of them. */
function textForLed(text: string, [table, other]: readonly CardTrack[]): string {
  return table && !other ? textForTable(text, table) : text;
}

function notesOfOne(ofOne: readonly OnlyChild[], led: readonly CardTrack[]): string[] {
  const single = ofOne.filter(({ level }) => isOneOf(led, level));
  if (single.length === 0) return [];
  // The other table has an adult of its own.
  const apart = led.length === 1 ? single.map(child => ({ ...child, partner: null })) : single;
  return [onlyChildNote(apart, 'works with you')];
}
