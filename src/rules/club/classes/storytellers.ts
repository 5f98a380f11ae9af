import { isFirstUse, keptPapersOf } from '../../course/cards/kept-papers.ts';
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import { withAdultTexts } from '../../course/run/script-adults.ts';
import type { LessonId } from '../../model/lesson-ids.ts';

/*
 * Near the end of a season the Advanced children read their own books to the club. Where nobody has written one, whoever
 * wants to tells a story.
 */

/** Whether Advanced children bring what they have written so far to this lesson of theirs. */
export function haveOwnBooks(lesson: LessonId | undefined): boolean {
  return !!lesson && keptPapersOf('ADV', lesson).some(paper => !isFirstUse(paper, lesson));
}

type Changes = readonly (readonly [RegExp, string])[];

const TOLD: Changes = [
  [/the Advanced storytellers who want to read/, 'whoever wants to tell a story'],
  [/wants to read today/, 'wants to tell one'],
  [
    /Find the Advanced children’s own books with them and choose the order in which they read/,
    'Ask who wants to tell a story and in which order',
  ],
  [/ When a book is not finished[^.]*\./, ''],
  [/Own books ready/, 'Storytellers ready'],
  [/They read their own [a-z ]*books, in Igbo and/, 'They tell a story that they know, in Igbo or'],
  [/the pictures in the storytellers’ books/, 'the storytellers'],
  [/see the books/, 'see the storytellers'],
  [/, open the book at page 1/, ''],
  [/ Hold the pages of a reader[^.]*\./, ''],
];

/** What the warm-up says of them. The own books stay out of it, too: they are handed out with the cards. */
const INVITED: Changes = [
  [/, and (invite|turn them towards) the [^.]*storytellers[^.]*/, ''],
  [/ Say: “Whoever wants to read today[^”]*”/, ''],
  [/ (When a storyteller|When a book|Storytellers who|Turn to the storytellers)[^.!]*[.!]/, ''],
  [/Find the Advanced children’s own books with them and [^.,]*/, 'Seat late children by a friend'],
  [/Own books ready, in the order they choose/, 'Late children sit by a friend'],
];

/** What the whole club does in a lesson to which nobody brings an own book. */
export function withoutOwnBooks(lesson: LessonScript): LessonScript {
  return retold(lesson, TOLD);
}

/** The warm-up of a day on which the club has another picture book than theirs, or none. */
export function withoutStorytellers(lesson: LessonScript): LessonScript {
  return retold(lesson, INVITED);
}

function retold(lesson: LessonScript, changes: Changes): LessonScript {
  const told = (text: string) =>
    changes.reduce((result, [said, instead]) => result.replace(said, instead), text);
  return {
    ...lesson,
    screens: lesson.screens.map(screen => {
      if (screen.layout_mode !== 'WHOLE_CLASS') return screen;
      const { ADV: _ofAuthors, ...ofOthers } = screen.student_actions;
      return { ...withAdultTexts(screen, told), student_actions: ofOthers };
    }),
  };
}
