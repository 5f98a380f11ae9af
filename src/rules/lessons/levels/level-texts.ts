/*
 * Builds what the three columns show from the lessons of two teams, and draws from the result the
 * plain texts and the page count for reading along. `levelTexts` comes first; `tierTexts` and
 * `advancedPageCount` work on its result alone. The third column has no lesson of its own: it
 * borrows the higher team's story, or falls back to a library book, which can be shown but has no
 * pages to read along.
 */
import { focusSounds } from '../../course/games/class-games/game-content.ts';
import type { MarkedWord } from '../../course/words/sound-buttons.ts';
import type { PhonicsLexicon } from '../../course/words/week-words.ts';
import { markWordSegments } from '../../media/dot-dash-heart.ts';
import type { LessonRecord } from '../records/lesson-record.ts';
import { type AdvancedPage, advancedPages, advancedPageText } from './advanced-pages.ts';
import { GRAMMAR_TAGS, type GrammarTag } from './level-tiers.ts';
import { splitSentences, splitWords } from './sentences.ts';

/** What the three columns of hands-on time show; null for a column without a lesson. */
export interface LevelTexts {
  /**
   * Null means that the team has no lesson; a lesson with little in it still gives a column.
   */
  readonly ugo: FundamentalColumn | null;
  readonly odum: IntermediateColumn | null;
  readonly enyi: AdvancedColumn | null;
}

export interface FundamentalColumn {
  readonly sound: string | null;
  /** A page of book art. */
  readonly picture: string | null;
  readonly words: readonly MarkedWord[];
  /** Only in a week with neither a sound nor a word. */
  readonly sentence: string | null;
}

export interface IntermediateColumn {
  readonly words: readonly MarkedWord[];
  /**
   * One or two sentences from the first panel, or none when it has no text.
   */
  readonly sentences: readonly string[];
}

export type AdvancedColumn =
  | {
      readonly kind: 'STORY';
      readonly pages: readonly AdvancedPage[];
      readonly why: string | null;
      /** The kinds of words that the story has. */
      readonly tags: readonly GrammarTag[];
    }
  | {
      readonly kind: 'BOOK';
      readonly title: string;
      readonly question: string | null;
      readonly igbo: string | null;
    };

/** The texts of the columns that the pointer can read along. */
export interface TierTexts {
  readonly ugo: string | null;
  readonly odum: string | null;
  readonly enyi_pages: readonly string[];
}

export interface LevelSources {
  readonly catalog: Omit<PhonicsLexicon, 'contrast_packs'>;
  /** The week's lessons of the two phonics teams. */
  readonly ugo: LessonRecord | null;
  readonly odum: LessonRecord | null;
  /**
   * May know no spelling for a sound; such sounds are passed over.
   */
  readonly graphemeOf: (phonemeId: string) => string | null | undefined;
  /** Stands in for the Advanced story when neither team has a lesson. */
  readonly story: {
    readonly title: string;
    readonly question: { readonly en: string; readonly igbo?: string | null } | null;
  } | null;
}

const FUNDAMENTAL_WORDS = 3;
const INTERMEDIATE_WORDS = 4;
/**
 * The most words that two sentences may have together and still both be shown.
 */
const TWO_SENTENCES_WORDS = 16;

export function levelTexts(sources: LevelSources): LevelTexts {
  const { ugo, odum, story } = sources;
  // The second team's lesson wins, and the first team's stands in when it is missing.
  const higher = odum ?? ugo;
  return {
    ugo: ugo && fundamentalColumn(ugo, sources),
    odum: odum && intermediateColumn(odum, sources),
    enyi: higher ? storyColumn(higher) : story && bookColumn(story),
  };
}

export function tierTexts({ ugo, odum, enyi }: LevelTexts): TierTexts {
  // Only the fallback sentence of the Fundamental column can be read along, so it is null in a
  // week with sounds or words. An empty join becomes null too, so that no text has a single form.
  return {
    ugo: ugo?.sentence ?? null,
    odum: odum?.sentences.join('\n') || null,
    enyi_pages: enyi?.kind === 'STORY' ? enyi.pages.map(advancedPageText) : [],
  };
}

export function advancedPageCount({ enyi }: LevelTexts): number {
  // A book counts as 0 pages, the same as no column.
  return enyi?.kind === 'STORY' ? enyi.pages.length : 0;
}

function fundamentalColumn(
  record: LessonRecord,
  { catalog, graphemeOf }: LevelSources,
): FundamentalColumn {
  const { elkonin_words, blend_words } = record.phonics_steps;
  // Sounds without a spelling drop out through the empty list, and the first one left is shown.
  const sound = focusSounds(record).flatMap(id => graphemeOf(id) || [])[0] ?? null;
  // The lists are not mixed: the blend words serve only when there is no Elkonin word at all, even
  // if fewer than three are found. The Intermediate column prefers them the other way round.
  const words = (elkonin_words.length > 0 ? elkonin_words : blend_words)
    .slice(0, FUNDAMENTAL_WORDS)
    .map(word => markWordSegments(word, catalog));
  const isEmpty = sound === null && words.length === 0;
  return {
    sound,
    picture: record.mini_story.panels[0]?.picture ?? null,
    words,
    sentence: isEmpty ? (openingSentences(record)[0] ?? null) : null,
  };
}

function intermediateColumn(record: LessonRecord, { catalog }: LevelSources): IntermediateColumn {
  const { elkonin_words, blend_words, tricky_words } = record.phonics_steps;
  const tricky = tricky_words.slice(0, 1);
  const plain = blend_words.length > 0 ? blend_words : elkonin_words;
  // A tricky word takes one of the four places and comes last: three plain words and one tricky,
  // or four plain ones in a week without any.
  const words = [...plain.slice(0, INTERMEDIATE_WORDS - tricky.length), ...tricky];
  const two = openingSentences(record).slice(0, 2);
  // Sentences of 9 and 7 words make 16 and both stay; with 9 and 8 only the first does. That first
  // one is kept however long it is.
  return {
    words: words.map(word => markWordSegments(word, catalog)),
    sentences: two.flatMap(splitWords).length <= TWO_SENTENCES_WORDS ? two : two.slice(0, 1),
  };
}

function storyColumn({ mini_story, enyi_task }: LessonRecord): AdvancedColumn {
  const texts = mini_story.panels.map(panel => panel.text_en);
  const pages = advancedPages(texts, enyi_task);
  const tokens = pages.flatMap(page => page.tokens);
  // Collected from the tokens, not from the task's word lists, so a listed noun that the story
  // lacks adds no tag. The order is that of `GRAMMAR_TAGS`.
  const tags = GRAMMAR_TAGS.filter(tag => tokens.some(token => token.tag === tag));
  return { kind: 'STORY', pages, why: enyi_task.why, tags };
}

function bookColumn({ title, question }: NonNullable<LevelSources['story']>): AdvancedColumn {
  return { kind: 'BOOK', title, question: question?.en ?? null, igbo: question?.igbo ?? null };
}

function openingSentences({ mini_story }: LessonRecord): string[] {
  // A lesson without panels gives an empty list, so callers can take the first sentence or a slice
  // without a check.
  return splitSentences(mini_story.panels[0]?.text_en ?? '');
}
