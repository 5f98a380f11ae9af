/*
 * Checks the finished Season C pack across its lessons, where texts written in separate places
 * have to agree. It compares pictures with a fixed list, warm-up words with the sounds taught so
 * far, screen lines with book pages, and the show day with the lessons before it. The tests read
 * the pack without changing it, so their order does not matter. Two of them depend on the order of
 * the lessons in the pack.
 */
import { expect, test } from 'vitest';
import { knownUpTo } from '../../../rules/course/calendar/course-outline.ts';
import { decodabilityReport } from '../../../rules/course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import {
  blendedWords,
  gameOf,
  picturesOf,
  widgetsOf,
} from '../../../testing/course/season-lessons.ts';
import { SEASON_C_L10_PASSAGE } from './lesson-10.ts';
import { SEASON_C_L11_STORY } from './lesson-11.ts';
import { SEASON_C_PACK } from './season-c.ts';

const { lessons } = SEASON_C_PACK;
/**
 * An id that the pack lacks gives undefined in spite of the `!`, and the test then fails where the
 * lesson is first used.
 */
const lessonOf = (id: LessonId) => lessons.find(({ lesson_id }) => lesson_id === id)!;

test('the lessons use the pictures that are drawn for them', () => {
  // The prefix of the lesson's own pictures is cut off: in L01 `ph-sc01-mat` becomes `mat`. A
  // picture from elsewhere, such as `ph-sat`, does not match the prefix and keeps its full id.
  // Sorting makes the order within a lesson irrelevant.
  const ids = lessons.map(lesson =>
    picturesOf(lesson)
      .map(({ placeholder_id }) => placeholder_id.replace(`ph-sc${lesson.lesson_id.slice(1)}-`, ''))
      .sort()
      .join(' '),
  );
  // One row for each lesson, in pack order. A picture that is added, dropped or renamed in a
  // lesson has to be changed here as well.
  expect(ids).toEqual([
    'clap drums mat ph-sat ph-sun ph-tap welcome yam',
    'embers horn pan share',
    'cake gong igwe sacks',
    'cook mat moon van',
    'boxes joy pot sun',
    'bell cloth dance dish',
    'circle lamps ph-L06-bag ph-L06-fan ph-L06-lamp ph-L07-pot song yams',
    'lantern moon peace yard',
    'blessing hands morning ph-l09-goat ph-l09-jam ph-l09-jug ph-l09-rain stew',
    'corn drums stage tree',
    'clap listen share storyteller',
    'books festival show welcome',
  ]);
});

test.each(['B1', 'B2'] as const)(
  'the books of %s warm up with old words, then two new ones',
  track => {
    for (const [i, { lesson_id, minibooks, tracks }] of lessons.entries()) {
      const { warmup } = minibooks[track];
      // Known words are counted up to the lesson before, so that today's sounds still show up as
      // new. The first lesson has none before it and passes undefined.
      const before = knownUpTo(track, lessons[i - 1]?.lesson_id);
      const fresh = decodabilityReport(warmup.join(' '), before, CHECKER_LEXICON).out_words;
      // Where the track gets new sounds, exactly the last two warm-up words may be unknown, in
      // that order. `phonemes` is missing when a lesson brings no new sound, and then every
      // warm-up word must be known already.
      expect(fresh, lesson_id).toEqual(tracks[track].phonemes ? warmup.slice(-2) : []);
    }
  },
);

test('two lessons read one story on the screen and in the book', () => {
  // The L11 story has six lines on the screen but five pages in the book, so its fourth and fifth
  // lines share a page.
  const [first, second, third, fourth, fifth, sixth] = SEASON_C_L11_STORY;
  for (const [id, lines, pages] of [
    ['L10', SEASON_C_L10_PASSAGE, SEASON_C_L10_PASSAGE],
    ['L11', SEASON_C_L11_STORY, [first, second, third, `${fourth} ${fifth}`, sixth]],
  ] as const) {
    expect(widgetsOf(lessonOf(id), 'P4').at(-1)).toMatchObject({ lines });
    // Entries 2 to 6 of the pages are the five story pages; what stands before and after them is
    // not compared.
    expect(lessonOf(id).minibooks.B2.pages.slice(2, 7)).toEqual(pages);
  }
});

test('on the show day the children read what they have met before', () => {
  const show = lessonOf('L12');
  // This gives a matcher, not a line: it accepts any one of the five story pages of that lesson's
  // B1 book.
  const lineOf = (id: LessonId) => expect.toBeOneOf(lessonOf(id).minibooks.B1.pages.slice(2, 7));
  // The list must have three lines, one from each of these lessons and in this order.
  expect(widgetsOf(show, 'P3').at(-1)).toMatchObject({
    lines: [lineOf('L07'), lineOf('L10'), lineOf('L11')],
  });
  // Each track is paired with the screen on which it works at the big screen: B1 on P3, B2 on P4.
  for (const [track, screen] of [
    ['B1', 'P3'],
    ['B2', 'P4'],
  ] as const) {
    // The show day itself is cut off the end, so its own words do not count as met. This needs L12
    // to stay last in the pack.
    const met = lessons.slice(0, -1).flatMap(lesson => blendedWords(lesson, screen));
    // Comparing the unmet words with an empty list makes a failure print the words themselves.
    expect(gameOf(show).tiers[track].filter(word => !met.includes(word))).toEqual([]);
  }
});
