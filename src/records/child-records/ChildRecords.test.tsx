/*
 * Tests the page of a child's records in a real browser page, against the store and the router.
 * Each test signs in, puts its rows into the store and only then opens the page, because the page
 * reads the records as it mounts. The tests cover what the page, the saved file and the audit log
 * hold, a deletion told by another window, and the cases with nothing to show or a failed read.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import { openRoute } from '../../shell/routing/router.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { aBigAssessment } from '../../testing/assessment/big-assessments.ts';
import { aNote, anAttempt } from '../../testing/assessment/class-notes.ts';
import { aVrnhForm } from '../../testing/assessment/vrnh-forms.ts';
import { otherEndOf } from '../../testing/big-screen.ts';
import { aChild, anApprovedMove, aSession, marks } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { catchDownloads } from '../../testing/sync/downloads.ts';
import { ChildRecords } from './ChildRecords.tsx';

// Gives window.print back after the test that replaces it.
afterEach(() => void vi.restoreAllMocks());

const records = page.getByTestId('child-records');

/**
 * The address is set before mounting, as the component takes the child's id from the router when
 * it renders.
 */
async function open(query: Record<string, string> = { id: 'child-1' }): Promise<void> {
  await arriveAt('/student/records', query);
  mount(<ChildRecords />);
}

test('a family sees what is kept, and the file holds the class notes too', async () => {
  await signInAs('LEAD_TEACHER');
  const store = getStore();
  // The page has to leave out the part in brackets, while the saved file keeps the whole name;
  // both are checked below.
  const display_name = 'Ada (slow)';
  await store.students.put(aChild({ display_name, active: false, enrollment_status: 'ALUMNI' }));
  // Both are baseline forms, a week apart: the page lists the two and marks the earlier one as
  // replaced, and the audit entry counts 2.
  await store.assessments.putMany([
    aBigAssessment('L1'),
    aBigAssessment('L2', 'BASELINE', {
      assessment_id: 'big-2',
      assessed_on: '2026-01-24',
      completed_at: '2026-01-24T10:00:00.000Z',
    }),
  ]);
  await store.classSessions.put(
    aSession({
      attendance_records: marks({ 'child-1': 'P' }).map(mark => ({ ...mark, read_to_three: true })),
      ...anApprovedMove('child-1', 'UGO_A2', '2026-01-17T12:00:00.000Z'),
    }),
  );
  await store.vrnhForms.put(aVrnhForm({ observations: { 2: 'Mixes up b and d' } }));
  // The second attempt has been removed, and the audit entry below expects a count of 1.
  await store.quizAttempts.putMany([
    anAttempt({ rating: 'NEEDS_SUPPORT', exempt_tags: ['A-th'] }),
    anAttempt({ skill_id: 'PHONEME_z', removed_at: '2026-01-17T11:00:00.000Z' }),
  ]);
  await store.liveObservations.put(aNote());
  const saved = catchDownloads();
  // Keeps the browser's print dialog from opening, and lets the test see the call.
  const print = vi.spyOn(window, 'print').mockImplementation(() => undefined);
  await open();

  // The text of neighbouring elements is joined without a space, so "LevelNo level yet" is the
  // label "Level" followed by its value.
  for (const text of [
    'Igbo dialectNot recorded',
    'LevelNo level yet',
    'Still comingNo (alumni)',
    '17 Jan 2026 · Big form 1 · app · Finished · Baseline (week 1) · replaced (a later one counts)',
    '24 Jan 2026 · Big form 1 · app · Finished · Baseline (week 1)Reading levelL2',
    'Came 1 time, absent 0 times.',
    'Yes · brought the little book back, read to 3 people',
    '17 Jan 2026: Moved up (to Fundamental 2)',
    "Initial · 17 Jan 2026 · draft1. Child's Full NameAda",
    'Initial assessmentNotes, part 2Mixes up b and d',
    'Sound sOn their own',
  ]) {
    await expect.element(records).toHaveTextContent(text);
  }
  // This looks once and doesn't wait. It means something only because the loop above has already
  // waited for the records to appear.
  expect(page.getByText('slow').elements()).toEqual([]);

  await page.getByTestId('save-child-records').click();
  await page.getByRole('button', { name: 'Print' }).click();
  // Polled, because the page calls print only after the audit entry has been written.
  await expect.poll(() => print).toHaveBeenCalled();
  expect(saved[0]!.name).toBe(`child-records-ZLM-001-${localDate()}.json`);
  expect(JSON.parse(await saved[0]!.text())).toMatchObject({
    format: 'qv-child-records/1',
    student: { display_name },
    live_observations: [{ student_id: 'child-1' }],
  });
  const entries = (await store.auditLog()).filter(entry => entry.action === 'CHILD_RECORDS_EXPORT');
  // Sorted, so the order in which the two entries were written doesn't matter. Their counts are
  // the same, and either may be looked at next.
  expect(entries.map(entry => entry.details.how).sort()).toEqual(['file', 'print']);
  expect(entries[0]).toMatchObject({
    target_id: 'child-1',
    details: { assessments: 2, attendance: 1, vrnh_forms: 1, quiz_attempts: 1 },
  });
});

test('the records of a child whom another window deletes are taken off the page', async () => {
  await signInAs('LEAD_TEACHER');
  await getStore().students.put(aChild());
  await open();
  await expect.element(records).toHaveTextContent('Records for Ada');
  // News of another child comes first, then news of this one. The row of child-1 stays in the
  // store throughout, so it is the message alone that takes the records off the page.
  otherEndOf('quorvel-club').post({ deleted: ['child-2'] });
  otherEndOf('quorvel-club').post({ deleted: ['child-1'] });
  await expect.element(page.getByRole('heading', { name: 'Child not found' })).toBeVisible();
  expect(page.getByRole('button', { name: 'Print' }).query()).toBeNull();
});

test('no child, a child without records and a record that can’t be read each say so', async () => {
  await signInAs('LEAD_TEACHER');
  await getStore().students.put(aChild());
  await open({});
  await expect.element(page.getByRole('heading', { name: 'Child not found' })).toBeVisible();

  // The page stays mounted from here on; the new id in the address is what makes it read again.
  openRoute('/student/records', { id: 'child-1' });
  await expect
    .element(records)
    .toHaveTextContent(
      /No assessments\.AttendanceNo attendance marked\.VRNH assessment forms \(0\)No VRNH forms\..*No quiz answers\.$/,
    );

  openRoute('/student/records', { id: 'deleted' });
  await expect.element(page.getByRole('heading', { name: 'Child not found' })).toBeVisible();
  // Damaged while the page is on another id, so that going back to child-1 brings a fresh read
  // that meets the damaged row.
  await damageRow(getStore(), 'students');
  openRoute('/student/records', { id: 'child-1' });
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not read this device: ');
});
