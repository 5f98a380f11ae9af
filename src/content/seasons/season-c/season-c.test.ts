import { expect, test } from 'vitest';
import { knownUpTo } from '../../../rules/course/calendar/course-outline.ts';
import { decodabilityReport } from '../../../rules/course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import {
  blendedWords,
  gameOf,
  lessonCounts,
  picturesOf,
  redAlertLine,
  toolsLine,
  widgetsOf,
} from '../../../testing/course/season-lessons.ts';
import { SEASON_C_L10_PASSAGE } from './lesson-10.ts';
import { SEASON_C_L11_STORY } from './lesson-11.ts';
import { SEASON_C_RED_ALERTS } from './red-alerts.ts';
import { SEASON_C_PACK } from './season-c.ts';

const { lessons } = SEASON_C_PACK;
const lessonOf = (id: LessonId) => lessons.find(({ lesson_id }) => lesson_id === id)!;

test('each lesson watches its sounds and drills them in pairs', () => {
  const alerts = Object.values(SEASON_C_RED_ALERTS);
  expect(alerts.map(redAlertLine)).toEqual([
    'L01 FCV 3 VVV',
    'L02 FVC 3 VVV',
    'L03 F 3 FFF',
    'L04 VF 3 VVF',
    'L05 FC 3 CCF',
    'L06 FC 3 FFF',
    'L07 F 3 FFF',
    'L08 F 2 FFF',
    'L09 V 2 VVV',
    'L10 VF 2 VVVF',
    'L11 FCV 2 FCV',
    'L12 F 0 ',
  ]);
  const words = alerts.flatMap(({ pairs }) => pairs.flatMap(({ left, right }) => [left, right]));
  expect(new Set(words).size).toBe(61);
});

test.each<[LessonId, string, string]>([
  [
    'L01',
    'ARM_TAP 4, SOUND_BUTTONS 2, MASK_DICTATION 2',
    'MINIMAL_PAIRS 3, SOUND_BUTTONS 8, SENTENCES 4',
  ],
  [
    'L02',
    'WORD_CHAIN 6, SOUND_BUTTONS 9, MASK_DICTATION 3',
    'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 9, SENTENCES 4',
  ],
  [
    'L03',
    'WORD_CHAIN 6, SOUND_BUTTONS 10, MASK_DICTATION 4',
    'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 8, SENTENCES 4',
  ],
  [
    'L04',
    'WORD_CHAIN 5, SOUND_BUTTONS 9, MASK_DICTATION 3, SENTENCES 3',
    'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 9, SENTENCES 4',
  ],
  [
    'L05',
    'WORD_CHAIN 6, SOUND_BUTTONS 11, MASK_DICTATION 4, SENTENCES 2',
    'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 10, SENTENCES 4',
  ],
  [
    'L06',
    'WORD_CHAIN 5, SOUND_BUTTONS 9, MASK_DICTATION 4',
    'WORD_CHAIN 5, SOUND_BUTTONS 10 (1), MINIMAL_PAIRS 3, TRICKY_WORDS 2, SENTENCES 4',
  ],
  [
    'L07',
    'WORD_CHAIN 6, TRICKY_WORDS 7, SENTENCES 4, ARM_TAP 4, MASK_DICTATION 4',
    'WORD_CHAIN 5, SOUND_BUTTONS 10 (1), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
  ],
  [
    'L08',
    'WORD_CHAIN 6, SOUND_BUTTONS 12, MASK_DICTATION 4',
    'WORD_CHAIN 5, SOUND_BUTTONS 11 (1), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
  ],
  [
    'L09',
    'WORD_CHAIN 5, SOUND_BUTTONS 9, ARM_TAP 4, MASK_DICTATION 3',
    'WORD_CHAIN 6, TRICKY_WORDS 4, MINIMAL_PAIRS 3, SENTENCES 4',
  ],
  [
    'L10',
    'WORD_CHAIN 5, SOUND_BUTTONS 7 (1), SENTENCES 3',
    'WORD_CHAIN 6, MINIMAL_PAIRS 4, SOUND_BUTTONS 4 (1), SENTENCES 5',
  ],
  [
    'L11',
    'WORD_CHAIN 5, MASK_DICTATION 6, SOUND_BUTTONS 4, TRICKY_WORDS 7',
    'WORD_CHAIN 5, SENTENCES 6',
  ],
  ['L12', 'SOUND_BUTTONS 6, SENTENCES 3', 'SENTENCES 4'],
])(
  'the stations of %s lose no tool: a change on purpose changes its line here',
  (id, first, second) => {
    expect([toolsLine(lessonOf(id), 'P3'), toolsLine(lessonOf(id), 'P4')]).toEqual([first, second]);
  },
);

test.each<[LessonId, string, number, string, string]>([
  ['L01', '2 2 1 0', 1, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
  ['L02', '1 1 0 0', 1, '', '9 9 9'],
  ['L03', '2 0 1 0', 2, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
  ['L04', '1 1 2 0', 4, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
  ['L05', '1 0 1 0', 3, '', '8 8 8'],
  ['L06', '1 1 0 0', 2, '', '9 9 9'],
  ['L07', '1 0 0 0', 1, 'SEQUENCE 1', '7 8 8'],
  ['L08', '0 1 0 0', 2, '', '8 8 8'],
  ['L09', '0 0 0 1', 2, '', '3 3 3'],
  ['L10', '1 0 1 0', 4, 'SEQUENCE 1', '4 4 4'],
  ['L11', '1 0 0 0', 4, '', '6 6 6'],
  ['L12', '1 1 1 0', 3, '', '9 9 9'],
])(
  '%s loses no gloss, hint or game word: a change on purpose changes its line here',
  (id, ...counts) => {
    expect(lessonCounts(lessonOf(id))).toEqual(counts);
  },
);

test('the lessons use the pictures that are drawn for them', () => {
  const ids = lessons.map(lesson =>
    picturesOf(lesson)
      .map(({ placeholder_id }) => placeholder_id.replace(`ph-sc${lesson.lesson_id.slice(1)}-`, ''))
      .sort()
      .join(' '),
  );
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
      const before = knownUpTo(track, lessons[i - 1]?.lesson_id);
      const fresh = decodabilityReport(warmup.join(' '), before, CHECKER_LEXICON).out_words;
      expect(fresh, lesson_id).toEqual(tracks[track].phonemes ? warmup.slice(-2) : []);
    }
  },
);

test('two lessons read one story on the screen and in the book', () => {
  const [first, second, third, fourth, fifth, sixth] = SEASON_C_L11_STORY;
  for (const [id, lines, pages] of [
    ['L10', SEASON_C_L10_PASSAGE, SEASON_C_L10_PASSAGE],
    ['L11', SEASON_C_L11_STORY, [first, second, third, `${fourth} ${fifth}`, sixth]],
  ] as const) {
    expect(widgetsOf(lessonOf(id), 'P4').at(-1)).toMatchObject({ lines });
    expect(lessonOf(id).minibooks.B2.pages.slice(2, 7)).toEqual(pages);
  }
});

test('on the show day the children read what they have met before', () => {
  const show = lessonOf('L12');
  const lineOf = (id: LessonId) => expect.toBeOneOf(lessonOf(id).minibooks.B1.pages.slice(2, 7));
  expect(widgetsOf(show, 'P3').at(-1)).toMatchObject({
    lines: [lineOf('L07'), lineOf('L10'), lineOf('L11')],
  });
  for (const [track, screen] of [
    ['B1', 'P3'],
    ['B2', 'P4'],
  ] as const) {
    const met = lessons.slice(0, -1).flatMap(lesson => blendedWords(lesson, screen));
    expect(gameOf(show).tiers[track].filter(word => !met.includes(word))).toEqual([]);
  }
});
