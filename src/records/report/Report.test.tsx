/*
 * Drives the report page in a real browser against the real store, with one child and one session
 * as the starting point. The tests change dates or stored rows and wait for the sheet to follow.
 * To see what happens in the middle of a read, one store call can be held back and settled by
 * hand. A focus event stands for the return from another window, after which the page reads the
 * store again.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { dateOfDay, dayNumberOf, formatDate, localDate, weekdayIndex } from '../../base/dates.ts';
import { getStore } from '../../store/store.ts';
import { aBigAssessment } from '../../testing/assessment/big-assessments.ts';
import { aChild, aSession, marks } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { catchDownloads } from '../../testing/sync/downloads.ts';
import { Report } from './Report.tsx';

// Puts back the print and store functions that a test replaced, so that a held read can't reach
// into the next test.
afterEach(() => void vi.restoreAllMocks());

const report = page.getByTestId('report');
const from = page.getByTestId('report-from');
const to = page.getByTestId('report-to');
const printButton = page.getByRole('button', { name: 'Print' });
const saveButton = page.getByRole('button', { name: 'Save as a file (CSV)' });

/**
 * The rows are stored before mounting, so that the first read finds them. Waiting for the heading
 * means that this read has ended when a test begins.
 */
async function open(): Promise<void> {
  await signInAs('LEAD_TEACHER');
  await getStore().students.put(aChild());
  await getStore().classSessions.put(aSession({ attendance_records: marks({ 'child-1': 'P' }) }));
  mount(<Report />);
  await expect
    .element(report)
    .toHaveTextContent(`Saturday readers · 5 Jan 2026 to ${formatDate(localDate())}`);
}

/** The next read of the club waits for the test. */
function holdNextRead() {
  const gate = heldPromise<never[]>();
  // Only one call is held; later ones go to the real store. Clearing the spy forgets earlier
  // calls, so waiting for a call after this means a new one.
  const reads = vi
    .spyOn(getStore(), 'queryRecords')
    .mockClear()
    .mockImplementationOnce(() => gate.promise);
  return { ...gate, reads };
}

test('the report of the chosen dates is saved and printed, and the log knows of both', async () => {
  await open();
  const saved = catchDownloads();
  // Keeps the browser from opening its print dialog.
  const print = vi.spyOn(window, 'print').mockImplementation(() => undefined);
  // One day before the start on 5 Jan, so the range is upside down and the sheet must go.
  await to.fill('2026-01-04');
  await expect.element(page.getByRole('alert')).toHaveTextContent('“From” is after “To”.');
  await expect.element(report).not.toBeInTheDocument();
  await expect.element(printButton).toBeDisabled();
  await expect.element(saveButton).toBeDisabled();

  // With “From” empty, the report still begins on 5 Jan.
  await from.clear();
  await to.fill('2026-03-29');
  await expect.element(report).toHaveTextContent('5 Jan 2026 to 29 Mar 2026');
  // The second row is the week from 12 Jan. Its cells are compared by place, so a change in the
  // order of the first six columns shows up here: one child gives “<3”, while the 0 stays a 0.
  const week2 = page.getByTestId('report-weeks').element().querySelectorAll('tbody tr')[1]!;
  expect([...week2.children].slice(0, 6).map(cell => cell.textContent)).toEqual([
    '2',
    '12 Jan 2026',
    '<3',
    '<3',
    '<3',
    '0',
  ]);
  await expect.element(report).not.toHaveTextContent(/Big assessments|Ada|ZLM/);

  await saveButton.click();
  await printButton.click();
  // Printing starts only after its log entry has been awaited, so the call comes some time after
  // the click.
  await expect.poll(() => print).toHaveBeenCalled();
  expect(saved.map(file => file.name)).toEqual(['summary-report-2026-01-05-to-2026-03-29.csv']);
  const entries = (await getStore().auditLog()).filter(entry => entry.action === 'REPORT_EXPORT');
  // Saving doesn't wait for its log entry, so the order of the two isn't relied on. Both have the
  // same dates, and either may be the first one checked below.
  expect(entries.map(entry => entry.details.how).sort()).toEqual(['file', 'print']);
  expect(entries[0]).toMatchObject({
    target_id: 'club-1',
    details: { from: '2026-01-05', to: '2026-03-29' },
  });
});

test('the weeks to come have no row in the report of a term that goes on', async () => {
  await open();
  const today = dayNumberOf(localDate());
  const lastDay = dateOfDay(today + 30);
  await to.fill(lastDay);
  await expect.element(report).toHaveTextContent(`5 Jan 2026 to ${formatDate(lastDay)}`);
  const lastWeek = page.getByTestId('report-weeks').element().querySelector('tbody tr:last-child')!;
  // Going back by the weekday index gives this week's Monday: an index of 2 goes back two days.
  // The last row must be that week, though the range runs 30 days on.
  const monday = dateOfDay(today - weekdayIndex(today));
  expect(lastWeek.children[1]!.textContent).toBe(formatDate(monday));
});

test.each(['resolve', 'reject'] as const)(
  'a year that was only passed while typing is never shown, whether its read will %s',
  async outcome => {
    await open();
    // Typing 2026 into the year passes through 0002 and 0202, each a valid date. The first one's
    // read is held while the other two arrive.
    const passed = holdNextRead();
    await from.fill('0002-01-12');
    await expect.poll(() => passed.reads).toHaveBeenCalled();
    await from.fill('0202-01-12');
    await from.fill('2026-01-12');

    // Set up before the old read settles, because that is what lets the next read begin.
    const newest = holdNextRead();
    passed[outcome]([]);
    await expect.poll(() => newest.reads).toHaveBeenCalled();
    // Neither outcome of the outdated read may show: the old sheet stays, a rejection raises no
    // alert, and the buttons wait for the newest dates.
    await expect.element(report).toHaveTextContent('· 5 Jan 2026 to');
    await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
    await expect.element(page.getByText('Loading…')).toBeVisible();
    for (const button of [saveButton, printButton]) await expect.element(button).toBeDisabled();
    newest.resolve([]);
    await expect.element(report).toHaveTextContent('· 12 Jan 2026 to');
    await expect.element(saveButton).toBeEnabled();
    // A single read of the students since the old one settled: the year 0202 was skipped and not
    // read in turn.
    expect(newest.reads.mock.calls.filter(([table]) => table === 'students')).toHaveLength(1);
  },
);

test('each of two baselines is shown with its own week', async () => {
  await open();
  await getStore().assessments.putMany([
    aBigAssessment('L1', 'BASELINE', { assessment_id: 'spring' }),
    aBigAssessment('L3', 'BASELINE', { assessment_id: 'autumn', week_number: 25 }),
    aBigAssessment('L4', 'MIDLINE', { assessment_id: 'winter', week_number: 36 }),
  ]);
  // The rounds were stored after the page had read, so it needs a reason to read again.
  dispatchEvent(new Event('focus'));
  await expect.element(page.getByTestId('report-waves')).toBeVisible();
  const namesOf = (testid: string) =>
    page
      .getByTestId(testid)
      .getByRole('rowheader')
      .elements()
      .map(name => name.textContent);
  expect(namesOf('report-waves')).toEqual([
    'Baseline (week 1)',
    'Baseline (week 25)',
    'Midline (week 36)',
  ]);
  // There is one pair for three rounds, and it starts from the later baseline, in week 25 and not
  // week 1.
  expect(namesOf('report-wave-pairs')).toEqual(['Baseline → Midline (weeks 25–36)']);
});

test('a failed read is said, and the last report stays usable', async () => {
  await open();
  await damageRow(getStore(), 'students');
  await from.fill('2026-01-12');
  // The dot at the end demands that some reason follows the colon.
  await expect.element(page.getByRole('alert')).toHaveTextContent(/^Could not make the report: ./);
  // The sheet keeps the dates it was made for, not those now in the fields, and can still be
  // saved.
  await expect.element(report).toHaveTextContent('· 5 Jan 2026 to');
  await expect.element(saveButton).toBeEnabled();
});

test('on return from another window the report has what was stored there', async () => {
  await open();
  const weeks = page.getByTestId('report-weeks');
  await expect.element(weeks).toHaveTextContent('<3');
  const others = ['child-2', 'child-3'];
  await getStore().students.putMany(others.map(student_id => aChild({ student_id })));
  // Three children present lift the counts to 3, the first number that is shown as it is.
  const attendance_records = marks({ 'child-1': 'P', 'child-2': 'P', 'child-3': 'P' });
  await getStore().classSessions.put(aSession({ attendance_records }));
  dispatchEvent(new Event('focus'));
  await expect.element(weeks).not.toHaveTextContent('<3');
});
