import { isOneOf } from '../../../base/fields.ts';
import { type GlossToken, glossTokens } from '../board/gloss-tokens.ts';
import {
  type Gloss,
  type LessonScript,
  type PicturePlaceholder,
  type PictureStory,
  SCREEN_IDS,
  type ScreenId,
  type StoryPage,
  screenOf,
} from '../lesson/lesson-script.ts';

/** A picture-book story as the deck tells it; a library book brings its own words to know. */
export interface DeckStory extends PictureStory {
  readonly words?: readonly WordToKnow[];
}

export interface WordToKnow {
  readonly word: string;
  readonly ig: string;
  readonly picture: PicturePlaceholder;
  /** The page, from 1, that the word and its picture come from. */
  readonly page: number;
}

export type StoryDeckItem =
  | { readonly kind: 'COVER'; readonly title: string }
  | { readonly kind: 'WORDS'; readonly words: readonly WordToKnow[] }
  | { readonly kind: 'PAGE'; readonly page: StoryPage; readonly n: number; readonly of: number };

export interface StoryDeckView {
  readonly at: number;
  /** The page tokens whose Igbo bubble is open, ascending. */
  readonly open: readonly number[];
}

export const STORY_VIEW_START: StoryDeckView = { at: 0, open: [] };

export const EXPAND_TIP =
  'When a child answers in Igbo or with one word, say the full English sentence, then ask the child to say it after you.';
export const EXPAND_TIP_SHORT =
  'Answer in Igbo or one word? Say the full sentence; they say it after you.';
/** The adults whose cards have the short tip. */
export const STORY_TIP_SEATS = ['A1', 'A2'] as const;

const MOST_WORDS_TO_KNOW = 3;

export function storyDeckItems(story: DeckStory): StoryDeckItem[] {
  const { title, pages } = story;
  const words = story.words ?? wordsToKnow(story);
  return [
    { kind: 'COVER', title },
    ...(words.length > 0 ? [{ kind: 'WORDS', words } as const] : []),
    ...pages.map((page, i) => ({ kind: 'PAGE', page, n: i + 1, of: pages.length }) as const),
  ];
}

/** Up to three glossed words: the first of every page before the second of any. */
export function wordsToKnow({ pages }: Pick<PictureStory, 'pages'>): WordToKnow[] {
  const taken = new Set<string>();
  const words: WordToKnow[] = [];
  const left = pages.map(({ glosses = [] }) => [...glosses]);
  const nextNewGloss = (glosses: Gloss[]): Gloss | undefined => {
    let gloss = glosses.shift();
    while (gloss && taken.has(gloss.word.trim().toLowerCase())) gloss = glosses.shift();
    return gloss;
  };

  while (left.some(glosses => glosses.length > 0)) {
    for (const [index, { picture }] of pages.entries()) {
      const gloss = nextNewGloss(left[index] ?? []);
      if (!gloss) continue;
      const word = gloss.word.trim();
      taken.add(word.toLowerCase());
      words.push({ word, ig: gloss.ig, picture, page: index + 1 });
      if (words.length === MOST_WORDS_TO_KNOW) return words;
    }
  }
  return words;
}

export function storyItemLabel(item: StoryDeckItem): string {
  switch (item.kind) {
    case 'COVER':
      return 'Cover';
    case 'WORDS':
      return 'Words to know';
    case 'PAGE':
      return `Page ${item.n} of ${item.of}`;
  }
}

/** The text of the page shown, cut at its glossed words. */
export function storyPageTokens(story: DeckStory, view: StoryDeckView): GlossToken[] {
  const item = storyDeckItems(story)[view.at];
  return item?.kind === 'PAGE' ? glossTokens(item.page.text, item.page.glosses ?? []) : [];
}

/** Null beyond either end: the key may then mean something else. */
export function moveStoryDeck(
  story: DeckStory,
  view: StoryDeckView,
  delta: number,
): StoryDeckView | null {
  const at = view.at + delta;
  return storyDeckItems(story)[at] ? { at, open: [] } : null;
}

export function toggleGloss(story: DeckStory, view: StoryDeckView, token: number): StoryDeckView {
  if (!glossedTokens(story, view).includes(token)) return view;
  const open = view.open.includes(token)
    ? view.open.filter(other => other !== token)
    : [...view.open, token].sort((a, b) => a - b);
  return { ...view, open };
}

export function closeGlosses(view: StoryDeckView): StoryDeckView {
  return view.open.length === 0 ? view : { ...view, open: [] };
}

/** Opens the next closed bubble; once all are open, closes them together. */
export function nextGloss(story: DeckStory, view: StoryDeckView): StoryDeckView {
  const closed = glossedTokens(story, view).find(token => !view.open.includes(token));
  return closed === undefined ? closeGlosses(view) : toggleGloss(story, view, closed);
}

export function storyDeckKey(key: string): 'NEXT' | 'BACK' | 'GLOSS' | null {
  switch (key) {
    case ' ':
    case 'Spacebar':
      return 'NEXT';
    case 'Backspace':
      return 'BACK';
    case 'k':
    case 'K':
      return 'GLOSS';
    default:
      return null;
  }
}

/** What the adults keep in mind while a story or its questions are up; null on other screens. */
export function storyTips(
  lesson: Pick<LessonScript, 'screens'>,
  screen: string,
): { expand: string; completion: string | null } | null {
  if (screen === 'QA') return { expand: EXPAND_TIP, completion: null };
  if (!isOneOf(SCREEN_IDS, screen)) return null;
  const shown = screenOf(lesson, screen as ScreenId);
  const story = shown?.layout_mode === 'WHOLE_CLASS' ? shown.big_screen_ui.story : undefined;
  if (!story) return null;
  const { completion } = story;
  return {
    expand: EXPAND_TIP,
    completion: completion
      ? `Page ${completion.page}: stop before the last word and let them say it ("${completion.word}").`
      : null,
  };
}

/** Where the recorded clip of an Igbo word is found, shipped or made by a teacher. */
export function igboWordAudioPath(word: string): string {
  return `audio/igbo/${word.trim().toLowerCase().replace(/\s+/g, '-')}.opus`;
}

function glossedTokens(story: DeckStory, view: StoryDeckView): number[] {
  return storyPageTokens(story, view).flatMap(({ gloss }, i) => (gloss === null ? [] : i));
}
