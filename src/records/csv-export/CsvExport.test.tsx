/*
 * Drives the export page in a real browser, from the ticked boxes to the contents of the saved
 * files. Each test signs in, stores a child and mounts the page through open(). The main rules
 * under test are that names need a PIN each time, that an order is fixed at the press, and that
 * the activity log has an entry for files made and none for a cancelled or failed export.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import { setExportAuditHook } from '../../rules/records/export-audit-hook.ts';
import { installExportAuditHook } from '../../store/export-audit.ts';
import { getStore } from '../../store/store.ts';
import { aChild } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { catchDownloads } from '../../testing/sync/downloads.ts';
import { CsvExport } from './CsvExport.tsx';

afterEach(() => {
  // The two share properties are defined on navigator by hand, so restoring the mocks doesn't
  // remove them; left in place they would leak into the next test.
  vi.restoreAllMocks();
  Reflect.deleteProperty(navigator, 'canShare');
  Reflect.deleteProperty(navigator, 'share');
});

const button = (name: string) => page.getByRole('button', { name, exact: true });
const ready = page.getByTestId('csv-ready');
const pinPad = page.getByTestId('pin-check');
/**
 * Reads the log back from the store, so it shows what was really written and not merely that a
 * hook was called.
 */
const logged = async () =>
  (await getStore().auditLog())
    .filter(entry => entry.action === 'EXPORT_CSV')
    .map(entry => entry.details);

/**
 * The default name begins with an equals sign on purpose: a spreadsheet would take such a cell for
 * a formula.
 */
async function open(child = aChild({ display_name: '=Ọnyedịka' })): Promise<void> {
  await signInAs('LEAD_TEACHER');
  installExportAuditHook();
  await getStore().students.put(child);
  mount(<CsvExport />);
}

test('names leave only after the PIN, which is asked every time', async () => {
  await open();
  const saved = catchDownloads();
  await page.getByTestId('csv-include-names').click();
  await button('Make the files').click();
  await userEvent.keyboard('000000');
  await expect.element(page.getByText('Wrong PIN. 4 tries left.')).toBeVisible();
  // Cancelling goes back to the panels with the names box still ticked, which is why the privacy
  // note is there again. Nothing has been made yet, so the log is still empty.
  await button('Cancel').click();
  await expect.element(page.getByTestId('csv-privacy-note')).toBeVisible();
  expect(await logged()).toEqual([]);

  await button('Make the files').click();
  await userEvent.keyboard(TEST_PIN);
  await expect.element(ready).toHaveTextContent(/5 Jan 2026 to .* · with names/);
  await expect.element(ready).toHaveTextContent('students.csv 1 child ');
  expect(await logged()).toMatchObject([
    {
      include_names: true,
      from: '2026-01-05',
      to: localDate(),
      rows_students: 1,
      rows_attendance: 0,
    },
  ]);
  await button('Save students.csv').click();
  // The apostrophe put before the name makes the spreadsheet treat it as text.
  expect(await saved[0]!.text()).toContain("ZLM-001,'=Ọnyedịka,8,ACTIVE");

  await button('Make different files').click();
  await button('Make the files').click();
  // The box is still ticked from the first round, yet the PIN accepted then doesn't carry over.
  await expect.element(pinPad).toBeVisible();
});

test('the cohort file has its own choices, and takes no notice of the dates', async () => {
  await open();
  const saved = catchDownloads();
  // One day before the club's start on 5 Jan 2026, which “From” is filled with, so the range is
  // inverted. That blocks the five files but must not block the cohort file.
  await page.getByLabelText('To', { exact: true }).fill('2026-01-04');
  await expect.element(page.getByRole('alert')).toHaveTextContent('“From” is after “To”.');
  await expect.element(button('Make the files')).toBeDisabled();
  // This box belongs to the other panel, so the cohort file made below must still hold codes only.
  await page.getByTestId('csv-include-names').click();
  await page.getByTestId('csv-include-alumni').click();
  await page.getByTestId('csv-make-cohort').click();
  // The missing space in “namescohort_progress.csv” is right: text content joins neighbouring
  // elements without a gap.
  await expect
    .element(ready)
    .toHaveTextContent(
      'By entry cohort, with alumni · codes only, no namescohort_progress.csv 2 rows',
    );
  await expect.element(button('Share all files…')).not.toBeInTheDocument();
  await button('Save cohort_progress.csv').click();
  expect(await saved[0]!.text()).not.toContain('Ọnyedịka');

  await button('Make different files').click();
  await page.getByTestId('csv-cohort-names').click();
  await page.getByTestId('csv-make-cohort').click();
  await expect.element(pinPad).toBeVisible();
});

test('the files wait for the activity log, and a box ticked meanwhile adds no names', async () => {
  await open();
  // Holding this promise open keeps the export in its making step for as long as the test needs.
  // The hook set here takes the place of the one that open() installed.
  const written = heldPromise<void>();
  const hook = vi.fn(() => written.promise);
  setExportAuditHook(hook);
  await page.getByLabelText('From').clear();
  await page.getByLabelText('To', { exact: true }).clear();
  await button('Make the files').click();
  await expect.poll(() => hook).toHaveBeenCalled();
  // The order was fixed when the button was pressed, so this late tick must not show in the
  // result.
  await page.getByTestId('csv-include-names').click();
  await expect.element(button('Making the files…')).toBeDisabled();
  await expect.element(page.getByTestId('csv-make-cohort')).toBeDisabled();
  written.resolve();
  await expect.element(ready).toHaveTextContent('all dates · codes only, no names');
});

test('records that can’t be read make no file and no entry in the log', async () => {
  await open();
  // The child's row is spoiled after mounting, so the page opens normally and the failure comes
  // while the file is being made.
  await damageRow(getStore(), 'students');
  await page.getByTestId('csv-make-cohort').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent(/^Could not make the files: ./);
  // The alert stands in the upper panel and the pressed button in the lower one, so the page has
  // to scroll for it to be seen.
  await expect.element(page.getByRole('alert')).toBeInViewport();
  expect(await logged()).toEqual([]);
});

test('a phone shares all files at once; only a real failure is said', async () => {
  await open();
  // Kept before the spy goes in; calling window.matchMedia from inside the mock would call the
  // mock again without end.
  const { matchMedia } = window;
  vi.spyOn(window, 'matchMedia').mockImplementation(query =>
    matchMedia(query === '(pointer: coarse)' ? 'all' : query),
  );
  // The first refusal is a real failure and is shown. The second, an AbortError, is what a browser
  // gives when the share sheet is closed, so it shows nothing and the earlier alert goes too.
  const share = vi
    .fn<(data: ShareData) => Promise<void>>()
    .mockRejectedValueOnce(new DOMException('No app', 'NotAllowedError'))
    .mockRejectedValueOnce(new DOMException('Closed', 'AbortError'));
  Object.defineProperties(navigator, {
    canShare: { value: () => true, configurable: true },
    share: { value: share, configurable: true },
  });
  await button('Make the files').click();
  await button('Share all files…').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not share: No app');
  await button('Share all files…').click();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  expect(share.mock.calls.map(([{ files }]) => files?.length)).toEqual([5, 5]);
});
