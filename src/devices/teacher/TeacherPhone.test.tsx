import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { localDate, localDateOf, nowIso } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { saveClass } from '../../data/club/store-classes.ts';
import { updateStudent } from '../../data/club/students.ts';
import { packTextOf } from '../../data/devices/pack-file.ts';
import { saveClubSettings } from '../../data/settings/club-settings.ts';
import { encryptBundleFile, openBundleFile } from '../../data/sync/bundle-transfer.ts';
import { resultsToSend } from '../../data/sync/phones/unsent-results.ts';
import { assignToTeam } from '../../rules/club/classes/team-members.ts';
import { pacingSnapshot } from '../../rules/course/plan/plan-timing.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { formatSessionDate } from '../../rules/model/session-label.ts';
import { codeAddress, laptopListTime } from '../../shell/phones/helper-address.ts';
import { openRoute, type QueryInit, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { sealSecret } from '../../store/secrets.ts';
import { getStore } from '../../store/store.ts';
import { takeLaptopPack } from '../../sync/import/laptop-pack-stash.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aPlanOf, aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { aLoan } from '../../testing/stories/book-bank.ts';
import { catchDownloads } from '../../testing/sync/downloads.ts';
import { aBundle } from '../../testing/sync/states.ts';
import { hasBegunNote, keptDraft } from './log/kept-draft.ts';
import { EMPTY_DRAFT } from './log/note-draft.ts';
import { wifiJob } from './sync/wifi-job.ts';
import { TeacherPhone } from './TeacherPhone.tsx';

const putSession = (fields: Partial<ClassSession> = {}) =>
  getStore().classSessions.put(aSession({ session_date: localDate(), ...fields }));

beforeEach(async () => {
  localStorage.clear();
  Object.assign(codeAddress, { taken: 0, used: 0 });
  await signInAs('TEACHER');
  // As the laptop's list brought them.
  await getStore().cohorts.put(aClub(), { keepStamp: true });
  await getStore().teams.put(aClass(), { keepStamp: true });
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
const tab = (name: string) => page.getByTestId('teacher-tab').filter({ hasText: name });
const shows = (testid: string, text: string | RegExp) =>
  expect.element(page.getByTestId(testid)).toHaveTextContent(text);
const lacks = (testid: string) => expect.element(page.getByTestId(testid)).not.toBeInTheDocument();
const storedNotes = () => getStore().liveObservations.query({ cohort_id: 'club-1' });
const wakeUp = () => document.dispatchEvent(new Event('visibilitychange'));

async function press(...names: string[]): Promise<void> {
  for (const name of names) await button(name).click();
}

test('the children are shown before the results are read; the queue waits, and a failure is said', async () => {
  const store = getStore();
  const read = store.queryRecords.bind(store);
  const results = heldPromise<never>();
  vi.spyOn(store, 'queryRecords').mockImplementation((table, ...rest) =>
    table === 'assessments' ? results.promise : read(table, ...rest),
  );
  await open('/teacher/live-log');
  await expect.element(button('Ada ZLM-001')).toBeVisible();
  await tab('Queue').click();
  await lacks('pin-label');
  await lacks('queue-empty');

  results.reject(new Error('The disk is busy'));
  await shows('teacher-phone', 'Could not load: The disk is busy');
  vi.restoreAllMocks();
  // At once: a window that regains the focus reads again by itself, and the button would be gone.
  (button('Try again').element() as HTMLElement).click();
  await shows('queue-empty', 'Nothing yet');
});

test('the clock chooses block and group until the adult does, and the note says where it was taken', async () => {
  const plan = aPlan([aBlock('station_split', { duration_min: 20 }), aBlock('storytelling')]);
  const startedAt = new Date(Date.now() - 15 * 60_000).toISOString();
  await putSession({ timeline_run: startRun('CLUB_120', startedAt, pacingSnapshot(plan)) });
  localStorage.setItem('qv-teacher-block:session-1', 'left-the-plan');
  const timers = vi.spyOn(window, 'setTimeout');
  await open('/teacher/live-log');
  await shows('live-context', 'Station R1 · F1');
  await shows('pin-label', 'Your group: Fundamental 1');
  await shows('other-children', 'Everyone else here (1)');
  await press('Ada ZLM-001', 'Suspected gap', 'b / d mix-up');

  vi.setSystemTime(Date.now() + 6 * 60_000);
  const [readClock] = timers.mock.calls.findLast(([, ms]) => ms === 30_000)!;
  readClock();
  await shows('live-context', 'Storytelling');
  await expect.element(button('b / d mix-up')).toHaveAttribute('aria-pressed', 'true');

  await page.getByTestId('live-context').click();
  await press('Station R1 · F1', 'Add a note');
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

test.each([
  ['its own run', {}, 'Storytelling'],
  ['the run of another phone', { keepStamp: true }, 'Choose the part of the session'],
  ['what it last heard of the laptop’s', { from_laptop: true }, 'Choose the part of the session'],
  ['pages turned to look ahead', { from_laptop: false }, 'Choose the part of the session'],
])('a phone takes the part that is on from %s: %o %s', async (_, from, words) => {
  const { keepStamp = false, ...runOf } = from as { keepStamp?: boolean; from_laptop?: boolean };
  onPhoneOf();
  const run = startPlanRunAtSegment(aPlan([aBlock('storytelling')]), 0, nowIso(), null);
  const held = aSession({ session_date: localDate(), timeline_run: { ...run, ...runOf } });
  await getStore().classSessions.put(held, { keepStamp });
  await open('/teacher/live-log');
  await shows('live-context', words);
});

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

test('a note written after a child has moved up names the lesson that it had in class', async () => {
  // On the day after: a club day would first ask for a session of its own.
  vi.setSystemTime(new Date('2026-01-18T12:00:00'));
  const comets = aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' });
  await getStore().teams.put(comets);
  const lessons = {
    'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L07' },
    'station_split-1@class-2': { pack: 'SEASON_A', lesson: 'L03' },
  } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  await getStore().classSessions.put(aSession({ club_plan, ended_at: '2026-01-17T12:00:00.000Z' }));
  const before = {
    current_group: 'UGO_A1',
    group_assigned_at: '2026-01-10T12:00:00.000Z',
  } as const;
  const child = aChild({ team_id: 'class-1', ...before });
  await getStore().students.put(assignToTeam(child, comets, '2026-01-17T15:00:00.000Z'));
  await open('/teacher/live-log', { session: 'session-1' });
  await expect.element(page.getByTestId('who-class').first()).toHaveTextContent(/Sunrise.*Ada/);
  await press('Ada ZLM-001', 'Suspected gap', 'Save to record');
  await shows('saved-toast', 'Saved for Ada (ZLM-001).');
  expect(await storedNotes()).toMatchObject([{ lesson_ref: 'L07' }]);
});

test.each([
  ['', 'Check-in is not taken yet, so everyone on the list is here.', 'Everyone here'],
  [
    '192.168.1.20:8765',
    'The check-in on the laptop is not on this device yet',
    'Everyone on the list',
  ],
])('with the laptop address "%s" and nobody checked in here: %s', async (address, words, who) => {
  onPhoneOf(address);
  await open('/teacher/live-log');
  await shows('teacher-phone', words);
  await shows('pin-label', who);
});

test('a half-written note outlasts a failed load, a changed club, another tab, a lock and a failed save', async () => {
  await open('/teacher/live-log');
  await press('Ada ZLM-001', 'Learning note', 'Add a note');
  await page.getByLabelText('Note (optional)').fill('Reads aloud');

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
  await lacks('teacher-tab');
  expect(await session.unlock(teacher_id, TEST_PIN)).toEqual({ ok: true });
  await expect.element(page.getByLabelText('Note (optional)')).toHaveValue('Reads aloud');

  vi.spyOn(getStore().liveObservations, 'putMany').mockRejectedValueOnce(new Error('Disk full.'));
  await press('Save to record');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not save: Disk full.');
  await press('Save to record');
  await shows('saved-toast', 'Saved for Ada (ZLM-001).');
  expect(await storedNotes()).toMatchObject([{ note: 'Reads aloud' }]);
});

test('a quick finger picks the next child, although the docked note has just come up over it', async () => {
  await page.viewport(360, 400);
  await open('/teacher/live-log');
  await expect.element(button('Ada ZLM-002')).toBeVisible();
  const [first, next] = page.getByTestId('child-chip').elements() as HTMLElement[];
  next!.scrollIntoView({ block: 'end' });
  const { left, top, height } = next!.getBoundingClientRect();
  // An observer is told before the next frame: no finger is quicker.
  const docking = new Promise(resolve => {
    const filter = { subtree: true, attributeFilter: ['data-docked'] };
    new MutationObserver(resolve).observe(document.body, filter);
  });
  first!.click();
  await docking;
  const pressed = document.elementFromPoint(left + 20, top + height / 2);
  expect(pressed?.closest('button')).toBe(next);
});

test('two adults queue checks only for next week, and Undo takes them out of the queue', async () => {
  await putSession({ club_plan: aPlan([aBlock('buddy_reading')], { staff_mode: '2_ADULTS' }) });
  await open('/teacher/live-log');
  await press('Ada ZLM-001', 'Ada ZLM-002', 'Suspected gap', 'Trigger skill check');
  await expect.element(button('Today’s buddy check-in')).toBeDisabled();
  await press('Next week');
  await shows('saved-toast', 'Skill check queued (Next week) for Ada (ZLM-001) and Ada (ZLM-002).');
  await shows('queue-count', '2');

  vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('No answer.'));
  await press('Undo');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not save: No answer.');
  await press('Undo');
  await lacks('queue-count');
  expect(await storedNotes()).toEqual([]);
});

test.each([
  [
    undefined,
    'Today’s plan has no buddy check-in: the check waits in the Queue. Do it after',
    'do these checks before or',
  ],
  [aPlan([aBlock('buddy_reading')]), /check-inNext week/, 'The big screen lists children'],
])(
  'a check for the buddies’ time says where the day has none',
  async (club_plan, atChoice, inQueue) => {
    await putSession({ ...(club_plan && { club_plan }) });
    await open('/teacher/live-log');
    await press('Ada ZLM-001', 'Suspected gap', 'Trigger skill check');
    await shows('teacher-phone', atChoice);
    await press('Today’s buddy check-in');
    await tab('Queue').click();
    await shows('teacher-phone', inQueue);
  },
);

test('"Now" for 13 children saves 13 notes and runs the first 12 as they were picked', async () => {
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

test.each(['queue', 'sync'])(
  '%s leads to the children who have come and have no placement yet',
  async tab => {
    const placed = { student_id: 'child-2', last_assessed_at: nowIso() };
    await getStore().students.put(aChild(placed));
    await putSession({ attendance_records: marks({ 'child-1': 'P', 'child-2': 'P' }) });
    await open(`/teacher/${tab}`);
    await shows('queue-to-place', 'New children to place: 1.');
    await expect
      .element(page.getByRole('link', { name: 'To assess' }))
      .toHaveAttribute('href', '#/assessment?session=session-1');
  },
);

test("a cancelled check stays in today's list and leaves that of earlier sessions; who has left waits for none", async () => {
  await getStore().students.put(aChild({ student_id: 'left', active: false }));
  await putSession({ class_session_id: 'old', session_date: '2026-01-10', week_number: 1 });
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
  expect(starts.map(link => link.getAttribute('href'))).toEqual([
    '#/student/assess?id=child-1&obs=today',
    '#/assess?student=child-1&class_session=session-1',
  ]);

  await button('Cancel').last().click();
  await lacks('queue-earlier');
  await press('Cancel');
  await shows('queue-item-status', 'Cancelled');
  await lacks('queue-start');
  await lacks('queue-count');
});

test('a skill check that was read on this phone is gone on with, not started', async () => {
  const { device_id } = await getStore().getDevice();
  const read = (id: string, device: string) => ({
    ...aSkillCheck({ id, student_id: id, device_id: device }),
    status: 'IN_PROGRESS' as const,
  });
  await getStore().diagnostics.putMany([read('child-1', device_id), read('child-2', 'laptop')]);
  const trigger = { type: 'TYPE2_EGRA' } as const;
  await getStore().liveObservations.putMany([
    aNote({ id: 'n1' }, { trigger }),
    aNote({ id: 'n2', student_id: 'child-2' }, { trigger }),
  ]);
  onPhoneOf();
  await open('/teacher/queue');
  const itemOf = (code: string) => page.getByTestId('queue-item').filter({ hasText: code });
  await expect.element(itemOf('ZLM-001')).toHaveTextContent(/All read, not saved yet.*Resume/);
  await expect.element(itemOf('ZLM-002')).toHaveTextContent(/\d\dStart/);
  // Until it is saved it is not sent either.
  await tab('Sync').click();
  await shows('sync-not-saved', /not sent: ?Ada ZLM-001 · Skill check · Resume$/);
});

const daysAgo = (days: number) => localDate(new Date(Date.now() - days * 86_400_000));

test('a phone without the session of a club day offers to get it, and takes notes for the last one only on purpose', async () => {
  await putSession({ session_date: daysAgo(7) });
  onPhoneOf();
  await open('/teacher/live-log');
  await shows('no-session-today', 'Today’s session is not on this device yet.');
  const ways = page.getByTestId('no-session-today').getByRole('link').elements();
  expect(ways.map(link => link.getAttribute('href'))).toEqual([
    '#/teacher/sync',
    `#/sessions/new?date=${localDate()}`,
  ]);
  await lacks('child-chip');

  await press(`Write notes for ${formatSessionDate(daysAgo(7))}`, 'Ada ZLM-001');
  await tab('Queue').click();
  await tab('Log').click();
  await shows('picked-count', 'Ada (ZLM-001) chosen');

  vi.setSystemTime(Date.now() + 7 * 86_400_000);
  wakeUp();
  await lacks('child-chip');
  await shows('notes-for-other-day', 'Write notes for');
});

test.each([
  ['begun since the last one was saved', 'saved-before', ['child-1']],
  ['saved already, though the disk was late', 'saved-since', []],
  ['begun, as another adult has seen the same', 'saved-by-other', ['child-1']],
])('after a dead battery, a note that was %s', async (_, session_id, begun) => {
  const [first, second] = [2, 1].map(minutes => newId(new Date(Date.now() - minutes * 60_000)));
  const [saved, kept] = session_id === 'saved-before' ? [first!, second] : [second!, first];
  const { week_number } = await putSession({ class_session_id: session_id });
  const observer_teacher_id =
    session_id === 'saved-by-other' ? 'other' : session.teacher!.teacher_id;
  await getStore().liveObservations.put(
    aNote({ id: saved, session_id, week_number, observer_teacher_id }),
  );
  const { signal_type: signal, student_id } = aNote();
  const draft = JSON.stringify({ ...EMPTY_DRAFT, signal, childIds: [student_id] });
  const owner = `note ${session.teacher!.teacher_id} ${session_id}`;
  localStorage.setItem('qv-note-draft', `${kept} ${await sealSecret(getStore(), owner, draft)}`);
  localStorage.setItem('qv-note-place', owner);

  const read = vi.spyOn(getStore().liveObservations, 'query');
  const shown = keptDraft(session_id);
  await expect.poll(() => read).toHaveReturned();
  await read.mock.results[0]!.value;
  await new Promise(resolve => setTimeout(resolve));
  expect(shown.value.childIds).toEqual(begun);
  expect(hasBegunNote(session_id)).toBe(begun.length > 0);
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

test('a phone that has marked one late child calls nobody else absent', async () => {
  onPhoneOf();
  const club_plan = aPlan([aBlock('station_split')]);
  await putSession({ club_plan, attendance_records: marks({ 'child-2': 'P' }) });
  await open('/teacher/live-log');
  await page.getByTestId('live-context').click();
  await press('Station R1 · F1');
  await shows('pin-label', 'Your group: Fundamental 1');
  await shows('pinned-children', 'Nobody from this group is marked present on this device.');
  await page.getByText('Not marked on this device (1)').click();
  await press('Ada ZLM-001');
  await shows('picked-count', 'Ada (ZLM-001) chosen');
});

test('a note begun on the last club day is pointed out on the next, and goes into the session of its day', async () => {
  const lastDay = daysAgo(7);
  await putSession({ class_session_id: 'last', session_date: lastDay });
  vi.setSystemTime(Date.now() - 7 * 86_400_000);
  await open('/teacher/live-log', { session: 'last' });
  await press('Ada ZLM-001', 'Learning note', 'Add a note');
  await page.getByLabelText('Note (optional)').fill('Reads aloud');
  await expect.poll(() => localStorage.getItem('qv-note-place')).toMatch(/ last$/);
  const { teacher_id } = session.teacher!;
  await session.lock();

  vi.useRealTimers();
  openRoute('/teacher/live-log');
  await session.unlock(teacher_id, TEST_PIN);
  await shows('begun-note', `Your note for ${formatSessionDate(lastDay)} is not saved yet.`);
  // Picked by mistake, and let go.
  await press('Ada ZLM-001', 'Ada ZLM-001');
  expect(localStorage.getItem('qv-note-place')).toMatch(/ last$/);
  await page.getByRole('link', { name: 'Finish that note' }).click();
  await expect.element(page.getByLabelText('Note (optional)')).toHaveValue('Reads aloud');
  await shows(
    'other-days-session',
    `Notes here go into the session of ${formatSessionDate(lastDay)}`,
  );
  await press('Save to record');
  await shows('saved-toast', 'Saved for Ada (ZLM-001).');
  expect(await storedNotes()).toMatchObject([{ session_id: 'last', note: 'Reads aloud' }]);

  await press('Ada ZLM-001');
  await shows('notes-for-other-day', 'Write notes for');
});

test.each([
  [1, []],
  // A club day has been since, of which this phone knows nothing.
  [8, ['Sync with the laptop']],
])(
  'between club days the notes of the session %i days ago are open at once',
  async (days, ways) => {
    await putSession({ session_date: daysAgo(days) });
    onPhoneOf();
    await open('/teacher/live-log');
    await shows('not-today', `says today is ${formatSessionDate(localDate())}.`);
    await expect.element(button('Ada ZLM-001')).toBeVisible();
    const links = page.getByTestId('not-today').getByRole('link').elements();
    expect(links.map(link => link.textContent)).toEqual(ways);
  },
);

test("another day's session is pointed out, and an unknown one is not replaced", async () => {
  await putSession({ class_session_id: 'old', session_date: '2026-01-10' });
  await open('/teacher/live-log', { session: 'old' });
  await press('Write notes for Sat 10 Jan 2026', 'Ada ZLM-001');
  await page.getByRole('link', { name: 'Open today’s session' }).click();
  await lacks('other-days-session');
  await lacks('picked-count');
  openRoute('/teacher/live-log', { session: 'session-1', from: 'review' });
  await tab('Queue').click();
  await expect
    .element(page.getByRole('link', { name: 'Session review' }))
    .toHaveAttribute('href', '#/huddle?session=session-1');
  openRoute('/teacher/live-log', { session: 'session-1', from: 'run' });
  await expect
    .element(page.getByRole('link', { name: 'Run the session' }))
    .toHaveAttribute('href', '#/class?session=session-1');
  openRoute('/teacher/live-log', { session: 'unknown' });
  await shows('no-session', 'There is no class session yet.');
});

test.each([
  ['192.168.1.20:8765', 'Get the laptop’s sessions first.', '#/import?via=laptop'],
  // The club may have nothing but phones, which exchange codes and files.
  ['', 'Get the other device’s sessions first.', '#/import'],
])('a phone with the laptop address "%s" and no session: %s', async (address, words, way) => {
  onPhoneOf(address);
  const keepStamp = { keepStamp: true };
  await getStore().cohorts.put({ ...session.cohort!, updated_by_device: 'other' }, keepStamp);
  await session.refreshCohort();
  await getStore().classSessions.delete('session-1');
  await open('/teacher/live-log');
  await shows('no-session', words);
  await expect.element(page.getByTestId('sync-import')).toHaveAttribute('href', way);
});

test('the Sync tab opened for the last session leads to today’s once it is here, unless notes for the last are meant', async () => {
  const lastDay = formatSessionDate(daysAgo(7));
  await putSession({ class_session_id: 'last', session_date: daysAgo(7), week_number: 1 });
  await getStore().classSessions.delete('session-1');
  await open('/teacher/sync', { session: 'last' });
  await shows('teacher-session', lastDay);
  await putSession({});
  wakeUp();
  await shows('teacher-session', formatSessionDate(localDate()));
  await page.getByText('No Wi-Fi? QR codes or a file').click();
  await expect.element(page.getByText('QR codes carry week 2 only.')).toBeVisible();
  await tab('Log').click();
  await expect.element(button('Ada ZLM-001')).toBeVisible();

  openRoute('/teacher/live-log', { session: 'last' });
  await press(`Write notes for ${lastDay}`, 'Ada ZLM-001');
  await tab('Sync').click();
  await expect.element(page.getByText('QR codes carry week 1 only.')).toBeInTheDocument();
  await shows('teacher-session', lastDay);
  await tab('Log').click();
  await shows('picked-count', 'Ada (ZLM-001) chosen');
});

test('a sync that brings the deletion of its session still says how it ended', async () => {
  await putSession({ class_session_id: 'off', session_date: '2026-01-10' });
  await open('/teacher/sync', { session: 'off' });
  const address = page.getByLabelText('Laptop address');
  await address.fill('192.168.1.20');
  await getStore().classSessions.delete('off');
  wakeUp();
  await shows('teacher-session', formatSessionDate(localDate()));
  await expect.element(address).toHaveValue('192.168.1.20');
});

test('an address from a code fills the open Sync tab and the Remote link', async () => {
  await open('/teacher/sync');
  await shows('open-remote-setup', 'Remote…');
  await page.getByTestId('open-remote-setup').click();
  await shows('remote-how', 'scan the big screen’s code under Phone › Scan');
  localStorage.setItem('qv-bridge-helper', '10.0.0.7:8766');
  codeAddress.taken += 1;
  await shows('address-from-code', 'Laptop address filled in from the code. Tap Sync.');
  await expect.element(page.getByTestId('bridge-address')).toHaveValue('10.0.0.7:8766');
  await expect.element(page.getByTestId('remote-how')).not.toBeInTheDocument();
  await expect
    .element(page.getByTestId('open-remote'))
    .toHaveAttribute('href', 'http://10.0.0.7:8766/remote');
  await wifiJob(session.cohort!, () => {}).build();
  await expect.element(page.getByTestId('address-from-code')).not.toHaveTextContent('Tap Sync');
});

const exportsLogged = async () =>
  (await getStore().auditLog()).filter(({ action }) => action.startsWith('EXPORT'));

async function notesIn(file: Blob): Promise<number | undefined> {
  const opened = await openBundleFile(await file.text(), session.cohort!.transfer_secret);
  return opened.ok ? opened.bundle.live_observations?.length : undefined;
}

test('the club’s own laptop has nothing to send, and is told where the notes come in', async () => {
  await open('/teacher/sync');
  const way = page.getByTestId('sync-on-laptop').getByRole('link', { name: 'Data › Import' });
  await expect.element(way).toHaveAttribute('href', '#/import');
  await lacks('sync-waiting');
});

test("codes carry the session's week and a file every week; Wi-Fi logs nothing", async () => {
  const { device_id } = await getStore().getDevice();
  await getStore().liveObservations.putMany([
    aNote({ device_id, recorded_at: nowIso() }, { trigger: { type: 'TYPE1_TARL' } }),
    aNote({ id: 'of-week-1', device_id, week_number: 1 }),
    aNote({ id: 'of-another-phone', recorded_at: nowIso() }),
  ]);
  const run = aPlacementRun('L1');
  const unfinished = { ...run, assessment_id: 'open', status: 'IN_PROGRESS' } as const;
  await getStore().assessments.putMany([run, unfinished]);
  await getStore().bookLoans.put(aLoan());
  const plan = aPlanOf(aSkillCheck());
  await getStore().nextStepPlans.putMany([
    { ...plan, id: 'decided', decision: 'APPROVED' },
    { ...plan, id: 'suggested', decision: 'PENDING_REVIEW' },
  ]);
  onPhoneOf();
  await open('/teacher/sync');
  await shows('sync-today', 'This phone today: 1 note, 1 with a check asked for.');
  await shows(
    'sync-waiting',
    'Still to send: 1 assessment, 1 decided plan, 1 session, 3 class notes and 1 book loan.',
  );
  await shows('sync-scores-only', 'Assessments go as scores.');
  // The laptop's session review waits for results, not for loans.
  expect(await resultsToSend()).toHaveLength(6);
  expect(await notesIn(await wifiJob(session.cohort!, () => {}).build())).toBe(3);

  await page.getByText('No Wi-Fi? QR codes or a file').click();
  await shows('sync-other-weeks', 'This phone has results of another week');
  await press('Show QR codes', 'The laptop has them all');
  await shows('sync-done', 'Done. The laptop shows what it received before it merges.');
  await shows('sync-weeks-left', 'Still to send: 1 class note. The codes carried one week only');
  await shows('sync-children-left', 'Still to send: 2 children added or changed.');
  await press('Back');
  await shows('sync-children-left', 'Still to send: 2 children added or changed.');
  await page.getByText('No Wi-Fi? QR codes or a file').click();
  const saved = catchDownloads();
  await press('Save as a file');
  await shows('sync-done', 'The file is ready.');
  expect(await notesIn(saved[0]!)).toBe(3);
  await press('Back');
  const uncopied = 'The file may still be only on this device.';
  await shows('sync-waiting', `No results since the last Sync or file. ${uncopied}`);
  expect(Object.fromEntries((await exportsLogged()).map(e => [e.action, e.details]))).toEqual({
    EXPORT_QR: { kind: 'RESULTS_SUMMARY', week: 2 },
    EXPORT_FILE: { kind: 'RESULTS_SUMMARY', week: null, shared: false },
  });
  expect(await exportsLogged()).toHaveLength(2);
});

test('what a Sync took to the laptop is no longer only on this phone, but still waits for a bundle', async () => {
  const store = getStore();
  await store.assessments.put(aPlacementRun('L1'));
  expect(await resultsToSend()).toContain('placement-1');
  const waiting = await store.listUnexported();
  const { transfer_secret } = session.cohort!;
  const listOf = async (cohort: Cohort) =>
    packTextOf(await encryptBundleFile(aBundle({ cohort }, 'ROSTER'), transfer_secret));
  const { build, onList } = wifiJob(session.cohort!, () => {});
  await build();
  await onList(await listOf(aClub({ cohort_id: 'club-2' })));
  expect(await store.unexportedCount({ isOnlyHere: true })).toBe(waiting.length);
  expect(laptopListTime.read()).toBe('');

  // Its inbox was full.
  await onList(await listOf(session.cohort!), true);
  expect(await resultsToSend()).toContain('placement-1');

  await onList(await listOf(session.cohort!));
  expect(localDateOf(laptopListTime.read())).toBe(localDate());
  expect(await store.listUnexported()).toEqual(waiting);
  expect(await resultsToSend()).toEqual([]);
  // These go with a children's list, not with results.
  const inLists = waiting.filter(({ table }) => ['cohorts', 'students', 'teams'].includes(table));
  expect(await store.unexportedCount({ isOnlyHere: true })).toBe(inLists.length);
  expect(inLists.length).toBeLessThan(waiting.length);
});

test('a list that does not open with the transfer code is left to the import page', async () => {
  const pack = await packTextOf(await encryptBundleFile(aBundle({}, 'ROSTER'), 'ABCDEFGH'));
  await open('/teacher/sync');
  const answer = await wifiJob(session.cohort!, () => {}).onList(pack);
  expect([answer, location.hash, takeLaptopPack()]).toEqual([
    'Check the list before it is merged.',
    '#/import?via=laptop',
    pack,
  ]);
});

test('a child renamed on this phone keeps its name, the rest merges, and the line says what to send', async () => {
  const { transfer_secret } = session.cohort!;
  const listed = (await getStore().students.get('child-2'))!;
  const students = [aChild(), listed, aChild({ student_id: 'new', learner_code: 'ZLM-003' })];
  const packOf = async (created_at: string) => {
    const bundle = { ...aBundle({ students }, 'ROSTER'), created_at };
    return packTextOf(await encryptBundleFile(bundle, transfer_secret));
  };
  await updateStudent('child-1', child => ({ ...child, display_name: 'Adaeze' }));
  await open('/teacher/sync');
  const { onList } = wifiJob(session.cohort!, () => {});
  const toSend =
    'Still to send: 1 child added or changed. Use Data › Export › Children’s list for that.';
  const toRenew =
    'The laptop made it on Sat 17 Jan 2026. For a newer one, open Data › Import › From phones there, then tap Sync again.';
  expect([
    await onList(await packOf(nowIso())),
    await onList(await packOf('2026-01-17T12:00:00.000Z')),
  ]).toEqual([
    `The children’s list is updated. ${toSend}`,
    `The children’s list is already up to date. ${toRenew} ${toSend}`,
  ]);
  expect(location.hash).toBe('#/teacher/sync');
  const names = (await getStore().students.list()).map(child => child.display_name);
  expect(names.sort()).toEqual(['Ada', 'Ada', 'Adaeze']);
});

test('a Sync says when the laptop’s list lacks today’s check-in, or has only the first marks of it', async () => {
  const today = aSession({ session_date: localDate() });
  const answerTo = async (...class_sessions: ClassSession[]) => {
    const students = await getStore().students.list();
    const list = { ...aBundle({ students, class_sessions }, 'ROSTER'), created_at: nowIso() };
    const file = await encryptBundleFile(list, session.cohort!.transfer_secret);
    return wifiJob(session.cohort!, () => {}).onList(await packTextOf(file));
  };
  await open('/teacher/sync');
  // A late child was marked on this phone.
  await getStore().classSessions.put({ ...today, attendance_records: marks({ 'child-1': 'P' }) });
  expect(await answerTo(today)).toContain('It has no check-in of today.');
  // Two devices have made one for the day.
  const other = { ...today, class_session_id: 'other', created_at: nowIso() };
  const attendance_records = marks({ 'child-1': 'P' });
  expect(await answerTo(today, { ...other, attendance_records })).not.toMatch(/check-in/i);

  const justNow = attendance_records.map(mark => ({ ...mark, updated_at: nowIso() }));
  expect(await answerTo({ ...today, attendance_records: justNow })).toContain(
    'Check-in was still going on: tap Sync again when it is done.',
  );
});

test('a class and settings changed on this phone are named, as a Sync leaves them here', async () => {
  await getStore().students.putMany(await getStore().students.list(), { keepStamp: true });
  onPhoneOf();
  const fields = { name: 'Comets' };
  const nobody = new Set<string>();
  await saveClass('club-1', 'class-1', { fields, added: nobody, removed: nobody, reason: '' });
  await saveClubSettings('club-1', club => ({ ...club, name: 'Sunday readers' }));
  await open('/teacher/sync');
  await shows('sync-children-left', 'Still to send: 1 class and club settings added or changed.');
});

test('a Sync says that a plan changed on this phone gave way to the one that the laptop runs by', async () => {
  const { transfer_secret } = session.cohort!;
  const plan = aPlan([]);
  const own = aSession({
    class_session_id: 'today',
    club_plan: { ...plan, schedule_name: 'Mine' },
  });
  await getStore().classSessions.put({ ...own, plan_at: '2026-01-17T10:20:00.000Z' });
  const timeline_run = { template: 'CLUB_120', started_at: '2026-01-17T10:00:00.000Z', events: [] };
  const running = { ...own, club_plan: plan, timeline_run, plan_at: timeline_run.started_at };
  const list = aBundle({ class_sessions: [running] }, 'ROSTER');
  const pack = await packTextOf(await encryptBundleFile(list, transfer_secret));
  await open('/teacher/sync');
  const onMerged = vi.fn();
  const { onList } = wifiJob(session.cohort!, onMerged);
  expect(await onList(pack)).not.toContain('plan');
  expect(onMerged).toHaveBeenLastCalledWith([
    expect.stringContaining('This device’s change to the plan of Sat 17 Jan 2026'),
  ]);
  expect((await getStore().classSessions.get('today'))?.club_plan).toEqual(plan);
  await onList(pack);
  expect(onMerged).toHaveBeenLastCalledWith([]);
});

test('a laptop that starts again with an old backup is told of the children it lacks', async () => {
  const { transfer_secret } = session.cohort!;
  // They came from the laptop that was lost.
  const keepStamp = { keepStamp: true };
  await getStore().students.putMany([aChild(), aChild({ student_id: 'child-2' })], keepStamp);
  const list = aBundle({ students: [aChild()] }, 'ROSTER');
  const pack = await packTextOf(await encryptBundleFile(list, transfer_secret));
  await open('/teacher/sync');
  expect(await wifiJob(session.cohort!, () => {}).onList(pack)).toMatch(/Still to send: 1 child/);
});

test('a child whom the laptop has alike, with an earlier stamp, does not wait to be sent', async () => {
  const { transfer_secret } = session.cohort!;
  const store = getStore();
  const students = (await store.students.list()).map(child => ({
    ...child,
    updated_at: '2026-01-17T09:00:00.000Z',
    updated_by_device: 'laptop',
  }));
  const pack = await packTextOf(
    await encryptBundleFile(aBundle({ students }, 'ROSTER'), transfer_secret),
  );
  await open('/teacher/sync');
  expect(await wifiJob(session.cohort!, () => {}).onList(pack)).not.toContain('Still to send');
  const waiting = await store.listUnexported();
  expect(waiting.filter(({ table }) => table === 'students')).toEqual([]);
});

test('such a list does not take away a page that the adult has gone to meanwhile', async () => {
  const pack = await packTextOf(await encryptBundleFile(aBundle({}, 'ROSTER'), 'ABCDEFGH'));
  await open('/teacher/sync');
  const answer = wifiJob(session.cohort!, () => {}).onList(pack);
  openRoute('/assess', { student: 'ada' });
  await answer;
  expect([location.hash, takeLaptopPack()]).toEqual(['#/assess?student=ada', null]);
});
