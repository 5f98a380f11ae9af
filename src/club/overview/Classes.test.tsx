/*
 * Runs the classes page in a real browser against a store filled for each case. Most cases start
 * from `smallClub`, then `open` sets the route, mounts the page and waits for its tabs; changes
 * made after that reach the page by a focus event or a screen message. The date is set by hand,
 * because which session is next and which records still count depend on today. The last case fills
 * a year for four classes and works out the expected page directly from the stored rows.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { settlePlans } from '../../data/club/taught-lessons.ts';
import { updateSession } from '../../data/club/update-session.ts';
import type { StaffRole } from '../../rules/model/club-constants.ts';
import { openRoute, router } from '../../shell/routing/router.ts';
import { postScreenMessage } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { aNote, anAttempt } from '../../testing/assessment/class-notes.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { fillClub } from '../../testing/club/full-club.ts';
import { teachClub } from '../../testing/club/taught-club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { damageRow } from '../../testing/damage.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { Classes } from './Classes.tsx';

const byId = (testid: string) => page.getByTestId(testid);
/**
 * Reads the document at once, without waiting, so the page must already show what is looked for.
 */
const all = (testid: string, within: ParentNode = document) => [
  ...within.querySelectorAll<HTMLElement>(`[data-testid=${testid}]`),
];
/**
 * Runs of white space become one space, so that line breaks in the markup don't matter to the
 * expected texts.
 */
const texts = (testid: string, within?: ParentNode) =>
  all(testid, within).map(element => element.textContent.replace(/\s+/g, ' ').trim());
/**
 * No zone in the time makes it ten o'clock local time, so the local day is `date` wherever this
 * runs. Only the date is mocked; timers go on, which polling needs.
 */
const setToday = (date: string) => vi.setSystemTime(new Date(`${date}T10:00:00`));

beforeEach(async () => {
  // The last tab is remembered here and would otherwise decide which class the next case opens.
  localStorage.clear();
  setToday('2026-01-27');
  await page.viewport(1366, 768);
});
// Also gives back the real date, which `setToday` has replaced.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** The Tuesday of week 4. Two classes share a level; Ada, Obi and Uche are in the second. */
async function smallClub(role: StaffRole = 'TEACHER'): Promise<void> {
  await signInAs(role);
  const store = getStore();
  await store.teams.putMany([aClass({ team_id: 'boats', name: 'Boats' }), aClass()]);
  // The first three children get a class and Temi, the fourth, gets none. Boats stays empty.
  await store.students.putMany(
    ['Ada', 'Obi', 'Uche', 'Temi'].map((name, i) =>
      aChild({
        student_id: name.toLowerCase(),
        display_name: name,
        learner_code: `ZLM-00${i + 1}`,
        ...(i < 3 && { team_id: 'class-1', current_group: 'UGO_A1' }),
      }),
    ),
  );
  // Two blocks, so that a session with one of them marked reads "1 of 2 done".
  const club_plan = aPlan([aBlock('storytelling'), aBlock('station_split')]);
  // Week 2 has no attendance marks and so reads "no check-in". Week 3 has marks for Ada and Obi
  // but none for Uche, which gives 2 of 3.
  await store.classSessions.putMany([
    sessionOfWeek(2),
    sessionOfWeek(3, { ada: 'P', obi: 'P' }, { club_plan }),
  ]);
  await settlePlans('club-1', store);
  await store.liveObservations.put(
    aNote({}, { student_ids: ['ada'], trigger: { type: 'TYPE1_TARL' } }, { session_id: 'w3' }),
  );
  // All three children of the class need support, which is enough for a catch-up group and for
  // teaching the class again.
  await store.quizAttempts.putMany(
    ['ada', 'obi', 'uche'].map(student_id =>
      anAttempt({ attempt_id: student_id, student_id, rating: 'NEEDS_SUPPORT' }),
    ),
  );
}

/**
 * The route must have arrived before the page is mounted: a first render with the old one could
 * pick another tab and store it as the last.
 */
async function open(query: Record<string, string> = {}): Promise<void> {
  openRoute('/classes', query);
  await expect.poll(() => router.query.toString()).toBe(new URLSearchParams(query).toString());
  await expect.poll(() => router.path).toBe('/classes');
  mount(
    <main style={{ padding: 'var(--space-3)' }}>
      <Classes />
    </main>,
  );
  // The tabs are drawn once the records are read, so after this the texts can be read without
  // waiting.
  await expect.element(byId('class-tabs')).toBeVisible();
}

test('a cell opens its class at its session, without a step in the history, and the tab is kept', async () => {
  await smallClub();
  // With all classes chosen the session is ignored, so the grid is shown.
  await open({ class: 'ALL', session: 'w3' });
  // Three columns for each class: weeks 2 and 3 and the coming session. The first three cells are
  // those of Boats.
  expect(texts('grid-cell').slice(3)).toEqual([
    '— no check-in',
    'SA-F1-L03 2/3 here 1✎',
    'SA-F1-L04 Not created',
  ]);
  // Taken after the page is open, so that only the steps made by the cell itself would count.
  const steps = history.length;
  // Cell 4 is in the second row, cells 3 to 5, and there in the second column: Sunrise in week 3.
  all('grid-cell')[4]!.focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(byId('class-session-label')).toHaveTextContent('Sat 24 Jan 2026');
  // Nobody is marked absent, and yet not everyone came.
  expect(texts('session-attendance')).toEqual(['Attendance 2 of 3 hereNot checked in: Uche']);
  expect(texts('follow-up-action')).toEqual(['Start assessment']);
  // The focused cell goes away with the grid, and the focus must not fall back to the body of the
  // document.
  expect(document.activeElement).not.toBe(document.body);
  expect(history.length).toBe(steps);

  // Polled, because the tab is stored in an effect after the render.
  await expect.poll(() => localStorage.getItem('qv-classes-tab')).toBe('class-1');
  // The route names no class, so the page falls back on its own last tab; a session that doesn't
  // exist leads to the overview of that class.
  openRoute('/classes', { session: 'deleted' });
  await expect.element(byId('class-overview-title')).toHaveTextContent('Sunrise · Now SA-F1-L04');

  // Another window looks at another class, and changes this one.
  localStorage.setItem('qv-classes-tab', 'boats');
  // The new name proves that the records were read again on focus, so the tab was kept through a
  // real refresh.
  await getStore().teams.put(aClass({ name: 'Sunset' }));
  dispatchEvent(new Event('focus'));
  await expect.element(byId('class-overview-title')).toHaveTextContent('Sunset · Now SA-F1-L04');
});

test('a box tells who needs a sound and by which record; the class is told to teach it again', async () => {
  await smallClub();
  await open();
  // One entry, as only Sunrise has answers: the sound s, needed by 3 children.
  expect(texts('class-sounds-first')).toEqual(['s 3']);
  expect(texts('follow-up').at(-1)).toBe('Catch-up group sAda, Obi, UchePrint group card');
  const name = 's: 0 of 3 secure, 3 need work, teach the class again';
  await page.getByRole('button', { name }).click();
  await expect.element(page.getByRole('dialog', { name: 's · Sunrise · F1' })).toBeVisible();
  expect(texts('cell-records-child')[0]).toBe('AdaClass quiz · Sat 17 Jan 2026 · not right');
  // The arrow key works only if closing the dialog has put the focus back on the cell of s; from
  // there it goes to the next sound.
  await userEvent.keyboard('{Escape}{ArrowRight}');
  await expect.poll(() => document.activeElement?.ariaLabel).toBe('a: not checked');

  // The last class entry is Sunrise, as Boats comes before it.
  await byId('class-sounds-class').last().click();
  await expect
    .element(byId('teach-again-sub'))
    .toHaveTextContent('Checked 3 of 3 children · 1 sound to teach again · 0% secure');
  expect(texts('teach-again-names')).toEqual(['Ada, Obi, Uche']);
});

test('"Create session" makes one session and opens the planner on this very class', async () => {
  await smallClub();
  await open({ class: 'class-1', session: 'next-new' });
  await expect.element(byId('session-plan')).toHaveTextContent('Shared with Boats (same level)');
  // Fails once, to see that the message is shown and the page stays where it is.
  const full = vi.spyOn(getStore(), 'inTurn').mockRejectedValueOnce(new Error('The disk is full.'));
  await byId('create-session').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('The disk is full.');
  expect(router.path).toBe('/classes');
  // The real method has to be back before the second attempt, which must store a session.
  full.mockRestore();

  // Both clicks hit the same element with no wait between them, so the second comes before the
  // page can redraw.
  const [button] = all('create-session');
  button!.click();
  button!.click();
  await expect.poll(() => router.path).toBe('/schedule');
  // Weeks 2 and 3 were there before, so what is later was made here. The list must match in length
  // too: a second session would fail it.
  const made = (await getStore().classSessions.list()).filter(({ week_number }) => week_number > 3);
  expect(made).toMatchObject([
    { session_date: '2026-01-31', class_session_id: router.query.get('session') },
  ]);
  expect(localStorage.getItem('qv-plan-class')).toBe('class-1');
});

test.each<[StaffRole, string]>([
  ['LEAD_TEACHER', ' Edit classes'],
  ['TEACHER', ''],
])('without classes or sessions a %s hears when they come', async (role, link) => {
  await signInAs(role);
  await getStore().students.put(aChild());
  await open();
  // The card doesn't add "1 in no class" while there are no classes; the line below the page's
  // tabs tells it instead.
  expect(texts('class-tab-sub')).toEqual(['0 classes · 1 child']);
  expect(texts('no-classes')).toEqual([
    'No classes yet. They appear at the end of a session, once children are placed.',
  ]);
  expect(texts('unplaced')).toEqual([`1 child is not in a class yet: Ada.${link}`]);
  expect([...all('follow-lane'), ...all('class-sounds')]).toEqual([]);
});

test('a class whose only Saturday fell out has not been taught', async () => {
  await signInAs('TEACHER');
  const store = getStore();
  await store.teams.put(aClass());
  await store.students.put(aChild({ team_id: 'class-1' }));
  await store.classSessions.put(sessionOfWeek(3));
  await open({ class: 'class-1' });
  // Matched from start to end, so that no attendance rate can stand beside the count of children.
  await expect.element(byId('class-overview-sub')).toHaveTextContent(/^1 child$/);
});

test('a page that stays open shows the next session of the day on which somebody comes back', async () => {
  await smallClub();
  await open();
  // Hides the imported `page` within this case.
  const page = () => byId('classes').element().textContent;
  await expect.poll(page).toContain('31 Jan');
  // Checked before the date changes, so that 7 Feb can later come only from the refresh.
  expect(page()).not.toContain('7 Feb');
  // The session of 31 Jan has passed by now. Changing the date tells the page nothing; the focus
  // event does.
  setToday('2026-02-03');
  dispatchEvent(new Event('focus'));
  await expect.poll(page).toContain('7 Feb');
});

test('a class page names what there is none of; a phone says in one line that it has only part', async () => {
  await smallClub();
  onPhoneOf();
  await open({ class: 'boats' });
  // The three texts are polled together, because the class page is loaded separately and may come
  // after the tabs.
  await expect
    .poll(() =>
      ['notes-empty', 'follow-ups-empty', 'season-lesson-state'].map(testid => texts(testid)[0]),
    )
    .toEqual([
      'No class notes for this class in the current 24 weeks.',
      'Nothing to follow up.',
      'Skipped',
    ]);
  expect(texts('part-of-records')).toHaveLength(1);
});

test('a class that is left out at the next session still stands at its lesson, and the page says so', async () => {
  await smallClub();
  // Null stands for no lesson for this class in that block, as against a missing entry.
  const lessons = { 'station_split-1@class-1': null };
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  await getStore().classSessions.put(sessionOfWeek(4, {}, { club_plan }));
  await open({ class: 'class-1' });
  const stats = byId('class-stats');
  await expect
    .element(stats)
    .toHaveTextContent('SA-F1-L04 Now (next session Sat 31 Jan 2026: no lesson)');
});

test('a move of a running class is shown without reading the club again', async () => {
  await smallClub();
  await open({ class: 'class-1', session: 'w3' });
  // Watched only from here on, so that the reads of the first load don't count.
  const reads = vi.spyOn(getStore(), 'queryRecords');
  const mark = { at: '2026-01-24T10:00:00.000Z', by: null };
  await updateSession('w3', stored => ({
    ...stored,
    blocks_done: { 'station_split-1@class-1': mark },
  }));
  // The write alone doesn't call the page; the message names the session that has changed.
  postScreenMessage({ kind: 'timeline', class_session_id: 'w3' });
  await expect.element(byId('session-blocks')).toHaveTextContent('1 of 2 done');
  // Reading sessions again is allowed, any other table is not.
  expect(reads.mock.calls.filter(([table]) => table !== 'classSessions')).toEqual([]);
});

test('the last eight club days and the coming ones fit beside the class names on a small laptop', async () => {
  await smallClub();
  // On 1 April the sessions of weeks 13 and 14 are still to come. With the eight latest of the
  // earlier ones that makes ten columns, one more than the grid shows at normal spacing.
  const weeks = [5, 6, 7, 8, 9, 10, 11, 12, 13, 14];
  await getStore().classSessions.putMany(weeks.map(week => sessionOfWeek(week, { ada: 'P' })));
  setToday('2026-04-01');
  await open();
  // As beside the navigation.
  document.querySelector('main')!.style.cssText = 'margin-left: 80px; padding: 24px';
  // Makes sure that there is something to fit: with few columns the width would prove nothing.
  expect(all('grid-col').length).toBeGreaterThanOrEqual(10);
  const frame = document.querySelector('[data-testid=class-grid]')!.parentElement!;
  // The two widths are equal as long as the table doesn't have to scroll sideways in its frame.
  expect(frame.scrollWidth).toBe(frame.clientWidth);
});

test('on a phone the sessions are a drop-down, and nothing is wider than the window', async () => {
  await page.viewport(360, 740);
  // The Saturday of week 4, so its session is the one of today; it has no plan.
  setToday('2026-01-31');
  await smallClub();
  await getStore().classSessions.put(sessionOfWeek(4));
  await open({ class: 'class-1' });
  expect(all('class-session-list')).toEqual([]);
  // A wider part anywhere would make the document itself scroll sideways.
  expect(document.documentElement.scrollWidth).toBeLessThanOrEqual(360);
  await byId('session-select').selectOptions('w4');
  await expect.element(byId('class-session-status')).toHaveTextContent('Today · Not planned');
  await byId('edit-in-builder').click();
  expect(localStorage.getItem('qv-plan-class')).toBe('class-1');
});

test('an admin is offered no action that only a teacher may take', async () => {
  await smallClub('ADMIN');
  await open({ class: 'class-1', session: 'w3' });
  // The follow-up itself is still listed, so the missing buttons are not due to an empty page.
  expect(texts('follow-up-child')).toEqual(['Ada']);
  expect([...all('follow-up-action'), ...all('open-huddle')]).toEqual([]);
});

test('after the last session of 24 weeks their answers and notes still count that day', async () => {
  await smallClub();
  const ended_at = '2026-06-20T09:00:00.000Z';
  // 20 June is the Saturday of week 24. With its session over, a count that had already moved on
  // to the next 24 weeks would lose January's answers and note.
  await getStore().classSessions.put(sessionOfWeek(24, { ada: 'P' }, { ended_at }));
  setToday('2026-06-20');
  await open({ class: 'class-1' });
  await expect.element(byId('teach-again-sub')).toHaveTextContent('Checked 3 of 3 children');
  await expect.element(byId('stat-notes')).toHaveTextContent('1');
});

test('answers of the 24 weeks before don’t count', async () => {
  await smallClub();
  // More than 24 weeks after the answers, and in the next run of 24.
  setToday('2026-07-07');
  await open();
  await expect.element(byId('class-sounds-empty')).toBeVisible();
});

test('unreadable quiz answers cost only the sounds; unreadable sessions are said', async () => {
  await smallClub();
  await damageRow(getStore(), 'quizAttempts');
  await open();
  // No sounds, but a row for each of the two classes: the failure stays within its own part.
  expect([all('class-sounds').length, all('grid-row').length]).toEqual([0, 2]);
  expect(texts('classes-sounds-unread')[0]).toContain('Could not read the sounds');

  // Damaged while the page is open. The message makes it read again, and the grid already shown
  // must stay under the error.
  await damageRow(getStore(), 'classSessions');
  postScreenMessage({ kind: 'timeline', class_session_id: 'w2' });
  await expect.element(page.getByText(/Could not read the club/)).toBeVisible();
  expect(all('grid-row')).toHaveLength(2);
});

test('for four classes over a year, every lesson, mark and follow-up is as it was stored', async () => {
  const today = '2026-12-22';
  setToday(today);
  await signInAs('LEAD_TEACHER');
  const store = getStore();
  await fillClub(store, { children: 32, classes: 4, sessions: 50, placements: 2, today });
  // These are the last two sessions before today. Missing both makes child-003 a sure case for the
  // ABSENT follow-up.
  for (const id of ['session-2026-12-12', 'session-2026-12-19']) {
    await updateSession(id, stored => ({
      ...stored,
      attendance_records: stored.attendance_records.map(mark =>
        mark.student_id === 'child-003' ? { ...mark, status: 'A' } : mark,
      ),
    }));
  }
  await teachClub(store);
  const [teams, children, sessions, notes, plans, placements] = await Promise.all([
    store.teams.list(),
    store.students.list(),
    store.classSessions.list(),
    store.liveObservations.list(),
    store.nextStepPlans.list(),
    store.assessments.list(),
  ]);
  // Newest first, so `done[0]` is the last session held. The dates are ISO text and compare in
  // order of time.
  const done = sessions.filter(({ session_date }) => session_date < today).reverse();
  const statusAt = (i: number, id: string) =>
    done[i]!.attendance_records.find(mark => mark.student_id === id)!.status;
  // A note is settled by a placement of the same child that started at or after it.
  const isSettled = ({ student_id, recorded_at }: (typeof notes)[number]) =>
    placements.some(run => run.student_id === student_id && run.started_at >= recorded_at);
  // Collects the kinds that really occurred, since comparing two empty lists would prove nothing.
  const kindsSeen = new Set<string>();
  await open();

  for (const { team_id, name, level } of teams) {
    openRoute('/classes', { class: team_id });
    await expect.element(byId('class-overview-title')).toHaveTextContent(name);
    const roster = children.filter(child => child.active && child.team_id === team_id);
    const ids = roster.map(child => child.student_id);

    // The first two entries are not among the sessions held; after them comes one for each, newest
    // first.
    const entries = all('pick-session').slice(2);
    expect(entries.map(entry => entry.dataset.key)).toEqual(done.map(s => s.class_session_id));
    for (const [i, { class_session_id, club_plan, blocks_done }] of done.entries()) {
      const { pack, lesson } = club_plan!.lessons![`station_split-1@${team_id}`]!;
      const here = ids.filter(id => statusAt(i, id) === 'P').length;
      // Notes are counted for the children now in the class, as attendance is.
      const noted = notes.filter(
        n => n.session_id === class_session_id && ids.includes(n.student_id),
      );
      const text = entries[i]!.textContent;
      // The code is put together from the last letter of the pack, the level with F for B, and the
      // lesson: a pack ending in A, level B1 and L03 give "SA-F1-L03".
      expect(text).toContain(`S${pack.at(-1)}-${level.replace('B', 'F')}-${lesson} · `);
      expect(text).toContain(` ${here}/${ids.length} here`);
      // An entry without notes says nothing of them, which counts as 0.
      expect(Number(/(\d+) note/.exec(text)?.[1] ?? 0)).toBe(noted.length);
      expect(text.endsWith('✓')).toBe(`station_split-2@${team_id}` in blocks_done!);
    }

    // Index `i + 1` is the session before `i`, so "PA" means here now and away the time before.
    const isBack = (i: number, id: string) => statusAt(i, id) + statusAt(i + 1, id) === 'PA';
    const symbol = (i: number, id: string) =>
      isBack(i, id) ? 'R' : statusAt(i, id) === 'P' ? '●' : '○';
    // Eight sessions from oldest to newest, hence 7 down to 0. The oldest also looks at index 8 to
    // tell a return, so at least nine must have been held.
    expect(
      all('attendance-row').map(row => [...row.querySelectorAll('td')].map(td => td.textContent)),
    ).toEqual(ids.map(id => [7, 6, 5, 4, 3, 2, 1, 0].map(i => symbol(i, id))));

    // Each list follows the order of the roster. CHECK_DUE has an entry for each open note, so a
    // child with two of them is listed twice.
    const expected = {
      ABSENT: ids.filter(id => statusAt(0, id) + statusAt(1, id) === 'AA'),
      RETURNEE: ids.filter(id => isBack(0, id)),
      PLAN_REVIEW: ids.filter(id => plans.some(plan => plan.student_id === id)),
      CHECK_DUE: ids.flatMap(id =>
        notes
          .filter(n => n.student_id === id && n.trigger.type !== 'NONE' && !isSettled(n))
          .map(() => id),
      ),
    };
    for (const [kind, wanted] of Object.entries(expected)) {
      const links = all('follow-up')
        .filter(item => item.dataset.kind === kind)
        .map(item => item.querySelector('a')!.hash);
      // Order and repeats count too; the message names the class and kind that differ.
      expect(links, `${name} ${kind}`).toEqual(wanted.map(id => `#/student?id=${id}`));
      if (wanted.length > 0) kindsSeen.add(kind);
    }
  }
  // Each of the four kinds must have turned up in at least one class.
  expect(kindsSeen.size).toBe(4);
});
