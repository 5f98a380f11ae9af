/*
 * Mounts TeacherPhone in a browser and drives it by clicks and routes, then compares the page with
 * what the store, the hash and localStorage hold. Each test starts signed in as a teacher, with
 * one club, one class, two children and a session of today, and changes these records as it needs.
 * The Wi-Fi tests call the functions of wifiJob directly, with no laptop at the other end.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { localDate, nowIso } from '../../base/dates.ts';
import { updateStudent } from '../../data/club/students.ts';
import { packTextOf } from '../../data/devices/pack-file.ts';
import { encryptBundleFile, openBundleFile } from '../../data/sync/bundle-transfer.ts';
import { pacingSnapshot } from '../../rules/course/plan/plan-timing.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { codeAddress } from '../../shell/phones/helper-address.ts';
import { openRoute, type QueryInit, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { takeLaptopPack } from '../../sync/import/laptop-pack-stash.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { catchDownloads } from '../../testing/sync/downloads.ts';
import { aBundle } from '../../testing/sync/states.ts';
import { wifiJob } from './sync/wifi-job.ts';
import { TeacherPhone } from './TeacherPhone.tsx';

/**
 * The fields come last and can replace even today's date. Without a class_session_id the record
 * has the same id each time, session-1, so a second call replaces the session from beforeEach
 * instead of adding one.
 */
const putSession = (fields: Partial<ClassSession> = {}) =>
  getStore().classSessions.put(aSession({ session_date: localDate(), ...fields }));

// localStorage holds the chosen block and the laptop's address, and codeAddress is one object for
// the whole module. Either would carry over from one test into the next.
beforeEach(async () => {
  localStorage.clear();
  Object.assign(codeAddress, { taken: 0, used: 0 });
  await signInAs('TEACHER');
  await getStore().updateDevice({ default_staff_mode: '3_ADULTS' });
  // As the laptop's list brought them.
  await getStore().cohorts.put(aClub(), { keepStamp: true });
  await getStore().teams.put(aClass(), { keepStamp: true });
  // The children differ in group, so whoever has one group sees the other child under everyone
  // else. Both are called Ada, and their buttons therefore need the learner code.
  await getStore().students.putMany([
    aChild({ team_id: 'class-1', current_group: 'UGO_A1' }),
    aChild({ student_id: 'child-2', learner_code: 'ZLM-002', current_group: 'UGO_A2' }),
  ]);
  await putSession();
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

async function open(path: string, query?: QueryInit): Promise<void> {
  await arriveAt(path, query);
  mount(<TeacherPhone />);
}

const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * The Queue tab may carry a number after its label, so the text is only looked for within it.
 */
const tab = (name: string) => page.getByTestId('teacher-tab').filter({ hasText: name });
/**
 * expect.element tries again until it holds or time runs out: this waits for a text to come, and
 * lacks waits for an element to go.
 */
const shows = (testid: string, text: string | RegExp) =>
  expect.element(page.getByTestId(testid)).toHaveTextContent(text);
const lacks = (testid: string) => expect.element(page.getByTestId(testid)).not.toBeInTheDocument();
const storedNotes = () => getStore().liveObservations.query({ cohort_id: 'club-1' });
/**
 * Stands for the phone being taken up again, at which the mounted page reads the store anew.
 */
const wakeUp = () => document.dispatchEvent(new Event('visibilitychange'));

async function press(...names: string[]): Promise<void> {
  for (const name of names) await button(name).click();
}

test('the clock chooses block and group until the adult does, and the note says where it was taken', async () => {
  // The first block lasts 20 minutes and began 15 minutes ago, so it is on. Six minutes later the
  // run is at 21, and storytelling has begun.
  const plan = aPlan([aBlock('station_split', { duration_min: 20 }), aBlock('storytelling')]);
  const startedAt = new Date(Date.now() - 15 * 60_000).toISOString();
  await putSession({ timeline_run: startRun('CLUB_120', startedAt, pacingSnapshot(plan)) });
  // A choice that names no block of this plan must not keep the page from following the clock.
  localStorage.setItem('qv-teacher-block:session-1', 'left-the-plan');
  const timers = vi.spyOn(window, 'setTimeout');
  await open('/teacher/live-log');
  await shows('live-context', 'Station R1 · F1');
  await shows('pin-label', 'Your group: Fundamental 1');
  await shows('other-children', 'Everyone else here (1)');
  await press('Ada ZLM-001', 'Suspected gap', 'b / d mix-up');

  // Timers stay real: without fake ones, setSystemTime moves only the date. The page's timer of 30
  // seconds is therefore found by its delay, the latest one, and called by hand.
  vi.setSystemTime(Date.now() + 6 * 60_000);
  const [readClock] = timers.mock.calls.findLast(([, ms]) => ms === 30_000)!;
  readClock();
  await shows('live-context', 'Storytelling');
  await expect.element(button('b / d mix-up')).toHaveAttribute('aria-pressed', 'true');

  // By the clock it is storytelling now, so a note saved under station_split-1 proves that the
  // adult's choice wins.
  await page.getByTestId('live-context').click();
  await press('Station R1 · F1', 'Add a note');
  // With 139 characters filled in there is room for one more: y makes 140, and z is dropped.
  await page.getByLabelText('Note (optional)').fill('x'.repeat(139));
  await userEvent.keyboard('yz');
  await press('Save to record');
  await shows('saved-toast', 'Saved for Ada (ZLM-001).');
  expect(localStorage.getItem('qv-teacher-block:session-1')).toBe('station_split-1');
  expect(await storedNotes()).toMatchObject([
    {
      student_id: 'child-1',
      session_id: 'session-1',
      block_instance_id: 'station_split-1',
      observer_role: 'A1',
      lesson_ref: expect.stringMatching(/^L\d\d$/),
      tags: ['letter_b_d'],
      note: `${'x'.repeat(139)}y`,
      trigger: { type: 'NONE' },
    },
  ]);
});

test('before the check-in everybody on the list is here', async () => {
  await open('/teacher/live-log');
  await shows('teacher-phone', 'Check-in is not taken yet, so everyone on the list is here.');
  await shows('pin-label', 'Everyone here');
});

test('the children are shown before the results are read; the queue waits, and a failure is said', async () => {
  const store = getStore();
  // Bound before the spy takes its place: called through the store, it would lead back into the
  // mock without end. Only the assessments are held back, and the other tables are read as usual.
  const read = store.queryRecords.bind(store);
  const results = heldPromise<never>();
  vi.spyOn(store, 'queryRecords').mockImplementation((table, ...rest) =>
    table === 'assessments' ? results.promise : read(table, ...rest),
  );
  await open('/teacher/live-log');
  await expect.element(button('Ada ZLM-001')).toBeVisible();
  await tab('Queue').click();
  // First the Log page has to be gone; then the missing queue-empty shows that Queue does not call
  // itself empty while the results are still unread.
  await lacks('pin-label');
  await lacks('queue-empty');

  results.reject(new Error('The disk is busy'));
  await shows('teacher-phone', 'Could not load: The disk is busy');
  // The mock returns the one rejected promise each time, so trying again could not succeed while
  // it is in place.
  vi.restoreAllMocks();
  // At once: a window that regains the focus reads again by itself, and the button would be gone.
  (button('Try again').element() as HTMLElement).click();
  await shows('queue-empty', 'Nothing yet');
});

test.each([
  ['its own run', {}, 'Storytelling'],
  ['the run of another phone', { led_by: 'other' }, 'Choose the part of the session'],
  ['the laptop’s run', { from_laptop: true }, 'Choose the part of the session'],
])('a phone takes the part that is on from %s: %o %s', async (_, leader, words) => {
  onPhoneOf();
  // The run starts now at segment 0, so storytelling is on in each row. The leader fields laid
  // over it decide whether the page follows the run or asks the adult.
  const run = startPlanRunAtSegment(aPlan([aBlock('storytelling')]), 0, nowIso(), null);
  const held = aSession({ session_date: localDate(), timeline_run: { ...run, ...leader } });
  await getStore().classSessions.put(held);
  await open('/teacher/live-log');
  await shows('live-context', words);
});

// The expected seat is that of ngozi-on-laptop: T2 gives A2, T3 gives A3. In the second row T2 is
// empty and two adults work, so A3 takes over the group of A2 but still signs as A3.
test.each([
  ['A2', { T1: 'obi-on-laptop', T2: 'ngozi-on-laptop' }, {}],
  [
    'A3',
    { T1: 'obi-on-laptop', T2: null, T3: 'ngozi-on-laptop' },
    { staff_mode: '2_ADULTS' as const },
  ],
])(
  'who sits as %s today has the children of A2, and signs with the own seat',
  async (seat, adults, staff) => {
    const club_plan = aPlan([aBlock('station_split')], { adults, ...staff });
    await putSession({
      club_plan,
      adult_names: [
        { teacher_id: 'obi-on-laptop', name: 'Obi' },
        { teacher_id: 'ngozi-on-laptop', name: 'Ngozi' },
      ],
      timeline_run: startRun('CLUB_120', nowIso(), pacingSnapshot(club_plan)),
    });
    await open('/teacher/live-log');
    await shows('live-context', 'Station R1 · F1 at the big screen');
    await shows('pin-label', 'Your group: Fundamental 2');
    await shows('other-children', 'Everyone else here (1)');
    await press('Ada ZLM-002', 'Suspected gap', 'Save to record');
    await shows('saved-toast', 'Saved for Ada (ZLM-002).');
    expect(await storedNotes()).toMatchObject([{ student_id: 'child-2', observer_role: seat }]);
  },
);

test('a half-written note outlasts a failed load, a changed club, another tab, a lock and a failed save', async () => {
  await open('/teacher/live-log');
  await press('Ada ZLM-001', 'Learning note', 'Add a note');
  await page.getByLabelText('Note (optional)').fill('Reads aloud');

  // Only the next read fails. The one that follows the change of the club succeeds and takes the
  // alert away.
  vi.spyOn(getStore(), 'getDevice').mockRejectedValueOnce(new Error('No answer.'));
  wakeUp();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not load: No answer.');
  await getStore().cohorts.put(aClub({ name: 'Friday readers' }));
  await session.refreshCohort();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  await tab('Queue').click();
  await shows('queue-empty', 'Nothing yet.');
  await tab('Log').click();
  const { teacher_id } = session.teacher!;
  await session.lock();
  // The page is really gone here, so the text found after unlocking was kept somewhere other than
  // in the field.
  await lacks('teacher-tab');
  expect(await session.unlock(teacher_id, TEST_PIN)).toEqual({ ok: true });
  await expect.element(page.getByLabelText('Note (optional)')).toHaveValue('Reads aloud');

  // The first save fails and must leave the note as it was, because the second press saves it.
  // Exactly one record may result.
  vi.spyOn(getStore().liveObservations, 'putMany').mockRejectedValueOnce(new Error('Disk full.'));
  await press('Save to record');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not save: Disk full.');
  await press('Save to record');
  await shows('saved-toast', 'Saved for Ada (ZLM-001).');
  expect(await storedNotes()).toMatchObject([{ note: 'Reads aloud' }]);
});

test('a quick finger picks the next child, although the docked note has just come up over it', async () => {
  // On so low a screen the docked note comes up where the second child's button stands once it is
  // scrolled to the lower edge.
  await page.viewport(360, 400);
  await open('/teacher/live-log');
  await expect.element(button('Ada ZLM-002')).toBeVisible();
  const [first, next] = page.getByTestId('child-chip').elements() as HTMLElement[];
  next!.scrollIntoView({ block: 'end' });
  const { left, top, height } = next!.getBoundingClientRect();
  // An observer is told before the next frame: no finger is quicker.
  const docking = new Promise(resolve => {
    // attributeFilter alone switches on the watching of attributes. The promise's function runs at
    // once, so the observer is in place before the click.
    const filter = { subtree: true, attributeFilter: ['data-docked'] };
    new MutationObserver(resolve).observe(document.body, filter);
  });
  // The element's own click does not scroll; a click by the browser driver might, and the measured
  // point would be off.
  first!.click();
  await docking;
  const pressed = document.elementFromPoint(left + 20, top + height / 2);
  expect(pressed?.closest('button')).toBe(next);
});

test('two adults queue checks only for next week, and Undo takes them out of the queue', async () => {
  // The plan has buddy reading, so the two adults alone are what disables today's buddy check-in.
  await putSession({ club_plan: aPlan([aBlock('buddy_reading')], { staff_mode: '2_ADULTS' }) });
  await open('/teacher/live-log');
  await press('Ada ZLM-001', 'Ada ZLM-002', 'Suspected gap', 'Trigger skill check');
  await expect.element(button('Today’s buddy check-in')).toBeDisabled();
  await press('Next week');
  await shows('saved-toast', 'Skill check queued (Next week) for Ada (ZLM-001) and Ada (ZLM-002).');
  await shows('queue-count', '2');

  // A failed Undo has to stay on the page, as the next press repeats it. It deletes the notes and
  // does not merely cancel them.
  vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('No answer.'));
  await press('Undo');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not save: No answer.');
  await press('Undo');
  await lacks('queue-count');
  expect(await storedNotes()).toEqual([]);
});

test.each([
  [undefined, 'No check-ins today: do the check after the session', false],
  [aPlan([aBlock('buddy_reading')]), /check-inNext week/, true],
])(
  'a check waits for the buddies’ time only where the day has one',
  async (club_plan, words, hasOne) => {
    await putSession({ ...(club_plan && { club_plan }) });
    await open('/teacher/live-log');
    await press('Ada ZLM-001', 'Suspected gap', 'Trigger skill check');
    await shows('teacher-phone', words);
    const forBuddies = button('Today’s buddy check-in').element() as HTMLButtonElement;
    expect(forBuddies.disabled).toBe(!hasOne);
    openRoute('/teacher/queue');
    await shows('queue-empty', 'Nothing yet.');
    expect(page.getByText('lists children for today’s check-in').elements()).toHaveLength(
      hasOne ? 1 : 0,
    );
  },
);

test('"Now" for 13 children saves 13 notes and runs the first 12 as they were picked', async () => {
  // Thirteen names in reverse order: the run has to keep the order of picking, M to B, while A
  // only waits in the queue.
  const names = [...'MLKJIHGFEDCBA'];
  await getStore().students.putMany(
    names.map(name => aChild({ student_id: name, display_name: name, learner_code: `Z-${name}` })),
  );
  await open('/teacher/live-log');
  await press(...names, 'Suspected gap', 'Trigger placement');
  await press('Now (first 12 one after another; the rest wait in the queue)');
  await expect.poll(() => router.path).toBe('/assess');
  const notes = new Map((await storedNotes()).map(note => [note.id, note.student_id]));
  const run = router.query.get('run')!.split(',');
  expect([notes.size, router.query.get('student')]).toEqual([13, 'M']);
  expect(run.map(id => notes.get(id))).toEqual(names.slice(0, 12));
});

test('a cancelled check stays in today’s list only, and a child who has left waits for none', async () => {
  await getStore().students.put(aChild({ student_id: 'left', active: false }));
  await putSession({ class_session_id: 'old', session_date: '2026-01-10', week_number: 1 });
  // Three notes count as 2: the third belongs to a child who is no longer active.
  await getStore().liveObservations.putMany([
    aNote({ id: 'today' }, { trigger: { type: 'TYPE2_EGRA' } }),
    aNote({ id: 'older', session_id: 'old' }, { trigger: { type: 'TYPE1_TARL' }, note: 'Shy' }),
    aNote({ id: 'paused since', student_id: 'left' }, { trigger: { type: 'TYPE1_TARL' } }),
  ]);
  await open('/teacher/queue');
  await shows('queue-count', '2');
  await shows('queue-today', 'Skill check: Default parts for the track · Today’s buddy check-in');
  await shows('queue-earlier', /Suspected gap · Teacher, 10 Jan 2026 \d\d:\d\d“Shy”/);
  const starts = page.getByTestId('queue-start').elements();
  // The older placement note is started under today's session, session-1, not under the one it was
  // taken in.
  expect(starts.map(link => link.getAttribute('href'))).toEqual([
    '#/student/assess?id=child-1&obs=today',
    '#/assess?student=child-1&class_session=session-1',
  ]);

  // The last Cancel belongs to the earlier note, which vanishes. After that one Cancel is left,
  // and today's note stays with its new status.
  await button('Cancel').last().click();
  await lacks('queue-earlier');
  await press('Cancel');
  await shows('queue-item-status', 'Cancelled');
  await lacks('queue-start');
  await lacks('queue-count');
});

test('from the children who are here a link leads to the check-in, for one who comes late', async () => {
  await putSession({ attendance_records: marks({ 'child-1': 'P', 'child-2': 'A' }) });
  await open('/teacher/live-log');
  await expect.element(page.getByTestId('child-chip')).toHaveTextContent('Ada');
  const late = page.getByRole('link', { name: 'Late child? Check in' });
  await expect.element(late).toHaveAttribute('href', '#/checkin?id=session-1');
});

test('who was checked in by mistake is no longer picked once it is marked absent', async () => {
  await putSession({ attendance_records: marks({ 'child-1': 'P', 'child-2': 'P' }) });
  await open('/teacher/live-log');
  await press('Ada ZLM-001', 'Ada ZLM-002');
  await shows('picked-count', '2 children chosen');
  await putSession({ attendance_records: marks({ 'child-1': 'P', 'child-2': 'A' }) });
  wakeUp();
  await shows('picked-count', 'Ada (ZLM-001) chosen');
});

test('the notes lead back to the page they were opened from, and an unknown session is not replaced', async () => {
  await open('/teacher/live-log', { session: 'session-1', from: 'review' });
  await tab('Queue').click();
  await expect
    .element(page.getByRole('link', { name: 'Session review' }))
    .toHaveAttribute('href', '#/huddle?session=session-1');
  openRoute('/teacher/live-log', { session: 'session-1', from: 'run' });
  await expect
    .element(page.getByRole('link', { name: 'Run the session' }))
    .toHaveAttribute('href', '#/class?session=session-1');
  // Today's session exists, yet the page does not fall back on it for an unknown id.
  openRoute('/teacher/live-log', { session: 'unknown' });
  await shows('no-session', 'There is no class session yet.');
});

test('a phone without a session gets the laptop’s list', async () => {
  onPhoneOf();
  await getStore().classSessions.delete('session-1');
  await open('/teacher/sync');
  await shows('no-session', 'There is no class session yet.');
  await expect
    .element(page.getByRole('link', { name: 'Import from the laptop' }))
    .toHaveAttribute('href', '#/import?via=laptop');
});

test('an address from a code fills the open Sync tab and the Remote link', async () => {
  await open('/teacher/sync');
  await shows('open-remote-setup', 'Remote…');
  localStorage.setItem('qv-bridge-helper', '10.0.0.7:8766');
  // The counter moves after the address is stored, for its change makes the page read the address
  // again.
  codeAddress.taken += 1;
  await shows('address-from-code', 'Laptop address filled in from the code. Tap Sync.');
  await expect.element(page.getByTestId('bridge-address')).toHaveValue('10.0.0.7:8766');
  await expect
    .element(page.getByTestId('open-remote'))
    .toHaveAttribute('href', 'http://10.0.0.7:8766/remote');
  // Tap Sync goes once taken, here 1, is no longer above used, so build has to count the address
  // as used.
  await wifiJob(session.cohort!, () => {}).build();
  await expect.element(page.getByTestId('address-from-code')).not.toHaveTextContent('Tap Sync');
});

const exportsLogged = async () =>
  (await getStore().auditLog()).filter(({ action }) => action.startsWith('EXPORT'));

/**
 * Undefined means that the file did not open with the club's transfer secret or holds no notes.
 */
async function notesIn(file: Blob): Promise<number | undefined> {
  const opened = await openBundleFile(await file.text(), session.cohort!.transfer_secret);
  return opened.ok ? opened.bundle.live_observations?.length : undefined;
}

test("codes carry the session's week and a file every week; Wi-Fi logs nothing", async () => {
  const { device_id } = await getStore().getDevice();
  await getStore().liveObservations.putMany([
    aNote({ device_id, recorded_at: nowIso() }, { trigger: { type: 'TYPE1_TARL' } }),
    aNote({ id: 'of-week-1', device_id, week_number: 1 }),
    aNote({ id: 'of-another-phone', recorded_at: nowIso() }),
  ]);
  await getStore().assessments.put(aPlacementRun('L1'));
  onPhoneOf();
  await open('/teacher/sync');
  await shows('sync-today', 'This phone today: 1 note, 1 with a check asked for.');
  // The club, class and children count as waiting too, and neither codes nor file take them off,
  // so they are set apart.
  const inList = (await getStore().listUnexported()).filter(({ table }) =>
    ['cohorts', 'students', 'teams'].includes(table),
  ).length;
  const showsWaiting = (results: number) =>
    shows('unexported-count', `${inList + results} records not exported yet.`);
  // Three notes, the placement run and the session make 5. The codes take those of week 2 and
  // leave the note of week 1; the file takes that too, and again the ones already sent.
  await showsWaiting(5);
  await shows('unexported-list', 'Send the children’s list, too');

  await page.getByText('No Wi-Fi? QR codes or a file').click();
  await press('Show QR codes', 'The laptop has them all');
  await shows('sync-done', 'Done. The laptop shows what it received before it merges.');
  await press('Back');
  await showsWaiting(1);
  await page.getByText('No Wi-Fi? QR codes or a file').click();
  const saved = catchDownloads();
  await press('Save as a file');
  await shows('sync-done', 'The file is ready.');
  expect(await notesIn(saved[0]!)).toBe(3);
  await press('Back');
  await showsWaiting(0);
  expect(Object.fromEntries((await exportsLogged()).map(e => [e.action, e.details]))).toEqual({
    EXPORT_QR: { kind: 'RESULTS_SUMMARY', week: 2 },
    EXPORT_FILE: { kind: 'RESULTS_SUMMARY', week: null, shared: false },
  });

  // A result that comes later is waiting again; after build and onTaken only the list is left, and
  // the log still has its two entries.
  await getStore().assessments.put(aPlacementRun('L2', { assessment_id: 'later' }));
  const { build, onTaken } = wifiJob(session.cohort!, () => {});
  expect(await notesIn(await build())).toBe(3);
  await onTaken();
  expect(await getStore().unexportedCount()).toBe(inList);
  expect(await exportsLogged()).toHaveLength(2);
});

test('a list that does not open with the transfer code is left to the import page', async () => {
  // Encrypted with another code than the club's, so onList cannot open it and stashes it unchanged
  // for the import page.
  const pack = await packTextOf(await encryptBundleFile(aBundle({}, 'ROSTER'), 'ABCDEFGH'));
  await open('/teacher/sync');
  const answer = await wifiJob(session.cohort!, () => {}).onList(pack);
  expect([answer, location.hash, takeLaptopPack()]).toEqual([
    'Check the list before it is merged.',
    '#/import?via=laptop',
    pack,
  ]);
});

test('a child renamed on this phone keeps its name, and the rest merges', async () => {
  onPhoneOf();
  const { transfer_secret } = session.cohort!;
  // Read before the renaming, so the laptop's copy still says Ada. The pack leaves out child-2,
  // which stays all the same: the names at the end are child-2, the new child and Adaeze.
  const listed = (await getStore().students.get('child-1'))!;
  const students = [listed, aChild({ student_id: 'new', learner_code: 'ZLM-003' })];
  const packOf = async (created_at: string) => {
    const bundle = { ...aBundle({ students }, 'ROSTER'), created_at };
    return packTextOf(await encryptBundleFile(bundle, transfer_secret));
  };
  await updateStudent('child-1', child => ({ ...child, display_name: 'Adaeze' }));
  await open('/teacher/sync');
  const { onList } = wifiJob(session.cohort!, () => {});
  // The entries are awaited in turn, so the second pack meets a list that the first has already
  // merged.
  expect([await onList(await packOf(nowIso())), await onList(await packOf(nowIso()))]).toEqual([
    'The children’s list is updated.',
    'The children’s list is already up to date.',
  ]);
  expect(location.hash).toBe('#/teacher/sync');
  const names = (await getStore().students.list()).map(child => child.display_name);
  expect(names.sort()).toEqual(['Ada', 'Ada', 'Adaeze']);
});

test('such a list does not take away a page that the adult has gone to meanwhile', async () => {
  const pack = await packTextOf(await encryptBundleFile(aBundle({}, 'ROSTER'), 'ABCDEFGH'));
  await open('/teacher/sync');
  const answer = wifiJob(session.cohort!, () => {}).onList(pack);
  // The adult leaves while onList is still at work. Then neither the route may change nor the pack
  // be left behind in the stash.
  openRoute('/assess', { student: 'ada' });
  await answer;
  expect([location.hash, takeLaptopPack()]).toEqual(['#/assess?student=ada', null]);
});
