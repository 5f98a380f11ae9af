/*
 * Mounts the guide pages in a browser and checks what a reader sees, through roles and test ids.
 * The session, the stored club and the router query are arranged before mounting, so that the
 * first render already has them. The sound tests press the buttons of one table and read its
 * shared status line. They either take control of the media element's play method or listen to
 * what is really played.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import { deleteVoiceStore, putClip } from '../../data/media/voice-store.ts';
import { PHONEMES } from '../../rules/course/words/phonemes.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { getStore } from '../../store/store.ts';
import { aClub, aSession } from '../../testing/club/club.ts';
import { aRecording, listenTo } from '../../testing/media/sounds.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { GuideEne } from './GuideEne.tsx';
import { GuideRoutine } from './GuideRoutine.tsx';
import { Help } from './Help.tsx';
import { VolunteerGuidePage } from './VolunteerGuidePage.tsx';

// Two tests replace play on the prototype that all media elements share. Without this, their stub
// would still be in place for the tests that follow.
afterEach(() => vi.restoreAllMocks());

// The club's 25 minutes differ from the usual 10, so the text tells which source was used. The
// page is mounted once: after the lock it must change by itself, because the session no longer
// gives lockMinutes a club to read.
test.each([
  ['help', Help],
  ['volunteer-guide', VolunteerGuidePage],
])("%s names the club's lock time, and the usual one when locked", async (testid, Guide) => {
  await signInAs('TEACHER');
  // The config is spread first, so only the lock time changes. The refresh has to follow the
  // write, or the session would keep the club it had before.
  await getStore().cohorts.put(aClub({ config: { ...aClub().config, auto_lock_min: 25 } }));
  await session.refreshCohort();
  mount(<Guide />);
  await expect.element(page.getByTestId(testid)).toHaveTextContent('itself after 25 minutes');
  await session.lock();
  await expect.element(page.getByTestId(testid)).toHaveTextContent('itself after 10 minutes');
});

// An empty query and the constructor preset must select the same button. The 90-minute case shows
// that the query is really read.
test.each([
  ['', '120 min'],
  ['preset=constructor', '120 min'],
  ['preset=compact_90', '90 min'],
])('the routine with "%s" shows %s', async (query, label) => {
  router.query = new URLSearchParams(query);
  mount(<GuideRoutine />);
  await expect.element(page.getByRole('button', { pressed: true })).toHaveTextContent(label);
});

test('the routine leads to the plan of the next session, not to the templates', async () => {
  await signInAs('TEACHER');
  // Dated today, the session counts as the next one once the anchors are refreshed; refreshing
  // before the write would miss it.
  await getStore().classSessions.put(aSession({ session_date: localDate() }));
  await sessionAnchors.refresh('club-1');
  mount(<GuideRoutine />);
  const toPlan = page.getByRole('link', { name: 'Teach › Schedule Builder' });
  await expect.element(toPlan).toHaveAttribute('href', '#/schedule?session=session-1');
});

test('the status follows the latest sound, even when an earlier one starts after it', async () => {
  // Each play call leaves its resolve function here and stays pending, so the test decides in
  // which order the sounds start.
  const starts: (() => void)[] = [];
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(
    () => new Promise(resolve => starts.push(resolve)),
  );
  mount(<GuideEne />);
  await page.getByRole('button', { name: 'Play u', exact: true }).click();
  // Waiting for the first pending call before pressing again fixes the order: starts[0] belongs to
  // "u" and starts[1] to "th · thin".
  await expect.poll(() => starts.length).toBe(1);
  await page.getByRole('button', { name: 'Play th · thin' }).click();
  await expect.poll(() => starts.length).toBe(2);
  // Reversed, the second press starts first and the first press last. The late start of "u" must
  // not overwrite the status.
  for (const start of starts.reverse()) start();
  const status = page.getByTestId('ene-status');
  await expect.element(status).toHaveTextContent(/^Played th · thin/);
  expect(status.element().closest('tr')?.dataset.row).toBe('th');
});

test("a sound that does not ship is played in an adult's voice once it is recorded", async () => {
  // Registered before the clip is stored, so the voice store is deleted even when a later step
  // fails.
  onTestFinished(deleteVoiceStore);
  await putClip(aRecording(PHONEMES.find(({ id }) => id === 'v')!.audio_asset_path, 0.5));
  const heard = listenTo();
  mount(<GuideEne />);
  await page.getByRole('button', { name: 'Play v', exact: true }).click();
  await expect.element(page.getByTestId('ene-status')).toHaveTextContent('Played v.');
  // One entry of half a second shows that the stored recording was heard, and that no placeholder
  // tone was played besides it.
  expect(heard.lengths()).toEqual([0.5]);
});

test('a device that plays nothing says so for a sound without a recording', async () => {
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockRejectedValue(new Error('No speaker'));
  mount(<GuideEne />);
  // The names are matched exactly, since a role name otherwise matches any button that merely
  // contains the text.
  for (const label of ['th · thin', 'th · this', 'v', 'g']) {
    await page.getByRole('button', { name: `Play ${label}`, exact: true }).click();
    await expect
      .element(page.getByTestId('ene-status'))
      .toHaveTextContent(`${label} could not be played on this device.`);
  }
});
