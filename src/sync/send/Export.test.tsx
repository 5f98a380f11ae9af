/*
 * Tests the export page in a browser against the store: what a file, a code or a share sheet
 * carries, and when records count as sent. Most tests watch the number of unexported records and
 * the audit log together, because an export that was cancelled or failed must change neither.
 * Downloads, the share sheet and the phone helper are replaced by test doubles, while files are
 * opened again with `openBundleFile` to see what is really in them. Each test starts with a lead
 * teacher and two children.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openBundleFile } from '../../data/sync/bundle-transfer.ts';
import { ROSTER_PACK_ID } from '../../rules/devices/packs/phone-packs.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClub, aSession } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { FakeHelper } from '../../testing/devices/fake-helper.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { catchDownloads } from '../../testing/sync/downloads.ts';
import { AutoSync } from '../phones/auto-sync.ts';
import { checkNow, foundHelper, startPhonePolling } from '../phones/phone-polling.ts';
import { Export } from './Export.tsx';

beforeEach(async () => {
  router.query = new URLSearchParams();
  await signInAs('LEAD_TEACHER');
  // With these two children the store counts three unexported records, the number that the tests
  // below start from. Ada is inactive and put in second, which the test of the child picker uses.
  await getStore().students.putMany([
    aChild({ student_id: 'obi', display_name: 'Obi', learner_code: 'ZLM-002' }),
    aChild({ student_id: 'ada', display_name: 'Ada', learner_code: 'ZLM-001', active: false }),
  ]);
});

// `restoreAllMocks` undoes only spies. The share functions were defined on `navigator` itself, so
// they are deleted by hand, which brings back whatever the browser has of its own.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  Reflect.deleteProperty(navigator, 'canShare');
  Reflect.deleteProperty(navigator, 'share');
});

const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * Waits until the page shows the text. The promise has to be awaited, or the test goes on without
 * the check.
 */
const showsCount = (text: string) =>
  expect.element(page.getByTestId('unexported-count')).toHaveTextContent(text);
const exportsLogged = async () =>
  (await getStore().auditLog()).filter(({ action }) => action.startsWith('EXPORT'));
/**
 * To be called only when the sheet is opened: a promise rejected earlier, with nobody waiting for
 * it, would be reported as an unhandled error.
 */
const refusal = (name: string) => Promise.reject(new DOMException('Refused', name));

/**
 * Makes the browser look like a phone with a share sheet. `takes` says which files the sheet
 * accepts and `share` how sharing ends. The list returned fills up as files are offered, including
 * those whose sharing then fails.
 */
function onPhone(takes: (file: File) => boolean, share: () => Promise<void>): File[] {
  const offered: File[] = [];
  // Taken before the spy is set, or the replacement would call itself without end.
  const { matchMedia } = window;
  vi.spyOn(window, 'matchMedia').mockImplementation(query =>
    matchMedia(query === '(pointer: coarse)' ? 'all' : query),
  );
  const sheet = {
    canShare: ({ files }: { files: [File] }) => takes(files[0]),
    share: ({ files }: { files: [File] }) => {
      offered.push(files[0]);
      return share();
    },
  };
  for (const [name, value] of Object.entries(sheet)) {
    // `configurable` is what lets `afterEach` delete the property again.
    Object.defineProperty(navigator, name, { value, configurable: true });
  }
  return offered;
}

test('codes turn by themselves or by hand, and count as sent only when the adult says so', async () => {
  // Such short chunks spread even this small pack over several codes, so there is something to
  // turn.
  const config = { ...aClub().config, qr_chunk_chars: 300 };
  await getStore().cohorts.put(aClub({ config }));
  // The club was written straight to the store, so the session has to read it again to see the new
  // config.
  await session.refreshCohort();
  // Only intervals are faked. The number of fake timers therefore tells whether the codes are
  // turning by themselves.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  mount(<Export />);
  await showsCount('3 records not exported yet.');
  await button('Show QR codes').click();
  const counter = page.getByTestId('qr-counter');
  await expect.element(counter).toHaveTextContent(/^Code 1 of \d$/);
  await button('Previous').click();
  // The back-reference asks for the same digit twice, such as “Code 4 of 4”: going back from the
  // first code leads to the last.
  await expect.element(counter).toHaveTextContent(/^Code (\d) of \1$/);
  await expect.element(page.getByLabelText('Turn every 1.5 seconds')).not.toBeChecked();
  // Turning by hand has switched the automatic turning off, and its interval must be gone as well.
  await expect.poll(() => vi.getTimerCount()).toBe(0);
  await page.getByLabelText('Turn every 1.5 seconds').click();
  await expect.poll(() => vi.getTimerCount()).toBe(1);
  // One interval further the last code is followed by the first.
  vi.advanceTimersByTime(1500);
  await expect.element(counter).toHaveTextContent(/^Code 1 of/);

  await button('Back').click();
  // Having seen the codes is not enough: after Back the count is still three and nothing is
  // logged.
  await showsCount('3 records not exported yet.');
  expect(await exportsLogged()).toEqual([]);
  await button('Show QR codes').click();
  await button('The other device has them all').click();
  await showsCount('Everything on this device has been exported.');
  expect(await exportsLogged()).toMatchObject([
    { action: 'EXPORT_QR', details: { kind: 'ROSTER', week: null } },
  ]);
});

test('the whole code is in sight where what stands above it fills half of the screen', async () => {
  // The window is so low that the code is in sight only if the page scrolls to it.
  await page.viewport(360, 300);
  mount(<Export />);
  await button('Show QR codes').click();
  const code = page.getByTestId('qr-image');
  await expect
    .poll(() => code.element().getBoundingClientRect().bottom)
    .toBeLessThanOrEqual(innerHeight);
  // The bottom edge alone would also pass if the code had been scrolled out at the top.
  expect(code.element().getBoundingClientRect().top).toBeGreaterThanOrEqual(0);
});

test.each([
  ['Week of Mon 5 Jan', 1, ['first']],
  ['All weeks', 0, ['first', 'second']],
])('a saved file of results for "%s" carries those weeks', async (label, week, sessions) => {
  await getStore().classSessions.putMany([
    aSession({ class_session_id: 'first', week_number: 1 }),
    aSession({ class_session_id: 'second', week_number: 2 }),
  ]);
  const saved = catchDownloads();
  mount(<Export />);
  await page.getByText('Less used').click();
  await page.getByRole('radio', { name: 'Results' }).click();
  await page.getByLabelText('Which week').selectOptions(label);
  await button('Save as a file').click();
  await expect.element(page.getByTestId('export-done')).toHaveTextContent('The file is ready.');
  // `toMatchObject` compares the length of arrays too, so `['first']` also proves that the second
  // week was left out.
  expect(await openBundleFile(await saved[0]!.text(), aClub().transfer_secret)).toMatchObject({
    bundle: { class_sessions: sessions.map(class_session_id => ({ class_session_id })) },
  });
  // All weeks are logged as week 0, while an export of the children's list has null there.
  expect(await exportsLogged()).toMatchObject([{ details: { week, shared: false } }]);
});

test('results count as sent without their marks, and the children’s list by itself', async () => {
  await getStore().assessments.put(aPlacementRun('L1', { student_id: 'ada' }));
  catchDownloads();
  mount(<Export />);
  // The assessment is the fourth record. Sending the results takes only that one off the count,
  // and the other three wait for the children's list.
  await showsCount('4 records not exported yet.');
  await page.getByText('Less used').click();
  await page.getByRole('radio', { name: 'Results' }).click();
  await page.getByLabelText('Which week').selectOptions('All weeks');
  await button('Save as a file').click();
  await showsCount('3 records not exported yet.');
  await button('Send something else').click();
  await page.getByRole('radio', { name: "Children's list" }).click();
  await button('Save as a file').click();
  await showsCount('Everything on this device has been exported.');
  await expect.element(page.getByTestId('export-done')).toHaveTextContent('It has no results.');
});

test.each([
  [{}, 'Results'],
  [{ kind: 'list' }, "Children's list"],
])(
  'a phone beside the laptop sends its results, or what a link asks for: %o',
  async (query, kind) => {
    // On a phone the results are chosen from the start, but a `kind` in the address goes first.
    onPhoneOf();
    router.query = new URLSearchParams(query);
    mount(<Export />);
    await expect.element(page.getByRole('radio', { name: kind })).toBeChecked();
  },
);

test('a backup file over a damaged record is not made, and nothing counts as sent', async () => {
  await damageRow(getStore(), 'students');
  router.query = new URLSearchParams('kind=full');
  const saved = catchDownloads();
  mount(<Export />);
  await expect.element(page.getByLabelText('Everything (backup file)')).toBeChecked();
  // A backup is offered as a file only.
  expect(button('Show QR codes').query()).toBeNull();
  await button('Save as a file').click();
  // Waiting for the error first matters: the two checks after it look only once and would pass too
  // early.
  await expect.element(page.getByTestId('export-error')).toHaveTextContent(/export: .*damaged/);
  expect(saved).toEqual([]);
  expect(await getStore().unexportedCount()).toBe(3);
});

test('with full storage the backup file is still made, and its records go on waiting', async () => {
  router.query = new URLSearchParams('kind=full');
  // The name of the error is what browsers give when storage is full. Noting the export fails, but
  // the adult must still get the backup, since it may be the only way to save the records.
  const isFull = new DOMException('', 'QuotaExceededError');
  vi.spyOn(getStore(), 'markExported').mockRejectedValue(isFull);
  const saved = catchDownloads();
  mount(<Export />);
  await button('Save as a file').click();
  await expect
    .element(page.getByTestId('export-done'))
    .toHaveTextContent('A new device asks for the code 23456789.');
  await showsCount('3 records not exported yet.');
  expect((await openBundleFile(await saved[0]!.text(), aClub().transfer_secret)).ok).toBe(true);
});

test('a share sheet that takes no .qvb gets the same text as .qvb.txt; cancelling it sends nothing', async () => {
  // This sheet takes plain text only, which forces the second file name. An AbortError is how a
  // browser reports that the user closed the sheet.
  const offered = onPhone(
    file => file.type === 'text/plain',
    () => refusal('AbortError'),
  );
  // However long this machine takes to seal the file.
  vi.spyOn(UserActivation.prototype, 'isActive', 'get').mockReturnValue(true);
  mount(<Export />);
  await button('Send as a file…').click();
  await expect.poll(() => offered[0]?.name).toMatch(/^qv-ROSTER-.*\.qvb\.txt$/);
  // The button is enabled again once the attempt is over. Only then do the checks that nothing was
  // reported, counted or logged mean something.
  await expect.element(button('Send as a file…')).toBeEnabled();
  expect(page.getByRole('alert').query()).toBeNull();
  expect(await getStore().unexportedCount()).toBe(3);
  expect(await exportsLogged()).toEqual([]);
  expect((await openBundleFile(await offered[0]!.text(), aClub().transfer_secret)).ok).toBe(true);
});

// Browsers open a share sheet only shortly after a tap, and sealing a file can outlast that. In
// the first case the tap has expired, in the second the sheet itself refuses with NotAllowedError;
// both must keep the file ready for another tap.
test.each([
  ['the tap is too old', false],
  ['the share sheet refuses a file that it said it takes', true],
])('when %s, the file waits for "Send now"', async (_, isTapFresh) => {
  const share = vi.fn(() => refusal('NotAllowedError'));
  const offered = onPhone(() => true, share);
  vi.spyOn(UserActivation.prototype, 'isActive', 'get').mockReturnValue(isTapFresh);
  mount(<Export />);
  await button('Send as a file…').click();
  await expect.element(button('Send now')).toBeVisible();
  // A file that waits has not been sent, so the count has not moved.
  expect(await getStore().unexportedCount()).toBe(3);
  // The mock's type was inferred from a function that only rejects, hence the cast.
  share.mockResolvedValue(undefined as never);
  await button('Send now').click();
  await showsCount('Everything on this device has been exported.');
  await expect.element(page.getByRole('heading', { name: 'Sent', exact: true })).toBeVisible();
  // The last offer is the one that went through; a refused one may stand before it in the list.
  expect(offered.at(-1)?.type).toBe('text/plain');
  expect(await exportsLogged()).toMatchObject([{ details: { shared: true } }]);
});

test('a lead teacher can open the records of any child; a teacher is offered none of that', async () => {
  const host = mount(<Export />);
  await expect.element(button('Open records')).toBeDisabled();
  const options = [...host.querySelectorAll('#one-child option')].map(
    ({ textContent }) => textContent,
  );
  // The children are sorted, as Obi was stored first, and an inactive child is offered as well.
  expect(options).toEqual(['Choose a child…', 'Ada · ZLM-001', 'Obi · ZLM-002']);
  await page.getByTestId('one-child-select').selectOptions('Obi · ZLM-002');
  const link = page.getByTestId('one-child-open');
  await expect.element(link).toHaveAttribute('href', '#/student/records?id=obi');

  // The page stays mounted while the role changes, so it has to take away what a teacher may not
  // use.
  await signInAs('TEACHER');
  await expect.element(button('Save as a file')).toBeVisible();
  expect(host.textContent).not.toMatch(/spreadsheet|report|One child/i);
});

test('a phone that is connected as soon as the helper runs finds the children’s list there', async () => {
  const helper = new FakeHelper();
  // No helper can be found yet, so the check below comes back without one.
  helper.port = null;
  // `startPhonePolling` returns the function that stops it. The poller is shared by the whole
  // window and would otherwise run on into other tests.
  onTestFinished(startPhonePolling());
  await checkNow();
  helper.port = 8765;
  mount(<Export />);
  await button('Connect a phone').click();
  // The pack can be put on the helper only once it has been found, so the tick has to wait for
  // that.
  await expect.poll(foundHelper).not.toBeNull();
  await new AutoSync(() => {}).tick();
  expect([...helper.outbox.keys()]).toEqual([ROSTER_PACK_ID]);
});
