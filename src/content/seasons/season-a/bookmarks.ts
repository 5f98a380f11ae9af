/*
 * Defines the reading bookmarks as plain data, with titles, grammar colours and action texts
 * looked up in shared tables so that they agree with the cards. One helper lists a lesson's codes
 * across the theme packs for the used_in notes, and another builds the coloured rows of the
 * grammar bookmark.
 */
import {
  GRAMMAR_ACTIONS,
  GRAMMAR_PART_COLOURS,
  type GrammarPart,
  grammarAction,
} from '../../../rules/course/cards/grammar-actions.ts';
import {
  BOOKMARK_TITLES,
  type BookmarkItem,
  type ReadingBookmark,
} from '../../../rules/course/cards/reading-bookmarks.ts';
import { THEME_PACK_IDS } from '../../../rules/model/club-constants.ts';
import { lessonCode } from '../../../rules/model/lesson-codes.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';

/** The lesson in all three packs. */
const codesOf = (lesson: LessonId) =>
  THEME_PACK_IDS.map(pack => lessonCode(pack, 'ADV', lesson)).join(', ');

/**
 * Reads the colour and the action by the same part, so a row cannot show one part's colour with
 * another's action. For NOUN the head is "Noun · " followed by the NOUN colour, and the action is
 * that part's short text.
 */
const colour = (part: GrammarPart, name: string, text: string): BookmarkItem => ({
  head: `${name} · ${GRAMMAR_PART_COLOURS[part]}`,
  text,
  action: grammarAction(GRAMMAR_ACTIONS, part).short,
});

/**
 * Lesson codes in used_in are computed when the module loads, but the card numbers are typed by
 * hand and must be changed here when cards are renumbered. The Tenses row is written out without
 * the colour helper: it has no colour in its head, and its tense action stands as the text, with
 * no separate action.
 */
export const READING_BOOKMARKS: readonly ReadingBookmark[] = [
  {
    id: 'FOUR_SQUARE',
    title: BOOKMARK_TITLES.FOUR_SQUARE,
    items: [
      { head: 'Predict', text: 'What do you think comes next?' },
      { head: 'Question', text: 'Ask something the page does not tell you.' },
      { head: 'Clarify', text: 'A hard word? Go back, read on, or ask.' },
      { head: 'Summarize', text: 'Close the book and tell it in three sentences.' },
    ],
    foot: 'Use me every time you read.',
    used_in: `Advanced, ${codesOf('L01')}; then every time they read.`,
    needs_review: true,
  },
  {
    id: 'PAUSE_PROMPT_PRAISE',
    title: BOOKMARK_TITLES.PAUSE_PROMPT_PRAISE,
    items: [
      { head: 'Pause', text: 'Wait. Count to three in your head.' },
      { head: 'Prompt', text: 'Give a clue, not the answer: Look at the first sound.' },
      { head: 'Praise', text: 'Say one thing the reader did well.' },
    ],
    foot: 'Be kind. Take turns.',
    used_in: `Advanced, ${codesOf('L06')} (buddy training, cards #6A, #B06, #C06); then every buddy reading (P5), for every buddy.`,
    needs_review: true,
  },
  {
    id: 'GRAMMAR_COLOURS',
    title: BOOKMARK_TITLES.GRAMMAR_COLOURS,
    items: [
      colour('NOUN', 'Noun', 'girl, Aba, pot'),
      colour('PRONOUN', 'Pronoun', 'he, she, they'),
      colour('VERB', 'Verb', 'run, cook, sing'),
      colour('ADJECTIVE', 'Adjective', 'big, happy'),
      colour('ADVERB', 'Adverb', 'slowly, loudly'),
      colour('JOINING', 'Joining', 'and, but, so'),
      { head: 'Tenses', text: GRAMMAR_ACTIONS.tense.short },
    ],
    foot: 'Find a word, do its action.',
    used_in: 'Advanced, grammar cards #2A–#8A, #B02–#B08 and #C02–#C08.',
    needs_review: true,
  },
];
