/*
 * Runs the sounds page in a real browser against a store filled by `fill`, and checks the table,
 * the catch-up groups, the phone list and the export. Each test signs in and stores its records
 * first, then calls `open`, which sets the query and mounts the page. Several tests also count
 * groups through the dashboard and classes loaders, since those must agree with the page. Results
 * arrive asynchronously, so the first look at them polls, while later checks can read the document
 * directly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { loadClassesRecords } from '../../../data/club/classes-records.ts';
import { loadDashboardData } from '../../../data/club/dashboard-data.ts';
import { loadDashboardExtras } from '../../../data/club/dashboard-extras.ts';
import type { StaffRole } from '../../../rules/model/club-constants.ts';
import type { LessonId } from '../../../rules/model/lesson-ids.ts';
import type { Student } from '../../../rules/model/student.ts';
import { GROUP_CODE_OF_TRACK } from '../../../rules/model/tracks.ts';
import { parseFragment, router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { getStore } from '../../../store/store.ts';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { aChild } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { damageRow } from '../../../testing/damage.ts';
import { TEST_PIN } from '../../../testing/memory-store.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { catchDownloads } from '../../../testing/sync/downloads.ts';
import { SoundsMatrix } from './SoundsMatrix.tsx';

/** Child number `n`, in Fundamental 1 unless said otherwise, and the sounds it last got wrong. */
type Learner = [n: number, name: string, wrong: string[], fields?: Partial<Student>];

/**
 * Made so that each rule has a child to show it. Three B1 children share s and t; a is shared by
 * two in B1 and one in B2, which makes a mixed group; Somto is alone with p; Amara is paused;
 * Ngọzi has no weak sound and can lead. Obi, number 9, stands after Ada, number 10, so that the
 * expected order cannot come from the order of this list.
 */
const CLUB: Learner[] = [
  [10, 'Ada', ['s', 't']],
  [9, 'Obi', ['s', 't']],
  [11, 'Uche', ['s', 't']],
  [12, 'Ify', ['a']],
  [13, 'Temi', ['a']],
  [14, 'Eze', ['a'], { current_group: GROUP_CODE_OF_TRACK.B2 }],
  [15, 'Somto', ['p']],
  [16, 'Amara', ['t'], { active: false, enrollment_status: 'PAUSED' }],
  [17, 'Ngọzi', [], { current_group: GROUP_CODE_OF_TRACK.ADV, mentor_since: '2026-01-10' }],
];

/**
 * Gives the B1 and the B2 station the same lesson, so a sound counts as taught for both.
 */
const taught = (lesson: LessonId) => ({
  club_plan: aPlan([aBlock('station_split')], {
    lessons: {
      'station_split-1@B1': { pack: 'SEASON_A', lesson },
      'station_split-1@B2': { pack: 'SEASON_A', lesson },
    },
  }),
});

async function fill(learners: Learner[], role: StaffRole = 'LEAD_TEACHER'): Promise<void> {
  await signInAs(role);
  // Only sounds that were taught can need work.
  await getStore().classSessions.put(sessionOfWeek(1, { someone: 'P' }, taught('L08')));
  // `fields` is spread last, so a learner's own group or status replaces the B1 default.
  await getStore().students.putMany(
    learners.map(([n, display_name, , fields]) =>
      aChild({
        student_id: `child-${n}`,
        learner_code: `ZLM-${n}`,
        display_name,
        current_group: GROUP_CODE_OF_TRACK.B1,
        ...fields,
      }),
    ),
  );
  // One attempt per wrong sound: CLUB gives 11, and Ngọzi, with an empty list, gets none.
  await getStore().quizAttempts.putMany(
    learners.flatMap(([n, , wrong]) =>
      wrong.map(sound =>
        anAttempt({
          attempt_id: `${n}-${sound}`,
          student_id: `child-${n}`,
          skill_id: `PHONEME_${sound}`,
          rating: 'NEEDS_SUPPORT',
        }),
      ),
    ),
  );
}

/**
 * The query is set before mounting, so the page finds its level and week on the first render.
 */
function open(query: Record<string, string> = {}): void {
  router.query = new URLSearchParams(query);
  mount(<SoundsMatrix />);
}

/**
 * Gives '' when nothing matches, which the tests use to check that something is absent.
 */
const texts = (selector: string) =>
  [...document.querySelectorAll(selector)].map(one => one.textContent).join(', ');
const names = () => texts('thead a');

beforeEach(async () => {
  // Without fake timers switched on, this changes the date alone. Real timers go on running, which
  // the polling needs.
  vi.setSystemTime(new Date('2026-03-07T10:00:00'));
  await page.viewport(1280, 720);
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('filters and the order change the table, and never the catch-up groups', async () => {
  await fill(CLUB);
  // On a Saturday evening the dashboard asks for the groups of the week to come.
  open({ level: 'B2', week: '10' });
  await expect.poll(names).toBe('Eze');
  const groups = () => texts('[data-testid=catch-up-kids] li');
  // All levels are in the groups although the table is filtered to B2. Amara is missing because
  // she is paused.
  await expect.poll(groups).toBe('Obi, Ada, Uche, Ify, Temi, Eze');
  // The first group has no mentor and shows the seat, A3; the second is led by Ngọzi.
  expect(texts('[data-testid=catch-up-leader]')).toBe('A3, Ngọzi');
  expect(texts('[data-testid=catch-up-mixed]')).toMatch(/^Mixed [^,]+$/);
  // The one child is Somto: nobody else needs work on p.
  expect(texts('[data-testid=catch-up-ungrouped]')).toContain('Not in a group: 1 child ');
  const card = page.getByTestId('catch-up-print').last().element().getAttribute('href')!;
  expect([...parseFragment(card).query]).toEqual([
    ['sounds', 'a'],
    ['kids', 'child-12,child-13,child-14'],
    ['leader', 'child-17'],
    ['when', 'BEFORE'],
    ['game', 'sound-hunt'],
    ['week', '10'],
  ]);

  await page.getByLabelText('Level').selectOptions('B1');
  await page.getByLabelText('Active children only').click();
  expect(texts('[data-testid=sounds-group]')).toMatch(/^Group 1 · s a t i p n, Group 2 /);
  await page.getByLabelText('Sort sounds').selectOptions('NEEDS_WORK');
  // With B1 and paused children included, t has 4 (Ada, Obi, Uche, Amara), s has 3, a has 2
  // because Eze is in B2, and p has 1. Sounds with none follow in Jolly order.
  await expect.poll(() => texts('tbody th')).toMatch(/^t, s, a, p, i, n,/);
  expect(names()).toBe('Obi, Ada, Uche, Ify, Temi, Somto, Amara');
  // The group headings belong to the Jolly order and go away when the rows are sorted by need.
  expect(texts('[data-testid=sounds-group]')).toBe('');
  await expect
    .element(page.getByRole('link', { name: 'Amara, sound t: Needs work' }))
    .toHaveAttribute('href', '#/student/record?id=child-16');

  // No child in CLUB is at this level, so the matrix is empty and the export goes with it, yet the
  // groups stay as they were.
  await page.getByLabelText('Level').selectOptions('INT');
  await expect.element(page.getByTestId('sounds-none')).toBeVisible();
  await expect.element(page.getByTestId('sounds-export')).not.toBeInTheDocument();
  expect(groups()).toBe('Obi, Ada, Uche, Ify, Temi, Eze');
});

test('a sound of the coming lesson is no gap yet, here or on the dashboard', async () => {
  await fill([1, 2, 3].map((n): Learner => [n, `Child ${n}`, ['ck']]));
  const today = '2026-03-07';
  // Week 9 has its lesson planned but nobody marked as present, so ck does not count as taught
  // yet.
  await getStore().classSessions.putMany([
    sessionOfWeek(8, { someone: 'P' }, taught('L02')),
    sessionOfWeek(9, {}, taught('L03')),
  ]);
  const cohort = session.cohort!;
  const countOnDashboard = async () => {
    const data = await loadDashboardData(cohort, false);
    return (await loadDashboardExtras({ cohort, data, today })).catchUpGroups;
  };
  open({ week: '9' });
  await expect.element(page.getByTestId('catch-up-empty')).toBeVisible();
  expect(await countOnDashboard()).toBe(0);

  // The same session with one child present is all that changes, and the count goes from 0 to 1.
  await getStore().classSessions.put(sessionOfWeek(9, { someone: 'P' }, taught('L03')));
  // Stands for the user coming back to the window, after which the page is expected to show the
  // stored change.
  dispatchEvent(new Event('focus'));
  await expect.poll(() => texts('[data-testid=catch-up-group] h3')).toBe('ck');
  expect(await countOnDashboard()).toBe(1);

  // With a session row that cannot be read, the group shown before must give way to the alert,
  // while the table stays.
  await damageRow(getStore(), 'classSessions');
  dispatchEvent(new Event('focus'));
  await expect.element(page.getByTestId('catch-up-unread')).toBeVisible();
  expect(texts('[data-testid=catch-up-group] h3')).toBe('');
  await expect.element(page.getByTestId('sounds-table')).toBeVisible();
});

/** How many groups the dashboard and the classes page count. */
async function groupsElsewhere() {
  // The date matches the clock set in beforeEach, so these loaders and the page look at the same
  // week.
  const [cohort, today] = [session.cohort!, '2026-03-07'];
  const data = await loadDashboardData(cohort, false);
  const { catchUp } = await loadClassesRecords(cohort, today);
  const { catchUpGroups } = await loadDashboardExtras({ cohort, data, today });
  // If `catchUp` is missing the second entry is undefined, which fails the comparison instead of
  // passing as 0.
  return [catchUpGroups, catchUp?.groups.length];
}

test('a phone gets the sounds that need work, and a teacher no file', async () => {
  await fill(CLUB, 'TEACHER');
  // An unknown level falls back to all levels: the count of 3 for a below includes Eze from B2.
  open({ level: 'nonsense' });
  await expect.element(page.getByTestId('sounds-table')).toBeVisible();
  // Narrowed after the table is up, so this also covers the switch from table to list on an open
  // page.
  await page.viewport(360, 640);
  await expect
    .poll(() => texts('[data-testid=sounds-phone-list] li'))
    .toBe('s Needs work: 3, a Needs work: 3, t Needs work: 3, p Needs work: 1');
  await expect.element(page.getByTestId('sounds-export')).not.toBeInTheDocument();
});

test('results of the 24 weeks before count for nothing', async () => {
  // Set before the records are made and the page opens. It is 147 days after the usual date and
  // falls in a later cycle, hence "in these 24 weeks" in the message.
  vi.setSystemTime(new Date('2026-08-01T10:00:00'));
  await fill(CLUB);
  open();
  await expect
    .element(page.getByTestId('sounds-none'))
    .toHaveTextContent('No sound results in these 24 weeks yet.');
  await expect.element(page.getByTestId('catch-up-none')).toBeVisible();
});

test('answers from before the course began count in its first 24 weeks, here and on another page', async () => {
  await fill([1, 2, 3].map((n): Learner => [n, `Child ${n}`, ['s']]));
  const { config, ...club } = session.cohort!;
  // Moves the start to week 3, after the week 1 session that `fill` stores.
  await getStore().cohorts.put({ ...club, config: { ...config, club_season_start_week: 3 } });
  // The session holds its own cohort, so it has to be refreshed before the page is opened.
  await session.refreshCohort();
  open();
  await expect.poll(() => texts('[data-testid=catch-up-group] h3')).toBe('s');
  expect(await groupsElsewhere()).toEqual([1, 1]);
});

test('names go into the file only after the PIN', async () => {
  const files = catchDownloads();
  await fill(CLUB);
  open({ level: 'B2' });
  const note = page.getByTestId('sounds-export-note');

  await page.getByTestId('sounds-export-make').click();
  await expect
    .element(note)
    .toHaveTextContent('Saved sounds_by_child.csv: 1 child, codes only, no names.');
  // The leading line break ties the match to the start of a row: the level comes right after the
  // code, with no name between them.
  expect(await files[0]!.text()).toContain('\r\nZLM-14,B2,1,,NEEDS_WORK,');

  await page.getByTestId('sounds-export-names').click();
  await page.getByTestId('sounds-export-make').click();
  // Typed without clicking a field first, so the PIN check has to take the focus itself.
  await userEvent.keyboard('000000');
  await expect.element(page.getByText('Wrong PIN. 4 tries left.')).toBeVisible();
  // Still the one file from before: a wrong PIN makes none.
  expect(files).toHaveLength(1);
  await userEvent.keyboard(TEST_PIN);
  await expect.element(note).toHaveTextContent('1 child, with names.');
  expect(await files[1]!.text()).toContain('\r\nZLM-14,Eze,B2,1,,NEEDS_WORK,');

  // catchDownloads has already put a mock here; vi.mocked changes just the type. The error strikes
  // at the saving step, after the table is made.
  vi.mocked(URL.createObjectURL).mockImplementation(() => {
    throw new Error('out of memory');
  });
  // Unticks the names, so this export runs without a PIN.
  await page.getByTestId('sounds-export-names').click();
  await page.getByTestId('sounds-export-make').click();
  await expect.element(page.getByText('Could not make the file: out of memory')).toBeVisible();
  // The earlier "with names" note was cleared at the click and must not come back after a failure.
  await expect.element(note).not.toBeInTheDocument();
});

test('in a large club every mark stands under its own child, however far the table is scrolled', async () => {
  await fill(Array.from({ length: 200 }, (_, n): Learner => [n, `Child ${n}`, ['s']]));
  open();
  await expect.element(page.getByTestId('sounds-table')).toBeInTheDocument();
  const leftOf = (selector: string) =>
    document.querySelector(selector)?.closest('th, td')?.getBoundingClientRect().left;
  // The middle, the last and then the first child, so the table is scrolled both ways.
  for (const n of [120, 199, 0]) {
    const name = `thead a[title="Child ${n}"]`;
    document.querySelector(name)!.scrollIntoView({ inline: 'center' });
    // The header's position is read once, after scrolling; the mark's cell is polled until its
    // left edge is the same.
    await expect.poll(() => leftOf(`[data-sound=s] [data-student=child-${n}]`)).toBe(leftOf(name));
  }
  // The total covers all 200 children, wherever the table is scrolled to.
  expect(texts('[data-sound=s] [data-testid=sounds-needs-work]')).toBe('Needs work: 200');
});
