/*
 * Runs the learning record page against the test store: what it tells, how its list filters, and
 * what it says when a read is slow, partial or fails. A test signs in and fills the store first,
 * then arrives at the route and mounts the page. Reads are held back or made to fail by spying on
 * the store. Data written after mounting is followed by an announced merge, which makes the page
 * show it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import { settlePlans } from '../../data/club/taught-lessons.ts';
import { loadChildRecords } from '../../data/records/child-records.ts';
import type { LiveObservation } from '../../rules/assessment/notes/observations.ts';
import type { QuizAttempt } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { openRoute } from '../../shell/routing/router.ts';
import { announceMerge } from '../../shell/windows/merges.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aNote, anAttempt } from '../../testing/assessment/class-notes.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { addChildOfTwoYears, LONG_TIME_CHILD } from '../../testing/club/two-years.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { StudentRecord } from './StudentRecord.tsx';

// Spies and a set clock would otherwise carry over into the next test.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const shown = (testid: string) => expect.element(page.getByTestId(testid));
/**
 * Looks once and does not wait, so it belongs after an awaited assertion or inside `expect.poll`.
 */
const all = (testid: string) => page.getByTestId(testid).elements();
/**
 * Counted from the club's start date up to today, so that notes and answers made with it are
 * recent whenever the tests run.
 */
const thisWeek = () => weekNumberOf(localDate(), aClub().start_date);

/** A read that ends when the test says so. */
function later<T>() {
  // The `!` holds because a Promise runs its callback at once, so resolve is set before it is
  // returned.
  let resolve!: (value: T) => void;
  const promise = new Promise<T>(end => {
    resolve = end;
  });
  return { promise, resolve };
}

/**
 * The route is set before mounting, so the page finds the child and the filter in the address from
 * its first render.
 */
async function open(id: string, type?: string): Promise<void> {
  await arriveAt('/student/record', { id, type });
  mount(<StudentRecord />);
}

test('two years of a child are told: facts, chart, next step and a timeline to filter', async () => {
  await signInAs('TEACHER');
  await getStore().teams.put(aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' }));
  await addChildOfTwoYears(getStore(), localDate());
  await settlePlans('club-1', getStore());
  // Holding this read open lets the test see the card before the sounds arrive, and then after.
  const sounds = later<QuizAttempt[]>();
  vi.spyOn(getStore(), 'queryFromWeek').mockReturnValue(sounds.promise);
  // A type that does not exist must fall back to the whole list; the pressed ALL chip further down
  // proves it.
  await open(LONG_TIME_CHILD, 'NONSENSE');

  await shown('record-tier').toHaveAttribute('title', 'Comets · Fundamental 2');
  await shown('record-sessions').toHaveTextContent('Total sessions: 92');
  await shown('record-ambassador').toBeVisible();
  await shown('growth-summary').toHaveTextContent(/^Up 2 reading levels since .* \(Letters → Para/);
  expect(all('growth-band').map(band => band.textContent)).toEqual(['F1', 'Fundamental 2']);
  expect([all('growth-point').length, all('growth-check').length]).toEqual([4, 4]);
  await shown('growth-milestone').toHaveTextContent('Made-up words 60%: practise');

  // Before the sounds come, the card has what the last skill check gives.
  expect(all('growth-weak-skill').map(chip => chip.textContent)).toEqual([
    'Blend 73%',
    'Sounds 84%',
  ]);
  // The read is still open here, so nothing may be said about sounds yet.
  expect(all('growth-sounds-note')).toEqual([]);
  const wrongZ = {
    skill_id: 'PHONEME_z',
    rating: 'NEEDS_SUPPORT',
    week_number: thisWeek(),
  } as const;
  const answered_on = localDate();
  // One answer on z that needs support, dated today, is enough to bring z into the sounds to
  // practise.
  sounds.resolve([anAttempt({ ...wrongZ, student_id: LONG_TIME_CHILD, answered_on })]);
  await shown('growth-sounds-note').toBeVisible();
  expect(all('growth-need-sound').map(chip => chip.textContent)).toContain('z');

  await shown('record-chip-ALL').toHaveAttribute('aria-pressed', 'true');
  expect(all('record-entry')).toHaveLength(176);
  await page.getByRole('button', { name: 'Skill checks (4)' }).click();
  // The list goes from 176 entries to the 4 that the chip promises. Polling gives the page time to
  // redraw after the click.
  await expect.poll(() => all('record-entry').length).toBe(4);
  // The filter is written to the address as well, not only kept on the page.
  await expect
    .poll(() => location.hash)
    .toBe(`#/student/record?id=${LONG_TIME_CHILD}&type=SKILL_CHECK`);
  // The opened details vanish when the filter hides their entry and are open again under ALL, so
  // filtering must not reset what was unfolded.
  await page.getByRole('button', { name: 'Show what to practise' }).first().click();
  await shown('record-weak').toHaveTextContent(/^Made-up words: /);
  await page.getByTestId('record-chip-PLAN').click();
  await shown('record-weak').not.toBeInTheDocument();
  await page.getByTestId('record-chip-ALL').click();
  await shown('record-weak').toBeInTheDocument();
});

test('whoever comes for one kind of entry is taken to the list, past a chart that comes late', async () => {
  await signInAs('TEACHER');
  await addChildOfTwoYears(getStore(), localDate());
  await open(LONG_TIME_CHILD, 'NOTE');
  // Waits until the chart and its sounds are in, as they take up room above the list. Checking the
  // viewport sooner would pass even if the late chart then pushed the list away.
  await shown('growth-sounds-note').toBeInTheDocument();
  await shown('record-chip-NOTE').toBeInViewport();
  await shown('growth-gates-title').not.toBeInViewport();
});

test('a child without any record gets the first step, and a merge brings what phones noted', async () => {
  await signInAs('TEACHER');
  await getStore().students.put(aChild());
  await open('child-1', 'PLAN');
  await shown('record-run-type1').toHaveAttribute('href', '#/assess?student=child-1');
  await shown('growth-gates-note').toHaveTextContent('Do a first placement');
  await shown('growth-practise-empty').toBeVisible();
  await shown('record-empty').toHaveTextContent('No plans yet.');
  // The chosen filter stays enabled though it has no entries, while the equally empty NOTE chip is
  // disabled.
  await shown('record-chip-PLAN').toBeEnabled();
  await shown('record-chip-NOTE').toBeDisabled();

  // Two notes with the same tag in the same week are enough for a nudge.
  const gap = (id: string) => aNote({ id }, { tags: ['th_to_t_d'] }, { week_number: thisWeek() });
  await getStore().liveObservations.putMany([gap('a'), gap('b')]);
  // The notes went straight into the store; the announcement is what tells the open page that new
  // data has come in.
  announceMerge(() => '/student/record');
  await expect
    .element(
      page.getByRole('link', { name: /^2 class notes on “.+” in 2 weeks → Suggested: skill/ }),
    )
    .toHaveAttribute('href', '#/student/assess?id=child-1');
});

test('an admin leaves the first placement to a teacher', async () => {
  // An admin may not run assessments, so a new child brings a request for a teacher here.
  await signInAs('ADMIN');
  await getStore().students.put(aChild());
  await open('child-1');
  await shown('record-first-step').toHaveTextContent('Ask a teacher');
});

test('a phone says that it has only part of the records, and asks for no first placement', async () => {
  await signInAs('ADMIN');
  // The date says that the child was assessed, though this device holds no record of it. That
  // alone must keep the page from asking for a first placement.
  const last_assessed_at = '2026-01-17T09:00:00.000Z';
  await getStore().students.put(aChild({ current_level: 'L2', last_assessed_at }));
  onPhoneOf();
  await open('child-1');
  await shown('part-of-records').toHaveTextContent('The laptop has them all.');
  await shown('record-first-step').not.toBeInTheDocument();
});

test('a note that an earlier version took out is not shown, and its family never gets it', async () => {
  await signInAs('TEACHER');
  await getStore().students.put(aChild());
  const removed_at = '2026-01-17T11:00:00.000Z';
  const own = aNote({ id: 'own' }, { note: 'Reads alone' });
  // Stored under this child like the other note; only removed_at sets it apart.
  const other = { ...aNote({ id: 'obi' }, { note: 'Obi was ill' }), removed_at };
  await getStore().liveObservations.putMany([own, other]);
  await open('child-1');
  await expect.element(page.getByText('Reads alone')).toBeVisible();
  expect(page.getByText('Obi was ill').elements()).toEqual([]);
  // Loaded directly too, because leaving the note off the page would not prove that it is missing
  // from the data itself.
  const { live_observations } = (await loadChildRecords('child-1'))!;
  expect(live_observations.map(({ id }) => id)).toEqual(['own']);
});

test('an adult who runs no assessments is led to none; sounds that fail leave the rest', async () => {
  // A Saturday: only then do both of the child's last notes lie in the two weeks of a nudge.
  vi.setSystemTime(new Date(2026, 11, 26, 12));
  await signInAs('ADMIN');
  await addChildOfTwoYears(getStore(), localDate());
  // Only the sounds fail. The weak skills come from the skill checks, so they must still be shown.
  vi.spyOn(getStore(), 'queryFromWeek').mockRejectedValue(new Error('Disk error'));
  await open(LONG_TIME_CHILD);
  await shown('record-nudge').toBeVisible();
  await shown('growth-sounds-error').toHaveTextContent('Could not read the sounds: Disk error');
  expect(all('growth-weak-skill')).toHaveLength(2);
  expect(all('growth-sounds-note')).toEqual([]);
  // Matches by the start of the address, so a link to either assessment page is caught whatever
  // child it names.
  expect(document.querySelector('a[href^="#/student/assess"], a[href^="#/assess?"]')).toBeNull();
});

test('sounds that could not be read are not told as nothing to practise', async () => {
  await signInAs('TEACHER');
  await getStore().students.put(aChild());
  vi.spyOn(getStore(), 'queryFromWeek').mockRejectedValue(new Error('Disk error'));
  await open('child-1');
  await shown('growth-sounds-error').toBeVisible();
  // An empty practice list would claim that nothing needs work, when in fact nothing could be
  // read.
  expect(all('growth-practise-empty')).toEqual([]);
});

test('the laptop doesn’t say that no sound needs work where a phone has kept the marks', async () => {
  await signInAs('TEACHER');
  // The placement is here but its marks are not, so the laptop can't tell which sounds need work.
  const placement = aPlacement({ student_id: 'child-1', has_marks: false });
  await getStore().assessments.put(placement);
  await getStore().students.put(aChild({ last_assessed_at: placement.completed_at }));
  await open('child-1');
  // Waiting for the chart's title first makes the next check meaningful: before the panel has
  // loaded, the practice card would be absent anyway.
  await shown('growth-gates-title').toBeVisible();
  await shown('growth-practise').not.toBeInTheDocument();
});

test('what to practise follows from the sounds of these 24 weeks', async () => {
  // Noon on 27 June 2026, as months count from 0. Only Date is faked, so waiting still works.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 27, 12) });
  await signInAs('TEACHER');
  await getStore().students.put(aChild({ current_group: 'UGO_A2' }));
  await getStore().classSessions.put(sessionOfWeek(12, { 'child-1': 'P' }));
  await settlePlans('club-1', getStore());
  const answer = (week_number: number) =>
    anAttempt({
      attempt_id: `week-${week_number}`,
      skill_id: 'PHONEME_z',
      rating: 'NEEDS_SUPPORT',
      week_number,
    });
  // Periods are 24 weeks long, so week 24 closes the first and week 25 opens the second. The same
  // poor answer on z counts for nothing in week 24 and puts z on the list in week 25.
  await getStore().quizAttempts.put(answer(24));
  await open('child-1');
  await shown('growth-practise-empty').toBeVisible();
  await getStore().quizAttempts.put(answer(25));
  announceMerge(() => '/student/record');
  await shown('growth-need-sound').toHaveTextContent('z');
  await shown('growth-sounds-note').toHaveTextContent(/ sounds secure · 1 need work.$/);
});

test('a slow read of one child never lands on the page of the next', async () => {
  await signInAs('TEACHER');
  const store = getStore();
  await store.students.putMany([aChild(), aChild({ student_id: 'obi', display_name: 'Obi' })]);
  const slow = later<LiveObservation[]>();
  // Only the first query is held back; the read for the second child goes to the real store.
  const read = vi.spyOn(store.liveObservations, 'query').mockReturnValueOnce(slow.promise);
  await open('child-1');
  await expect.element(page.getByRole('heading', { name: 'Ada: learning record' })).toBeVisible();
  // The first read must have started before the page moves on, or the held promise would go to the
  // second child's read instead.
  await expect.poll(() => read).toHaveBeenCalled();

  openRoute('/student/record', { id: 'obi' });
  await shown('record-empty').toBeVisible();
  // The late answer also carries a note of Obi's. Filtering by child would let that one through,
  // so the page has to drop the whole outdated read.
  slow.resolve([aNote(), aNote({ id: 'other', student_id: 'obi' })]);
  await shown('growth-practise-empty').toBeVisible();
  await expect.element(page.getByRole('heading', { name: 'Obi: learning record' })).toBeVisible();
  expect(all('record-entry')).toEqual([]);

  // An empty id must end in a message and not keep showing the child before.
  openRoute('/student/record', { id: '' });
  await expect.element(page.getByRole('heading', { name: 'Child not found' })).toBeVisible();
});

// The two rows fail at different stages: reading the child, and reading the child's records. `as
// const` keeps the names literal, so the spy accepts them as a table and its method.
test.each([
  ['students', 'get'],
  ['assessments', 'query'],
] as const)('a failed read of %s is said and can be tried again', async (table, method) => {
  await signInAs('TEACHER');
  await getStore().students.put(aChild());
  // The read keeps failing until the mock is restored, so an automatic second attempt could not
  // hide the message.
  const read = vi.spyOn(getStore()[table], method).mockRejectedValue(new Error('Disk error'));
  await open('child-1');
  await expect.element(page.getByText('Could not read this device: Disk error')).toBeVisible();
  read.mockRestore();
  await page.getByRole('button', { name: 'Try again' }).click();
  await shown('record-empty').toBeVisible();
});
