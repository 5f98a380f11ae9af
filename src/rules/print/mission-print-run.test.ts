/*
 * Runs links through `missionPrintChoice` and `missionPrintRun` against the real cards of a
 * season, then checks page counts and the order of named cards.
 */
import { expect, test } from 'vitest';
import { EXTRA_CARDS } from '../../content/seasons/extra-cards.ts';
import { READING_BOOKMARKS } from '../../content/seasons/season-a/bookmarks.ts';
import { SEASON_A_PACK } from '../../content/seasons/season-a/season-a.ts';
import { missionCardKey } from '../course/cards/mission-cards.ts';
import {
  missionPageCount,
  missionPrintChoice,
  missionPrintRun,
  QUICK_CARD_PAGES,
} from './mission-print-run.ts';

const KIT = {
  cards: SEASON_A_PACK.mission_cards,
  strips: READING_BOOKMARKS,
  sheets: SEASON_A_PACK.mission_sheets,
  extra: EXTRA_CARDS,
  sounds: QUICK_CARD_PAGES,
};
const runOf = (query: string) =>
  missionPrintRun(KIT, missionPrintChoice(new URLSearchParams(query), KIT));

// Unknown values act as if they were absent, hence 45 pages again in the second row. A lesson
// filter thins out the cards alone: the 9 pages for L02 include the three of bookmarks.
test.each([
  ['', 45],
  ['card=INT-B01&extra=NONE&part=all&lesson=L12&track=B1', 45],
  ['card=INT-1A&extra=WHERE_WORDS&cards=INT-2A,INT-3A', 2],
  ['card=INT-1A&part=strips', 3],
  ['extra=WHERE_WORDS', 2],
  ['extra=WHERE_WORDS&part=cards&track=ADV', 18],
  ['bookmark=FOUR_SQUARE', 1],
  ['sheet=STORYBOARD', 1],
  ['bookmark=NONE&sheet=NONE', 45],
  ['lesson=L02', 9],
  ['lesson=L01&track=ADV&part=cards', 0],
  ['part=sounds', 7],
])('the link “%s” prints %i pages', (query, pages) => {
  expect(missionPageCount(runOf(query))).toBe(pages);
});

// The repeated INT-3A is printed once, `nothing` is passed over, and the lesson has no say because
// cards are named.
test('several named cards print once each in the order of the course, whatever the filter', () => {
  const { cards } = runOf('cards=ADV-3A,nothing,INT-3A,ADV-2A,INT-3A&lesson=L09');
  const keys = cards.map(({ track, number }) => missionCardKey(track, number));
  expect(keys).toEqual(['ADV-2A', 'INT-3A', 'ADV-3A']);
});
