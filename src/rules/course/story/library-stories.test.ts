/*
 * Turns one made-up shelf story into a lesson story and checks its glosses, words to know,
 * pictures, questions and title. The conversion runs once, with a picture lookup that knows only
 * `one.png`, and several tests read that shared result. A change to a page or a word of the story
 * can therefore move what more than one test expects.
 */
import { expect, test } from 'vitest';
import { libraryStoryLine } from './library-lines.ts';
import {
  type LibraryStory,
  libraryStoryQuestions,
  libraryStoryToLessonStory,
  withoutGlosses,
} from './library-stories.ts';
import { DEFAULT_QA_SETTINGS } from './story-questions.ts';

const vocabulary = (...words: [string, string][]) =>
  words.map(([en, igbo_gloss]) => ({ en, igbo_gloss }));
/**
 * `cat ` falls away as a second `Cat`, since words are compared trimmed and in lower case; the
 * empty entry falls away too. The inferential question stands first, so the literal one has to be
 * found by its type.
 */
const STORY: LibraryStory = {
  story_id: 'cat',
  title: 'The Cat (and why?)',
  pages: [
    { image: 'one.png', text_en: 'The cat’s hat fell.' },
    { image: 'lost.png', text_en: 'The cat sat. Why (not)?' },
  ],
  preview_stage: {
    preteach_vocab: vocabulary(
      ['Cat', ' nwamba '],
      ['cat ', 'x'],
      ['', 'x'],
      ['Why (not)?', 'gịnị'],
      ['moon', ''],
    ),
  },
  review_stage: {
    questions: [
      { type: 'INFERENTIAL', en_prompt: 'Why did it sit?' },
      { type: 'LITERAL', en_prompt: ' What fell? ' },
    ],
  },
};
const lessonStory = libraryStoryToLessonStory(STORY, name =>
  name === 'one.png' ? 'blob:1' : null,
);

test('the words of a shelf story are looked for as they stand, never inside other words', () => {
  expect(lessonStory.pages.map(({ glosses }) => glosses?.map(({ word }) => word))).toEqual([
    undefined,
    ['Cat', 'Why (not)?'],
  ]);
  // `moon` is on no page: its index of -1 is raised to 0, so it borrows the picture of page 1.
  // `Cat` comes from page 2, as page 1 has only `cat’s`.
  expect(lessonStory.words.map(({ word, ig, page }) => [word, ig, page])).toEqual([
    ['Cat', 'nwamba', 2],
    ['Why (not)?', 'gịnị', 2],
    ['moon', '', 1],
  ]);
});

test('a page whose picture is lost keeps its place without one', () => {
  expect(lessonStory.pages.map(({ picture }) => picture)).toEqual([
    { placeholder_id: 'library:cat:1', brief: '', src: 'blob:1' },
    { placeholder_id: 'library:cat:2', brief: '' },
  ]);
});

test('with Igbo switched off no word keeps its gloss', () => {
  const plain = withoutGlosses(lessonStory);
  // `in` looks for the key itself, so a `glosses` that is merely undefined would fail here.
  expect(plain.pages.some(page => 'glosses' in page)).toBe(false);
  expect(plain.words.map(({ ig }) => ig)).toEqual(['', '', '']);
});

test('the shelf’s questions go to the groups; a missing one waits for the teacher’s', () => {
  const questions = (text = {}) =>
    libraryStoryQuestions(lessonStory, STORY, { ...DEFAULT_QA_SETTINGS, text }).cards.map(
      ({ id, kind, question }) => `${id} ${kind}: ${question}`,
    );
  // The moral card takes the second inferential question. This story has only one, so ADV gets no
  // card until the teacher's text fills it.
  const asked = [
    'B1 Who & What: What fell?',
    'B2 Who & What: What fell?',
    'INT Why & How: Why did it sit?',
  ];
  expect(questions()).toEqual(asked);
  expect(questions({ MORAL: ' Be kind? ' })).toEqual([...asked, 'ADV Moral & Life: Be kind?']);
});

test('one page is one page', () => {
  expect(libraryStoryLine('Hen', 1)).toBe('“Hen”, 1 page · Stories library');
});

test.each([
  ['F1 weak readers goat', 'Picture book'],
  ['The Winner, Level 1', 'The Winner, Level 1'],
])('of the book “%s” the class reads “%s”', (title, shown) => {
  expect(libraryStoryToLessonStory({ ...STORY, title }, () => null).title).toBe(shown);
});
