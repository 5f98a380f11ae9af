/*
 * Runs the whole app shell in a browser and checks what opens on a device that is new, locked,
 * unlocked or without a club. The tests prepare the session and the address, mount `AppShell`,
 * then move about and look at headings, links and the router's path. The session, store and router
 * are shared modules, so each test first brings them to the state it needs.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { localDate } from '../base/dates.ts';
import { ROUTES } from '../routes.ts';
import { getStore } from '../store/store.ts';
import { arriveAt } from '../testing/arrive.ts';
import { aSession } from '../testing/club/club.ts';
import { TEST_PIN } from '../testing/memory-store.ts';
import { mount } from '../testing/mount.tsx';
import { setUpDevice, signInAs } from '../testing/sign-in.ts';
import { AppShell } from './AppRoot.tsx';
import { provideRoutes } from './routing/pages.ts';
import { router } from './routing/router.ts';
import { session } from './session/session.ts';
import { sessionAnchors } from './session-anchors.ts';

// The shell finds its pages through these routes, so they are given once before any test mounts
// it.
provideRoutes(ROUTES);

const heading = (name: string) => page.getByRole('heading', { name });

test('a new device is set up first, but its guides are open', async () => {
  await session.wipe();
  await arriveAt('/help');
  mount(<AppShell />);
  await expect.element(page.getByRole('link', { name: '← Back to setup' })).toBeVisible();
});

// The lock goes by page and not by folder: of the two print pages the cards open, with a link back
// to unlock, while the certificates ask for the PIN.
test('a locked device shows help and the family view, and asks for the PIN before all else', async () => {
  await signInAs('TEACHER');
  await session.lock();
  await arriveAt('/students');
  mount(<AppShell />);
  await expect.element(heading('Zembri Lumbrel is locked')).toBeVisible();
  await arriveAt('/print/cards');
  await expect.element(page.getByRole('link', { name: '← Back to unlock' })).toBeVisible();
  await arriveAt('/home/play');
  await expect.element(heading('Zembri Lumbrel is locked')).not.toBeInTheDocument();
  await arriveAt('/print/certificates');
  await expect.element(heading('Zembri Lumbrel is locked')).toBeVisible();
});

test('a child who practises on a volunteer’s phone finds no way to the records', async () => {
  await signInAs('TEACHER');
  await arriveAt('/home/play');
  mount(<AppShell />);
  await arriveAt('/home/parent');
  // Without a practice on this device the page goes on to the family's start page.
  await expect.poll(() => router.path).toBe('/home');
  // The session itself is still unlocked, yet the way from the family pages to the records asks
  // for the PIN.
  expect(session.status).toBe('unlocked');
  await arriveAt('/students');
  await expect.element(heading('Zembri Lumbrel is locked')).toBeVisible();
});

test('a family’s phone is asked to keep the practice', async () => {
  // The browser's answer is replaced, so that no real permission is involved. The test only counts
  // the call, and the spy is removed even if it fails.
  const persist = vi.spyOn(navigator.storage, 'persist').mockResolvedValue(false);
  onTestFinished(() => persist.mockRestore());
  await session.wipe();
  await arriveAt('/home');
  mount(<AppShell />);
  await expect.poll(() => persist.mock.calls.length).toBe(1);
});

test('an admin who does not teach reads why a page stays closed', async () => {
  mount(<AppShell />);
  await session.start();
  await signInAs('ADMIN');
  await arriveAt('/sessions');
  await expect.element(heading('Not available')).toBeVisible();
  // Nobody else could be asked.
  const ownRole = (role: string) =>
    expect
      .element(page.getByText(`tick “${role}” in your profile: Settings › Teachers`))
      .toBeVisible();
  // The admin is the only person on the device, so the advice points to their own profile. The two
  // pages ask for different roles.
  await ownRole('Teacher');
  await arriveAt('/irr');
  await ownRole('Lead teacher');
  // The slash at the end makes it another address, which is not found rather than closed.
  await arriveAt('/sessions/');
  await expect.element(heading('Page not found')).toBeVisible();
});

// A teacher cannot stay on the settings that an admin left open and lands on the start page. An
// admin keeps the address that a teacher left, but reads that it is not available.
test.each([
  { role: 'TEACHER', left: '/settings', path: '/', title: 'Dashboard' },
  { role: 'ADMIN', left: '/remote', path: '/remote', title: 'Not available' },
] as const)('whoever takes over as $role where $left was left open', async of => {
  // The person who leaves has the opposite role to the one who takes over.
  await signInAs(of.role === 'ADMIN' ? 'TEACHER' : 'ADMIN');
  await getStore().addTeacher({ display_name: 'Obi', seat: 'T2', roles: [of.role] }, TEST_PIN);
  await arriveAt(of.left);
  // Locked before the shell is mounted, so the test begins at the choice of names.
  await session.lock();
  mount(<AppShell />);
  await page.getByRole('button', { name: 'Obi' }).click();
  await userEvent.keyboard(TEST_PIN);
  await expect.poll(() => session.status).toBe('unlocked');
  await expect.element(heading(of.title)).toBeVisible();
  await expect.poll(() => router.path).toBe(of.path);
});

test('on a device that is left without a club, the start page leads to one', async () => {
  await setUpDevice('Ada', 'ADMIN');
  await arriveAt('/nowhere');
  mount(<AppShell />);
  await page.getByRole('link', { name: 'Go to Dashboard' }).click();
  await page.getByRole('link', { name: 'Create a cohort' }).click();
  await page.getByLabelText('Club name').fill('Saturday readers');
  await page.getByRole('button', { name: 'Create club' }).click();
  // The code appears once the club is created: eight characters from the digits 2 to 9 and capital
  // letters.
  await expect
    .element(page.getByTestId('settings-transfer-secret'))
    .toHaveTextContent(/^[2-9A-Z]{8}$/);
  await arriveAt('/students');
  await expect.element(heading('All children')).toBeInTheDocument();
});

test('whoever comes back to a window is led past the session that another one has ended', async () => {
  await signInAs('TEACHER');
  // Dated by the local calendar, so that it counts as a session of today.
  const today = aSession({ session_date: localDate() });
  await getStore().classSessions.put(today);
  await arriveAt('/students');
  mount(<AppShell />);
  const nextSession = () => sessionAnchors.next;
  await expect.poll(nextSession).not.toBeNull();
  // Soon after it has opened, a page looks once more by itself.
  await getStore().classSessions.put({ ...today, session_name: 'Party' });
  await expect.poll(nextSession).toMatchObject({ session_name: 'Party' });
  // The rename above was picked up without any event; the end of the session is looked for after a
  // focus event, as when someone returns to the window.
  await getStore().classSessions.put({ ...today, ended_at: new Date().toISOString() });
  dispatchEvent(new Event('focus'));
  await expect.poll(nextSession).toBeNull();
});
