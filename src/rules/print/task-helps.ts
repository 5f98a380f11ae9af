import { hasFirstLesson } from '../club/classes/empty-classes.ts';
import { CARD_TRACKS } from '../course/cards/mission-cards.ts';
import { screenOf } from '../course/lesson/lesson-script.ts';
import { isScreenId } from '../course/plan/block-types/block-catalogue.ts';
import { shortLevelName } from '../model/levels.ts';
import { adultsLessonOf } from '../screen/club/club-books.ts';
import {
  blockOfStop,
  type ClubDay,
  clubViewOf,
  isFirstLesson,
  viewsInPlace,
} from '../screen/club/club-day.ts';
import type { TaskCard } from './task-cards.ts';

/** How something goes that a task only names. */
export interface TaskHelp {
  readonly name: string;
  readonly text: string;
}

const HELPS_OF_NOTES: readonly (readonly [RegExp, TaskHelp])[] = [
  [
    /\bwhisper signals\b/i,
    {
      name: 'Signals',
      text: 'Quiet signal (lessons call it the silent signal): clap slow, slow, quick-quick-quick; the children clap it back, then everybody freezes with a finger on the lips. Whisper signal: keep your finger there and whisper.',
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

/** What an adult has to know for the card's tasks: on paper no prompt explains them. */
export function taskHelps({ adult, rows }: TaskCard, day: ClubDay): TaskHelp[] {
  const tasks = rows.map(({ doing }) => doing);
  const ofNotes = HELPS_OF_NOTES.flatMap(([words, help]) =>
    tasks.some(task => words.test(task)) ? [help] : [],
  );
  const atTables = CARD_TRACKS.flatMap((track): TaskHelp[] => {
    const lesson = day.taught.lessons[track];
    if (!lesson || !tasks.some(task => hasFirstLesson(task, track))) return [];
    const told = (['P3', 'P4'] as const).flatMap(
      id => screenOf(lesson, id)?.student_actions[track]?.replaceAll(/\bA3\b/g, adult) ?? [],
    );
    const text = `${lesson.tracks[track].focus} Tell the children: “${told.join(' ')}”`;
    return [{ name: `First ${shortLevelName(track)} lesson`, text }];
  });
  return [...ofNotes, ...helpsAtScreen(tasks, day), ...atTables];
}

/** Whoever has a class at the big screen leads the cards for everybody, too. */
function helpsAtScreen(tasks: readonly string[], day: ClubDay): TaskHelp[] {
  const isLed = (track: 'B1' | 'B2') => tasks.some(task => hasFirstLesson(task, track));
  if (!isLed('B1') && !isLed('B2')) return [];
  const stops = day.run.stops.filter(stop => isFirstLesson(day, blockOfStop(day.run, stop)));
  return stops.flatMap(stop =>
    viewsInPlace(day, stop).flatMap((view): TaskHelp[] => {
      if (!isScreenId(view)) return [];
      const screen = screenOf(adultsLessonOf(day, clubViewOf(day, stop, view), null), view);
      if (!screen) return [];
      const text = screen.teacher_actions.A1;
      if (screen.layout_mode !== 'SPLIT_STATION') return [{ name: 'First, for everybody', text }];
      const { track } = screen.big_screen_ui.left;
      return isLed(track) ? [{ name: `First ${shortLevelName(track)} lesson`, text }] : [];
    }),
  );
}
