/*
 * Checks that a block set for one class leaves the others out: the game words, question cards and
 * class names belong to it, and the spare adults stay with the rest of the club. partsFor plans
 * one game for everybody and then three blocks for the class, runs the plan from its first segment
 * and gives the slot and the adults' texts of each stop. The tests pick these out by position, so
 * the order of blocks and of adults matters.
 */
import { expect, test } from 'vitest';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { tierCards } from '../../course/games/club-game/club-game-cards.ts';
import { dealtGame, wordsOnBoard } from '../../course/games/club-game/dealt-game.ts';
import type { PlanBlockType } from '../../course/plan/block-types/block-catalogue.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import { clubViewOf } from './club-day.ts';
import { clubPromptOf } from './club-notes.ts';
import { clubSlotOf } from './club-slot.ts';

const teams = [
  aClass({ team_id: 'sun', name: 'Sunrise', level: 'B1' }),
  aClass({ team_id: 'stars', name: 'Stars', level: 'B1' }),
  aClass({ team_id: 'books', name: 'Bookworms', level: 'ADV' }),
];
/**
 * One child for each class, with the class's id as its own, so that none of the three is empty.
 */
const students = teams.map(({ team_id }) => aChild({ student_id: team_id, team_id }));

function partsFor(only: string, staff_mode: StaffMode) {
  // The plan also holds a learning_game for everybody, so the blocks of the class get ids of their
  // own, such as learning_game-2.
  const ofClass = (type: PlanBlockType) => aBlock(type, { instance_id: `${type}-2`, only });
  const own = (['learning_game', 'tiered_qa', 'storytelling'] as const).map(ofClass);
  const blocks = [aBlock('learning_game'), ...own];
  const plan = aPlan(blocks, { staff_mode });
  const timeline_run = startPlanRunAtSegment(plan, 0, '2026-01-17T10:00:00.000Z', null);
  const day = aClubDay([], {
    session: { club_plan: plan, timeline_run },
    records: { teams, students },
  });
  return day.run.stops.map(stop => {
    const shown = clubViewOf(day, stop);
    // Lines without an adult are for everybody. Without them an index in told stands for an adult,
    // which the tests below count on.
    const told = clubPromptOf(day, shown, null).lines.filter(({ adult }) => adult !== null);
    return { slot: clubSlotOf(day, shown, null), told: told.map(({ text }) => text) };
  });
}

const OTHERS = 'Stay with the other classes.';

// The texts are in the order of the adults. Class "sun" is led by the first one. Class "books" has
// the third, and with two adults it works in pairs while the second looks after the others and
// helps on a red cap.
test.each([
  ['sun', '3_ADULTS', [expect.any(String), OTHERS, OTHERS]],
  ['books', '3_ADULTS', [OTHERS, OTHERS, 'Stay with ADV the whole time.']],
  ['sun', '2_ADULTS', [expect.any(String), OTHERS]],
  ['books', '2_ADULTS', [OTHERS, `${OTHERS} ADV works in pairs; a red cap means go and help.`]],
] as const)('in groups for class "%s" alone nobody leads another: %s', (only, staff_mode, told) => {
  const plan = aPlan([aBlock('station_split', { only })], { staff_mode });
  const timeline_run = startPlanRunAtSegment(plan, 0, '2026-01-17T10:00:00.000Z', null);
  const session = { club_plan: plan, timeline_run };
  const day = aClubDay([], { session, records: { teams, students } });
  const { lines } = clubPromptOf(day, clubViewOf(day, day.run.stops[0]!), null);
  expect(lines.flatMap(({ adult, text }) => (adult ? [text] : []))).toEqual(told);
});

test.each([
  ['sun', 'Sunrise', 'B1', 2],
  ['books', 'Bookworms', 'ADV', 1],
] as const)(
  'a game, questions and a picture book for class "%s" are about nobody else',
  (only, name, level, free) => {
    const [forAll, game, questions, book] = partsFor(only, '3_ADULTS');
    if (forAll?.slot.kind !== 'GAME' || game?.slot.kind !== 'GAME') throw new Error('no game');
    if (questions?.slot.kind !== 'QUESTIONS') throw new Error('no questions');

    // The whole club has just played with the same words.
    const board = dealtGame(game.slot, dealtGame(forAll.slot, null, 1), 1);
    // The cards come from the class's own board, which is dealt after the club's with that one as
    // the board before it.
    const rows = tierCards(wordsOnBoard(game.slot, board), 1);
    // As a set, the tiers don't depend on the number of cards, yet a single card of another level
    // fails the test.
    expect(new Set(rows.flat().map(({ tier }) => tier))).toEqual(new Set([level]));
    const named = game.slot.bands?.flatMap(({ classes }) => classes.map(each => each.name));
    expect(named).toEqual([name]);
    const { cards } = questions.slot.board;
    expect(cards.map(({ classes }) => classes.map(each => each.name))).toEqual([[name]]);

    // free is the place of the adult who has nothing to do with the class: 2 for "sun" and 1 for
    // "books".
    const beside = [game, questions, book].map(part => part?.told[free]);
    expect(beside).toEqual([OTHERS, OTHERS, OTHERS]);
    // Places 1 and 2 add up to 3, so this is the other one of the two: 3 - 2 = 1 for "sun", 3 - 1
    // = 2 for "books".
    const helper = game.told[3 - free];
    // The lookahead turns down a text that has the wrong shape anywhere, before or after the right
    // one.
    expect(helper).toMatch(level === 'B1' ? /^(?!.*square).*circle/i : /^(?!.*triangle).*diamond/i);
  },
);

test('of two adults one leads the parts of a class, and the other is with the rest of the club', () => {
  // The first part is the game of the whole club, where the rule does not hold, so it is skipped.
  const [, ...own] = partsFor('sun', '2_ADULTS');
  expect(own.map(({ told }) => told.slice(1))).toEqual([[OTHERS], [OTHERS], [OTHERS]]);
});
