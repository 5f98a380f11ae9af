/*
 * Tests mergePractice on runs that are built with addIrrCard and removeIrrCard, as three devices
 * might hold them. Each trio of runs goes through merged, which combines it in several orders,
 * because devices meet in no fixed order and still have to end with the same cards.
 */
import { expect, test } from 'vitest';
import { aScoreCard } from '../../../testing/assessment/score-cards.ts';
import { at, by, SAMPLE_RECORDS } from '../../../testing/sync/states.ts';
import {
  addIrrCard,
  type IrrRun,
  removeIrrCard,
} from '../../assessment/practice/scoring-practice.ts';
import { mergePractice } from './merge-practice.ts';

const { script_id } = aScoreCard();
const STARTED: IrrRun = { ...SAMPLE_RECORDS.irr_runs, script_id, ...by('laptop', '08:00') };

/**
 * The card takes over the room code of the run, as STARTED takes over the script of the card, so
 * that the two belong together.
 */
function withCard(run: IrrRun, name: string, time: string, marks = aScoreCard().marks): IrrRun {
  const { room_code } = run;
  const added = addIrrCard(run, aScoreCard({ room_code, name, submitted_at: at(time), marks }));
  if (!added.ok) throw new Error(added.error);
  return added.run;
}

/** What the devices end with, after checking that it is the same in every order and then stays. */
function merged(...[a, b, c]: [IrrRun, IrrRun, IrrRun]): IrrRun {
  const result = mergePractice(mergePractice(a, b), c);
  // Changes the grouping as well as the order: (a b) c is compared with a (c b) and b (c a).
  // Merging the result with a version that is already in it must change nothing.
  for (const [x, y, z] of [
    [a, c, b],
    [b, c, a],
  ] as const) {
    expect(mergePractice(x, mergePractice(y, z))).toEqual(result);
    expect(mergePractice(result, x)).toEqual(result);
  }
  return result;
}

const cardsOf = ({ cards }: IrrRun) =>
  cards.map(({ name, submitted_at, marks }) => [name, submitted_at, marks.length]);

test('the scores that three devices took of one practice all stay, and are compared anew', () => {
  const laptop = { ...withCard(STARTED, 'Ada', '09:00'), ...by('laptop', '10:30') };
  const phone = { ...withCard(STARTED, 'Obi', '09:10'), ...by('phone', '10:10') };
  // Ada has put her marks right since.
  const tablet = { ...withCard(laptop, 'Ada', '09:20', []), ...by('tablet', '10:20') };
  const result = merged(laptop, phone, tablet);
  expect(cardsOf(result)).toEqual([
    ['Ada', at('09:20'), 0],
    ['Obi', at('09:10'), 12],
  ]);
  // No single device held both adults’ cards, so this pair can only come from a result worked out
  // after the merge.
  expect(result.result?.pairs).toHaveLength(1);
});

test('scores that were taken out stay out, until the same code is scanned again', () => {
  const held = withCard(withCard(STARTED, 'Ada', '09:00'), 'Obi', '09:10');
  // The second argument is the key of Obi’s card, not the name written on it.
  const laptop = { ...removeIrrCard(held, 'T1 obi'), ...by('laptop', '10:00') };
  const phone = { ...withCard(held, 'Chi', '09:20'), ...by('phone', '10:10') };
  // The third device still holds Obi’s card of 09:10, yet it does not return, while Chi’s card,
  // which only the phone has, is added.
  expect(cardsOf(merged(laptop, phone, held)).map(([name]) => name)).toEqual(['Ada', 'Chi']);
  // The card says 09:10 once more and now has to stay, even against the laptop’s earlier version,
  // which holds the removal.
  const again = { ...withCard(laptop, 'Obi', '09:10'), ...by('laptop', '10:20') };
  expect(cardsOf(merged(again, phone, laptop)).map(([name]) => name)).toEqual([
    'Ada',
    'Chi',
    'Obi',
  ]);
});

test('marks put right by a clock that is behind are not undone', () => {
  const first = withCard(STARTED, 'Ada', '09:00');
  // The corrected card says 07:00, two hours before the one it replaces, and must win all the
  // same. The time it ends with is left open below.
  const later = { ...withCard(first, 'Ada', '07:00', []), ...by('laptop', '10:00') };
  expect(cardsOf(merged(later, first, STARTED))).toMatchObject([['Ada', expect.anything(), 0]]);
});
