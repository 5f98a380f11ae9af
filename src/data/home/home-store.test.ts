/*
 * Runs the store against real IndexedDB databases, both fresh ones and ones built in the layout of
 * version 1. Most tests go through the public methods alone, saving a plan first because days
 * can't be written without one. The tests for older phones write raw rows, close that database and
 * let the store upgrade it on opening.
 */
import { openDB } from 'idb';
import { expect, test } from 'vitest';
import { newId } from '../../base/ids.ts';
import { aPayload } from '../../testing/course/home-plans.ts';
import { HomeStore } from './home-store.ts';

const AT = '2026-01-19T10:00:00.000Z';
const DAY = '2026-01-20';

/**
 * A new name for each store keeps the rows of one test out of the next.
 */
const newStore = () => new HomeStore({ name: newId(new Date()) });
const save = (store: HomeStore, fields: Parameters<typeof aPayload>[0] = {}) =>
  store.savePlan('k=…', aPayload(fields), 'CLASS', AT);

/** A database as the first version left it. */
async function olderPhone(rows: Record<string, object[]>): Promise<HomeStore> {
  const name = newId(new Date());
  const database = await openDB(name, 1, {
    upgrade(fresh) {
      fresh.createObjectStore('codes', { keyPath: 'seq', autoIncrement: true });
      fresh.createObjectStore('days', { keyPath: 'date' });
      fresh.createObjectStore('settings', { keyPath: 'key' });
    },
  });
  // The keys of rows are table names, and codes get their seq in the order of the list.
  for (const [table, list] of Object.entries(rows)) {
    for (const row of list) await database.put(table, row);
  }
  // A connection left open at version 1 would block the store's upgrade to version 2.
  database.close();
  return new HomeStore({ name });
}

test('a new link replaces the plan of its track and keeps its days and its last eight weeks', async () => {
  const store = newStore();
  await save(store, { week: 1 });
  await store.addMinutes('B1', DAY, 2);
  for (const week of [2, 3, 4, 5, 6, 7, 8]) await save(store, { week });
  // Week 5 was there already, so it moves to the end and the list stays at eight.
  expect((await save(store, { week: 5 })).weeks).toEqual([1, 2, 3, 4, 6, 7, 8, 5]);
  // Week 9 would be the ninth entry, so week 1 drops off the front.
  expect((await save(store, { week: 9 })).weeks).toEqual([2, 3, 4, 6, 7, 8, 5, 9]);
  // The day still says week 1, the plan's week when its first minutes were added, though the plan
  // has moved on to week 9.
  expect(await store.days('B1')).toEqual([
    { level: 'B1', date: DAY, week: 1, minutes: 2, stages_done: [] },
  ]);
});

test('plans stand in the order of the tracks, and the one saved or chosen last is current', async () => {
  const store = newStore();
  expect(await store.currentPlan()).toBeNull();
  for (const level of ['ADV', 'B1', 'B2'] as const) await save(store, { level });
  expect((await store.plans()).map(plan => plan.level)).toEqual(['B1', 'B2', 'ADV']);
  // No plan was saved for this track, so the choice is refused and B2, saved last, stays current.
  expect(await store.choosePlan('INT')).toBeNull();
  expect((await store.currentPlan())?.level).toBe('B2');
  await store.choosePlan('ADV');
  expect((await store.currentPlan())?.level).toBe('ADV');
});

test('a dismissed install hint does not come back with the next link', async () => {
  const store = newStore();
  await save(store);
  expect(await store.installHintPending()).toBe(true);
  await store.dismissInstallHint();
  await save(store, { week: 4 });
  expect(await store.installHintPending()).toBe(false);
});

test('minutes and gates saved at the same moment all count', async () => {
  const store = newStore();
  // Without a plan there is no week to give a new day, so the minutes are refused.
  await expect(store.addMinutes('B1', DAY, 1)).rejects.toThrow('No home practice link');
  await save(store);
  // Seven changes to one row start together. Only 0.25 and 0.5 add time, since -3 and NaN count as
  // 0, and gate 1 given twice is kept once.
  await Promise.all([
    ...[0.25, 0.5, -3, Number.NaN].map(minutes => store.addMinutes('B1', DAY, minutes)),
    ...[1, 1, 0].map(gate => store.markStageDone('B1', DAY, gate)),
  ]);
  expect(await store.day('B1', DAY)).toMatchObject({ minutes: 0.75, stages_done: [0, 1] });
});

test("the parent's limit holds over the teacher's", async () => {
  const store = newStore();
  await save(store, { cap: 18 });
  expect(await store.cap()).toBe(18);
  // The limit is brought down from 25 to 20 on saving, and the teacher's later 10 doesn't replace
  // it.
  await store.setCap(25);
  await save(store, { cap: 10 });
  expect(await store.cap()).toBe(20);
});

test('the PIN is set, checked and removed', async () => {
  const store = newStore();
  await expect(store.setParentPin('123')).rejects.toThrow('exactly 4 digits');
  await store.setParentPin('0420');
  // Spaces around the PIN are forgiven; a wrong digit or a fifth one is not.
  const checks = [' 0420 ', '0421', '04200'].map(pin => store.checkParentPin(pin));
  expect(await Promise.all(checks)).toEqual([true, false, false]);
  await store.setParentPin(null);
  expect(await store.checkParentPin('0420')).toBe(false);
});

test("an older phone keeps its last child's plan, weeks and days", async () => {
  const code = (ref: string, week: number) => ({
    raw: `${ref} ${week}`,
    payload: { ...aPayload({ level: 'B2', week }), ref },
    scanned_at: AT,
  });
  const day = { date: DAY, week: 2, minutes: 11, stages_done: [0] };
  // The last scan is C07 in week 2, so week 3 of C09 is left out, and weeks 2, 4 and 2 become [2,
  // 4].
  const codes = [code('C07', 2), code('C09', 3), code('C07', 4), code('C07', 2)];
  const store = await olderPhone({ codes, days: [day] });
  expect(await store.plans()).toMatchObject([
    { level: 'B2', kind: 'CHILD', raw: 'C07 2', saved_at: AT, weeks: [2, 4] },
  ]);
  expect(await store.days('B2')).toEqual([{ ...day, level: 'B2' }]);
  expect(await store.setting('current_level')).toBe('B2');
});

test.each([
  ['1234', true],
  ['123', false],
])('the plain PIN %s of an older phone is gone after the first look', async (pin, isKept) => {
  const store = await olderPhone({ settings: [{ key: 'parent_pin', value: pin }] });
  // Reading the plans is enough to start the PIN's migration.
  await store.plans();
  expect(await store.setting('parent_pin')).toBeUndefined();
  // A PIN of four digits lives on as a hash; one of three could never be entered, so it is dropped
  // without one.
  expect([await store.hasParentPin(), await store.checkParentPin(pin)]).toEqual([isKept, isKept]);
});
