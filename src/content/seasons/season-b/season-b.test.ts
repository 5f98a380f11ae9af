import { expect, test } from 'vitest';
import { decodabilityFor } from '../../../rules/course/words/decodability.ts';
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
import { SEASON_B_L11_STORY } from './lesson-11.ts';
import { SEASON_B_RED_ALERTS } from './red-alerts.ts';
import { SEASON_B_PACK } from './season-b.ts';

const { lessons, mission_cards } = SEASON_B_PACK;
const lessonOf = (id: LessonId) => lessons.find(({ lesson_id }) => lesson_id === id)!;
const eachLesson = lessons.map(lesson => [lesson.lesson_id, lesson] as const);
const STATIONS = [
  ['B1', 'P3'],
  ['B2', 'P4'],
] as const;

test('each lesson watches its sounds and drills them in pairs', () => {
  expect(Object.values(SEASON_B_RED_ALERTS).map(redAlertLine)).toEqual([
    'L01 FCV 3 VVV',
    'L02 FVC 3 VVV',
    'L03 F 3 FFF',
    'L04 VF 3 VVF',
    'L05 FC 3 CCF',
    'L06 FC 3 FFF',
    'L07 FC 2 FFC',
    'L08 F 2 FFF',
    'L09 V 2 VVV',
    'L10 VF 2 VVVF',
    'L11 FCV 2 FCV',
    'L12 F 0 ',
  ]);
});

test('two pairs come back for review, and no others', () => {
  const lessonsOfPair = new Map<string, string[]>();
  for (const { lesson_id, pairs } of Object.values(SEASON_B_RED_ALERTS)) {
    for (const { left, right, focus } of pairs) {
      const key = `${left}/${right} ${focus}`;
      lessonsOfPair.set(key, [...(lessonsOfPair.get(key) ?? []), lesson_id]);
    }
  }
  expect([...lessonsOfPair.values()].filter(ids => ids.length > 1)).toEqual([
    ['L01', 'L09', 'L10'],
    ['L02', 'L10', 'L11'],
  ]);
});

test.each<[LessonId, string, string]>([
  [
    'L01',
    'ARM_TAP 4, SOUND_BUTTONS 2, MASK_DICTATION 2',
    'MINIMAL_PAIRS 3, SOUND_BUTTONS 6, SENTENCES 4',
  ],
  [
    'L02',
    'WORD_CHAIN 7, SOUND_BUTTONS 7, MASK_DICTATION 3',
    'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 8, SENTENCES 4',
  ],
  [
    'L03',
    'WORD_CHAIN 5, SOUND_BUTTONS 7, MASK_DICTATION 4',
    'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 8, SENTENCES 4',
  ],
  [
    'L04',
    'WORD_CHAIN 6, SOUND_BUTTONS 7, MASK_DICTATION 3, SENTENCES 3',
    'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 9, SENTENCES 4',
  ],
  [
    'L05',
    'WORD_CHAIN 5, SOUND_BUTTONS 8, MASK_DICTATION 4, SENTENCES 2',
    'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 9, SENTENCES 4',
  ],
  [
    'L06',
    'WORD_CHAIN 5, SOUND_BUTTONS 8, MASK_DICTATION 4',
    'WORD_CHAIN 5, SOUND_BUTTONS 9 (1), MINIMAL_PAIRS 3, TRICKY_WORDS 2, SENTENCES 4',
  ],
  [
    'L07',
    'WORD_CHAIN 6, TRICKY_WORDS 7, SENTENCES 4, ARM_TAP 4, MASK_DICTATION 4',
    'WORD_CHAIN 5, SOUND_BUTTONS 9 (3), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
  ],
  [
    'L08',
    'WORD_CHAIN 6, SOUND_BUTTONS 10, MASK_DICTATION 4',
    'WORD_CHAIN 5, SOUND_BUTTONS 10 (3), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
  ],
  [
    'L09',
    'WORD_CHAIN 5, SOUND_BUTTONS 8 (3), ARM_TAP 4, MASK_DICTATION 3',
    'WORD_CHAIN 7, TRICKY_WORDS 4, MINIMAL_PAIRS 3, SENTENCES 4',
  ],
  [
    'L10',
    'WORD_CHAIN 5, SOUND_BUTTONS 5 (3), SENTENCES 3',
    'WORD_CHAIN 5, MINIMAL_PAIRS 4, SOUND_BUTTONS 4, SENTENCES 4',
  ],
  [
    'L11',
    'WORD_CHAIN 5, MASK_DICTATION 6, SOUND_BUTTONS 4, TRICKY_WORDS 7',
    'WORD_CHAIN 6, SENTENCES 6',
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
  ['L01', '1 1 2 0', 2, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
  ['L02', '1 0 0 0', 1, 'SEQUENCE 1', '9 9 9'],
  ['L03', '2 3 0 0', 3, 'LITERAL 2, SEQUENCE 1', '6 6 6'],
  ['L04', '1 1 0 0', 2, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
  ['L05', '2 1 1 0', 1, 'SEQUENCE 2', '8 8 8'],
  ['L06', '1 0 1 0', 4, '', '9 9 9'],
  ['L07', '2 1 1 0', 3, 'LITERAL 1, SEQUENCE 1', '7 8 8'],
  ['L08', '2 1 1 1', 2, 'LITERAL 1, SEQUENCE 1', '8 8 8'],
  ['L09', '1 1 0 1', 1, '', '3 3 3'],
  ['L10', '1 1 0 1', 1, '', '4 4 4'],
  ['L11', '1 1 0 1', 4, '', '6 6 6'],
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

test.each(eachLesson.slice(1, 6))(
  'the books of %s warm up with two old and two new words',
  (id, lesson) => {
    const earlier = lessons.slice(0, lessons.indexOf(lesson));
    for (const [track, screen] of STATIONS) {
      const { warmup } = lesson.minibooks[track];
      const [old, fresh] = [warmup.slice(0, 2), warmup.slice(2)];
      expect(earlier.flatMap(before => blendedWords(before, screen))).toEqual(
        expect.arrayContaining(old),
      );
      expect(blendedWords(lesson, screen)).toEqual(expect.arrayContaining(fresh));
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
      expect(pages.filter(page => page.length > 51)).toEqual([]);
      expect(pages[0]).not.toBe(title);
      expect(pages[0]).toMatch(/\p{L}$/u);
      expect(pages[7]?.match(/\?/g)).toHaveLength(2);
    }
  },
);

test('the storytellers’ lesson reads one story on the screen and in the book', () => {
  const lesson = lessonOf('L11');
  expect(lesson.minibooks.B2.pages.slice(2, 7)).toEqual([
    ...SEASON_B_L11_STORY.slice(0, 4),
    SEASON_B_L11_STORY.slice(4).join(' '),
  ]);
  expect(widgetsOf(lesson, 'P4').at(-1)).toMatchObject({ lines: SEASON_B_L11_STORY });
});

test('on the show day the children read what they have met before', () => {
  const show = lessonOf('L12');
  const pageOf = (id: LessonId, page: number) => lessonOf(id).minibooks.B1.pages[page - 1];
  expect(widgetsOf(show, 'P3').at(-1)).toMatchObject({
    lines: [pageOf('L09', 3), pageOf('L10', 3), pageOf('L11', 5)],
  });
  expect(widgetsOf(show, 'P4')).toHaveProperty('0.lines.0', SEASON_B_L11_STORY[0]);

  const { tiers } = gameOf(show);
  for (const [track, screen] of STATIONS) {
    const met = lessons.slice(0, -1).flatMap(lesson => blendedWords(lesson, screen));
    expect(tiers[track].filter(word => !met.includes(word))).toEqual([]);
  }
  const onCards = JSON.stringify(mission_cards);
  expect(tiers.INT_ADV.filter(word => !onCards.includes(`"${word}"`))).toEqual([]);
});
