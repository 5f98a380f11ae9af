/*
 * Changes what the adults get ready in view P1 when a class that has children is at another lesson
 * than WHOLE. withOtherLessons finds those classes, adds a note to the tasks for each one that
 * getsOtherThings says needs it, and then exchanges their items in the lists of things. In any
 * other view, or with no such class, the lesson is returned untouched.
 */
import { levelsWithoutChildren } from '../../club/classes/taught-levels.ts';
import { lessonOutline } from '../../course/calendar/course-outline.ts';
import { CARD_TRACKS, findMissionCard } from '../../course/cards/mission-cards.ts';
import {
  type LessonScript,
  type ScriptAdult,
  screenOf,
} from '../../course/lesson/lesson-script.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import { NO_A3_MARKER } from '../../course/plan/staff-note-texts.ts';
import { TRACK_NAMES, type Track } from '../../model/tracks.ts';
import type { ClubDay, ClubView } from './club-day.ts';
import { withTasks } from './view-tasks.ts';

const AT_OTHER_LESSON = {
  B1: 'F1 is at another lesson: leave these caps out of its bags',
  INT: 'INT is at another lesson: lay out what its card asks for',
  ADV: 'ADV is at another lesson: lay out what its card asks for',
} as const;

/** What A3 gets ready before the start goes by the lesson of most classes. One at another lesson needs other things. */
export function withOtherLessons(
  { seasons }: ClubDay,
  { view, block, lessons, children }: ClubView,
  lesson: LessonScript,
): LessonScript {
  const empty = levelsWithoutChildren(children);
  // Lessons are compared as objects, not by id. A class without children is left out even when its
  // lesson differs.
  const others = (['B1', ...CARD_TRACKS] as const).filter(
    track => !empty.includes(track) && lessons[track] !== lessons.WHOLE,
  );
  if (view !== 'P1' || others.length === 0) return lesson;
  // Items are told apart only by the track name in their text. One that names no track belongs to
  // everybody and stays.
  const isFor = (thing: string, track: Track) => thing.includes(TRACK_NAMES[track]);
  const ownThings = (track: Track) => {
    const own = lessons[track] && screenOf(lessons[track], view);
    return own?.things?.A3?.filter(thing => isFor(thing, track)) ?? [];
  };
  // The class's own items follow its sentence, joined by "and". With none, the sentence stands
  // alone with its full stop.
  const notes = others
    .filter(track => getsOtherThings(track, lessons, seasons))
    .map(track => `${[AT_OTHER_LESSON[track], ...ownThings(track)].join(' and ')}.`);
  // A3's task takes the notes unless it is empty or the block has a T3 note of its own. Another
  // adult's task takes them only if it carries the marker for a session without A3.
  const isOfLesson = (task: string, adult: ScriptAdult) =>
    adult === 'A3' ? task !== '' && !block?.staff_notes?.T3 : task.includes(NO_A3_MARKER);
  const told = withTasks(lesson, view, (task, adult) =>
    isOfLesson(task, adult) ? [task, ...notes].join(' ') : task,
  );
  // Items naming a class at another lesson go out, and those from its own lesson come in. This is
  // done for each of the classes, also for one that gets no note.
  const thingsOf = (named: readonly string[] = []) => [
    ...named.filter(thing => !others.some(track => isFor(thing, track))),
    ...others.flatMap(ownThings),
  ];
  return {
    ...told,
    screens: told.screens.map(screen => {
      // Built on told, not on lesson, or the notes added above would be lost.
      if (screen.screen_id !== view) return screen;
      const { A1 = [], A2, A3 } = screen.things ?? {};
      return { ...screen, things: { A1, A2: thingsOf(A2), A3: thingsOf(A3) } };
    }),
  };
}

/** Whether A3 has something to get ready for the class, or would by the lesson of most. */
function getsOtherThings(
  track: keyof typeof AT_OTHER_LESSON,
  { WHOLE: ofMost, [track]: own }: ClubView['lessons'],
  { mission_cards }: SeasonRegistry,
): boolean {
  // B1 goes by the lesson of most classes: sounds such as "s" and "a" give false, while "sh" has
  // length 2 and gives true. Without an outline there are no sounds, so the answer is false.
  if (track === 'B1') {
    // A sound of two letters has a big cap.
    const { sounds = [] } = lessonOutline(track, ofMost?.lesson_id) ?? {};
    return sounds.some(sound => sound.length > 1);
  }
  // The class's card hangs on the right side of its own P3 screen. Where that is missing, only the
  // mentions in A3's tasks count.
  const tables = own && screenOf(own, 'P3')?.big_screen_ui.right;
  const card = tables && findMissionCard(mission_cards, track, tables[track].card_id);
  const isNamed = (lesson: LessonScript | null) =>
    lesson && screenOf(lesson, 'P1')?.teacher_actions.A3.includes(TRACK_NAMES[track]);
  // One mention is enough, in either lesson. A card whose list of materials is empty does not
  // count by itself.
  return Boolean(card?.materials.length || isNamed(ofMost) || isNamed(own));
}
