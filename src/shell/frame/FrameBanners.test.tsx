/*
 * Mounts the banners with a row of text after them, and checks which banners show and whether they
 * move that row. The route and the session's status choose between banners above the page and save
 * failures alone. Offers, failures and session anchors are state shared through modules, so tests
 * set them directly and wait for the next drawing. The tests about dates also set the clock, as
 * the date banner compares it with the newest change.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { aSession } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { session } from '../session/session.ts';
import { sessionAnchors } from '../session-anchors.ts';
import { updateState } from '../updates/update-offer.ts';
import { FrameBanners } from './FrameBanners.tsx';
import { saveFailures, showSaveFailure } from './save-failures.ts';

const PhonesNews = () => <p>2 packs from phones.</p>;

// This state lives in modules and outlasts a mounted tree, so what one test leaves would show up
// in the next.
afterEach(async () => {
  updateState.offer = null;
  saveFailures.value = [];
  await sessionAnchors.refresh(null);
});

/**
 * The row's top edge is the measure: it grows when banners take up room in the page and stays when
 * they lie over it.
 */
function draw() {
  const banners = mount(<FrameBanners PhonesBanner={PhonesNews} />);
  const row = mount(<p>Ada</p>);
  return { banners, topOfRow: () => row.getBoundingClientRect().top };
}

const offerUpdate = () => {
  updateState.offer = { version: '2', bytes: 1_500_000 };
};
/**
 * Hands on the function that takes the message back, which is how the tests end a failure.
 */
const failToSave = () => showSaveFailure({ text: 'Ada was not saved.', tryAgain: () => {} });

test('banners stand above the page, and leave nothing behind when they go', async () => {
  await signInAs('TEACHER');
  await arriveAt('/students');
  const { banners, topOfRow } = draw();
  const top = topOfRow();
  offerUpdate();
  const takeBack = failToSave();
  // The order is part of the check: offer, failure, then phones. The start anchor also proves that
  // no date banner stands before them.
  await expect
    .poll(() => banners.textContent)
    .toMatch(/^A new version is ready.*LaterAda was not saved.Try again2 packs from phones.$/);
  expect(topOfRow()).toBeGreaterThan(top);
  takeBack();
  await page.getByRole('button', { name: 'Later' }).click();
  await expect.poll(topOfRow).toBe(top);
});

test.each(['/phone/checkin', '/session', '/assess', '/class', '/story', '/home/play'] as const)(
  'on %s only what was not saved shows, and it moves no row',
  async path => {
    await signInAs('TEACHER');
    await arriveAt(path);
    const { banners, topOfRow } = draw();
    const top = topOfRow();
    offerUpdate();
    const takeBack = failToSave();
    // An exact match, as the offer and the news from phones must both be left out here.
    await expect.poll(() => banners.textContent).toBe('Ada was not saved.Try again');
    expect(topOfRow()).toBe(top);
    takeBack();
    await expect.poll(() => banners.textContent).toBe('');
    expect(topOfRow()).toBe(top);
  },
);

test('an offer does not move the keys while a PIN is typed', async () => {
  await signInAs('TEACHER');
  await arriveAt('/students');
  await session.lock();
  const { banners } = draw();
  offerUpdate();
  failToSave();
  // The start anchor matters: an offer would stand before the failure. It is held back while the
  // status is 'locked' and the update isn't needed.
  await expect.poll(() => banners.textContent).toMatch(/^Ada was not saved./);
  await session.wipe();
  await expect.poll(() => banners.textContent).toContain('A new version');
});

/** A laptop that shows the list of children on that day. */
async function openOn(date: string) {
  // Registered before the clock is set, so the real time comes back even if signing in fails. Fake
  // timers are not turned on: only Date changes, and polling still waits in real time.
  onTestFinished(() => void vi.useRealTimers());
  vi.setSystemTime(`${date}T10:00:00`);
  await signInAs('TEACHER');
  await arriveAt('/students');
  return { ...draw(), club: session.cohort!.cohort_id };
}

test('a laptop that slept for a week takes its own new session for no sign of a wrong date', async () => {
  const { banners, club } = await openOn('2026-03-07');
  // The banner must read the clock anew at each drawing. Measured from the day it was mounted, 7
  // March plus one day lies before 14 March, and it would ask about the laptop's own record.
  vi.setSystemTime('2026-03-14T10:00:00');
  await getStore().classSessions.put(aSession({ cohort_id: club }));
  await sessionAnchors.refresh(club);
  expect(sessionAnchors.newestChange).toContain('2026-03-14');
  // Whatever the new session brings is drawn by then.
  failToSave();
  await expect
    .poll(() => banners.textContent)
    .toBe('Ada was not saved.Try again2 packs from phones.');
});

test('a date from before the newest session is asked about once, and one of years ago until it is set right', async () => {
  const { banners, club } = await openOn('2026-03-07');
  const changeOn = async (updated_at: string) => {
    const changed = aSession({ cohort_id: club, updated_at });
    // With keepStamp the record keeps the given updated_at, so it can lie ahead of this laptop's
    // clock.
    await getStore().classSessions.put(changed, { keepStamp: true });
    await sessionAnchors.refresh(club);
  };
  // Setting the clock draws nothing by itself. The focus event stands for the adult's return to
  // the window, on which the date banner reads the time again.
  const comeBackOn = (time: string) => {
    vi.setSystemTime(time);
    dispatchEvent(new FocusEvent('focus'));
  };

  // A phone's clock may be hours ahead.
  await changeOn('2026-03-07T20:00:00.000Z');
  // The stamp is some ten hours ahead of the clock, within the one day that the banner allows. The
  // next one is a week ahead and brings the question.
  await expect.poll(() => banners.textContent).toBe('2 packs from phones.');
  await changeOn('2026-03-14T10:00:00.000Z');
  await expect
    .poll(() => banners.textContent)
    .toContain(
      'This laptop says today is Sat 7 Mar 2026. The club has newer records. Is the date wrong? Set it right first.',
    );
  // OK sets a signal that lasts as long as the module and that no hook here resets. A test added
  // after this one would not get the question again.
  await page.getByRole('button', { name: 'OK' }).click();
  await expect.poll(() => banners.textContent).toBe('2 packs from phones.');

  // A lost date is checked before the earlier OK is looked at, so that answer can't silence this
  // alert.
  comeBackOn('2015-01-01T00:10:00');
  await expect
    .poll(() => banners.textContent)
    .toBe(
      'This laptop says today is Thu 1 Jan 2015. Set the date right first.2 packs from phones.',
    );
  comeBackOn('2026-03-14T12:00:00');
  await expect.poll(() => banners.textContent).toBe('2 packs from phones.');
});
