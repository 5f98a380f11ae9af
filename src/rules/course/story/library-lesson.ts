import {
  type LessonScript,
  QA_LAYER_IDS,
  type QaLayerId,
  type StoryQuestion,
  screenOf,
  type TieredQuestions,
} from '../lesson/lesson-script.ts';
import { STAFF_NOTES_OF_THREE } from '../plan/staff-note-texts.ts';
import { PICTURE_BOOK_LABEL, titleForClass } from './class-title.ts';
import { libraryBookLine } from './library-lines.ts';
import {
  type LibraryStory,
  libraryQuestionTexts,
  libraryStoryToLessonStory,
  TALK_QUESTIONS,
} from './library-stories.ts';

/*
 * A lesson's words for the adults tell how to read the lesson's own story. With a library book in its
 * place they would speak of a story that nobody sees.
 */

const READ_ANY_BOOK =
  'Ask in Igbo what they see on the cover. Read the book once. Then read it again: the class says the short sentences after you.';

/** The lesson with a library book for everybody. Of a book that can't be shown, the adults read why. */
export function withLibraryBook(
  lesson: LessonScript,
  story: LibraryStory | null,
  whyNot: string,
): LessonScript {
  const screen = screenOf(lesson, 'P2');
  const told = story && libraryStoryToLessonStory(story, () => null);
  const { T2, T3 } = STAFF_NOTES_OF_THREE.storytelling;
  const actions = story
    ? {
        A1: `${libraryBookLine(story.title)} ${READ_ANY_BOOK}`,
        A2: T2,
        A3: screen?.teacher_actions.A3 ? T3 : '',
      }
    : { A1: whyNot, A2: '', A3: '' };
  const book = screen && {
    ...screen,
    big_screen_ui: { flashcards: [], ...(told && { story: told }) },
    teacher_actions: actions,
    teacher_cues: actions,
    student_actions: {},
  };
  return {
    ...lesson,
    screens: lesson.screens.map(other => (book && other === screen ? book : other)),
    tiered_qa: libraryTieredQuestions(story),
  };
}

function libraryTieredQuestions(story: LibraryStory | null): TieredQuestions {
  const texts = story ? libraryQuestionTexts(story) : {};
  const tiers = QA_LAYER_IDS.map((layer): [QaLayerId, StoryQuestion] => [
    layer,
    { question: texts[layer] ?? TALK_QUESTIONS[layer] },
  ]);
  return {
    story_title: story ? titleForClass(story.title) : PICTURE_BOOK_LABEL,
    moral: '',
    tiers: Object.fromEntries(tiers) as TieredQuestions['tiers'],
    needs_review: true,
  };
}
