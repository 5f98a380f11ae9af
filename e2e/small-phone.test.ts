/*
 * Checks on a 360 by 640 touch screen that reading items stay put while a child is timed. The
 * setup before each test leaves a child's placement page open and keeps her id. The tests then
 * measure where the items are, touch those places, move the page's clock and measure again: equal
 * places mean that nothing shifted under the finger. The last test compares whole pictures of the
 * page instead.
 */
import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import { openPage, openWindow, startClub } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { fillInChild } from './support/children.ts';
import { host } from './support/own-host.ts';

/*
 * A child reads, and the adult's finger stays where it is. Playwright's own tap scrolls to its target, which
 * would hide just what is tested here: items are touched by their place on the screen.
 */

let page: Page;
let child: string;

beforeEach(async () => {
  const viewport = { width: 360, height: 640 };
  const phone = await newDevice({ viewport, hasTouch: true, isMobile: true });
  // Late in the evening a minute of reading would end on the next day.
  await phone.clock.install({ time: new Date().setHours(9, 0, 0, 0) });
  // The page opens after the clock is installed, so its timers obey the fastForward calls in the
  // tests.
  page = await startClub(phone, host.address);
  await openPage(page, '/students/new');
  await fillInChild(page, 'Ada');
  await openPage(page, '/students');
  await tap('More for Ada');
  await page.getByRole('menuitem', { name: 'Placement' }).tap();
  await page.waitForURL(/student=/);
  // The address of the placement page ends in the child's id; later tests use it to open other
  // pages for her.
  child = page.url().split('student=')[1]!;
});

const button = (name: string) => page.getByRole('button', { name, exact: true });
const tap = (name: string) => button(name).tap();

/** The middle of each item; null for one that a finger there would not reach. */
function itemPlaces() {
  return page.locator('button[data-index]').evaluateAll(items =>
    items.map(item => {
      const { x, y, width, height } = item.getBoundingClientRect();
      const middle = { x: x + width / 2, y: y + height / 2 };
      // Outside the visible area elementFromPoint gives null, and contains(null) is false. An item
      // that is scrolled away or covered by a bar therefore counts as out of reach.
      return item.contains(document.elementFromPoint(middle.x, middle.y)) ? middle : null;
    }),
  );
}

async function childSaysYes(): Promise<void> {
  await page.getByText('Ada said yes to start').tap();
  await tap('Start');
}

/** One error, the time runs out at the last item but one, and that item is tapped. */
async function readUntilTimeIsUp(): Promise<void> {
  await tap('Start timer');
  await button('Restart').waitFor();
  const places = await itemPlaces();
  // No null among the places means that the whole text can be touched without scrolling.
  expect(places).not.toContain(null);
  // Negative positions count from the end: with 20 places, -2 is the one at index 18. The places
  // were measured once, so later touches land where the items used to be.
  const touch = (index: number) => page.touchscreen.tap(places.at(index)!.x, places.at(index)!.y);

  await touch(1);
  // The first mark takes the 'Restart' button away, which must not move the items either.
  await button('Restart').waitFor({ state: 'detached' });
  await page.clock.fastForward(60_000);
  const alert = (await page.getByRole('alert').getByText('Time!').boundingBox())!;
  expect(alert.y).toBeGreaterThan(0);
  // The notice has to fit into the 640 pixels of height: at 600 a height of 30 passes, and one of
  // 50 does not.
  expect(alert.y + alert.height).toBeLessThan(640);
  expect(await itemPlaces()).toEqual(places);

  await touch(-2);
  await page.getByText('Time!').waitFor({ state: 'detached' });
  // After the last touch the lower part may change, so only the first ten places are compared. One
  // unread item remains, the one behind the last touched.
  expect((await itemPlaces()).slice(0, 10)).toEqual(places.slice(0, 10));
  expect(await page.locator('[data-unread]').count()).toBe(1);
}

/** The adult answers a call: the page is out of sight. */
async function takeCall(seconds: number): Promise<void> {
  const show = (isHidden: boolean) =>
    page.evaluate(hidden => {
      // The property must stay configurable, because the second call defines it again. The page
      // learns of the change by the event alone.
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, isHidden);
  await show(true);
  await page.clock.fastForward(seconds * 1000);
  await show(false);
}

test('a held word opens its tags and marks nothing; the story is read without scrolling', async () => {
  await childSaysYes();
  await button('Paragraph done').waitFor();
  // A touchscreen tap lifts the finger at once. Holding a word needs the start and the end of the
  // touch as separate events.
  const finger = await page.context().newCDPSession(page);
  const places = await itemPlaces();
  expect(places).not.toContain(null);
  // Every fifth word is enough: indexes 4, 9, 14 and so on.
  for (const place of places.filter((_, index) => index % 5 === 4)) {
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [place!] });
    await page.getByRole('dialog').waitFor();
    // The finger is lifted only after the dialog is there, so lifting it must neither close the
    // dialog nor mark the word.
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    await tap('Close');
  }
  expect(await page.locator('[data-index]:not([data-look="correct"])').count()).toBe(0);

  // Held sideways there is room for some of the lines only.
  await page.setViewportSize({ width: 640, height: 360 });
  // The new layout takes a moment, so the places are measured repeatedly until the first word can
  // be reached.
  await expect.poll(async () => (await itemPlaces())[0]).not.toBeNull();
  await page.setViewportSize({ width: 360, height: 640 });
  await expect.poll(itemPlaces).not.toContain(null);

  // Somebody only looks at the child's skill check in another window.
  const other = await openWindow(page.context(), `${host.address}#/student/assess?id=${child}`);
  await other.getByTestId('skill-title').waitFor();
  // The other window stays open during the timed reading, which must work in this one all the
  // same.
  await page.bringToFront();

  const bar = page.locator('[data-bottom-bar]');
  await bar.getByText('Fluent sentence reading').tap();
  await tap('Paragraph done');
  await readUntilTimeIsUp();
  await bar.getByText('Not fluent').tap();
  await tap('Story done');
});

test('the longest story of a big assessment is read without scrolling, and keeps its marks over a call', async () => {
  await openPage(page, `/assess/wave?student=${child}&wave=BASELINE&form=WAVE_A`);
  await page.getByText('Which one').waitFor();
  await childSaysYes();
  await tap('The child is ready');
  await page.getByText('Fluent sentence reading').tap();
  await tap('Paragraph done');
  await tap('Start timer');
  await button('Restart').waitFor();
  // Fifteen seconds away do not use up the minute: 'Restart' is still there. The call of 300
  // seconds below outlasts it, and the page must show 'Time!' on return.
  await takeCall(15);
  await button('Restart').waitFor();
  const places = await itemPlaces();
  expect(places).not.toContain(null);
  await page.touchscreen.tap(places[1]!.x, places[1]!.y);
  await takeCall(300);
  await page.getByText('Time!').waitFor();
  expect(await itemPlaces()).toEqual(places);
  await page.touchscreen.tap(places[9]!.x, places[9]!.y);
  // Two items were touched, but the error count is 1: the touch after the time ran out marks how
  // far the child read, not a mistake.
  await expect.poll(() => page.getByTestId('story-errors').textContent()).toBe('1');
});

test('nothing moves in the timed parts of a big assessment and of a skill check', async () => {
  await openPage(page, `/assess/wave?student=${child}`);
  await page.getByText('Which one').waitFor();
  await childSaysYes();
  await tap('The child is ready');
  await page.getByText('Halting (word by word)').tap();
  for (const name of ['Paragraph done', 'Words done', 'Practice done — start']) await tap(name);
  await tap('Made-up words done');
  // Three timed parts follow each other, each left by its own button.
  for (const name of ['Next', 'Next', 'Passage done']) {
    await readUntilTimeIsUp();
    await tap(name);
  }

  await openPage(page, `/student/assess?id=${child}&prefill=subtest1,subtest2,subtest3`);
  for (const part of ['subtest1_letters', 'subtest2_sounds', 'subtest3_blend']) {
    // The name of the part is awaited first, so that the places are not measured on the part just
    // finished.
    await page.locator(`[data-testid="part-view"][data-part="${part}"]`).waitFor();
    await readUntilTimeIsUp();
    await tap('Done with this part');
  }
});

test('a phone that darkens every page leaves this one as it was drawn', async () => {
  await childSaysYes();
  await page.getByTestId('save-state').getByText('Saved', { exact: true }).waitFor();
  const draw = () => page.screenshot({ animations: 'disabled' });
  // On a busy machine the page may still be scrolling to the card.
  const drawStill = async (before?: Buffer): Promise<Buffer> => {
    // Repeats until two pictures in a row are identical. The first call has nothing to compare
    // with, so at least two are taken.
    const drawn = await draw();
    return before?.equals(drawn) ? drawn : drawStill(drawn);
  };
  // The dark scheme is set before the first picture, which leaves the browser's forced darkening
  // as the one difference between the two.
  await page.emulateMedia({ colorScheme: 'dark' });
  const drawn = await drawStill();
  const inspector = await page.context().newCDPSession(page);
  await inspector.send('Emulation.setAutoDarkModeOverride', { enabled: true });
  expect(drawn.equals(await drawStill())).toBe(true);
});
