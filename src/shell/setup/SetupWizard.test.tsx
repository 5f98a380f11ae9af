/*
 * Takes the setup wizard and two of its parts through a real session and store in the browser.
 * Some tests walk through the steps as an adult would; others sign up an adult directly, which
 * makes the wizard open at the choice of club. The session and the setup draft both outlive a
 * mounted component, so they are reset before each test.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { getBackupFolder } from '../../data/sync/backup/backup-folder.ts';
import { getStore } from '../../store/store.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { mount } from '../../testing/mount.tsx';
import { chooseStick } from '../../testing/sync/folders.ts';
import { storedHelperAddress } from '../phones/helper-address.ts';
import { session } from '../session/session.ts';
import { ClubForm } from './ClubForm.tsx';
import { SetupWizard } from './SetupWizard.tsx';
import { StorageStep } from './StorageStep.tsx';
import { clearSetupDraft } from './setup-draft.ts';

const PIN = '102938';
const button = (name: string) => page.getByRole('button', { name, exact: true });
const heading = (name: string) => page.getByRole('heading', { name });

beforeEach(async () => {
  await session.wipe();
  await session.start();
  // The draft is kept outside the components, so text typed in one test would otherwise show up in
  // the next.
  clearSetupDraft();
});

/**
 * Leaves a device with an adult but no club; firstStep then gives 'club', and the steps before it
 * are skipped.
 */
async function signUp(): Promise<void> {
  await session.initDevice({
    deviceName: 'Club laptop',
    firstTeacher: { display_name: 'Ada', seat: 'T1', roles: ['ADMIN'] },
    pin: PIN,
  });
}

test('an adult sets up a device and its club with the keyboard alone', async () => {
  // An erase that was cut off leaves it, with the backups of the club before.
  await chooseStick();
  mount(<SetupWizard />);
  // Spaces alone normalize to an empty name, so the step must not change.
  await page.getByLabelText('Device name').fill('   ');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Give this device a name');
  await page.getByLabelText('Device name').fill('Club laptop');
  await userEvent.keyboard('{Enter}');

  // Each move between steps puts the focus on the new heading, as the pressed button no longer
  // exists.
  await expect.element(heading('Your teacher profile')).toHaveFocus();
  await button('Next').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Enter your name.');
  await button('Back').click();
  await expect.element(page.getByLabelText('Device name')).toHaveValue('Club laptop');
  await userEvent.keyboard('{Tab}');
  await button('Next').click();
  await page.getByLabelText('Name').fill('Ada');
  await userEvent.keyboard('{Enter}');

  await expect.element(heading('Choose your PIN')).toHaveFocus();
  // Twelve digits in one go: the first six complete the first pad, and the other six must reach
  // the second pad that takes its place. 102938 and 111111 differ, so the choice starts again.
  await userEvent.keyboard(`${PIN}111111`);
  const mismatch = 'The two PINs were different. Choose a PIN again.';
  await expect.element(page.getByRole('alert')).toHaveTextContent(mismatch);
  await userEvent.keyboard(PIN);
  await expect.element(page.getByText('Enter the same PIN again')).toBeVisible();
  await userEvent.keyboard(PIN);

  await expect.element(heading('Keep data on this device')).toBeVisible();
  expect(session.teacher).toMatchObject({ display_name: 'Ada', seat: 'T1' });
  await button('Next').click();
  await button('Start a new club').click();
  await page.getByLabelText('Club name').fill('Ụmụaka');
  const weekOne = page.getByText('Week 1 is the week of Monday 9 Mar 2026.');
  // 12 March 2026 is a Thursday, so week 1 begins on Monday the 9th. That Monday, not the date
  // typed, is what the saved cohort holds further down.
  await page.getByLabelText('Week 1 starts').fill('2026-03-12');
  await expect.element(weekOne).toBeVisible();
  await button('Create club').click();
  await expect.element(page.getByTestId('transfer-secret')).toHaveTextContent(/^[2-9A-Z]{8}$/);
  await button('Finish setup').click();
  expect(session.status).toBe('unlocked');
  expect(session.cohort).toMatchObject({ name: 'Ụmụaka', start_date: '2026-03-09' });
  // The folder chosen at the start must be gone. The wizard calls stopAllBackups without awaiting
  // it, so a failure there would not show in the steps above.
  expect(await getBackupFolder()).toBeNull();
});

// The draft holds null until a date is picked, and ClubForm reads the clock when it renders. A
// date taken when the draft was cleared would still say 2015-01-01 here.
test('a new club starts in the week of the date that was set right meanwhile', async () => {
  // Without fake timers switched on, this changes only Date; timeouts keep running.
  vi.setSystemTime('2015-01-01T09:00:00');
  onTestFinished(() => void vi.useRealTimers());
  clearSetupDraft();
  await signUp();
  mount(<SetupWizard />);
  await expect.element(button('Start a new club')).toBeVisible();
  vi.setSystemTime('2026-03-12T09:00:00');
  await button('Start a new club').click();
  await expect.element(page.getByLabelText('Week 1 starts')).toHaveValue('2026-03-12');
});

test('a look at the help page loses nothing that was typed', async () => {
  const first = mount(<SetupWizard />);
  await page.getByLabelText('Device name').fill('Club laptop');
  const { render } = await import('preact');
  // The wizard clears the draft on unmount only if the session has left 'setup', and here it has
  // not.
  render(null, first);
  mount(<SetupWizard />);
  await expect.element(page.getByLabelText('Device name')).toHaveValue('Club laptop');
});

/**
 * Answers the query for a coarse pointer with 'all', which matches on any device, and passes other
 * queries on unchanged. The real matchMedia is taken before the spy replaces it, or the mock would
 * call itself. The caller must restore the returned spy.
 */
function pretendPhone() {
  const { matchMedia } = window;
  return vi
    .spyOn(window, 'matchMedia')
    .mockImplementation(query => matchMedia(query === '(pointer: coarse)' ? 'all' : query));
}

test('an answer that the browser never gets about storage does not end the setup', async () => {
  let answer = (_given: boolean) => {};
  const persist = vi.spyOn(navigator.storage, 'persist').mockReturnValue(
    new Promise(resolve => {
      // Keeps the resolve function, so the test itself decides when the browser answers.
      answer = resolve;
    }),
  );
  // Faked before the mount, so that the step's time limit is caught and can be run out at once
  // instead of waited for.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const onNext = vi.fn();
  mount(<StorageStep onNext={onNext} />);
  await expect.element(button('Next')).toBeDisabled();
  vi.runAllTimers();
  vi.useRealTimers();
  await expect.element(page.getByTestId('persist-result')).toHaveTextContent('choose “Allow”');
  await button('Next').click();
  expect(onNext).toHaveBeenCalled();
  // The answer comes after the step has given up waiting and Next was pressed; it must still
  // replace the earlier advice.
  answer(true);
  await expect.element(page.getByText('✓ Storage is protected.')).toBeVisible();
  persist.mockRestore();
});

test('Safari, which deletes what a page stores, is set up from the home screen', async () => {
  // The browser defines vendor as a getter on the prototype, so the spy has to be set there and
  // not on navigator.
  const vendor = vi
    .spyOn(Navigator.prototype, 'vendor', 'get')
    .mockReturnValue('Apple Computer, Inc.');
  mount(<SetupWizard />);
  await expect.element(page.getByTestId('setup-passing')).toHaveTextContent('Add to Home Screen');
  vendor.mockRestore();
});

test('a new club on a phone has no sessions on the laptop of the club before', async () => {
  await session.initDevice({
    deviceName: 'Phone',
    firstTeacher: { display_name: 'Ngozi', seat: null, roles: ['ADMIN'] },
    pin: PIN,
  });
  // Comes before the club is created: ClubForm must then clear the address with write(null), which
  // reads back as ''.
  onPhoneOf('192.168.1.20:8765');
  mount(<SetupWizard />);
  await button('Start a new club').click();
  await page.getByLabelText('Club name').fill('Saturday club');
  await button('Create club').click();
  await button('Finish setup').click();
  await expect.poll(() => session.status).toBe('unlocked');
  expect(storedHelperAddress.read()).toBe('');
});

test('a phone leaves the lead teacher’s seat to the lead teacher', async () => {
  const asPhone = pretendPhone();
  // The reset before each test ran before the phone was pretended, so the draft is made anew with
  // the mock in place.
  clearSetupDraft();
  mount(<SetupWizard />);
  const forParents = page.getByRole('link', { name: 'For parents: Home practice' });
  await expect.element(forParents).toHaveAttribute('href', '#/home');
  // Restored before the teacher step opens: the seat checked there must have been settled with the
  // draft, not by asking about the device again.
  asPhone.mockRestore();
  await page.getByLabelText('Device name').fill('Obi’s phone');
  await button('Next').click();
  await expect.element(page.getByRole('radio', { name: 'No seat' })).toBeChecked();
  await page.getByText('A2', { exact: true }).click();
  await expect.element(page.getByRole('radio', { name: 'A2' })).toBeChecked();
});

test('a club that could not be saved is sent again as the same club', async () => {
  await signUp();
  // Fails only the first time, and after createClub has finished, so the club is already in the
  // store when the form reports the failure.
  const refresh = vi.spyOn(session, 'refreshCohort').mockRejectedValueOnce(new Error('full'));
  mount(<ClubForm onDone={() => {}} />);
  await page.getByLabelText('Club name').fill('Saturday club');
  await button('Create club').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not save: full');
  await expect.element(page.getByLabelText('Club name')).toHaveValue('Saturday club');
  // The second try repeats the cohort id of the first, and the double click adds a second press.
  // Neither may leave another club in the list.
  await button('Create club').dblClick();
  await expect.element(page.getByTestId('transfer-secret')).toBeVisible();
  expect(await getStore().cohorts.list()).toHaveLength(1);
  refresh.mockRestore();
});
