/*
 * Checks how the lessons of classes at different places in the course become one script, and whose
 * lesson each class and adult finds in it. The sample lessons write their own id into titles,
 * cards and actions, so an expected 'L01 a, L02 b, L03 c' reads as a list of sources. The later
 * tests look at what goes into the blend, which is the plan's lessons for a block and the classes
 * that each adult leads, and then send a block's settings through it.
 */
import { expect, test } from 'vitest';
import { aLesson } from '../../../../testing/course/lessons.ts';
import { aBlock, aPlan } from '../../../../testing/course/plans.ts';
import type { LessonId } from '../../../model/lesson-ids.ts';
import {
  type GameContent,
  type LessonScript,
  type ScreenId,
  screenOf,
} from '../../lesson/lesson-script.ts';
import { rowContent } from '../classes/row-content.ts';
import { seatClassesOfBlock } from '../classes/seat-classes.ts';
import type { LessonPlan, PlanBlock } from '../lesson-plan.ts';
import { blendedBlockContent, blendedLesson } from './blended-lesson.ts';
import { blockLessonsByTrack } from './block-lesson-scripts.ts';
import { everySlot, type LessonsBySlot } from './lessons-by-slot.ts';

/** A lesson whose actions, books and cards carry its id, so that a blend shows what came from where. */
function lesson(id: LessonId, game: Partial<GameContent> = {}): LessonScript {
  const sample = aLesson();
  const card = { card_id: id, instruction: id, first_half: 'TEACHER_LED' } as const;
  const book = { ...sample.minibooks.B1, title: id };
  return aLesson({
    lesson_id: id,
    minibooks: { B1: book, B2: book },
    screens: sample.screens.map(screen => {
      const named = { ...screen, teacher_actions: { A1: `${id} a`, A2: `${id} b`, A3: `${id} c` } };
      // The layout check also narrows the type, so that tasks and cards can be set. No B2 task is
      // given: groups show three.
      if (named.layout_mode === 'SPLIT_STATION') {
        const right = { INT: card, ADV: { ...card, first_half: 'SELF_PACED' as const } };
        const student_actions = { B1: id, INT: id, ADV: id };
        return { ...named, student_actions, big_screen_ui: { ...named.big_screen_ui, right } };
      }
      // The words and the game go on P6 alone, where the blend looks for them.
      if (named.screen_id === 'P6') {
        return { ...named, big_screen_ui: { ...named.big_screen_ui, ...game } };
      }
      return named;
    }),
  });
}

const [L01, L02, L03, L04] = [lesson('L01'), lesson('L02'), lesson('L03'), lesson('L04')];
/**
 * WHOLE and B1 share one lesson object, so these five slots hold four different lessons.
 */
const BY_CLASS: LessonsBySlot = { WHOLE: L01, B1: L01, B2: L02, INT: L03, ADV: L04 };
const lessonOf = (_: unknown, id: LessonId) =>
  [L01, L02, L03, L04].find(({ lesson_id }) => lesson_id === id);

/**
 * Reads in the order WHOLE, B1, B2, INT, ADV. A slot without a lesson leaves an empty place
 * instead of shifting the others.
 */
const idsOf = (lessons: LessonsBySlot) =>
  Object.values(lessons)
    .map(script => script?.lesson_id)
    .join(' ');
const actionsOn = (script: LessonScript | null, id: ScreenId) =>
  Object.values(screenOf(script!, id)!.teacher_actions).join(', ');

test('classes at one lesson see that very lesson, with the usual reminder to read at home', () => {
  // Compared with toBe: with one lesson everywhere and the usual reminder in it, no copy may be
  // made.
  expect(blendedLesson(everySlot(L01))).toBe(L01);
  // One class with a lesson is enough: the four empty slots are filled with L02, which makes it
  // one lesson again.
  expect(blendedLesson({ ...everySlot(null), INT: L02 })).toBe(L02);
  const showDay = aLesson({
    screens: L01!.screens.map(screen =>
      screen.screen_id === 'P7'
        ? { ...screen, big_screen_ui: { part: 'FOLD', reminder: 'Come to the show!' } }
        : screen,
    ),
  });
  // The show day's reminder gives way even though all classes are at that one lesson.
  expect(screenOf(blendedLesson(everySlot(showDay))!, 'P7')?.big_screen_ui.reminder).toBe(
    'Read the little book with your family this week.',
  );
  expect(blendedLesson(everySlot(null))).toBeNull();
});

test('each adult finds the actions of the class that he leads', () => {
  const blend = blendedLesson(BY_CLASS);
  // A1 leads B1, A2 leads B2, and A3 starts with INT because L03's INT card is TEACHER_LED in the
  // first half.
  expect(actionsOn(blend, 'P3')).toBe('L01 a, L02 b, L03 c');
  // On P4 the first two adults change places, so A1 now reads from B2's lesson.
  expect(actionsOn(blend, 'P4')).toBe('L02 a, L01 b, L03 c');
  expect(actionsOn(blend, 'P6')).toBe('L01 a, L01 b, L01 c');
  // Just the first class of each adult counts. T3 has MENTOR before B1, and a mentor follows the
  // ADV lesson, hence 'L04 c'.
  const swapped = { T1: ['B2'], T2: ['B1'], T3: ['MENTOR', 'B1'] } as const;
  expect(actionsOn(blendedLesson(BY_CLASS, { P3: swapped }), 'P3')).toBe('L02 a, L01 b, L04 c');
});

test('each class finds its own book, its own card and its own task', () => {
  const blend = blendedLesson(BY_CLASS)!;
  for (const id of ['P3', 'P4'] as const) {
    const { student_actions } = screenOf(blend, id)!;
    // B2 has no key at all here, since a track whose lesson sets no task is left out.
    expect(student_actions).toEqual({ B1: 'L01', INT: 'L03', ADV: 'L04' });
  }
  const { right } = screenOf(blend, 'P3')!.big_screen_ui;
  const own = [
    blend.minibooks.B1.title,
    blend.minibooks.B2.title,
    right.INT.card_id,
    right.ADV.card_id,
  ];
  expect(own).toEqual(['L01', 'L02', 'L03', 'L04']);
});

test('each class plays with its own words; made-up words stay out of other games', () => {
  const tiers = { B1: ['sat'], B2: ['rain'], INT_ADV: ['stop'] };
  // 'vub' is listed as made-up but stands in no tier, to show that unused words are dropped from
  // the list.
  const aliens = {
    tiers: { ...tiers, INT_ADV: ['zop'] },
    alien_words: ['zop', 'vub'],
  };
  const gameOf = (game_id: string) => {
    const lead = lesson('L01', { game_id, tiers });
    const lessons = {
      ...everySlot(lead),
      INT: lesson('L02', aliens),
      ADV: lesson('L03', { tiers: { ...tiers, INT_ADV: ['star'] } }),
    };
    return screenOf(blendedLesson(lessons)!, 'P6')!.big_screen_ui;
  };
  // INT's own 'zop' is made-up and this game has no place for it, so INT gets the leading lesson's
  // 'stop'. ADV keeps 'star' from its own INT_ADV list.
  expect(gameOf('BINGO_3X3')).toEqual({
    part: 'GAME',
    game_id: 'BINGO_3X3',
    tiers: { ...tiers, ADV: ['star'] },
  });
  // Here 'zop' may stay, and it is the one listed word that a class really plays with.
  expect(gameOf('REAL_OR_ALIEN')).toMatchObject({
    tiers: { INT_ADV: ['zop'], ADV: ['star'] },
    alien_words: ['zop'],
  });
});

test('a game of pairs gives a class without any those of the lesson that leads', () => {
  const pairs = { B1: ['feet · fit'], B2: ['road · rod'], INT_ADV: ['hop · hope'] };
  const lead = lesson('L10', { game_id: 'JUMP_LEFT_RIGHT', tiers: pairs });
  // None of these words is a pair, so B2 can't jump left or right with 'star' and gets 'road ·
  // rod'.
  const other = lesson('L08', { tiers: { B1: ['frog'], B2: ['star'], INT_ADV: ['bird'] } });
  const lessons = { ...everySlot(lead), B2: other };
  const { tiers } = screenOf(blendedLesson(lessons)!, 'P6')!.big_screen_ui;
  expect(tiers).toEqual({ ...pairs, ADV: pairs.INT_ADV });
  // The plan's row has to name the same words as the screen, or the adults would prepare others.
  const planned = rowContent(aBlock('learning_game'), null, 'B2', lessons, true, '3_ADULTS');
  expect(planned.what).toBe('road · rod');
});

test.each<[string, PlanBlock, LessonPlan['lessons'], string]>([
  [
    'a story is the one of the youngest for everybody',
    aBlock('storytelling'),
    { 'storytelling-1@B1': { pack: 'SEASON_A', lesson: 'L04' } },
    'L04 L04 L02 L03 L04',
  ],
  [
    'a little book changes only for its class',
    aBlock('buddy_reading'),
    { 'buddy_reading-1@B2': { pack: 'SEASON_A', lesson: 'L04' }, 'buddy_reading-1@B1': null },
    'L01 L01 L04 L03 L04',
  ],
  [
    'questions for everybody change only the whole club’s lesson',
    aBlock('tiered_qa'),
    { 'tiered_qa-1': { pack: 'SEASON_A', lesson: 'L04' } },
    'L04 L01 L02 L03 L04',
  ],
  [
    'questions for one class are all from its lesson',
    aBlock('tiered_qa', { only: 'INT' }),
    { 'tiered_qa-1': { pack: 'SEASON_A', lesson: 'L04' } },
    'L04 L04 L04 L04 L04',
  ],
  [
    'the warm-up keeps the week’s lessons',
    aBlock('silent_signal'),
    { 'silent_signal-1': { pack: 'SEASON_A', lesson: 'L04' } },
    'L01 L01 L02 L03 L04',
  ],
])('%s', (_, block, lessons, ids) => {
  const plan = aPlan([block], { lessons });
  // The lessons of the week are the starting point, and an entry replaces just the slots it
  // reaches. A null entry, as for B1's little book, leaves the week's L01 there.
  expect(idsOf(blockLessonsByTrack(plan, block.instance_id, BY_CLASS, lessonOf))).toBe(ids);
});

test('during groups each adult leads the classes of his rows, the first half first', () => {
  const plan = aPlan([aBlock('station_split'), aBlock('storytelling')], {
    who: { 'sunrise:station_split-1': 'T3' },
  });
  // The usual classes have no 'sunrise', so its entry in `who` moves nobody.
  expect(seatClassesOfBlock(plan, 'station_split-1', BY_CLASS)).toEqual({
    T1: ['B1'],
    T2: ['B2'],
    T3: ['INT', 'ADV'],
  });
  const classes = [
    { key: 'sunrise', level: 'B1' },
    { key: 'ADV', level: 'ADV' },
  ] as const;
  // Now 'sunrise' is one of the classes and goes to T3. The result names its level, B1, and not
  // its key.
  expect(seatClassesOfBlock(plan, 'station_split-1', BY_CLASS, classes)).toEqual({
    T3: ['B1', 'ADV'],
  });
  // Without groups no adult is given a class, and the blend falls back on the usual adults.
  expect(seatClassesOfBlock(plan, 'storytelling-1', BY_CLASS)).toEqual({});
});

test('a block’s settings reach every class; what one lesson can’t do is reported once', () => {
  const context = {
    lesson_id: 'L01',
    season: [L01!, L02!, L03!, L04!],
    review_sounds: [],
    staff_mode: '2_ADULTS',
  } as const;
  const split = aBlock('station_split', {
    content: { left_group: 'B1', tools_off: ['ARM_TAP', 'SENTENCES'] },
  });
  const applied = blendedBlockContent(BY_CLASS, split, context, 'P3')!;
  // Several classes share P3 and may report the same setting, yet it is named once.
  expect(applied.fallbacks).toEqual(['tools_off']);
  const { left } = screenOf(applied.lesson, 'P3')!.big_screen_ui;
  expect(left.widgets.map(({ type }) => type)).toEqual(['SOUND_BUTTONS', 'MASK_DICTATION']);
  // A2 takes over A3's actions after the blend. A3 is left with an empty text, which is why the
  // line ends in a comma and a space.
  expect(actionsOn(applied.lesson, 'P3')).toMatch(/^L01 a, L02 b\. Also \(no A3 today\): .*, $/);
  expect(blendedBlockContent(everySlot(null), split, context, 'P3')).toBeNull();
});
