/*
 * Checks the cards that a class works from in a block, with many of the expected texts read out of
 * the season's lesson scripts instead of typed in. The helper cardsOf builds a timeline row and
 * puts one lesson in every slot; a test overrides just the row fields or the lesson that it is
 * about. Some tests also hold the cards against the plan's row content, the bring list or the
 * blended lesson, which have to tell of the same paper and the same words.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { aBlock } from '../../testing/course/plans.ts';
import { screenOf } from '../course/lesson/lesson-script.ts';
import { rowContent } from '../course/plan/classes/row-content.ts';
import type { PlanBlock } from '../course/plan/lesson-plan.ts';
import { blendedLesson } from '../course/plan/lessons/blended-lesson.ts';
import { everySlot } from '../course/plan/lessons/lessons-by-slot.ts';
import { bringList } from '../course/run/script-bring-list.ts';
import type { LessonId } from '../model/lesson-ids.ts';
import { shortLevelName } from '../model/levels.ts';
import type { ClubTier } from '../model/tiers.ts';
import { trackCardContents } from './track-cards.ts';

const lesson = seasonRegistry.lessonOf('SEASON_A', 'L05')!;
const groups = screenOf(lesson, 'P3')!;
const away = { class_block: null, on_screen: false, who: 'SELF' } as const;
/**
 * Null leaves the slots without a lesson; leaving the argument out gives L05.
 */
const cardsOf = (block: PlanBlock, level: ClubTier, row = {}, of: typeof lesson | null = lesson) =>
  trackCardContents(block, { ...away, ...row }, everySlot(of), level);

test('in the groups each class gets the card of its own place', () => {
  const split = aBlock('station_split');
  const { card_id, instruction } = groups.big_screen_ui.right.INT;
  expect(cardsOf(split, 'INT')).toEqual([
    { kind: 'LINES', title: `Mission card ${card_id}`, lines: [instruction] },
  ]);
  // The A3 action comes behind the instruction only when the row names T3.
  expect(cardsOf(split, 'INT', { who: 'T3' })).toMatchObject([
    { lines: [instruction, groups.teacher_actions.A3] },
  ]);
  // On arrays toMatchObject also compares the length, so each of these proves that there is
  // exactly one card.
  expect(cardsOf(split, 'B2')).toMatchObject([{ title: 'Offline corner' }]);
  expect(cardsOf(split, 'MENTOR', {}, null)).toMatchObject([{ title: 'Advanced table' }]);
  // At the big screen everything comes from the lesson, so without one there is nothing to show.
  expect(cardsOf(split, 'B1', { on_screen: true }, null)).toEqual([]);

  const titlesOf = (of: typeof lesson) =>
    cardsOf(split, 'B1', { on_screen: true }, of).map(card => card.title);
  // L07 brings B1 no new sounds, so the other tools stay, and just the chain and the pairs are
  // left out.
  const revision = titlesOf(seasonRegistry.lessonOf('SEASON_A', 'L07')!);
  expect(revision).toContain('Dictation');
  expect(revision).not.toContain('Word chain');
  // With new sounds the big screen has their pages, and then only the sentences.
  expect(titlesOf(lesson)).toHaveLength(1);
});

test.each([
  ['L01', 'INT', 'Card #1A'],
  ['L01', 'ADV', 'Bookmark “My reading bookmark”'],
  ['L12', 'INT', 'Our festival writing'],
  ['L12', 'ADV', 'Bookmark “Reading buddy”'],
] as const)('in %s the %s table is given what is printed on paper', (id, level, name) => {
  const of = seasonRegistry.lessonOf('SEASON_A', id)!;
  const split = aBlock('station_split');
  const { where } = rowContent(split, 1, level, everySlot(of), false, '3_ADULTS');
  const [card] = cardsOf(split, level, {}, of);
  // The card says “Mission card #1A” where the row says “Card #1A”, so the prefix is shortened
  // first; the other names pass unchanged.
  expect([where, card?.title.replace('Mission card', 'Card')]).toEqual([name, name]);
  const facts = { lesson_id: null };
  expect(bringList(screenOf(of, 'P3')!, 'A3', facts)).toContain(
    `${name} (${shortLevelName(level)})`,
  );
});

test('on a day for two adults the plan sends nobody to A3', () => {
  const second = seasonRegistry.lessonOf('SEASON_A', 'L02')!;
  const split = aBlock('station_split', { content: { left_group: 'B2' } });
  expect(rowContent(split, 1, 'ADV', everySlot(second), false, '2_ADULTS').who).toBe('SELF');
});

test('a class at another lesson sees the words that it will play with', () => {
  const ofSeason = (id: LessonId) => seasonRegistry.lessonOf('SEASON_A', id)!;
  // One has made-up words, and the other's game is about real ones.
  const lessons = { ...everySlot(ofSeason('L04')), ADV: ofSeason('L03') };
  const game = aBlock('learning_game');
  const { what } = rowContent(game, null, 'ADV', lessons, true, '3_ADULTS');
  const [card] = trackCardContents(game, { ...away, on_screen: true }, lessons, 'ADV');
  // The expected words come from the blended lesson and not from L03, so card, row and big screen
  // must agree on one list.
  const blended = screenOf(blendedLesson(lessons)!, 'P6')!.big_screen_ui;
  expect(card).toMatchObject({ kind: 'WORDS', words: blended.tiers.ADV });
  expect(what).toBe(blended.tiers.ADV?.join(', '));
});

test('folding shows three pages and the reminder; the older ones help', () => {
  const fold = aBlock('fold_and_bookbank');
  const { reminder } = screenOf(lesson, 'P7')!.big_screen_ui;
  expect(cardsOf(fold, 'B2')).toMatchObject([
    { lines: [...lesson.minibooks.B2.pages.slice(0, 3), reminder] },
  ]);
  // Without a lesson there is no reminder either, and the missing text leaves no empty line
  // behind.
  expect(cardsOf(fold, 'ADV', {}, null)).toMatchObject([
    { lines: ['Help a younger child fold the little book.'] },
  ]);
});

test('an empty custom card is no card, but the quiet card has words of its own', () => {
  expect(cardsOf(aBlock('custom_card'), 'B1')).toEqual([]);
  // No title is given, so the standing one becomes the first line; the empty line is dropped and
  // “Draw” stays.
  expect(
    cardsOf(aBlock('one_to_one_tests', { content: { card_lines: ['', 'Draw'] } }), 'B1'),
  ).toEqual([
    { kind: 'LINES', title: 'Quiet activity', lines: ['Quiet drawing or bingo', 'Draw'] },
  ]);
});
