import {
  BIG_PAPERS,
  PLACEMENT_PAPERS,
  papersOfSession,
  papersOfTests,
  skillCardsOfSession,
  type TestPapers,
} from '../assessment/hub/assessment-blocks.ts';
import {
  MOVE_UP_LENGTH,
  SAY_LETTER_SOUND,
  SAY_MADE_UP_WORDS,
} from '../assessment/hub/how-to-texts.ts';
import { hasFirstLesson, isOffScreenTask } from '../club/classes/empty-classes.ts';
import { mayBeInAnyLevel } from '../club/classes/taught-levels.ts';
import { testingSeats, testsChildren } from '../club/run/children-to-test.ts';
import { CARD_TRACKS } from '../course/cards/mission-cards.ts';
import { type LessonScreen, type ScriptAdult, screenOf } from '../course/lesson/lesson-script.ts';
import { isScreenId } from '../course/plan/block-types/block-catalogue.ts';
import { NO_A3_MARKER } from '../course/plan/staff-note-texts.ts';
import { firstSentence } from '../course/run/script-adults.ts';
import { shortLevelName } from '../model/levels.ts';
import { adultsLessonOf } from '../screen/club/club-books.ts';
import {
  blockOfStop,
  type ClubDay,
  clubViewOf,
  isFirstLesson,
  viewsInPlace,
} from '../screen/club/club-day.ts';
import { startOffScreen } from '../screen/club/off-screen-class.ts';
import { CLASSES_BY_SHEET } from './class-lines.ts';
import type { TaskCard, TaskRow } from './task-cards.ts';

/** How something goes that a task only names. */
export interface TaskHelp {
  readonly name: string;
  readonly text: string;
}

/** A child who is new that day has no code before somebody types it in. */
const WHOSE_SHEET =
  'Write the learner code on the sheet, or the name of a child who has no code yet.';
const SHARE_OUT =
  'Do others test, too? Share out the list first: on a laptop or phone it may have another order.';

/** Whoever has no device has no guide to a placement either. */
export const PLACEMENT_ON_PAPER: TaskHelp = {
  name: 'Tests without a device',
  text: `Take a record sheet for each child. ${WHOSE_SHEET} Sheet and placement cards must be of the same form: the one beside the child’s name on this card. None there? Take Form A and Form B in turn. ${SHARE_OUT} Ask: “Do you want to read with me today?” Everybody begins at 1 Paragraph, and the line beside each heading says where to go next. First sentence or first 5 all wrong? Stop there, tick “Stopped early” and go on by that line. For 2 Story you need a watch that shows seconds: start with the first word, stop the child after 60 seconds and write the time at T. At 5 say: “${SAY_MADE_UP_WORDS}” At 6 ask: “${SAY_LETTER_SOUND}” In the boxes at the left, L1 is line 1; at the foot it is the child’s level, which you never tell the child. Give each finished sheet to whoever has the laptop.`,
};

/** Its record sheet says how it goes. */
const BIG_ON_PAPER: TaskHelp = {
  name: PLACEMENT_ON_PAPER.name,
  text: `Take the cards and the record sheet of the form beside the child’s name on this card. None there? Take the three forms in turn. ${WHOSE_SHEET} ${SHARE_OUT} Ask: “Do you want to read with me today?” The sheet says how it goes on; you need a watch that shows seconds. Never tell a child its level. Give each finished sheet to whoever has the laptop.`,
};

/** Between two rounds, for whoever has to tell apart the children who missed the first. */
const BOTH_ON_PAPER: TaskHelp = {
  name: PLACEMENT_ON_PAPER.name,
  text: `The children under “Big assessment” on this card read the cards of the form beside their name, and its own record sheet says how it goes. The others read the placement cards. ${PLACEMENT_ON_PAPER.text}`,
};

/** No record sheet exists, and to mark on the cards would take a set of them for each child. */
export const SKILL_CHECKS_ON_PAPER: TaskHelp = {
  name: 'Skill checks without a device',
  text: `Of the skill check cards F1 reads 1 to 3, F2 1 to 4B, INT and ADV 2 to 4B; each child the next of the forms A to D. Leave out the grammar cards: only the app has their questions. On a sheet of paper for each child, write the learner code and the form, and for each card what is wrong, the last item read and the seconds. Letters, sounds, blending and the passage stop after 60 seconds: you need a watch that shows seconds. First line all wrong? Stop that card. In the ${MOVE_UP_LENGTH} check the child reads only the made-up words of card 3: begin at row 2 and stop after 30 seconds.`,
};

const HELPS_OF_NOTES: readonly (readonly [RegExp, TaskHelp])[] = [
  [
    /\bicebreaker\b/i,
    {
      name: 'Icebreaker',
      text: 'Write a name tag for each child. Then everybody stands in a circle. Say your name and do a move, such as “I am Ngozi” and two claps; the children say the name and copy the move. Then the next child has a turn. A child who is shy may just wave.',
    },
  ],
  [
    /\bwhisper signals\b/i,
    {
      name: 'Signals',
      text: 'Quiet signal (lessons call it the silent signal): clap slow, slow, quick-quick-quick; the children clap it back, then everybody stands as still as a stone. Whisper signal: put a finger on your lips and whisper.',
    },
  ],
  [
    /\bdrawing or bingo\b/i,
    {
      name: 'Bingo without reading',
      text: 'Agree on nine things that are easy to draw, such as a sun, a cup and a fish. Each child draws a grid of nine boxes with one thing in each, in any order. Name the things one by one; the children cross them out. Three crosses in a line are bingo.',
    },
  ],
  [
    /\bbilingual story\b/i,
    {
      name: 'Bilingual story',
      text: 'Tell a short story that you know well, such as one about Tortoise: one sentence in Igbo, then the same in English. Choose a line that comes again and again, and let the children say it with you.',
    },
  ],
  [
    /\brhythm game\b/i,
    {
      name: 'Rhythm game',
      text: 'Clap a short rhythm, such as quick-quick, slow; the children clap it back. Then let one child after the other clap a rhythm for everybody to copy.',
    },
  ],
];

/** For whoever has the laptop. */
function helpWithClasses(day: ClubDay): TaskHelp {
  const papers = papersOfDay(day);
  const places = (papers.length > 0 ? papers : [PLACEMENT_PAPERS]).map(
    ({ sheets }) => sheets.where,
  );
  return {
    name: 'Classes',
    text: `Type in paper sheets as you get them: ${places.join(' or ')}, pick the child. Then read out who is in which class: Classes › Edit classes. No power? ${CLASSES_BY_SHEET}`,
  };
}

const papersOfDay = ({ run, config, records, session }: ClubDay): readonly TestPapers[] =>
  papersOfSession(run.blocks, { ...records, config }, session);

/** How the things go that these tasks only name. */
export function helpsOfTasks(tasks: readonly string[]): TaskHelp[] {
  return HELPS_OF_NOTES.flatMap(([words, help]) =>
    tasks.some(task => words.test(task)) ? [help] : [],
  );
}

/** The rows of any card. */
export type Tasks = readonly Pick<TaskRow, 'doing'>[];

/** Whether the adult tests children: the laptop that lists them may have no power that day. */
export const isTester = (rows: Tasks): boolean => rows.some(({ doing }) => testsChildren(doing));

/** For whoever tests children without a laptop. One who leads has it, or asks the others. */
export function helpsToTest(
  adult: ScriptAdult,
  rows: Tasks,
  day: ClubDay,
  isSkillCheckDue = false,
  isPlacementAsked = false,
): TaskHelp[] {
  const { run, config, records, session, isAlone } = day;
  if (!isTester(rows)) return [];
  if (adult === 'A1' && !isAlone && testingSeats(run.blocks, run.staff_mode).length > 1) return [];
  const papers = papersOfTests(run.blocks, { ...records, config }, session, isPlacementAsked);
  return [
    ...helpWithPapers(papers),
    ...(skillCardsOfSession(run.blocks, isSkillCheckDue) ? [SKILL_CHECKS_ON_PAPER] : []),
  ];
}

/** One text for all the papers that an adult has: two would contradict each other. */
export function helpWithPapers(papers: readonly TestPapers[]): TaskHelp[] {
  const isBig = papers.includes(BIG_PAPERS);
  if (!papers.includes(PLACEMENT_PAPERS)) return isBig ? [BIG_ON_PAPER] : [];
  return [isBig ? BOTH_ON_PAPER : PLACEMENT_ON_PAPER];
}

/** What an adult has to know for the card's tasks: on paper no prompt explains them. */
export function taskHelps(
  { adult, name, rows }: TaskCard,
  day: ClubDay,
  isSkillCheckDue = false,
  isPlacementAsked = false,
): TaskHelp[] {
  const tasks = rows.map(({ doing }) => doing);
  // The children know no seats.
  const called = name.replace(/^A\d · /, '');
  const atTables = CARD_TRACKS.flatMap((track): TaskHelp[] => {
    const lesson = day.taught.lessons[track];
    if (!lesson || !tasks.some(task => hasFirstLesson(task, track))) return [];
    const told = (['P3', 'P4'] as const).flatMap(
      id => screenOf(lesson, id)?.student_actions[track]?.replaceAll(/\bA3\b/g, called) ?? [],
    );
    const text = `${lesson.tracks[track].focus} Tell the children: “${told.join(' ')}”`;
    return [{ name: `First ${shortLevelName(track)} lesson`, text }];
  });
  const makesClasses =
    adult === 'A1' && tasks.some(task => /\bput children in classes\b/i.test(task));
  return [
    ...helpsToTest(adult, rows, day, isSkillCheckDue, isPlacementAsked),
    ...(makesClasses ? [helpWithClasses(day)] : []),
    ...helpsOfTasks(tasks),
    ...helpsAtScreen(tasks, day),
    ...atTables,
    ...helpOffScreen(tasks, day),
  ];
}

/* Of a first lesson the big screen shows only the title until somebody goes on. */
const TO_FIRST_LESSON = 'On the big screen, press → after the title: the sound cards follow.';
const TO_F2 =
  'Half of the time over? Press the last sound, then its last page, then →: F2’s pages follow.';

/** Whoever has a class at the big screen leads the cards for everybody, too. */
function helpsAtScreen(tasks: readonly string[], day: ClubDay): TaskHelp[] {
  const isLed = (track: 'B1' | 'B2') => tasks.some(task => hasFirstLesson(task, track));
  if (!isLed('B1') && !isLed('B2')) return [];
  return screensOfFirstLesson(day).flatMap(({ part, screen }): TaskHelp[] => {
    const text = screen.teacher_actions.A1;
    if (screen.layout_mode !== 'SPLIT_STATION') {
      return [{ name: 'First, for everybody', text: `${TO_FIRST_LESSON} ${text}` }];
    }
    const { track } = screen.big_screen_ui.left;
    if (!isLed(track)) return [];
    const name = `First ${shortLevelName(track)} lesson`;
    const goingOn = track === 'B1' && isLed('B2') ? ` ${TO_F2}` : '';
    return [{ name, text: startOffScreen(day, part, track) + text + goingOn }];
  });
}

/** For whoever has the class that is not at the big screen, or may have it: before the first tests nobody knows. */
function helpOffScreen(tasks: readonly string[], day: ClubDay): TaskHelp[] {
  const isLed = tasks.some(isOffScreenTask);
  const older = CARD_TRACKS.filter(track => tasks.some(task => hasFirstLesson(task, track)));
  const mayBeLed = older.length > 0 && mayBeInAnyLevel(day.records);
  if (!isLed && !mayBeLed) return [];
  const rounds = screensOfFirstLesson(day).flatMap(({ screen }) =>
    screen.layout_mode === 'SPLIT_STATION'
      ? (screen.teacher_actions.A2.split(NO_A3_MARKER)[0] ?? [])
      : [],
  );
  if (rounds.length === 0) return [];
  return [
    {
      name: isLed ? 'Bottle caps' : `Nobody in ${older.map(shortLevelName).join(' or ')}`,
      text: (isLed ? rounds : rounds.map(firstSentence)).join(' Halfway: '),
    },
  ];
}

function screensOfFirstLesson(day: ClubDay): { part: number | null; screen: LessonScreen }[] {
  const stops = day.run.stops.filter(stop => isFirstLesson(day, blockOfStop(day.run, stop)));
  return stops.flatMap(stop =>
    viewsInPlace(day, stop).flatMap(view => {
      if (!isScreenId(view)) return [];
      const screen = screenOf(adultsLessonOf(day, clubViewOf(day, stop, view), null), view);
      return screen ? { part: stop.segment, screen } : [];
    }),
  );
}
