/*
 * Checks that the Season A lessons agree with what they depend on: the course's list of themes,
 * the set of drawn pictures, and texts that appear both on a screen and in a little book. Where
 * one text has two homes, the expected value is read from the lesson data, so a wording may change
 * as long as both places change together. The tests only read the shared lessons and sort a fresh
 * array, so they can run in any order.
 */
import { expect, test } from 'vitest';
import { LESSON_THEMES } from '../../../rules/course/calendar/lesson-themes.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import { picturesOf, widgetsOf } from '../../../testing/course/season-lessons.ts';
import { SEASON_A_L11_STORY } from './lesson-11.ts';
import { SEASON_A_LESSONS } from './season-a.ts';

/**
 * The ! has no effect at run time: an id that is not in the season gives undefined, and reading
 * minibooks from it throws.
 */
const lessonOf = (id: LessonId) => SEASON_A_LESSONS.find(({ lesson_id }) => lesson_id === id)!;

test('the themes are those of the course', () => {
  // toEqual compares by position, so a lesson in the wrong place fails just like a wrong theme.
  expect(SEASON_A_LESSONS.map(({ lesson_id, theme }) => ({ lesson: lesson_id, theme }))).toEqual(
    LESSON_THEMES,
  );
});

test('the lessons use the pictures that are drawn for them', () => {
  // Repeated ids stay in the list, so a picture used twice makes it longer than PICTURE_IDS and
  // fails, as does a drawn picture that no lesson uses.
  const ids = SEASON_A_LESSONS.flatMap(picturesOf).map(({ placeholder_id }) => placeholder_id);
  // PICTURE_IDS is declared further down, which works because this callback runs after the whole
  // module has been evaluated. Both sides use the default sort, where capitals come first, so
  // ph-L05-bus stands before ph-l01-door.
  expect(ids.sort()).toEqual(PICTURE_IDS);
});

test('the storytellers’ lesson reads one story on the screen and in the book', () => {
  const lesson = lessonOf('L11');
  const [first, second, third, fourth, fifth, sixth] = SEASON_A_L11_STORY;
  // slice(2, 7) takes pages 3 to 7. That is five pages for six story lines, so the third and
  // fourth line share page 5, joined by one space.
  expect(lesson.minibooks.B2.pages.slice(2, 7)).toEqual([
    first,
    second,
    `${third} ${fourth}`,
    fifth,
    sixth,
  ]);
  // toMatchObject ignores other fields of the widget but still compares the length and order of
  // lines. The story has to be the last widget of P4.
  expect(widgetsOf(lesson, 'P4').at(-1)).toMatchObject({ lines: SEASON_A_L11_STORY });
});

test('on the show day the youngest read lines of their own little books', () => {
  // Page numbers count from one here, so page 3 is index 2 of the array.
  const pageOf = (id: LessonId, page: number) => lessonOf(id).minibooks.B1.pages[page - 1];
  expect(widgetsOf(lessonOf('L12'), 'P3').at(-1)).toMatchObject({
    lines: [pageOf('L09', 3), pageOf('L10', 3), pageOf('L11', 4)],
  });
});

/** What the picture library draws for Season A. */
const PICTURE_IDS = [
  'ph-ant ph-sat ph-sun ph-tap',
  'ph-l01-door ph-l01-friends ph-l01-mat ph-l01-together',
  'ph-l02-corn ph-l02-sweep ph-l02-tap ph-l02-wake',
  'ph-l03-cake ph-l03-cat ph-l03-king ph-l03-sack',
  'ph-l04-cook ph-l04-hen ph-l04-mat ph-l04-van',
  'ph-L05-story-1 ph-L05-story-2 ph-L05-story-3 ph-L05-story-4',
  'ph-L05-bus ph-L05-cup ph-L05-dog ph-L05-sun',
  'ph-L06-story-1 ph-L06-story-2 ph-L06-story-3 ph-L06-story-4',
  'ph-L06-bag ph-L06-fan ph-L06-lamp ph-L06-log',
  'ph-L07-story-1 ph-L07-story-2 ph-L07-story-3 ph-L07-story-4',
  'ph-L07-bus ph-L07-hen ph-L07-mat ph-L07-pot',
  'ph-L08-story-1 ph-L08-story-2 ph-L08-story-3 ph-L08-story-4',
  'ph-l09-careful ph-l09-family ph-l09-pot ph-l09-village',
  'ph-l09-goat ph-l09-jam ph-l09-jug ph-l09-rain',
  'ph-l10-corn ph-l10-dancers ph-l10-drums ph-l10-tree',
  'ph-l11-clap ph-l11-listen ph-l11-share ph-l11-storyteller',
  'ph-l12-books ph-l12-show ph-l12-sounds ph-l12-welcome',
]
  .flatMap(ids => ids.split(' '))
  .sort();
