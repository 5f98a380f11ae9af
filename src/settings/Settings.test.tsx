/*
 * Drives the settings pages through the browser as a signed-in admin and checks both what is shown
 * and what reached the store. Changes from other windows are imitated by writing to the store
 * directly, and failures by making a single store or browser method refuse. The tests share a few
 * helpers that open a path, wait for a text or type the PIN. Spies are restored after each test;
 * whatever else a test leaves open it closes itself.
 */
import { openDB } from 'idb';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VOICE_DB } from '../data/media/voice-store.ts';
import { forgetBackupFolder, getBackupFolder } from '../data/sync/backup/backup-folder.ts';
import type { ClubConfig } from '../rules/model/club-config.ts';
import { saveFailures } from '../shell/frame/save-failures.ts';
import { session } from '../shell/session/session.ts';
import { writeAudit } from '../shell/session/write-audit.ts';
import { getStore } from '../store/store.ts';
import { arriveAt } from '../testing/arrive.ts';
import { aClub } from '../testing/club/club.ts';
import { TEST_PIN } from '../testing/memory-store.ts';
import { mount } from '../testing/mount.tsx';
import { press } from '../testing/on-screen.ts';
import { secondClickOn } from '../testing/second-click.ts';
import { signInAs } from '../testing/sign-in.ts';
import { chooseStick } from '../testing/sync/folders.ts';
import { Settings } from './Settings.tsx';

// Both roles are needed: the club, teacher and log tabs refuse anyone without admin rights. The
// profile made here is the Ngozi of the tests below.
beforeEach(() => signInAs('TEACHER', 'ADMIN'));
afterEach(() => vi.restoreAllMocks());

const shows = (text: string | RegExp) => expect.element(page.getByText(text)).toBeVisible();
const storedClub = async () => (await getStore().cohorts.list())[0]!;

/**
 * The route is set before mounting, because `Settings` picks its tab from the router while it
 * renders.
 */
async function open(path: string, query?: Record<string, string>): Promise<void> {
  await arriveAt(path, query);
  mount(<Settings />);
}

/**
 * Types into whatever has the focus, so it also checks that the PIN step takes the keyboard by
 * itself.
 */
async function typePin(label: string): Promise<void> {
  await shows(label);
  await userEvent.keyboard(TEST_PIN);
}

/**
 * Goes straight to the store and past the open form, which therefore still shows the older values
 * when it is saved.
 */
async function changeElsewhere(config: Partial<ClubConfig>): Promise<void> {
  const club = await storedClub();
  await getStore().cohorts.put({ ...club, config: { ...club.config, ...config } });
}

test('the link to the big assessments opens the club form, whose save keeps what came meanwhile', async () => {
  // This path has no tab of its own; the `section` query alone leads to the club form.
  await open('/settings', { section: 'waves' });
  await expect.element(page.getByTestId('cfg-waves-on')).toHaveFocus();
  await userEvent.keyboard(' ');
  // Both ends count, so two weeks ending with week 24 are 23 to 24. The hint must go once the
  // fields hold a range that fits.
  await shows('These 24 weeks end with week 24. For two weeks choose 23 to 24.');
  await page.getByTestId('cfg-wave-ENDLINE-from').fill('23');
  await page.getByTestId('cfg-wave-ENDLINE-to').fill('24');
  await expect.element(page.getByText('These 24 weeks end')).not.toBeInTheDocument();
  // The spaces are deliberate: the number 12 is stored, while the field keeps the text as it was
  // typed.
  await page.getByTestId('cfg-auto_lock_min').fill(' 12 ');
  await changeElsewhere({ bigscreen_template: 'BIGSCREEN_60', min_per_student: 5 });
  await press('Save club settings');
  await shows('✓ Saved');
  expect(session.cohort!.config).toMatchObject({
    auto_lock_min: 12,
    bigscreen_template: 'BIGSCREEN_60',
    wave_windows: { ENDLINE: { from_week: 23, to_week: 24 } },
  });
  await expect.element(page.getByTestId('cfg-auto_lock_min')).toHaveValue(' 12 ');
  // Changed only in the other window, so the save must keep it and the form must take it over.
  await expect.element(page.getByTestId('cfg-min_per_student')).toHaveValue('5');
});

test('a refused name, a refused setting of another page and a failed write each say so', async () => {
  await open('/settings/cohort');
  const { name } = await storedClub();
  // Two spaces are not empty, yet they must be refused like an empty name.
  await page.getByTestId('cfg-name').fill('  ');
  await press('Save club settings');
  await shows('Enter a name for this club.');
  await expect.element(page.getByTestId('cfg-name')).toHaveFocus();

  await page.getByTestId('cfg-name').fill('Friday readers');
  // Refuses one write only; later saves in this test meet the real store again.
  vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('No room.'));
  await press('Save club settings');
  await shows('Could not save: No room.');

  // Lesson 13 lies outside 1–12. The club form has no part in this setting, yet its save must name
  // it instead of only failing.
  await changeElsewhere({ club_lesson_jumps: [{ week: 1, season: 1, lesson_no: 13 }] });
  await press('Save club settings');
  await shows(/club lesson jumps.*A week, a season and a lesson 1–12/);
  await expect.element(page.getByText('✓ Saved')).not.toBeInTheDocument();
  // Neither the failed write nor the refused setting may have let the new name through.
  expect((await storedClub()).name).toBe(name);
});

test('the rules for profiles are tested before any PIN or question', async () => {
  await open('/settings/teachers');
  // Ngozi's is the only profile, so the refusal has to come at once, without a question or a PIN.
  await press('Delete Ngozi');
  await shows('You cannot delete the last profile on this device.');
  await press('Edit Ngozi');
  // Taking the admin role from the only admin would leave nobody who can manage teachers.
  await expect.element(page.getByRole('checkbox', { name: /^Admin/ })).toBeDisabled();
  await press('Cancel');
  await press('Add a teacher');
  await press('Next: PIN');
  await shows('Enter a name.');
  await page.getByLabelText('Name', { exact: true }).fill('Obi');
  // The form proposes a free seat by itself. A1 belongs to Ngozi, and the clash is reported before
  // the PIN step.
  await expect.element(page.getByRole('radio', { name: 'A2' })).toBeChecked();
  await page.getByRole('radio', { name: 'A1' }).click();
  await press('Next: PIN');
  await shows('Another profile on this device already has this seat.');
});

test('deleting the own profile locks at once, and the log has it after the next unlock', async () => {
  // A second admin is needed, or deleting Ngozi would be refused as the last profile.
  const obi = await getStore().addTeacher(
    { display_name: 'Obi', seat: 'T2', roles: ['LEAD_TEACHER', 'ADMIN'] },
    TEST_PIN,
  );
  await open('/settings/teachers');
  await press('Delete Ngozi');
  await shows('This is your own profile. The app will lock straight away.');
  await press('Delete profile');
  await expect.poll(() => session.status).toBe('locked');
  // The log is read only after Obi has unlocked. The entry still carries T1, the seat of the
  // deleted profile, and not Obi's T2.
  await session.unlock(obi.teacher_id, TEST_PIN);
  const [entry] = await getStore().auditLog();
  expect(entry).toMatchObject({ action: 'TEACHER_DELETE', seat: 'T1', details: { own: true } });
});

test('the saved log is the whole log whatever the filter, and its own entry comes afterwards', async () => {
  // With the one entry that is there from the start this makes 61: 50 rows are shown and 11 are
  // left.
  for (let i = 0; i < 60; i += 1) await writeAudit('TEAM_SAVE');
  const files = vi.spyOn(URL, 'createObjectURL');
  // Keeps the browser from really downloading; the file is read from the blob given to
  // `createObjectURL`.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
  const rows = () => page.getByTestId('audit-entry').elements().length;
  await open('/settings/audit');
  await press('Show more (11 left)');
  await expect.poll(rows).toBe(61);
  // Leaves one row on screen, so a save that followed the filter would write one entry instead of
  // all.
  await page.getByTestId('audit-filter').selectOptions('DEVICE_WIPE');
  await expect.poll(rows).toBe(1);

  await press('Save the log (CSV)');
  await expect.element(page.getByTestId('audit-filter')).toHaveTextContent('Everything (62)');
  const csv = await (files.mock.calls[0]![0] as Blob).text();
  // One header line and 61 entries. The export's own entry is missing from the file, although the
  // list already counts 62.
  expect(csv.trimEnd().split('\r\n')).toHaveLength(1 + 61);
  await page.getByTestId('audit-filter').selectOptions('');
  // All 61 rows were open before; choosing a filter starts again with the first 50.
  await expect.poll(rows).toBe(50);
  await expect
    .element(page.getByTestId('audit-entry').first())
    .toHaveTextContent(/Saved the activity log.*entries: 61/);
});

test('the second half of a double click saves no second log', async () => {
  const downloads = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
  await open('/settings/audit');
  await press('Save the log (CSV)');
  // Two entries, the one from the start and the export's own: the first save has been logged and
  // read back before the second click arrives.
  await expect.element(page.getByTestId('audit-filter')).toHaveTextContent('Everything (2)');
  secondClickOn(page.getByTestId('audit-save'));
  expect(downloads).toHaveBeenCalledOnce();
});

test('device settings are saved as they are made, and storage that refuses is named', async () => {
  // 25 is not among the choices, so the field must show 20 and not stay blank.
  await getStore().updateDevice({ home_daily_cap_min: 25 });
  await open('/settings');
  await expect.element(page.getByTestId('home-cap')).toHaveValue('20');
  await page.getByTestId('default-staff').selectOptions('2_ADULTS');
  await shows('New lesson plans start with 2 adults.');
  expect((await getStore().getDevice()).default_staff_mode).toBe('2_ADULTS');
  // In another window.
  await getStore().updateDevice({ default_staff_mode: '3_ADULTS' });
  // Coming back to a window fires `focus`, and that is when the page reads the device settings
  // again.
  dispatchEvent(new Event('focus'));
  await expect.element(page.getByTestId('default-staff')).toHaveValue('3_ADULTS');

  // The second argument sets the exception's `name`, by which a full storage is told from other
  // failures.
  const isFull = new DOMException('', 'QuotaExceededError');
  vi.spyOn(getStore(), 'updateDevice').mockRejectedValueOnce(isFull);
  await page.getByTestId('home-cap').selectOptions('12');
  await shows('This device’s storage is full. Free some space, then try again.');
  // After the refused save the field goes back to the value that still holds.
  await expect.element(page.getByTestId('home-cap')).toHaveValue('20');

  // `localStorage` takes its methods from this prototype, so the spy has to sit here and not on
  // the object.
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('full');
  });
  await page.getByTestId('music-on').click();
  await expect.element(page.getByTestId('music-note')).toHaveTextContent('Could not save');
  await expect.element(page.getByTestId('music-on')).not.toBeChecked();
});

/**
 * Walks through the whole dialogue in its fixed order: warning about unexported records, transfer
 * code, PIN, last question. It ends with the final press and does not wait for the outcome, which
 * differs between the tests.
 */
async function erase(): Promise<void> {
  await press('Erase all data on this device');
  await expect
    .element(page.getByTestId('unexported-warning'))
    .toHaveTextContent('1 record has not been exported yet:1 club');
  await shows(aClub().transfer_secret);
  await press('Continue');
  await typePin('Enter your PIN to erase');
  await press('Yes, erase everything');
}

test('a window that never lets go of the recordings does not keep the club from being erased', async () => {
  // An open connection that ignores the request to close holds up the deletion of an IndexedDB
  // database. The erase must reach the setup state all the same.
  const held = await openDB(VOICE_DB);
  onTestFinished(() => held.close());
  await open('/settings/offline');
  await erase();
  await expect.poll(() => session.status).toBe('setup');
  expect(await getStore().isInitialized()).toBe(false);
});

test('an erase that fails is told above the lock screen, and the club keeps its backup folder', async () => {
  await chooseStick();
  // The list is shared by the whole app and would carry this failure into later tests.
  onTestFinished(() => {
    saveFailures.value = [];
  });
  // 100 × 1,024 × 1,024 is 104,857,600 bytes, so this is one byte above 100 MB, just enough for
  // the warning.
  vi.spyOn(getStore(), 'storageEstimate').mockResolvedValue({ usage: 104_857_601, quota: 0 });
  vi.spyOn(getStore(), 'wipeDevice').mockRejectedValue(new Error('Close the other windows.'));
  await open('/settings/offline');
  await shows('⚠ Using 100 MB (warning at 100 MB). Export the data to another device');
  await erase();
  await expect
    .poll(() => saveFailures.value[0]?.text)
    .toBe('Could not erase: Close the other windows.');
  // A failed erase leaves the club in place, so its backup folder must not have been forgotten on
  // the way.
  expect(await getBackupFolder()).not.toBeNull();
  await forgetBackupFolder();
});
