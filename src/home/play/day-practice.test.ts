/*
 * Runs `DayPractice` against a real `HomeStore` and moves the clock by hand, one tick at a time.
 * Most checks compare what the page counts with what the store holds, since the two differ between
 * saves. Each test gets a store under a new name, so no minutes or gates carry over.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { newId } from '../../base/ids.ts';
import { HomeStore } from '../../data/home/home-store.ts';
import { aPayload } from '../../testing/course/home-plans.ts';
import { DayPractice } from './day-practice.ts';

const DAY = '2026-01-20';
let store: HomeStore;

beforeEach(async () => {
  // Only `Date` is faked: the store's promises and the polling still need real timers.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${DAY}T16:00:00`) });
  store = new HomeStore({ name: newId(new Date()) });
  await store.savePlan('k=…', aPayload(), 'CLASS', new Date().toISOString());
});

afterEach(() => void vi.useRealTimers());

async function opened(): Promise<DayPractice> {
  const practice = new DayPractice(store);
  await practice.open((await store.currentPlan())!);
  return practice;
}

/**
 * Sends one tick after each step of `every` seconds. The loop never awaits, so no save can answer
 * until it is over.
 */
function pass(practice: DayPractice, seconds: number, { isInSight = true, every = 1 } = {}): void {
  for (let gone = 0; gone < seconds; gone += every) {
    vi.setSystemTime(Date.now() + every * 1000);
    practice.tick(isInSight);
  }
}

/**
 * Rounding to whole seconds hides the fractions that adding up minutes leaves behind.
 */
const storedSeconds = async (date = DAY) =>
  Math.round(((await store.day('B1', date))?.minutes ?? 0) * 60);

test('only time in front of a gate counts, and it is saved every 15 seconds', async () => {
  const practice = await opened();
  pass(practice, 14);
  pass(practice, 60, { isInSight: false });
  expect(await storedSeconds()).toBe(0);
  // A single tick after an hour is credited with 5 seconds only: 14 + 5 = 19, which passes the 15
  // second mark and is saved.
  pass(practice, 3600, { every: 3600 });
  expect(await storedSeconds()).toBe(19);
  for (const gate of [0, 1, 2]) practice.finishGate(gate);
  // With all three gates done `day.gate` is null, so this minute counts for nothing and the stored
  // 19 stays.
  pass(practice, 60);
  practice.savePending();
  expect(await storedSeconds()).toBe(19);
});

test('at the cap the child rests, also after opening the page again', async () => {
  // That is 890 seconds. Nine more make 899, one short of the 900 at which the child rests; the
  // tick that reaches the cap also saves.
  await store.addMinutes('B1', DAY, 14 + 50 / 60);
  const practice = await opened();
  pass(practice, 9);
  expect(practice.isResting.value).toBe(false);
  pass(practice, 30);
  expect(await storedSeconds()).toBe(900);
  expect((await opened()).isResting.value).toBe(true);
});

test('midnight leaves the seconds to the old day and starts the gates anew', async () => {
  vi.setSystemTime(new Date(`${DAY}T23:59:50`));
  const practice = await opened();
  const words = practice.day.value!.session.gates[1];
  practice.finishGate(0);
  // The tenth tick falls on midnight. It is credited first and the change of date is seen after
  // that, so all 10 seconds go to the old day.
  pass(practice, 10);
  await expect
    .poll(() => practice.day.value)
    .toMatchObject({ date: '2026-01-21', gate: 0, finished: [] });
  expect(practice.minutes.value).toBe(0);
  expect(practice.day.value!.session.gates[1]).not.toEqual(words);
  expect([await storedSeconds(), await storedSeconds('2026-01-21')]).toEqual([10, 0]);
});

test('finished gates are left out, but a repeat goes through all of them', async () => {
  await store.markStageDone('B1', DAY, 1);
  const practice = await opened();
  const walk = () => {
    const gates = [];
    for (let gate = practice.day.value!.gate; gate !== null; gate = practice.day.value!.gate) {
      gates.push(gate);
      practice.finishGate(gate);
    }
    return gates;
  };
  // Gate 1 was stored as done before opening, so the first walk steps over it.
  expect(walk()).toEqual([0, 2]);
  practice.practiseAgain();
  expect(walk()).toEqual([0, 1, 2]);
  expect((await opened()).day.value).toMatchObject({ gate: null, finished: [0, 1, 2] });
});

test("a sister's turn leaves her brother's seconds with him", async () => {
  const practice = await opened();
  const sister = await store.savePlan('k=…', aPayload({ level: 'INT', cap: 12 }), 'CLASS', '');
  pass(practice, 6);
  await practice.choose(sister);
  expect([practice.minutes.value, practice.day.value?.cap]).toEqual([0, 12]);
  // The brother's 6 seconds had not reached the save mark; choosing the sister saved them under
  // his level.
  expect(await storedSeconds()).toBe(6);
});

test('a save that failed is told, and the child goes on', async () => {
  const practice = await opened();
  vi.spyOn(store, 'updateDay').mockRejectedValue(new Error('The disk is full.'));
  pass(practice, 16);
  practice.finishGate(0);
  expect(practice.day.value?.gate).toBe(1);
  await expect.poll(() => practice.saveFailure.value).toBe('The disk is full.');
  // The save after 15 seconds failed, yet its 0.25 minutes still count on the page, together with
  // the sixteenth second.
  expect(practice.minutes.value).toBeGreaterThan(0.25);
});

test('the daily limit holds for all windows together', async () => {
  const left = await opened();
  const other = await opened();
  pass(other, 600);
  // Without this, the first tick here would also be credited for time that passed in the other
  // window.
  left.skipTime();
  pass(left, 300);
  // This window counted only 5 minutes itself. The answers to its saves bring in the other
  // window's 10, which makes the cap of 15.
  await expect.poll(() => left.isResting.value).toBe(true);
  expect(await storedSeconds()).toBe(900);
});
