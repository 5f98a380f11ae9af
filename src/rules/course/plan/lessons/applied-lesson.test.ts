/*
 * Tries the settings of each block type on a made lesson L02, then two-adult staffing and whole
 * plans. Most cases go through `apply`; `leftOf` and `play` also dig out the screen in question.
 * The expectations look at the changed screen, the notes for the adults and the `fallbacks`, which
 * name settings that could not be met. Identity counts as well as equality, since a lesson without
 * changes has to come back as the same object.
 */
import { describe, expect, test } from 'vitest';
import { seasonRegistry } from '../../../../content/seasons/registry.ts';
import { aLesson } from '../../../../testing/course/lessons.ts';
import { aBlock } from '../../../../testing/course/plans.ts';
import type { LessonId } from '../../../model/lesson-ids.ts';
import { type LessonScript, screenOf } from '../../lesson/lesson-script.ts';
import { spiralCardsOf } from '../../lesson/warm-up-spiral.ts';
import type { PlanBlockType } from '../block-types/block-catalogue.ts';
import type { BlockContent } from '../block-types/block-settings.ts';
import { applyBlockSettings, applyPlanToLesson, twoAdultLesson } from './applied-lesson.ts';
import type { SettingsContext } from './setting-effects.ts';

const lesson = aLesson({ lesson_id: 'L02' });
const context: SettingsContext = {
  lesson_id: 'L02',
  season: [lesson],
  review_sounds: [],
  staff_mode: '3_ADULTS',
};

/**
 * The view stays P1 for every block type, because `applyBlockSettings` reads it only when there is
 * no block.
 */
const apply = (
  type: PlanBlockType,
  content: BlockContent = {},
  changes: Partial<SettingsContext> = {},
) => applyBlockSettings(lesson, aBlock(type, { content }), { ...context, ...changes }, 'P1');

/** The lesson with another game on its game screen. */
function withGame(
  lesson_id: LessonScript['lesson_id'],
  game_id: string,
  words: string[],
  aliens?: string[],
) {
  // Made-up words stand in the tier lists among the real ones; `alien_words` tells which they are.
  const all = [...words, ...(aliens ?? [])];
  const tiers = { B1: all, B2: all, INT_ADV: all };
  const content = { part: 'GAME', game_id, tiers, ...(aliens && { alien_words: aliens }) } as const;
  const screens = lesson.screens.map(screen =>
    screen.screen_id === 'P6' ? { ...screen, big_screen_ui: content } : screen,
  );
  return aLesson({ lesson_id, screens });
}

test('a block without settings leaves the lesson as it is', () => {
  for (const type of ['silent_signal', 'station_split', 'storytelling', 'learning_game'] as const) {
    // `left_group` only selects the screen that the split shows, so it doesn't count as a change
    // to the lesson.
    const applied = apply(type, type === 'station_split' ? { left_group: 'B1' } : {});
    expect(applied.lesson).toBe(lesson);
    expect(applied).toMatchObject({ notes: [], fallbacks: [], added: [] });
    expect(applied.signal).toBeUndefined();
  }
});

describe('the warm-up', () => {
  test('adds up to two sounds that skill checks ask for, the children know and the row lacks', () => {
    // Taken from the row itself instead of written out, so the case still tests a card already
    // shown if the row changes.
    const [onRow = ''] = spiralCardsOf('L07');
    const { signal, review_cards, added } = apply(
      'silent_signal',
      {},
      { lesson_id: 'L07', review_sounds: ['ar', onRow, 'oo_long', 'oo_short', 'ng', 'x'] },
    );
    // `ar` and `onRow` drop out, `oo_long` takes the first place, `oo_short` adds no new name
    // beside it and `ng` fills the second. `x` is then too late, whatever the children know.
    expect(review_cards).toEqual(['oo_long', 'ng']);
    expect(signal?.review).toEqual(['oo_long', 'ng']);
    expect(added).toEqual(['Review sounds from skill checks (last cards): oo, ng.']);
  });

  test('picks review sounds but leaves them out when the block says so', () => {
    const applied = apply('silent_signal', { review_cards: false }, { review_sounds: ['e'] });
    // `review_cards` in the result is the pick, not what the row shows. The setting keeps the pick
    // off the row and out of the added lines, but the pick is still returned.
    expect(applied).toMatchObject({ review_cards: ['e'], added: [] });
    expect(applied.signal).toBeUndefined();
  });

  test('reports cards that the children have not met, and cards that are not there to remove', () => {
    const applied = apply('silent_signal', { cards_add: ['s', 'ar'], cards_remove: ['qu'] });
    // `ar` is dropped as unknown at L02, while `qu` stays in `remove` although the usual row lacks
    // it: a removal that does nothing is reported, not filtered out.
    expect(applied.signal).toMatchObject({ add: ['s'], remove: ['qu'] });
    expect(applied.fallbacks).toEqual(['cards_add', 'cards_remove']);
  });
});

describe('the group split', () => {
  // Only the id in the context is L11; the screens still come from the shared lesson. The id
  // decides which tools the notes may name.
  const leftOf = (content: BlockContent, lesson_id: LessonId = 'L11') => {
    const applied = apply('station_split', { left_group: 'B1', ...content }, { lesson_id });
    return { ...applied, ui: screenOf(applied.lesson, 'P3')!.big_screen_ui };
  };

  test('leaves out tools, but never all of them', () => {
    const some = leftOf({ tools_off: ['ARM_TAP'], red_card: false });
    expect(some.ui.left.widgets.map(({ type }) => type)).toEqual([
      'SOUND_BUTTONS',
      'MASK_DICTATION',
    ]);
    expect(some.ui.left.red_alert).toBeUndefined();
    expect(some.notes).toEqual(['Not on the big screen today: Arm tapping.']);
    const noWords = leftOf({ tools_off: ['MASK_DICTATION', 'WORD_CHAIN'] });
    // WORD_CHAIN isn't on this panel, so nobody would miss it and the note names one tool only.
    expect(noWords.notes).toEqual(['Not on the big screen today: Listen and build.']);
    // The pages of new sounds come without these tools anyway.
    expect(leftOf({ tools_off: ['ARM_TAP'] }, 'L02').notes).toEqual([]);
    // The panel has three tools and all are in this list. Leaving them out would empty it, so the
    // setting is ignored as a whole: three widgets stay, and a fallback takes the place of the
    // note.
    const all = leftOf({ tools_off: ['SOUND_BUTTONS', 'ARM_TAP', 'MASK_DICTATION', 'SENTENCES'] });
    expect(all.ui.left.widgets).toHaveLength(3);
    expect(all).toMatchObject({ fallbacks: ['tools_off'], notes: [] });
  });

  test('a review keeps its words to build, and nobody reads that they are off', () => {
    const notesOn = (lesson_id: LessonId) => {
      // Lessons of the real season are needed here, because the difference lies in what L03 and
      // L04 themselves hold.
      const own = seasonRegistry.lessonOf('SEASON_A', lesson_id)!;
      const block = aBlock('station_split', {
        content: { left_group: 'B2', tools_off: ['MASK_DICTATION'] },
      });
      return applyBlockSettings(own, block, { ...context, lesson_id }, 'P4').notes;
    };
    expect(notesOn('L03')).toEqual(['Not on the big screen today: Listen and build.']);
    expect(notesOn('L04')).toEqual([]);
  });

  test('sends A3 to the chosen table first', () => {
    const { right } = leftOf({ a3_first: 'ADV' }).ui;
    expect([right.INT.first_half, right.ADV.first_half]).toEqual(['SELF_PACED', 'TEACHER_LED']);
  });
});

test('a picture book may be that of another lesson, when the season has it', () => {
  const other = aLesson({ lesson_id: 'L05' });
  const story = { title: 'The Kite', pages: [] };
  // Only the P2 screen gets the other story, as this is the screen where `storyWithSettings` looks
  // for it.
  const screens = other.screens.map(screen =>
    screen.screen_id === 'P2' ? { ...screen, big_screen_ui: { flashcards: [], story } } : screen,
  );
  const season = [lesson, { ...other, screens }];
  const titleOf = (applied: { lesson: LessonScript }) =>
    screenOf(applied.lesson, 'P2')?.big_screen_ui.story?.title;

  expect(titleOf(apply('storytelling', { story: 'L05' }, { season }))).toBe('The Kite');
  // L09 isn't in the season, so the lesson's own book is told. The other two settings still apply,
  // and each of them adds one note.
  const missing = apply('storytelling', { story: 'L09', igbo_gloss: false, role_play: true });
  expect(titleOf(missing)).toBe('The Book on the Road');
  expect(missing.fallbacks).toEqual(['story']);
  expect(missing.notes).toHaveLength(2);
  // Searching the JSON text covers every page at once and shows that the key is gone, not merely
  // empty.
  expect(JSON.stringify(screenOf(missing.lesson, 'P2')?.big_screen_ui)).not.toContain('glosses');
});

describe('the class game', () => {
  // L01 comes before L02 in the same stage, so with WAVE the words of this lesson join those of
  // the next one.
  const alienLesson = withGame('L01', 'REAL_OR_ALIEN', ['sun'], ['zub']);
  const bingo = withGame('L02', 'BINGO_3X3', ['pin', 'sun']);
  const play = (content: BlockContent, season = [alienLesson, bingo]) => {
    const applied = applyBlockSettings(
      bingo,
      aBlock('learning_game', { content }),
      { ...context, season },
      'P6',
    );
    return { ...applied, game: screenOf(applied.lesson, 'P6')!.big_screen_ui };
  };

  test('can use the words of the whole stage, made-up ones only where they belong', () => {
    // `zub` is in the pool but not in a bingo, and `sun`, which both lessons have, appears once at
    // its first place.
    expect(play({ word_pool: 'WAVE' }).game.tiers.B1).toEqual(['sun', 'pin']);
    const aliens = play({ word_pool: 'WAVE', game: 'REAL_OR_ALIEN' });
    expect(aliens.game).toMatchObject({ game_id: 'REAL_OR_ALIEN', alien_words: ['zub'] });
    expect(aliens.game.tiers.B1).toEqual(['sun', 'zub', 'pin']);
  });

  test('stays the lesson’s own when the other one can’t be played', () => {
    // Two causes with one outcome: the season plays REAL_OR_ALIEN but this week has no made-up
    // words for it, and no lesson plays CHESS.
    for (const game of ['REAL_OR_ALIEN', 'CHESS']) {
      const { game: played, fallbacks } = play({ game });
      expect(played.game_id).toBe('BINGO_3X3');
      expect(fallbacks).toEqual(['game']);
    }
  });
});

test('the notes say what is off today', () => {
  const fold = { fold_guide: false, book_bank: false, colouring: true };
  expect(apply('fold_and_bookbank', fold).notes).toHaveLength(2);
  // Turning the book bank off earns a note only when the context says that there is one, which
  // makes the third.
  expect(apply('fold_and_bookbank', fold, { book_bank: true }).notes).toHaveLength(3);
  const buddies = apply('buddy_reading', { quiet_corner: false }, { staff_mode: '2_ADULTS' });
  expect(buddies.notes).toEqual(['No placement checks today (2 adults): the list can wait.']);
  expect(buddies.buddy.quiet_corner).toBe(false);
});

test('with two adults A2 takes over from A3 on every screen', () => {
  const before = screenOf(lesson, 'P5')!.teacher_actions;
  const two = twoAdultLesson(lesson);
  expect(screenOf(two, 'P5')?.teacher_actions).toEqual({
    A1: before.A1,
    A2: `${before.A2} Also (no A3 today): ${before.A3}`,
    A3: '',
  });
  // P3 is a split screen, where A2 gets the fixed line about pairs instead of A3's own text.
  expect(screenOf(two, 'P3')?.teacher_actions.A2).toContain('INT and ADV work in pairs');
  // An empty A3 marks a screen as already merged; without that check a second pass would add to
  // A2's text again.
  expect(twoAdultLesson(two)).toEqual(two);
});

// The first two endings need a full stop, after a letter and after a bracket. The third has one
// inside its bracket and must not get another.
test.each([
  ['Sing with them', 'Sing with them. Also'],
  ['Sing with them (F1)', 'Sing with them (F1). Also'],
  ['Ask who is next. (Chidi.)', 'Ask who is next. (Chidi.) Also'],
])('what A2 takes over follows “%s” as a new sentence', (T2, told) => {
  const block = aBlock('buddy_reading', { staff_notes: { T2 } });
  const two = applyBlockSettings(lesson, block, { ...context, staff_mode: '2_ADULTS' }, 'P5');
  expect(screenOf(two.lesson, 'P5')?.teacher_actions.A2).toContain(told);
});

test('a whole plan changes each screen once: the first block on it counts', () => {
  // The two splits don't compete, since B1 on the left is shown on P3 and B2 on P4. The warm-ups
  // share P1: the disabled one must not claim it, and the second enabled one comes too late.
  const blocks = [
    aBlock('station_split', { staff_notes: { T1: 'Sing first' } }),
    aBlock('station_split', { content: { left_group: 'B2', red_card: false } }),
    aBlock('silent_signal', { enabled: false, staff_notes: { T1: 'Off' } }),
    aBlock('silent_signal', { staff_notes: { T1: 'First' } }),
    aBlock('silent_signal', { staff_notes: { T1: 'Second' } }),
  ];
  const planned = applyPlanToLesson(lesson, blocks, context);
  expect(screenOf(planned, 'P3')?.teacher_actions.A1).toBe('Sing first');
  expect(screenOf(planned, 'P4')?.big_screen_ui.left.red_alert).toBeUndefined();
  expect(screenOf(planned, 'P1')?.teacher_actions.A1).toBe('First');
  expect(applyPlanToLesson(lesson, [], context)).toBe(lesson);
});
