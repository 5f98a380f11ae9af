/*
 * Checks the finished Season B pack for promises that span several lessons, which the type checker
 * cannot see. Words and stories are collected from the lessons through shared helpers and compared
 * with the books, screens, games and mission cards that reuse them. Several checks look back over
 * the preceding lessons, so they depend on the pack listing its lessons in teaching order.
 */
import { expect, test } from 'vitest';
import { decodabilityFor } from '../../../rules/course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import {
  blendedWords,
  gameOf,
  picturesOf,
  widgetsOf,
} from '../../../testing/course/season-lessons.ts';
import { SEASON_B_L11_STORY } from './lesson-11.ts';
import { SEASON_B_PACK } from './season-b.ts';

const { lessons, mission_cards } = SEASON_B_PACK;
/**
 * The assertion hides a missing id from the compiler: find would then give undefined, and the test
 * would fail at the first property it reads.
 */
const lessonOf = (id: LessonId) => lessons.find(({ lesson_id }) => lesson_id === id)!;
/**
 * Pairs of id and lesson let test.each print the id for %s in a test name and still pass the whole
 * lesson as the second argument.
 */
const eachLesson = lessons.map(lesson => [lesson.lesson_id, lesson] as const);
/**
 * Ties each book track to the screen whose blended words it is compared with. The literal types
 * from "as const" allow both halves to be used directly as keys.
 */
const STATIONS = [
  ['B1', 'P3'],
  ['B2', 'P4'],
] as const;

test('the lessons use the pictures that are drawn for them', () => {
  // Only the lesson's own prefix is cut: in L01, "ph-sb01-toad" becomes "toad", while "ph-sat"
  // stays as it is. A picture borrowed from another lesson would therefore show up here with its
  // full id. Sorting makes the order of pictures within a lesson irrelevant, but the order of the
  // lessons still counts.
  const ids = lessons.map(lesson =>
    picturesOf(lesson)
      .map(({ placeholder_id }) => placeholder_id.replace(`ph-sb${lesson.lesson_id.slice(1)}-`, ''))
      .sort()
      .join(' '),
  );
  expect(ids).toEqual([
    'clouds pail ph-sat ph-sun ph-tap toad welcome wet',
    'clean reeds tin walk',
    'bird frogs listen net',
    'bridge brook van wave',
    'box hut path smile',
    'fish fog home log',
    'bug cloud hut log meal pot soil tub',
    'bird boat stew walk',
    'boat grandma jug mud rain rainbow sweep toad',
    'corn drums paddle row',
    'clap listen share storyteller',
    'books river show welcome',
  ]);
});

// Covers the second to the sixth lesson. The first is left out because it has no earlier lesson to
// take old words from, and the body relies on at least one being there.
test.each(eachLesson.slice(1, 6))(
  'the books of %s warm up with two old and two new words',
  (id, lesson) => {
    const earlier = lessons.slice(0, lessons.indexOf(lesson));
    for (const [track, screen] of STATIONS) {
      const { warmup } = lesson.minibooks[track];
      // The first two warm-up words are the old ones and whatever follows is new, so the order
      // inside a warmup list carries meaning.
      const [old, fresh] = [warmup.slice(0, 2), warmup.slice(2)];
      // Old words may come from different earlier lessons, since the blended words of all of them
      // are pooled for the same screen.
      expect(earlier.flatMap(before => blendedWords(before, screen))).toEqual(
        expect.arrayContaining(old),
      );
      expect(blendedWords(lesson, screen)).toEqual(expect.arrayContaining(fresh));
      // Judges the new words by what the track can read at the lesson just before. Both must come
      // back as out of reach, in the same order; a word that was already readable then would be
      // missing from out_words and fail the test.
      const lastWeek = decodabilityFor(
        fresh.join(' '),
        track,
        earlier.at(-1)!.lesson_id,
        CHECKER_LEXICON,
      );
      expect(lastWeek.out_words, `${id} ${track}`).toEqual(fresh);
    }
  },
);

test.each(eachLesson.slice(0, 6))(
  'the first books, in %s, have short pages',
  (_, { minibooks }) => {
    for (const { title, pages } of Object.values(minibooks)) {
      // Filtering down to an empty list makes a failure print the pages that are too long. A page
      // of exactly 51 characters still passes.
      expect(pages.filter(page => page.length > 51)).toEqual([]);
      expect(pages[0]).not.toBe(title);
      // The first page has to end on a letter, accented ones included, so a closing full stop or
      // question mark fails.
      expect(pages[0]).toMatch(/\p{L}$/u);
      // The eighth page must hold exactly two question marks. A book with fewer pages, or a page
      // with no question mark, fails as well, because undefined and null have no length.
      expect(pages[7]?.match(/\?/g)).toHaveLength(2);
    }
  },
);

test('the storytellers’ lesson reads one story on the screen and in the book', () => {
  const lesson = lessonOf('L11');
  // Pages 3 to 7 carry the story: the first four lines get a page each, and all remaining lines
  // are joined with spaces on the fifth of these pages. The screen, checked below, keeps every
  // line separate.
  expect(lesson.minibooks.B2.pages.slice(2, 7)).toEqual([
    ...SEASON_B_L11_STORY.slice(0, 4),
    SEASON_B_L11_STORY.slice(4).join(' '),
  ]);
  expect(widgetsOf(lesson, 'P4').at(-1)).toMatchObject({ lines: SEASON_B_L11_STORY });
});

test('on the show day the children read what they have met before', () => {
  const show = lessonOf('L12');
  // Page numbers count from 1 here, as in a printed book, so page 3 reads index 2.
  const pageOf = (id: LessonId, page: number) => lessonOf(id).minibooks.B1.pages[page - 1];
  expect(widgetsOf(show, 'P3').at(-1)).toMatchObject({
    lines: [pageOf('L09', 3), pageOf('L10', 3), pageOf('L11', 5)],
  });
  // The path means the first widget's first line, which has to be the opening line of the L11
  // story.
  expect(widgetsOf(show, 'P4')).toHaveProperty('0.lines.0', SEASON_B_L11_STORY[0]);

  const { tiers } = gameOf(show);
  for (const [track, screen] of STATIONS) {
    // The last lesson is dropped from the pool, so the show day's own blended words cannot vouch
    // for its game words.
    const met = lessons.slice(0, -1).flatMap(lesson => blendedWords(lesson, screen));
    expect(tiers[track].filter(word => !met.includes(word))).toEqual([]);
  }
  const onCards = JSON.stringify(mission_cards);
  // The quotes around the word force a match with a whole string in the cards' JSON: "spot" does
  // not count as "pot", and neither does a word inside a sentence.
  expect(tiers.INT_ADV.filter(word => !onCards.includes(`"${word}"`))).toEqual([]);
});
