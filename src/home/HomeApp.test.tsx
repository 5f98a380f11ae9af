/*
 * Walks through the families' pages in a browser: entering a code, playing, passing the parent
 * gate and reading last week's book. The tests use the real `homeStore` on a database that is
 * deleted before each of them, and spy on single methods to make a save fail. Most call `save`
 * before `open`, so that the page finds a plan when it loads.
 */
import { deleteDB } from 'idb';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { localDate } from '../base/dates.ts';
import { qrLinkImageUrl } from '../base/qr-picture.ts';
import { homeStore } from '../data/home/home-store.ts';
import { HOME_DB } from '../data/local-databases.ts';
import { openRoute } from '../shell/routing/router.ts';
import { updateState } from '../shell/updates/update-offer.ts';
import { arriveAt } from '../testing/arrive.ts';
import { isCameraOff, show } from '../testing/camera.ts';
import { aPayload } from '../testing/course/home-plans.ts';
import { hostHas } from '../testing/media/sounds.ts';
import { mount } from '../testing/mount.tsx';
import { says } from '../testing/on-screen.ts';
import { levelPicked } from './family/visit.ts';
import { HomeApp } from './HomeApp.tsx';

const id = (testid: string) => page.getByTestId(testid);
/**
 * Stores a class plan, with `fields` changing single parts of the payload. The tests below find
 * its practice days under `B1`.
 */
const save = (fields: Parameters<typeof aPayload>[0] = {}) =>
  homeStore.savePlan('k=…', aPayload(fields), 'CLASS', new Date().toISOString());

async function open(path: string, query?: Record<string, string>): Promise<HTMLElement> {
  await arriveAt(path, query);
  return mount(<HomeApp />);
}

/**
 * Passes the gate by keyboard. Without an argument it solves the sum on the screen, so a PIN or a
 * wrong answer must be given. The focus is awaited because the keys go to whatever element holds
 * it.
 */
async function answerGate(answer?: string): Promise<void> {
  await expect.element(id('gate-answer')).toHaveFocus();
  const sum = id('gate-question').query()?.dataset;
  // With the factors 6 and 7 in the question's data attributes it types 42 and Enter.
  await userEvent.keyboard(`${answer ?? Number(sum?.a) * Number(sum?.b)}{Enter}`);
}

beforeEach(async () => {
  await deleteDB(HOME_DB);
  // This signal lives in a module and outlasts both the test and the deleted database, so it is
  // reset by hand.
  levelPicked.value = false;
});

test('a phone without a plan is asked for one; a mistyped code is refused and can be mended', async () => {
  await open('/home/play');
  await id('home-code-input').fill('01RSG-73F05-0281M');
  await id('home-name-input').fill('Ada Obi');
  await id('home-start').click();
  await says('home-code-error', 'One of the characters is mistyped.');
  expect(await homeStore.plans()).toEqual([]);
  // Only the last character differs from the first try. The name is not typed again, so this also
  // shows that the refusal left it in its field.
  await id('home-code-input').fill('01RSG-73F05-0281N');
  await id('home-start').click();
  await says('home-who', 'Ada');
  expect(await homeStore.plans()).toMatchObject([{ kind: 'CHILD', raw: '01RSG-73F05-0281N' }]);
});

test('a phone that can’t keep the practice says so', async () => {
  const full = vi.spyOn(homeStore, 'savePlan').mockRejectedValue(new Error('The disk is full.'));
  // The spy sits on the shared store, so it is taken off even when the test fails.
  onTestFinished(() => full.mockRestore());
  await open('/home', { k: '2BGF0CG80' });
  await says('home-code-error', 'Could not save: The disk is full.');
});

test("a sister's link is scanned, and each child gets her own practice", async () => {
  await save();
  await open('/home', { change: '1' });
  await says('home-change-note', 'The practice days stay on this phone.');
  // The code has to be in front of the camera before the scan starts.
  await show(qrLinkImageUrl('https://club.org/#/home?k=2BGF0CG80'));
  await id('home-scan').click();
  await says('home-who', 'Intermediate');
  expect(isCameraOff()).toBe(true);
  await id('home-switch-level').click();
  await id('home-level-choice').first().click();
  await says('home-who', 'Fundamental 1');
});

test('the seconds are saved as soon as the page is hidden', async () => {
  // `setTimeout` stays real, so that the waiting between checks still moves on.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  await save();
  await open('/home/play');
  await says('home-minutes', '00 / 12 min (Cap 15m)');
  vi.advanceTimersByTime(4000);
  // The state must read as hidden before the event goes out, because a listener may ask for it at
  // once.
  const hidden = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
  onTestFinished(() => hidden.mockRestore());
  document.dispatchEvent(new Event('visibilitychange'));
  // Four seconds are about 0.07 of a minute, so the check asks only for more than zero.
  expect((await homeStore.day('B1', localDate()))?.minutes).toBeGreaterThan(0);
});

test('the alert of a failed save pushes no word out of sight', async () => {
  hostHas({});
  // A narrow screen and a message of 120 characters make the alert take up as much height as it
  // can be expected to.
  await page.viewport(360, 640);
  await save();
  await open('/home/play');
  await expect.element(id('home-sound')).toBeVisible();
  const full = vi.spyOn(homeStore, 'updateDay').mockRejectedValue(new Error('Full. '.repeat(20)));
  onTestFinished(() => full.mockRestore());
  // Presses on until the sound step is gone, which brings the practice to a save that fails.
  while (id('home-sound').query()) await id('home-next').click();
  await says('home-save-error', 'Could not save: Full.');
  const box = (found: Element) => found.getBoundingClientRect();
  const step = id('home-step').element().lastElementChild!;
  // The last part of the step has to end at or above the top edge of the button, or the two would
  // overlap.
  expect(box(step).bottom).toBeLessThanOrEqual(box(id('home-next').element()).top);
});

test('the gate asks a sum, then the PIN that was set, and a sum again when that is forgotten', async () => {
  await save({ issued_on: localDate() });
  // Eleven minutes are below the usual cap of 15 but above the cap of 10 chosen further down. That
  // is why going back to play leads to the rest screen.
  await homeStore.addMinutes('B1', localDate(), 11);
  await open('/home/parent');
  await answerGate('1');
  await says('gate-wrong', 'Not quite. Try this one.');
  // The gate has put a new sum after the wrong answer, so the factors are read again.
  await answerGate();
  await says('home-days', 'Practised 1 of 7 days this week (12 min a day)');
  await id('home-cap').selectOptions('10');
  await id('home-pin-input').fill('123');
  await id('home-pin-save').click();
  await says('home-parent', 'The PIN must be exactly 4 digits.');
  await id('home-pin-input').fill('1234');
  await id('home-pin-save').click();
  await says('home-parent', 'Saved. The gate now asks for this PIN.');

  await id('home-back-to-play').click();
  await says('home-rest', 'Great job today!');
  openRoute('/home/parent');
  await answerGate('4321');
  await says('gate-wrong', 'That PIN is not right. Try again.');
  await id('gate-forgot').click();
  await answerGate();
  await expect.element(id('home-club-setup')).toHaveAttribute('href', '#/dashboard');
  await id('home-back-to-play').click();
  // Getting in by a sum did not remove the PIN: 1234 still opens the gate, and the button to
  // remove it is there.
  await id('home-parent-gate').click();
  await answerGate('1234');
  await expect.element(id('home-pin-remove')).toBeVisible();
});

test('a child who picks up the phone finds the gate closed, also behind a PIN that is new', async () => {
  await save();
  await open('/home/parent');
  await answerGate();
  await id('home-pin-input').fill('1234');
  await id('home-pin-save').click();
  await says('home-parent', 'Saved. The gate now asks for this PIN.');
  const hidden = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
  document.dispatchEvent(new Event('visibilitychange'));
  // Restored right after the event, whose listeners have run by then, so the page counts as
  // visible again when the gate is checked.
  hidden.mockRestore();
  await says('parent-gate', 'Type your 4-digit parent PIN.');
  expect(id('home-parent').query()).toBeNull();
});

test('a new version is offered to grown-ups only', async () => {
  updateState.offer = { version: '2', bytes: 10 };
  onTestFinished(() => {
    updateState.offer = null;
  });
  await save();
  await open('/home/parent');
  // The gate is awaited first, since the offer would also be absent from a page that has not been
  // drawn yet.
  await expect.element(id('parent-gate')).toBeVisible();
  await expect.element(id('update-now')).not.toBeInTheDocument();
  await answerGate();
  await expect.element(id('update-now')).toBeVisible();
});

test("a missed week's book can be read without its pictures, and counts no time", async () => {
  hostHas({});
  await save();
  await open('/home/parent');
  await answerGate();
  await id('home-last-book').click();
  await says('home-page-no', 'Cover');
  await expect.element(id('home-page-art')).not.toBeInTheDocument();
  // The last press finishes the book and takes the button away, which ends the loop.
  while (id('home-next').query()) await id('home-next').click();
  await says('home-book-done', 'You read last week’s book.');
  // No day was written, although the whole book was read.
  expect(await homeStore.days('B1')).toEqual([]);
});
