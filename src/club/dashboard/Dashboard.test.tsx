/*
 * Runs the dashboard in a real browser page against a store filled by each test, and checks the
 * to-dos, links and figures that follow from role, device and date. Most of the larger cases start
 * from `smallClub`, then call `open`, which mounts the page and waits until the sounds are worked
 * out. Later changes are written straight to the store and announced by a screen message, a focus
 * event or a backup event, because the tests check that the page reads again on these. The clock
 * is fixed before each test, since to-dos and the next session depend on it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { deleteStudent, updateStudent } from '../../data/club/students.ts';
import { settlePlans } from '../../data/club/taught-lessons.ts';
import { updateSession } from '../../data/club/update-session.ts';
import { forgetBackupFolder, saveBackupFolder } from '../../data/sync/backup/backup-folder.ts';
import { BACKUP_EVENT } from '../../data/sync/backup-events.ts';
import {
  deleteCloudBackupStore,
  saveCloudStatus,
} from '../../data/sync/cloud-backup/cloud-backup-store.ts';
import { makeTodo } from '../../rules/dashboard/todo.ts';
import type { Seat, StaffRole } from '../../rules/model/club-constants.ts';
import { newCloudBackupState } from '../../rules/sync/backup/cloud-status.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { storedHelperAddress } from '../../shell/phones/helper-address.ts';
import { postScreenMessage } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { anAttempt } from '../../testing/assessment/class-notes.ts';
import { aPlanOf, aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { damageRow } from '../../testing/damage.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { mount } from '../../testing/mount.tsx';
import { texts } from '../../testing/on-screen.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { Dashboard } from './Dashboard.tsx';
import { DashTodo } from './todo/DashTodo.tsx';

const byId = (testid: string) => page.getByTestId(testid);
const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * Gives the attribute of each match in page order, with null where an element lacks it. No match
 * gives an empty list, so the helper can also prove absence.
 */
const valuesOf = (testid: string, attribute: string) =>
  byId(testid)
    .elements()
    .map(element => element.getAttribute(attribute));
/**
 * The order counts: tests compare the whole list, and with it the order in which the to-dos are
 * shown.
 */
const kinds = () => valuesOf('dash-todo-item', 'data-kind');
const markOf = (name: string) => button(`Mark ${name}'s family as contacted today`);

// 27 January 2026 is the Tuesday between the Saturday sessions of week 3 (24 January) and week 4
// (31 January). The viewport is that of a laptop.
beforeEach(async () => {
  vi.setSystemTime(new Date('2026-01-27T10:00:00'));
  await page.viewport(1366, 768);
});
// The backup records, the banner count and the helper address outlive a mounted page, so they are
// put back here. Otherwise a to-do caused by one test would turn up in the next.
afterEach(async () => {
  await Promise.all([forgetBackupFolder(), deleteCloudBackupStore()]);
  phonesBanner.count = 0;
  storedHelperAddress.write('');
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** The Tuesday of week 4. Ada and Obi have been away; Sunrise is to repeat lesson 2 on Saturday. */
async function smallClub(role: StaffRole = 'TEACHER'): Promise<void> {
  await signInAs(role);
  const store = getStore();
  // The second class gets no children, which gives the tests a class card in its empty state.
  await store.teams.putMany([
    aClass(),
    aClass({ team_id: 'empty', name: 'Intermediate', level: 'INT' }),
  ]);
  // The index decides the roles: Ada and Obi (0 and 1) have two absences in a row, and Temi (3)
  // gets no `team_id`, so she is the one child without a class.
  await store.students.putMany(
    ['Ada', 'Obi', 'Uche', 'Temi'].map((name, i) =>
      aChild({
        student_id: name.toLowerCase(),
        display_name: name,
        learner_code: `ZLM-00${i + 1}`,
        last_assessed_at: '2026-01-10T10:00:00.000Z',
        consecutive_absences: i < 2 ? 2 : 0,
        current_group: 'UGO_A1',
        ...(i < 3 && { team_id: 'class-1' }),
      }),
    ),
  );
  // `T3: null` marks the third adult as away, which the strip shows as "A3 not here". The lesson
  // is stored under the block's id and the class id, joined by "@".
  const club_plan = aPlan([aBlock('station_split')], {
    adults: { T3: null },
    lessons: { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L02' } },
  });
  // Week 3 is over with one child of four present, so the attendance tile reads "1 of 4". Week 4
  // has a plan but no check-in and is the next session.
  await store.classSessions.putMany([
    sessionOfWeek(3, { ada: 'A', obi: 'A', uche: 'P' }, { ended_at: '2026-01-24T12:00:00.000Z' }),
    sessionOfWeek(4, {}, { club_plan }),
  ]);
  // Comes after the sessions are stored, because it gets only the club id and the store to work
  // from.
  await settlePlans('club-1', store);
  // Each child gets four attempts, two for each of two sounds, with ids such as `ada0` to `ada3`.
  // The attempts at "s" need support, so of 3 × 2 = 6 checked sounds the 3 for "t" are Secure: the
  // 50% that later tests expect.
  await store.quizAttempts.putMany(
    ['ada', 'obi', 'uche'].flatMap(student_id =>
      [...'sstt'].map((sound, n) =>
        anAttempt({
          attempt_id: student_id + n,
          student_id,
          skill_id: `PHONEME_${sound}`,
          ...(sound === 's' && { rating: 'NEEDS_SUPPORT' }),
        }),
      ),
    ),
  );
}

/**
 * The page is visible before its sounds are ready, and a class shows "…" until then. Waiting for
 * that to go keeps later checks from reading half-finished figures. In a club without classes the
 * list is empty and the wait ends at once.
 */
async function open(): Promise<void> {
  mount(<Dashboard />);
  await expect.element(byId('dashboard')).toBeVisible();
  await expect.poll(() => texts('dash-class-secure')).not.toContain('…');
}

// Neither the strip nor the to-do list may appear, as both lists of texts are joined and must be
// empty. The tiles stay, with dashes in place of figures.
test('a new club has one list and one next button: its first child, then its first session', async () => {
  await signInAs('TEACHER');
  await open();
  await expect.element(byId('dash-add-child')).toHaveAttribute('href', '#/students/new');
  expect(['dash-strip', 'dash-todo'].flatMap(texts)).toEqual([]);
  expect(texts('dash-tile-attendance')[0]).toContain(
    '—No session checked in yet · 0 missed 2+ weeks',
  );
  expect(texts('dash-tile-home')[0]).toContain('—No check-in yet');
  // One notice about missing classes is expected, and neither the music part nor the levels chart.
  expect(['dash-no-teams', 'dash-music', 'dash-levels-chart'].map(id => texts(id).length)).toEqual([
    1, 0, 0,
  ]);
});

// Walks one session through its stages and checks which button is urged at each: none before its
// day, check-in on the day, and running the class once a child is marked present.
test('with children the next step is a session, and then the strip leads on', async () => {
  await signInAs('TEACHER');
  await getStore().students.put(aChild());
  await open();
  expect(valuesOf('dash-todo-action', 'href')).toEqual(['#/sessions/new']);
  expect(['dash-strip', 'dash-first-steps'].flatMap(texts)).toEqual([]);
  // Each call writes the same session, `w4`, so it replaces the stage before. The message then
  // makes the open page read again, as a change in another window would.
  const haveSession = async (...session: Parameters<typeof sessionOfWeek>) => {
    await getStore().classSessions.put(sessionOfWeek(...session));
    postScreenMessage({ kind: 'timeline', class_session_id: 'w4' });
  };
  // The urged button is known only by its computed background, so this value has to follow the
  // colour of the "sun" button.
  const SUN = 'rgb(242, 177, 52)';
  const urged = () =>
    ['dash-strip-check-in', 'dash-strip-run'].filter(id =>
      byId(id)
        .elements()
        .some(link => getComputedStyle(link).backgroundColor === SUN),
    );
  const today = { session_date: '2026-01-27' };
  // Without `today` the session keeps its own date, which is still to come: the check-in link is
  // there but not urged.
  await haveSession(4, {});
  await expect.element(byId('dash-strip-check-in')).toHaveAttribute('href', '#/checkin?id=w4');
  expect(urged()).toEqual([]);
  await haveSession(4, {}, today);
  await expect.poll(urged).toEqual(['dash-strip-check-in']);
  expect(texts('dash-strip-here')).toEqual([]);
  await haveSession(4, { 'child-1': 'P' }, today);
  await expect.poll(urged).toEqual(['dash-strip-run']);
  // The check-in was just taken: the page must not say that there is none.
  expect(texts('dash-tile-attendance')[0]).not.toContain('No session checked in yet');
  await expect.element(byId('dash-strip-run')).toHaveAttribute('href', '#/class?session=w4');
  expect(texts('dash-strip-here')).toEqual(['1 here']);
  // A child that has left the club since the check-in is not expected either.
  await getStore().students.put(aChild({ student_id: 'child-2', active: false }));
  // Three children are marked present, but `child-2` is inactive, so the strip must count 2.
  await getStore().students.put(aChild({ student_id: 'child-3' }));
  await haveSession(4, { 'child-1': 'P', 'child-2': 'P', 'child-3': 'P' }, today);
  await expect.poll(() => texts('dash-strip-here')).toEqual(['2 here']);
});

// Checks strip, tiles, class cards and to-dos of the small club together, then ends week 4 behind
// the page's back and expects the strip to go.
test('a club at work is shown whole, and follows a session that another window ends', async () => {
  await smallClub();
  await open();
  expect(texts('dash-strip-adult')).toEqual(['A1 Ngozi', 'A2 —', 'A3 not here']);
  await expect
    .element(page.getByRole('link', { name: 'A1 Ngozi' }))
    .toHaveAttribute('href', '#/schedule?session=w4&open=adults');
  expect(texts('dash-attendance-last')).toEqual(['1 of 4']);
  expect(texts('dash-home-line')).toEqual(['Ticked Home at check-in · Sat 24 Jan']);
  // The 50% comes from 3 Secure of 6 checked results, and 33% fits one of the class's three
  // children being present. The empty class gets a sentence in place of figures.
  expect(texts('dash-class')).toEqual([
    expect.stringMatching(
      /^Sunrise· F1.*SA-F1-L02.*33%.*50%3 of 6 checked sound results are Secure/,
    ),
    'IntermediateChildren0No children in this class yet.',
  ]);
  expect(texts('dash-unplaced')).toEqual(['1 child is not in a class yet.']);
  expect(kinds()).toEqual(['ADULTS', 'PRINT', 'MISSED', 'EXPORT']);
  for (const part of ['dash-levels-chart', 'dash-music', 'dash-strip-animals']) {
    await expect.element(byId(part)).toBeVisible();
  }

  // The store is changed first and the message sent after it, as the page reads when the message
  // comes. The message names a different session, so the page must read again whichever session is
  // named.
  await updateSession('w4', session => ({ ...session, ended_at: '2026-01-27T09:00:00.000Z' }));
  postScreenMessage({ kind: 'timeline', class_session_id: 'another' });
  await expect.element(byId('dash-strip')).not.toBeInTheDocument();
  // With week 4 over, the class card moves on from lesson L02 to L04.
  await expect.element(byId('dash-class-lesson')).toHaveTextContent('SA-F1-L04');
});

// The clock passes week 4 (31 January) while the page is open. The focus event makes it read again
// with the new date, so week 5 (7 February) takes the strip.
test('a page that stays open shows the next session of the day on which somebody comes back', async () => {
  await smallClub();
  await getStore().classSessions.put(sessionOfWeek(5));
  await open();
  await expect.poll(() => texts('dash-strip')[0]).toContain('31 Jan');
  vi.setSystemTime(new Date('2026-02-03T10:00:00'));
  dispatchEvent(new Event('focus'));
  await expect.poll(() => texts('dash-strip')[0]).toContain('7 Feb');
});

// The link depends on the role as well as on the laptop: with the same address a teacher is led to
// the sync page and an admin to the import.
test.each([
  ['TEACHER', '', '#/import'],
  ['TEACHER', '192.168.1.20:8765', '#/teacher/sync'],
  ['ADMIN', '192.168.1.20:8765', '#/import'],
] as const)(
  'the phone of a %s that knows the laptop as "%s" gets the next session on %s',
  async (role, laptop, way) => {
    await signInAs(role);
    onPhoneOf(laptop);
    await getStore().classSessions.put(sessionOfWeek(3));
    await open();
    await expect.element(byId('part-of-records')).toHaveTextContent('The laptop has them all.');
    // A phone holds only part of the records, so it shows no strip and no first steps, which would
    // suggest that the club is empty. Getting the laptop's list comes before sending.
    expect(texts('dash-strip')).toEqual([]);
    expect(texts('dash-todo-title')).toEqual(['Get the laptop’s list', 'Send 2 records']);
    expect(valuesOf('dash-todo-action', 'href')[0]).toBe(way);
    await expect.element(byId('dash-first-steps')).not.toBeInTheDocument();
  },
);

// On the laptop the same links open the adults in the schedule; here they must open the running
// class.
test('on a phone the adults of the next session lead to its tasks, not to the plan', async () => {
  await signInAs('TEACHER');
  onPhoneOf();
  const made = sessionOfWeek(4);
  const role = (seat: Seat, teacher_id: string) => ({ ...made.teacher_roles[seat], teacher_id });
  // Seats T1 and T2 get new teacher ids, and the names for them travel in the session's own
  // `adult_names`. The strip labels these seats A1 and A2.
  const teacher_roles = { ...made.teacher_roles, T1: role('T1', 'a'), T2: role('T2', 'b') };
  const adult_names = [
    { teacher_id: 'a', name: 'Chidi' },
    { teacher_id: 'b', name: 'Ngozi' },
  ];
  await getStore().classSessions.put({ ...made, teacher_roles, adult_names });
  await open();
  const wayOf = (name: string) => page.getByRole('link', { name }).element().getAttribute('href');
  expect(wayOf('A1 Chidi')).toBe('#/class?session=w4');
  expect(wayOf('A2 Ngozi')).toBe('#/class?session=w4');
});

// Week 24 has ended an hour or so before the page opens, so no later session is left in the cycle.
// The class must still show the 3 of 6 Secure sounds, not an empty new cycle.
test('after the last session of 24 weeks the sounds of these weeks are still shown that day', async () => {
  await smallClub();
  const ended_at = '2026-06-20T09:00:00.000Z';
  await getStore().classSessions.put(sessionOfWeek(24, { ada: 'P' }, { ended_at }));
  vi.setSystemTime(new Date('2026-06-20T10:00:00'));
  await open();
  expect(texts('dash-class-secure')[0]).toMatch(/^50%/);
});

// Both children are changed in the store without a message, so the page still holds the old
// records. A mark has to be applied to the stored child, not written back from the page's copy.
test('a contact mark changes nothing else of the child, and brings no deleted child back', async () => {
  await smallClub();
  await open();
  await updateStudent('ada', child => ({ ...child, team_id: 'empty' }));
  await deleteStudent('obi', { seat: 'T1', roles: ['ADMIN'] });

  // A real click could give the window the focus, on which the page reads the club again.
  (markOf('Ada').element() as HTMLElement).click();
  await expect.element(byId('dash-contacted')).toHaveTextContent('Contacted 27 Jan 2026');
  // The new class proves that the page's older copy of Ada did not overwrite her record.
  expect(await getStore().students.get('ada')).toMatchObject({
    team_id: 'empty',
    follow_up_contacted_on: '2026-01-27',
  });
  // Obi is still on the page but no longer in the store. Marking him must take him off the list
  // and leave the store without him.
  (markOf('Obi').element() as HTMLElement).click();
  await expect.poll(() => valuesOf('dash-contact', 'data-student')).toEqual(['ada']);
  expect(await getStore().students.get('obi')).toBeFalsy();

  // Undo removes the field instead of emptying it, and the focus returns to the mark button that
  // comes back in its place.
  await button('Undo “contacted” for Ada').click();
  await expect.element(markOf('Ada')).toHaveFocus();
  expect(await getStore().students.get('ada')).not.toHaveProperty('follow_up_contacted_on');
});

test('a mark that could not be saved says so; two marks in quick succession both count', async () => {
  await smallClub();
  await open();
  // Only the first write fails; later ones reach the real store, so the same page can show both
  // the error and the recovery.
  vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('The disk is full.'));
  await markOf('Ada').click();
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: The disk is full.');
  expect(valuesOf('dash-contact', 'data-contacted')).toEqual(['', '']);

  // The clicks follow each other without a wait, so the second comes before the first is saved.
  // Both dates must survive, and the earlier error must go.
  for (const mark of byId('dash-contact-mark').elements()) (mark as HTMLElement).click();
  await expect
    .poll(() => valuesOf('dash-contact', 'data-contacted'))
    .toEqual(['2026-01-27', '2026-01-27']);
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
});

// Ada has also missed sessions, so her name stays in another to-do and can take the focus. Temi's
// only to-do ends with the approval, so the heading has to take it.
test.each([
  ['ada', 'Ada', () => button('Ada')],
  ['temi', 'Temi', () => page.getByRole('heading', { name: 'To do' })],
])(
  "approving %s's plan in the drawer ends its to-do, and the focus finds a place",
  async (student_id, name, place) => {
    await smallClub();
    // The plan is built from the record that `put` gives back, which ties it to the check as
    // stored.
    const check = await getStore().diagnostics.put(aSkillCheck({ student_id }));
    await getStore().nextStepPlans.put(aPlanOf(check));
    await open();
    // Ada's name stands in more than one to-do, so the first match is taken.
    await button(name).first().click();
    await button('Approve').click();
    await expect.poll(kinds).not.toContain('REVIEW_PLANS');
    await byId('drawer-close').click();
    await expect.element(place()).toHaveFocus();
  },
);

test('an admin, who may not add children, begins with a teacher', async () => {
  await signInAs('ADMIN');
  await open();
  const way = byId('dash-add-teacher').getByRole('link');
  await expect.element(way).toHaveAttribute('href', '#/settings/teachers');
});

// Ada and Obi have missed sessions here too, yet the admin's list has no MISSED entry.
test('an admin sees an old online copy, and a failed backup as it comes, but no families and no tests', async () => {
  await smallClub('ADMIN');
  await getStore().students.put(aChild({ student_id: 'new', learner_code: 'ZLM-009' }));
  // The copy dates from 10 January, 17 days before the fixed clock, which is old enough for the
  // stale to-do.
  await saveCloudStatus(newCloudBackupState('token', '2026-01-10T08:00:00.000Z'));
  await open();
  expect(kinds()).toEqual(['ADULTS', 'PRINT', 'EXPORT', 'CLOUD_BACKUP_STALE']);

  // An empty object is enough as the folder handle, since the to-do follows from the stored error.
  await saveBackupFolder({
    ...{ folder_name: 'Stick', last_ok_at: null, last_ok_day: null, last_file: null },
    id: 'folder',
    handle: {} as FileSystemDirectoryHandle,
    error: { at: '2026-01-27T09:00:00.000Z', reason: 'NOT_FOUND' },
  });
  // Saving the folder alone does not tell the page; the event does. The first three to-dos are
  // skipped, and the failed backup must come before the stale copy.
  dispatchEvent(new Event(BACKUP_EVENT));
  await expect.poll(() => kinds().slice(3)).toEqual(['BACKUP', 'CLOUD_BACKUP_STALE']);
});

test.each([
  ['LEAD_TEACHER', ['CREATE_SESSION', 'PHONE_PACKS']],
  ['TEACHER', ['CREATE_SESSION']],
] as const)(
  'packs that come from phones are left to who may merge them: %s',
  async (role, todos) => {
    await signInAs(role);
    await getStore().students.put(aChild());
    await open();
    // Set after the page is open, so the to-do has to follow the count without a new reading.
    phonesBanner.count = 1;
    await expect.poll(kinds).toEqual(todos);
  },
);

// A child on the promotion watch who was present at a finished session gives a HUDDLE to-do, but
// only to the lead teacher.
test.each([
  ['LEAD_TEACHER', ['CREATE_SESSION', 'HUDDLE']],
  ['TEACHER', ['CREATE_SESSION']],
] as const)('a move up is left to who may decide on it: %s', async (role, todos) => {
  await signInAs(role);
  await getStore().students.put(
    aChild({ active_flags: ['FLAG_PROMOTION_WATCH'], current_group: 'UGO_A1' }),
  );
  const ended_at = '2026-01-24T12:00:00.000Z';
  await getStore().classSessions.put(sessionOfWeek(3, { 'child-1': 'P' }, { ended_at }));
  await open();
  expect(kinds()).toEqual(todos);
});

// Without readable quiz answers the class shows a dash and the PRINT to-do is missing, while the
// others stay.
test('unreadable quiz answers cost only the sounds; an unreadable child is said in place of the page', async () => {
  await smallClub();
  await damageRow(getStore(), 'quizAttempts');
  await open();
  expect(texts('dash-sounds-unread')[0]).toContain('Could not read the sounds:');
  expect(texts('dash-class-secure')).toEqual(['—']);
  expect(kinds()).toEqual(['ADULTS', 'MISSED', 'EXPORT']);

  // Nothing can be shown without the children, so after the next reading the error stands alone.
  await damageRow(getStore(), 'students');
  dispatchEvent(new Event('focus'));
  await expect.element(byId('dashboard')).not.toBeInTheDocument();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not read this device:');
});

// Eleven letters make eleven children, of whom five show until the list is unfolded. Only the two
// called A get their codes; B needs none, because the other B has no absences and isn't listed.
test('a long list of families unfolds, and tells children of one name apart', async () => {
  await signInAs('TEACHER');
  await getStore().students.putMany(
    [...'AABCDEFGHIJ'].map((display_name, i) =>
      aChild({
        student_id: `c${i}`,
        learner_code: `ZLM-${100 + i}`,
        display_name,
        consecutive_absences: 2,
      }),
    ),
  );
  // The other B comes: it is not in the list.
  await getStore().students.put(aChild({ learner_code: 'ZLM-200', display_name: 'B' }));
  await open();
  expect(texts('dash-todo-child')).toEqual(['A (ZLM-100)', 'A (ZLM-101)', 'B', 'C', 'D']);
  await button('Show all 11').click();
  expect(texts('dash-contact-mark')).toHaveLength(11);
});

// `students={null}` stands for an adult who may not see names. The exact text proves that neither
// the child nor a contact mark is drawn, although the to-do carries both.
test('an adult who may not see names gets the to-do without its children', () => {
  const todo = makeTodo('MISSED', {
    title: 'Missed',
    where: 'Here',
    studentIds: ['ada'],
    contacted: new Map([['ada', null]]),
  });
  const handlers = { onpick: vi.fn(), oncontact: vi.fn(), contactError: null };
  mount(<DashTodo todos={[todo]} next={null} students={null} {...handlers} />);
  expect(texts('dash-todo-item')).toEqual(['Urgent: MissedHere']);
});
