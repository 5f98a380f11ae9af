import type { Gloss, PicturePlaceholder, QaLayerId, StoryPage } from '../lesson/lesson-script.ts';
import { wholeWordPlaces } from '../words/whole-words.ts';
import { titleForClass } from './class-title.ts';
import type { DeckStory, WordToKnow } from './story-deck.ts';
import {
  type ClassChip,
  cardsForClasses,
  QA_LAYERS,
  type QaSettings,
  type QuestionCardText,
  type QuestionDeck,
} from './story-questions.ts';

/** What the club screen reads of a story from the shelf. */
export interface LibraryStory {
  readonly story_id: string;
  readonly title: string;
  readonly pages: readonly {
    /** The picture's name in the story's own file. */
    readonly image?: string | null;
    readonly text_en: string;
  }[];
  readonly preview_stage: {
    readonly preteach_vocab: readonly { readonly en: string; readonly igbo_gloss: string }[];
  };
  readonly review_stage: {
    readonly questions: readonly { readonly type: string; readonly en_prompt: string }[];
  };
}

/** A shelf story in the shape of a lesson's picture book. */
export interface LessonStory extends DeckStory {
  readonly words: readonly WordToKnow[];
}

/** Also for phones beside a laptop that has the book: added books stay on their device. */
export const BOOK_MISSING_TEXT =
  'This book is not on this device. Read it on the big screen. Missing there, too? Import it in Teach › Stories.';
export const BOOK_NOT_APPROVED_TEXT =
  'This book is not approved for class, so the big screen leaves it out. Review it in Teach › Stories.';
export const NO_QUESTION_TEXT = 'This book has no question for this card.';
/** What the adults ask of any book that has no question of its own. */
export const TALK_QUESTIONS: Readonly<Record<QaLayerId, string>> = {
  LITERAL: 'Who was in the book, and what happened?',
  INFERENCE: 'Why did they do that?',
  MORAL: 'What would you have done?',
};

const MOST_WORDS_TO_KNOW = 3;
/** A word that goes on after an apostrophe is another word: the cat in `cat’s` is no cat. */
const INNER_SIGNS = "'’";

export function libraryStoryToLessonStory(
  story: LibraryStory,
  pictureAddress: (name: string) => string | null | undefined,
): LessonStory {
  const vocabulary = vocabularyOf(story);
  const pictures = story.pages.map(({ image }, i): PicturePlaceholder => {
    const src = image ? pictureAddress(image) : null;
    return { placeholder_id: `library:${story.story_id}:${i + 1}`, brief: '', ...(src && { src }) };
  });
  return {
    title: titleForClass(story.title),
    pages: story.pages.map(({ text_en }, i): StoryPage => {
      const glosses = vocabulary.filter(({ word, ig }) => ig !== '' && holdsWord(text_en, word));
      const picture = pictures[i] as PicturePlaceholder;
      return { text: text_en, picture, ...(glosses.length > 0 && { glosses }) };
    }),
    words: vocabulary.slice(0, MOST_WORDS_TO_KNOW).flatMap(({ word, ig }) => {
      const found = story.pages.findIndex(({ text_en }) => holdsWord(text_en, word));
      const index = Math.max(found, 0);
      const picture = pictures[index];
      return picture ? { word, ig, picture, page: index + 1 } : [];
    }),
  };
}

/** The story with its Igbo switched off. */
export function withoutGlosses<Story extends DeckStory>(story: Story): Story {
  return {
    ...story,
    pages: story.pages.map(({ glosses: _, ...page }) => page),
    ...(story.words && { words: story.words.map(word => ({ ...word, ig: '' })) }),
  };
}

/** The first literal question and the first two that ask for more than the text says. */
export function libraryQuestionTexts(
  story: Pick<LibraryStory, 'review_stage'>,
): Partial<Record<QaLayerId, string>> {
  const prompts = (type: string) =>
    story.review_stage.questions
      .filter(question => question.type === type)
      .map(({ en_prompt }) => en_prompt.trim());
  const [literal] = prompts('LITERAL');
  const [inference, moral] = prompts('INFERENTIAL');
  return {
    ...(literal !== undefined && { LITERAL: literal }),
    ...(inference !== undefined && { INFERENCE: inference }),
    ...(moral !== undefined && { MORAL: moral }),
  };
}

export function libraryStoryQuestions(
  lessonStory: DeckStory,
  story: Pick<LibraryStory, 'review_stage'>,
  settings: QaSettings,
  chips: readonly ClassChip[] = [],
): QuestionDeck {
  const texts = libraryQuestionTexts(story);
  const cardOf = (layer: QaLayerId): QuestionCardText | null => {
    const question = settings.text[layer]?.trim() || texts[layer];
    if (!settings.layers[layer] || !question) return null;
    const { kind } = QA_LAYERS[layer];
    return { layer, kind, question, igbo: null, answer: null, moral: null };
  };
  const literal = cardOf('LITERAL');
  return {
    story_title: lessonStory.title,
    cover: lessonStory.pages[0]?.picture ?? null,
    cards: cardsForClasses(
      { B1: literal, B2: literal, INT: cardOf('INFERENCE'), ADV: cardOf('MORAL') },
      chips,
    ),
  };
}

/** Each word of the story's vocabulary once, whatever its case. */
function vocabularyOf(story: LibraryStory): Gloss[] {
  const byText = new Map<string, Gloss>();
  for (const { en, igbo_gloss } of story.preview_stage.preteach_vocab) {
    const word = en.trim();
    const text = word.toLowerCase();
    if (word !== '' && !byText.has(text)) byText.set(text, { word, ig: igbo_gloss.trim() });
  }
  return [...byText.values()];
}

function holdsWord(text: string, word: string): boolean {
  return wholeWordPlaces(text, word, INNER_SIGNS).length > 0;
}
