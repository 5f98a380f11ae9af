/*
 * Checks how practice runs and their score cards are stored, with a fresh in-memory store for each
 * test that needs one. A run is started first, and cards are then added through the run object
 * that the test still holds, which grows stale on purpose. What is stored is read back to see
 * which cards replaced others and when a result appears. The last test covers the room code rules
 * alone, without a store.
 */
import { expect, test } from 'vitest';
import {
  freeRoomCode,
  normaliseRoomCode,
  roomCodeOf,
} from '../../rules/assessment/practice/scoring-practice.ts';
import { aScoreCard } from '../../testing/assessment/score-cards.ts';
import { aClub } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import {
  dropIrrCard,
  getIrrRun,
  listIrrRuns,
  saveIrrCard,
  startIrrRun,
  todaysIrrRun,
} from './scoring-practice-data.ts';

test('an adult’s second card replaces the first; cards from two windows are both kept', async () => {
  const { store } = await memoryStore();
  const opened = await startIrrRun(aClub(), { seat: 'T1' }, store);
  const { room_code } = opened;
  expect(await todaysIrrRun('club-1', room_code, store)).toEqual(opened);

  // Both windows hold the run as it was when they opened it.
  const first = await saveIrrCard(opened, aScoreCard({ room_code }), store);
  expect(first).toMatchObject({ ok: true, replaced: false, run: { result: null } });
  // `opened` still has no cards, but saving takes just its id and reads the stored run again, so
  // the card of T1 survives.
  await saveIrrCard(opened, aScoreCard({ room_code, seat: 'T2' }), store);
  const again = await saveIrrCard(opened, aScoreCard({ room_code, seat: 'T2', marks: [] }), store);
  expect(again).toMatchObject({ ok: true, replaced: true });
  const [stored] = await listIrrRuns('club-1', store);
  expect(stored!.cards.map(({ seat, marks }) => [seat, marks.length])).toEqual([
    ['T1', 12],
    ['T2', 0],
  ]);
  // Two cards make one pair to compare; with one card the result is null, as above and after the
  // drop below.
  expect(stored!.result?.pairs).toHaveLength(1);

  expect(await dropIrrCard(opened, 'T1 ada', store)).toMatchObject({
    cards: [{ seat: 'T2' }],
    result: null,
  });
});

test('a card of another room or script changes nothing', async () => {
  const { store } = await memoryStore();
  const run = await startIrrRun(aClub(), { seat: null }, store);
  const { room_code } = run;
  // The run's code is drawn at random, so the other code must be chosen to differ from it.
  const otherRoom = room_code === '0000' ? '0001' : '0000';
  const save = (card: ReturnType<typeof aScoreCard>) => saveIrrCard(run, card, store);
  expect(await save(aScoreCard({ room_code: otherRoom }))).toEqual({
    ok: false,
    error: 'WRONG_ROOM',
  });
  // The room is right here, so the refusal can come from the script alone.
  const otherScript = aScoreCard({ room_code, script_id: 'IRR_PRACTICE_V2' });
  expect(await save(otherScript)).toEqual({ ok: false, error: 'WRONG_SCRIPT' });
  expect(await listIrrRuns('club-1', store)).toEqual([run]);
});

test.each([null, 'T1'] as const)(
  'adults of one seat (%s) are told apart by their names, whatever the case',
  async seat => {
    const { store } = await memoryStore();
    const run = await startIrrRun(aClub(), { seat }, store);
    const add = (name: string) =>
      saveIrrCard(run, aScoreCard({ room_code: run.room_code, seat, name }), store);
    await add('Ada');
    // Spaces and case don't count, so this is the first adult again and the card is replaced.
    expect(await add(' ada ')).toMatchObject({ replaced: true });
    // A second name in the same seat is a second adult. The empty object asks for some result;
    // null would not match.
    expect(await add('Obi')).toMatchObject({ replaced: false, run: { result: {} } });
  },
);

test('a result that names the adults by their seats alone is compared anew', async () => {
  const { store } = await memoryStore();
  const run = await startIrrRun(aClub(), { seat: 'T1' }, store);
  const { room_code } = run;
  await saveIrrCard(run, aScoreCard({ room_code }), store);
  await saveIrrCard(run, aScoreCard({ room_code, seat: 'T2', name: 'Obi' }), store);
  const stored = (await store.irrRuns.get(run.irr_run_id))!;
  const pairs = [{ ...stored.result!.pairs[0]!, rater_a: 'T1', rater_b: 'T2' }];
  // Writes the seat-only names straight into the store. Reading the run must compare its cards
  // again and give back the full names.
  await store.irrRuns.put({ ...stored, result: { ...stored.result!, pairs } });
  expect((await getIrrRun(run.irr_run_id, store))?.result).toEqual(stored.result);
});

test('room codes have four digits and are free that day', () => {
  // The two bytes make 0x2710, which is 10000, one past the last code, and wraps round to 0000.
  expect(roomCodeOf(new Uint8Array([0x27, 0x10]))).toBe('0000');
  expect(['12-34', ' 1234 ', '123', '12345'].map(normaliseRoomCode)).toEqual([
    '1234',
    '1234',
    null,
    null,
  ]);
  const draws = [new Uint8Array([0, 7]), new Uint8Array([0, 8])];
  // The first draw gives 0007, which is taken, so the second draw is used.
  expect(freeRoomCode(new Set(['0007']), () => draws.shift()!)).toBe('0008');
});
