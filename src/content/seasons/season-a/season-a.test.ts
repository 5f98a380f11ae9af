import { expect, test } from 'vitest';
import { LESSON_THEMES } from '../../../rules/course/calendar/lesson-themes.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import {
  lessonCounts,
  picturesOf,
  toolsLine,
  widgetsOf,
} from '../../../testing/course/season-lessons.ts';
import { SEASON_A_L11_STORY } from './lesson-11.ts';
import { SEASON_A_LESSONS } from './season-a.ts';

const lessonOf = (id: LessonId) => SEASON_A_LESSONS.find(({ lesson_id }) => lesson_id === id)!;

test('the themes are those of the course', () => {
  expect(SEASON_A_LESSONS.map(({ lesson_id, theme }) => ({ lesson: lesson_id, theme }))).toEqual(
    LESSON_THEMES,
  );
});

test('the lessons use the pictures that are drawn for them', () => {
  const ids = SEASON_A_LESSONS.flatMap(picturesOf).map(({ placeholder_id }) => placeholder_id);
  expect(ids.sort()).toEqual(PICTURE_IDS);
});

test.each<[LessonId, string, string]>([
  [
    'L01',
    'ARM_TAP 4, SOUND_BUTTONS 2, MASK_DICTATION 2',
    'MINIMAL_PAIRS 3, SOUND_BUTTONS 6, SENTENCES 4',
  ],
  [
    'L02',
    'WORD_CHAIN 6, SOUND_BUTTONS 7, MASK_DICTATION 3',
    'WORD_CHAIN 6, MINIMAL_PAIRS 3, SOUND_BUTTONS 6, SENTENCES 4',
  ],
  [
    'L03',
    'WORD_CHAIN 6, SOUND_BUTTONS 7, MASK_DICTATION 3',
    'WORD_CHAIN 6, MINIMAL_PAIRS 3, SOUND_BUTTONS 7, SENTENCES 4',
  ],
  [
    'L04',
    'WORD_CHAIN 7, SOUND_BUTTONS 7, MASK_DICTATION 3, SENTENCES 3',
    'WORD_CHAIN 6, MINIMAL_PAIRS 3, SOUND_BUTTONS 8, SENTENCES 4',
  ],
  [
    'L05',
    'WORD_CHAIN 6, SOUND_BUTTONS 8 (4), ARM_TAP 4, SENTENCES 2, MASK_DICTATION 4',
    'WORD_CHAIN 6, SOUND_BUTTONS 6 (3), MINIMAL_PAIRS 3, SENTENCES 4',
  ],
  [
    'L06',
    'WORD_CHAIN 6, SOUND_BUTTONS 7 (1), ARM_TAP 4, MASK_DICTATION 4',
    'WORD_CHAIN 7, SOUND_BUTTONS 7 (3), MINIMAL_PAIRS 3, TRICKY_WORDS 2, SENTENCES 4',
  ],
  [
    'L07',
    'WORD_CHAIN 6, TRICKY_WORDS 7, SENTENCES 4, ARM_TAP 4, MASK_DICTATION 4',
    'WORD_CHAIN 6, SOUND_BUTTONS 8 (3), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
  ],
  [
    'L08',
    'WORD_CHAIN 7, SOUND_BUTTONS 10, MASK_DICTATION 4',
    'WORD_CHAIN 7, SOUND_BUTTONS 10 (6), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
  ],
  [
    'L09',
    'WORD_CHAIN 6, SOUND_BUTTONS 5 (3), ARM_TAP 4, MASK_DICTATION 3',
    'WORD_CHAIN 7, TRICKY_WORDS 4, MINIMAL_PAIRS 3, SENTENCES 4',
  ],
  [
    'L10',
    'WORD_CHAIN 6, SOUND_BUTTONS 5 (4), SENTENCES 3',
    'WORD_CHAIN 6, MINIMAL_PAIRS 4, SOUND_BUTTONS 4, SENTENCES 4',
  ],
  [
    'L11',
    'WORD_CHAIN 7, MASK_DICTATION 6, SOUND_BUTTONS 4, TRICKY_WORDS 7',
    'WORD_CHAIN 7, SENTENCES 6',
  ],
  ['L12', 'SOUND_BUTTONS 6, SENTENCES 3', 'SENTENCES 4'],
])(
  'the stations of %s lose no tool: a change on purpose changes its line here',
  (id, first, second) => {
    expect(toolsLine(lessonOf(id), 'P3')).toBe(first);
    expect(toolsLine(lessonOf(id), 'P4')).toBe(second);
  },
);

test.each<[LessonId, string, number, string, string]>([
  ['L01', '0 2 2 0', 2, 'SEQUENCE 1', '6 6 6'],
  ['L02', '0 2 1 1', 2, 'SEQUENCE 1', '9 9 9'],
  ['L03', '1 1 3 0', 2, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
  ['L04', '1 3 2 0', 1, 'LITERAL 1, SEQUENCE 2', '6 6 6'],
  ['L05', '1 2 2 0', 1, '', '8 6 8'],
  ['L06', '2 2 0 2', 4, 'SEQUENCE 2', '9 9 9'],
  ['L07', '2 1 1 0', 3, 'LITERAL 1, SEQUENCE 1', '7 8 8'],
  ['L08', '2 1 0 1', 1, 'LITERAL 1, SEQUENCE 1', '8 8 8'],
  ['L09', '1 2 1 2', 2, 'LITERAL 1, SEQUENCE 2', '3 3 3'],
  ['L10', '2 2 2 1', 4, 'LITERAL 1, SEQUENCE 2', '4 4 4'],
  ['L11', '1 1 0 1', 4, '', '6 6 6'],
  ['L12', '1 1 1 0', 2, 'SEQUENCE 1', '9 9 9'],
])(
  '%s loses no gloss, hint or game word: a change on purpose changes its line here',
  (id, ...counts) => {
    expect(lessonCounts(lessonOf(id))).toEqual(counts);
  },
);

test('the storytellers’ lesson reads one story on the screen and in the book', () => {
  const lesson = lessonOf('L11');
  const [first, second, third, fourth, fifth, sixth] = SEASON_A_L11_STORY;
  expect(lesson.minibooks.B2.pages.slice(2, 7)).toEqual([
    first,
    second,
    `${third} ${fourth}`,
    fifth,
    sixth,
  ]);
  expect(widgetsOf(lesson, 'P4').at(-1)).toMatchObject({ lines: SEASON_A_L11_STORY });
});

test('on the show day the youngest read lines of their own little books', () => {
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
