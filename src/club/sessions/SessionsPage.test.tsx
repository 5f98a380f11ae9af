import { render } from 'preact';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { dateOfDay, dayNumberOf, localDate } from '../../base/dates.ts';
import { createSession } from '../../data/club/sessions.ts';
import { updateSession } from '../../data/club/update-session.ts';
import { forgetBackupFolder } from '../../data/sync/backup/backup-folder.ts';
import { runBackup } from '../../data/sync/backup/run-backup.ts';
import { services } from '../../shell/background/services.ts';
import { openRoute } from '../../shell/routing/router.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { aChild, aSession, marks } from '../../testing/club/club.ts';
import { daysAgo, inDays } from '../../testing/days.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { lockAndUnlock } from '../../testing/lock.ts';
import { mount } from '../../testing/mount.tsx';
import { secondClickOn } from '../../testing/second-click.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { chooseStick, namesIn } from '../../testing/sync/folders.ts';
import { SessionsPage } from './SessionsPage.tsx';

beforeEach(async () => {
  await page.viewport(1024, 768);
  await signInAs('TEACHER');
  await getStore().students.put(aChild());
});

async function open(path: string, query: Record<string, string> = {}): Promise<void> {
  await arriveAt(path, query);
  mount(<SessionsPage />);
}

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const dialog = (name: string) => page.getByRole('dialog', { name, exact: true });
const nameField = () => page.getByLabelText('Session name (optional)');
const theSession = async () => (await getStore().classSessions.list())[0];

test('a session is made, taken through check-in, renamed, ended and deleted for good', async () => {
  await open('/sessions/new');
  await page.getByLabelText('Date of the session').fill('2026-01-17');
  await nameField().fill('  Open   day ');
  await button('Create session').click();
  await expect.element(page.getByText('Created Sat 17 Jan 2026 · Open day.')).toBeVisible();
  const id = (await theSession())?.class_session_id;
  await expect.poll(() => location.hash).toBe(`#/sessions?created=${id}`);

  await button('Present').click();
  await button('Edit session').click();
  await nameField().fill('Party');
  await button('Save').click();
  await expect.element(page.getByText('Saved Sat 17 Jan 2026 · Party.')).toBeVisible();

  await button('Edit session').click();
  const placeOfDelete = () => button('Delete').element().getBoundingClientRect().left;
  const before = placeOfDelete();
  await button('End session').click();
  await expect.element(dialog('Sat 17 Jan 2026 · Party').getByText('✓ Ended')).toBeVisible();
  expect(placeOfDelete()).toBe(before);
  await expect.element(page.getByRole('link', { name: 'Save a backup' })).toBeVisible();
  await expect.element(button('End session')).not.toBeInTheDocument();
  expect(await theSession()).toMatchObject({
    ended_at: expect.any(String),
    session_name: 'Party',
    attendance_records: [{ student_id: 'child-1', status: 'P' }],
  });

  await button('Delete').click();
  await expect.element(page.getByText(/It has check-ins\./)).toBeVisible();
  await button('Yes, delete').click();
  await expect.element(page.getByText('Check-ins are deleted with it.')).toBeVisible();
  secondClickOn(button('Delete it anyway'));
  await expect.element(page.getByText('Check-ins are deleted with it.')).toBeVisible();
  expect(button('Deleting…').elements()).toEqual([]);
  await button('Delete it anyway').click();
  await expect.element(page.getByText(/^The session on .* was deleted\.$/)).toBeVisible();
  await expect.element(page.getByText('No sessions yet.', { exact: false })).toBeVisible();
  expect(await theSession()).toBeUndefined();
  expect(await getStore().sessionTombstones('club-1')).toMatchObject([{ class_session_id: id }]);
});

test('“End session” saves a backup to the chosen folder', async () => {
  await getStore().classSessions.put(aSession({ attendance_records: marks({ 'child-1': 'P' }) }));
  services.runBackup = async () => runBackup;
  onTestFinished(async () => {
    delete services.runBackup;
    vi.unstubAllGlobals();
    await forgetBackupFolder();
  });
  const folder = await chooseStick();
  await open('/sessions');
  await button('Edit session').click();
  await button('End session').click();
  await expect.poll(() => namesIn(folder)).toHaveLength(1);
  expect(page.getByRole('link', { name: 'Save a backup' }).query()).toBeNull();
});

test('two windows can’t make two sessions for one day', async () => {
  await open('/sessions/new');
  await page.getByLabelText('Date of the session').fill('2026-01-17');
  await createSession((await getStore().cohorts.list())[0]!, '2026-01-17');
  await button('Create session').click();
  await expect.element(page.getByText(/^Could not save: /)).toBeVisible();
  await expect.element(page.getByText('There is already a session on this date.')).toBeVisible();
  expect(await getStore().classSessions.list()).toHaveLength(1);
});

test('a new session that is stored late does not take the check-in from under the hand', async () => {
  await getStore().classSessions.put(aSession({ session_name: 'First' }));
  await open('/checkin', { id: 'session-1' });
  await button('New session').click();
  await page.getByLabelText('Date of the session').fill('2026-01-24');
  const slowDisk = heldPromise();
  void getStore().inTurn(() => slowDisk.promise);
  await button('Create session').click();
  await userEvent.keyboard('{Escape}');
  slowDisk.resolve();
  await expect.element(page.getByText('Created Sat 24 Jan 2026.')).toBeVisible();
  await expect.element(page.getByRole('heading', { name: /^Check-in .*First/ })).toBeVisible();
  expect(location.hash).toBe('#/checkin?id=session-1');
});

test('a session deleted in another window while it is being renamed stays deleted, and that is said', async () => {
  await getStore().classSessions.put(aSession());
  await open('/session', { id: 'session-1' });
  await nameField().fill('Party');
  await getStore().deleteClassSession('session-1');
  await button('Save').click();
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: This session is not on this device.');
  expect(await theSession()).toBeUndefined();
});

test('a name that another window gives stays when this one ends the session and saves', async () => {
  await getStore().classSessions.put(aSession());
  await open('/session', { id: 'session-1' });
  await expect.element(nameField()).toHaveValue('');
  await updateSession('session-1', stored => ({ ...stored, session_name: 'Party' }));
  await button('End session').click();
  await expect.element(nameField()).toHaveValue('Party');
  await button('Save').click();
  await expect.element(nameField()).not.toBeInTheDocument();
  expect(await theSession()).toMatchObject({ session_name: 'Party', ended_at: expect.any(String) });
});

test('the calendar is worked by mouse and by keys alike', async () => {
  await getStore().classSessions.put(aSession());
  await open('/sessions', { month: '2026-01' });
  const session = button('Sat 17 Jan 2026, Not planned');
  await session.dblClick();
  await expect.element(dialog('Sat 17 Jan 2026')).toBeVisible();
  expect(location.hash).toBe('#/checkin?id=session-1');
  await userEvent.keyboard('{Escape}');
  await expect.element(dialog('Sat 17 Jan 2026')).not.toBeInTheDocument();

  const empty = button('Add a session on Sat 24 Jan 2026');
  await empty.click();
  await expect.element(dialog('New session')).not.toBeInTheDocument();
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByLabelText('Date of the session')).toHaveValue('2026-01-24');
  await button('Cancel').click();
  await expect.element(button('Add a session on Sun 4 Jan 2026')).toBeDisabled();
});

test('a link to a session opens it each time, and closing it clears the address', async () => {
  await getStore().classSessions.put(aSession());
  await open('/session', { id: 'session-1' });
  for (const isSecond of [false, true]) {
    if (isSecond) openRoute('/session', { id: 'session-1' });
    await expect.element(dialog('Sat 17 Jan 2026')).toBeVisible();
    const write = vi.spyOn(getStore(), 'write');
    await button('Save').click();
    await expect.element(dialog('Sat 17 Jan 2026')).not.toBeInTheDocument();
    expect(write).not.toHaveBeenCalled();
    await expect.poll(() => location.hash).toBe('#/sessions');
  }
});

test('a session without a check-in leads to it, or is deleted where nobody came', async () => {
  await getStore().classSessions.put(aSession({ attendance_records: marks({ 'child-1': 'A' }) }));
  await open('/sessions', { id: 'session-1' });
  const asked = page.getByTestId('no-check-in');
  await expect.element(asked).toHaveTextContent('Check-in not taken. Nobody came? Press Delete.');
  await expect.element(button('Delete')).toBeVisible();
  await button('Take attendance').click();
  await button('Present').click();
  await expect.poll(async () => (await theSession())?.attendance_records[0]?.status).toBe('P');
  await button('Edit session').click();
  await expect.element(button('End session')).toBeVisible();
  await expect.element(asked).not.toBeInTheDocument();
});

test('the check-in of another day says so, but not right after its session was made', async () => {
  await getStore().classSessions.put(aSession({ session_date: inDays(-3) }));
  await open('/sessions');
  const notice = page.getByTestId('other-day');
  await expect.element(notice).toHaveTextContent(/^This check-in is for another day\.$/);
  await button('New session').click();
  await page.getByLabelText('Date of the session').fill(inDays(4));
  await button('Create session').click();
  await expect.element(page.getByText(/^Created /)).toBeVisible();
  await expect.element(notice).not.toBeInTheDocument();
});

test('on a club day without a session, the check-in of another day leads to a new one', async () => {
  await getStore().classSessions.put(aSession({ session_date: daysAgo(7) }));
  await open('/sessions');
  await expect
    .element(page.getByTestId('other-day').getByRole('link', { name: 'Add today’s session' }))
    .toHaveAttribute('href', `#/sessions/new?date=${localDate()}`);
});

test('two sessions for one day, as older clubs may have them, are told apart by the time they were made', async () => {
  const made = (class_session_id: string, time: string) =>
    aSession({ class_session_id, created_at: new Date(`2026-01-17T${time}`).toISOString() });
  await getStore().classSessions.putMany([made('laptop', '08:05'), made('phone', '09:10')]);
  await open('/sessions', { month: '2026-01' });
  const day = (time: string) => button(`Sat 17 Jan 2026 · made ${time}, Not planned`);
  await expect.element(day('08:05')).toBeVisible();
  await day('09:10').click();
  await button('Edit session').click();
  await dialog('Sat 17 Jan 2026 · made 09:10').getByRole('button', { name: 'Delete' }).click();
  await expect.element(page.getByText('Delete Sat 17 Jan 2026 · made 09:10?')).toBeVisible();
});

test('on a small phone the check-in is in sight, and the calendar unfolds above it', async () => {
  await page.viewport(360, 640);
  onPhoneOf();
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-01-17T10:00:00') });
  onTestFinished(() => void vi.useRealTimers());
  await getStore().classSessions.put(aSession());
  await open('/sessions', { month: '2026-01' });
  const present = button('Present');
  await expect.element(present).toBeVisible();
  expect(present.element().getBoundingClientRect().bottom).toBeLessThan(640);
  await page.getByText('Calendar', { exact: true }).click();
  await expect.element(button('Sat 17 Jan 2026, Not planned')).toBeVisible();
});

test('a new session that was left open offers the new day after a lock of a week', async () => {
  await arriveAt('/sessions');
  const host = mount(<SessionsPage />);
  await button('New session').first().click();
  const day = page.getByLabelText('Date of the session');
  const first = (day.element() as HTMLInputElement).value;
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 7 * 24 * 3_600_000 });
  onTestFinished(() => void vi.useRealTimers());
  await lockAndUnlock(host);
  render(<SessionsPage />, host);
  await expect.element(day).toHaveValue(dateOfDay(dayNumberOf(first) + 7));
});
