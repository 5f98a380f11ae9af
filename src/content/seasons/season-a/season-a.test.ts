import { expect, test } from 'vitest';
import { lessonOutline } from '../../../rules/course/calendar/course-outline.ts';
import { LESSON_THEMES } from '../../../rules/course/calendar/lesson-themes.ts';
import { checkSeasonLessons } from '../../../rules/course/lesson/check-lesson.ts';
import {
  type GroupWidget,
  type LessonScript,
  SCREEN_CHANGE_CUES,
  SCRIPT_ADULTS,
  screenOf,
} from '../../../rules/course/lesson/lesson-script.ts';
import { spiralFlashcards } from '../../../rules/course/lesson/warm-up-spiral.ts';
import {
  DECODABILITY_LIMITS,
  decodabilityFor,
  decodabilityProblems,
} from '../../../rules/course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import { PHONEMES } from '../../../rules/course/words/phonemes.ts';
import { chainStep } from '../../../rules/course/words/word-chains.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../../../rules/model/lesson-ids.ts';
import { SHOW_DAY_BANNERS } from '../shared-texts.ts';
import { SEASON_A_L11_STORY } from './lesson-11.ts';
import { SEASON_A_LESSONS } from './season-a.ts';

const lessonOf = (id: LessonId) => SEASON_A_LESSONS.find(({ lesson_id }) => lesson_id === id)!;
const eachLesson = SEASON_A_LESSONS.map(lesson => [lesson.lesson_id, lesson] as const);
const stationOf = (lesson: LessonScript, screen: 'P3' | 'P4') =>
  screenOf(lesson, screen)!.big_screen_ui;
const widgetsOf = (lesson: LessonScript, screen: 'P3' | 'P4') =>
  stationOf(lesson, screen).left.widgets;
const storyOf = (lesson: LessonScript) => screenOf(lesson, 'P2')!.big_screen_ui.story!;
const gameOf = (lesson: LessonScript) => screenOf(lesson, 'P6')!.big_screen_ui;

test('all twelve lessons pass the lesson check', () => {
  expect(checkSeasonLessons(SEASON_A_LESSONS).errors).toEqual([]);
  expect(SEASON_A_LESSONS.map(({ lesson_id }) => lesson_id)).toEqual(LESSON_IDS);
});

test('the themes are those of the course', () => {
  expect(SEASON_A_LESSONS.map(({ lesson_id, theme }) => ({ lesson: lesson_id, theme }))).toEqual(
    LESSON_THEMES,
  );
});

test.each(eachLesson)('a child can read everything that %s gives it to read', (id, lesson) => {
  for (const track of ['B1', 'B2'] as const) {
    const problemsIn = (text: string, limit: keyof typeof DECODABILITY_LIMITS) =>
      decodabilityProblems(
        decodabilityFor(text, track, id, CHECKER_LEXICON),
        DECODABILITY_LIMITS[limit],
      );
    expect(problemsIn(lesson.minibooks[track].pages.join(' '), 'MINIBOOK')).toEqual([]);
    for (const widget of widgetsOf(lesson, track === 'B1' ? 'P3' : 'P4')) {
      if (widget.type !== 'SENTENCES') continue;
      expect(problemsIn(widget.lines.join(' '), 'P4_SENTENCES')).toEqual([]);
    }
  }
});

test.each(eachLesson)('the little books of %s fit their pages', (id, { minibooks }) => {
  for (const [track, book] of Object.entries(minibooks)) {
    const isStorytellersBook = id === 'L11' && track === 'B2';
    const longest = isStorytellersBook ? 134 : 61;
    expect(book.title.length).toBeLessThanOrEqual(32);
    expect(book.pages[0]?.length).toBeLessThanOrEqual(32);
    expect(book.pages.filter(page => page.length > longest)).toEqual([]);
    expect(book.pages.at(-1)).toMatch(/\?$/);
    expect(book.pages.slice(2, 7).filter(page => page.split(' ').length > 13)).toEqual([]);
    expect(book.warmup).toHaveLength(id === 'L01' && track === 'B1' ? 2 : 4);
  }
});

test.each(eachLesson)('the stories and instructions of %s fit their screens', (_, lesson) => {
  const { title, pages } = storyOf(lesson);
  expect(title.length).toBeLessThanOrEqual(31);
  for (const { text } of pages) {
    expect(text.length).toBeLessThanOrEqual(78);
    const words = text.match(/[\p{L}’]+/gu) ?? [];
    expect(words.length).toBeGreaterThanOrEqual(8);
    expect(words.length).toBeLessThanOrEqual(15);
  }
  const { moral, tiers } = lesson.tiered_qa;
  expect(moral.length).toBeLessThanOrEqual(23);
  for (const { question, answer, listen_for } of Object.values(tiers)) {
    expect(question.length).toBeLessThanOrEqual(84);
    expect(answer?.length ?? 0).toBeLessThanOrEqual(27);
    expect(listen_for?.length ?? 0).toBeLessThanOrEqual(155);
  }
  for (const { teacher_actions } of lesson.screens) {
    for (const adult of SCRIPT_ADULTS) {
      expect(teacher_actions[adult].length).toBeLessThanOrEqual(565);
    }
  }
});

test('from the fifth lesson on the first sentence of an action says what to do', () => {
  // Printed script cards show nothing else.
  const tooShort = SEASON_A_LESSONS.filter(({ lesson_id }) => lessonNumber(lesson_id) >= 5).flatMap(
    ({ lesson_id, screens }) =>
      screens.flatMap(({ screen_id, teacher_actions }) =>
        SCRIPT_ADULTS.flatMap(adult => {
          const [first = ''] = /^.*?[.!?](?=\s|$)/s.exec(teacher_actions[adult]) ?? [];
          const isWhole = first.split(' ').length >= 8 && quotesMatch(first);
          return isWhole ? [] : `${lesson_id} ${screen_id} ${adult}: ${first}`;
        }),
      ),
  );
  expect(tooShort).toEqual([]);
});

test.each(eachLesson)(
  'the warm-up texts of %s speak of sounds that the screen shows',
  (_, lesson) => {
    const screen = screenOf(lesson, 'P1')!;
    const shown = warmUpRow(lesson).map(spellingOf);
    const texts = [screen.teacher_actions, screen.teacher_cues!].flatMap(({ A1, A2 }) => [A1, A2]);
    // Single letters and "or" are words of their own too.
    const longSpellings = PHONEMES.map(({ id }) => spellingOf(id)).filter(
      spelling => spelling.length > 1 && spelling !== 'or',
    );
    const named = wordsIn(texts.join(' ')).filter(word => longSpellings.includes(word));
    expect(named.filter(spelling => !shown.includes(spelling))).toEqual([]);
  },
);

test.each(eachLesson)('in %s a class meets its new sounds before it reads them', (id, lesson) => {
  const shown = warmUpRow(lesson);
  for (const [track, screen] of [
    ['B1', 'P3'],
    ['B2', 'P4'],
  ] as const) {
    const taught = wordsIn(screenOf(lesson, screen)!.teacher_actions.A1);
    const unmet = (lessonOutline(track, id).sounds ?? []).filter(
      sound => !shown.includes(sound) && !taught.includes(spellingOf(sound)),
    );
    expect(unmet).toEqual([]);
  }
});

test.each(eachLesson)('every Igbo hint of %s repeats a gloss of its story', (_, lesson) => {
  const glosses = storyOf(lesson).pages.flatMap(page => page.glosses ?? []);
  for (const { igbo_hint = [] } of Object.values(lesson.tiered_qa.tiers)) {
    for (const hint of igbo_hint) expect(glosses).toContainEqual(hint);
  }
});

test('a word chain changes one sound at a time', () => {
  const leaps = SEASON_A_LESSONS.flatMap(lesson =>
    (['P3', 'P4'] as const).flatMap(screen =>
      widgetsOf(lesson, screen).flatMap(widget => {
        if (widget.type !== 'WORD_CHAIN') return [];
        return widget.words.flatMap((word, i) => {
          const before = widget.words[i - 1];
          return before && !chainStep(before, word) ? `${before.word} → ${word.word}` : [];
        });
      }),
    ),
  );
  expect(leaps).toEqual([]);
});

test('no picture stands for two things', () => {
  const briefs = new Map<string, string>();
  for (const { placeholder_id, brief } of SEASON_A_LESSONS.flatMap(picturesOf)) {
    expect(briefs.get(placeholder_id) ?? brief).toBe(brief);
    briefs.set(placeholder_id, brief);
  }
  expect([...briefs.keys()].sort()).toEqual(PICTURE_IDS);
});

/** Tools with the number of their entries; in brackets how many show their Igbo. */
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
])('the stations of %s have their tools', (id, first, second) => {
  expect(widgetsOf(lessonOf(id), 'P3').map(toolLine).join(', ')).toBe(first);
  expect(widgetsOf(lessonOf(id), 'P4').map(toolLine).join(', ')).toBe(second);
});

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
])('%s has its glosses, hints and game words', (id, glosses, completionPage, hints, tiers) => {
  const lesson = lessonOf(id);
  const { pages, completion } = storyOf(lesson);
  expect(pages.map(page => page.glosses?.length ?? 0).join(' ')).toBe(glosses);
  expect(completion?.page).toBe(completionPage);
  expect(
    Object.entries(lesson.tiered_qa.tiers)
      .flatMap(([layer, { igbo_hint }]) => (igbo_hint ? `${layer} ${igbo_hint.length}` : []))
      .join(', '),
  ).toBe(hints);
  const game = gameOf(lesson);
  expect(
    Object.values(game.tiers)
      .map(words => words.length)
      .join(' '),
  ).toBe(tiers);
});

test('each group has three made-up words among its six', () => {
  for (const id of ['L03', 'L11'] as const) {
    const { tiers, alien_words = [] } = gameOf(lessonOf(id));
    const madeUp = Object.values(tiers).map(words => words.filter(w => alien_words.includes(w)));
    expect(madeUp.map(words => words.length)).toEqual([3, 3, 3]);
    expect(madeUp.flat()).toEqual(alien_words);
  }
});

test('adults and buddies name the little books of the day', () => {
  for (const lesson of SEASON_A_LESSONS) {
    const { B1, B2 } = lesson.minibooks;
    const handOut = screenOf(lesson, 'P7')!.teacher_actions.A2;
    expect(handOut).toContain(`“${B1.title}”`);
    expect(handOut).toContain(`“${B2.title}”`);
    if (lesson.lesson_id === 'L12') continue;
    const { reading } = screenOf(lesson, 'P5')!.big_screen_ui;
    expect(reading).toEqual({ B1: B1.title, B2: B2.title });
  }
});

test('the games practise the words of their lesson', () => {
  const bomb = gameOf(lessonOf('L07')).tiers;
  expect(widgetsOf(lessonOf('L07'), 'P3')).toContainEqual({
    type: 'TRICKY_WORDS',
    words: bomb.B1,
  });
  expect(bomb.INT_ADV).toEqual(lessonOutline('INT', 'L07').tricky);
  const story = storyOf(lessonOf('L09')).pages.map(({ text }) => text);
  for (const line of gameOf(lessonOf('L09')).tiers.INT_ADV) expect(story.join(' ')).toContain(line);
});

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

test('the show day keeps the chimes and has banners of its own', () => {
  const { checkpoints, screens } = lessonOf('L12');
  expect(checkpoints.map(({ chime }) => chime)).toEqual(SCREEN_CHANGE_CUES.map(c => c.chime));
  expect(checkpoints.map(({ banner }) => banner)).toEqual(SHOW_DAY_BANNERS);
  expect(SHOW_DAY_BANNERS[1]).toBe(SCREEN_CHANGE_CUES[1]?.banner);
  expect(lessonOf('L11').checkpoints).toEqual(SCREEN_CHANGE_CUES);
  expect(screens[0]?.big_screen_ui).toMatchObject({ flashcards: { length: 42 } });
});

function toolLine(widget: GroupWidget): string {
  const entries =
    'pairs' in widget ? widget.pairs : 'lines' in widget ? widget.lines : widget.words;
  const glossed = entries.filter(entry => typeof entry === 'object' && 'igbo_gloss' in entry);
  const note = glossed.length > 0 ? ` (${glossed.length})` : '';
  return `${widget.type} ${entries.length}${note}`;
}

/** The cards that the club screen shows unless a plan says otherwise. */
function warmUpRow(lesson: LessonScript): string[] {
  return spiralFlashcards(lesson.lesson_id, screenOf(lesson, 'P1')!.big_screen_ui.flashcards);
}

function spellingOf(card: string): string {
  return PHONEMES.find(({ id }) => id === card)?.spellings[0] ?? card;
}

function wordsIn(text: string): string[] {
  return text.match(/[\p{L}’]+/gu) ?? [];
}

function quotesMatch(text: string): boolean {
  return text.split('“').length === text.split('”').length;
}

function picturesOf(lesson: LessonScript) {
  const armTaps = widgetsOf(lesson, 'P3').flatMap(widget =>
    widget.type === 'ARM_TAP' ? widget.words.flatMap(({ picture }) => picture ?? []) : [],
  );
  return [...storyOf(lesson).pages.map(({ picture }) => picture), ...armTaps];
}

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
