/*
 * Mounts the whole Home Practice page on a real store and checks what a teacher and the parents
 * would see. Before each test a teacher is signed in, two classes are stored and the sent marks
 * are cleared; a test then adds the sessions, dates or link base it needs before it mounts the
 * page. Browser functions are spied on where a refusal has to be forced.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import { decodeClassLink } from '../../rules/home/codes/class-link.ts';
import { appLinkBase } from '../../shell/device.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { daysAgo } from '../../testing/days.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { HomePractice } from './HomePractice.tsx';

// The spy option keeps the module's real functions but wraps them, so a test can set the result of
// appLinkBase alone.
vi.mock('../../shell/device.ts', { spy: true });

const id = (testid: string) => page.getByTestId(testid);

beforeEach(async () => {
  vi.mocked(appLinkBase).mockReturnValue('https://readers.example.org/');
  await signInAs('TEACHER');
  // localStorage outlives a test, and a mark left there would spoil the count of 0 of 2.
  localStorage.removeItem('qv-home-sent');
  await getStore().teams.putMany([
    aClass({ team_id: 'eagles', name: 'Eagles', level: 'INT' }),
    aClass({ team_id: 'sunbirds', name: 'Sunbirds', level: 'B1' }),
  ]);
});

afterEach(() => vi.restoreAllMocks());

test('a class counts as sent only when its message was really copied', async () => {
  await getStore().classSessions.put(aSession({ week_number: 3, session_date: localDate() }));
  await getStore().updateDevice({ home_daily_cap_min: 18 });
  // Both ways of copying are made to fail, here and on the next line, so the page has to show the
  // message for copying by hand.
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('refused'));
  const command = vi.spyOn(document, 'execCommand').mockReturnValue(false);
  mount(<HomePractice />);
  await id('hp-copy').first().click();
  // The text was handed to writeText even though the call was refused, so it can be compared with
  // the field.
  const message = write.mock.calls[0]![0];
  await expect.element(id('hp-message')).toHaveValue(message);
  await expect.element(id('hp-title')).toHaveTextContent('This week · 0 of 2 sent');
  expect(message).toContain('Hello, Sunbirds families!');
  expect(decodeClassLink(message)).toMatchObject({
    level: 'B1',
    week: 3,
    issued_on: localDate(),
    cap: 18,
  });

  // writeText still refuses, so this second copy works through execCommand alone.
  command.mockReturnValue(true);
  await id('hp-copy').first().click();
  await expect.element(id('hp-title')).toHaveTextContent('This week · 1 of 2 sent');
  expect(JSON.parse(localStorage.getItem('qv-home-sent')!)).toEqual({
    cohort_id: 'club-1',
    week: 3,
    teams: ['sunbirds'],
  });
  expect(id('hp-local').query()).toBeNull();
  expect(id('hp-voice').all()).toHaveLength(1);
});

test('a copy without an internet address says that families can’t open its links', async () => {
  vi.mocked(appLinkBase).mockReturnValue('http://localhost:8765/');
  mount(<HomePractice />);
  await expect.element(id('hp-local')).toHaveTextContent('Give the children the little books');
});

test('while parents scan a code, the page shows them no level', async () => {
  await getStore().teams.put(aClass({ team_id: 'eagles', name: 'Slow readers', level: 'INT' }));
  mount(<HomePractice />);
  // With exact, a longer text that contains F1, such as the code SA-F1-L03, does not match.
  const level = page.getByText('F1', { exact: true });
  await expect.element(level).toBeVisible();
  await id('hp-qr-toggle').first().click();
  await expect.element(id('hp-code').first()).not.toBeVisible();
  expect(level.elements()).toEqual([]);
  const names = id('team-name').elements();
  // Sunbirds comes first although it was stored second, and the other name is blank rather than
  // missing.
  expect(names.map(name => name.textContent)).toEqual(['Sunbirds', '']);
  await id('hp-qr-toggle').first().click();
  await expect.element(level).toBeVisible();
});

test.each([
  ['fell out', 'A', 'SA-F1-L03'],
  ['was only checked in', 'P', 'SA-F1-L04'],
] as const)(
  'after a day that %s families practise the lesson taught last',
  async (_, mark, code) => {
    // The lesson is recorded only in the session of eight days ago. With mark A yesterday's
    // session does not move the class on, so L03 stays; with mark P a single child present is
    // enough for L04.
    const lessons = { 'station_split-1@sunbirds': { pack: 'SEASON_A', lesson: 'L03' } } as const;
    await getStore().classSessions.putMany([
      aSession({
        class_session_id: 'held',
        week_number: 3,
        session_date: daysAgo(8),
        club_plan: aPlan([aBlock('station_split')], { lessons }),
        attendance_records: marks({ ada: 'P' }),
      }),
      aSession({
        week_number: 4,
        session_date: daysAgo(1),
        attendance_records: marks({ ada: mark }),
      }),
    ]);
    mount(<HomePractice />);
    await expect.element(id('hp-code').first()).toHaveTextContent(code);
  },
);

// Each row gives the club's start and then today. Today is 28 days after the start in the first
// row and 35 days before it in the second.
test.each([
  ['a wrong clock', '2025-01-04', '2025-02-01'],
  ['a first week still to come', '2026-09-05', '2026-08-01'],
])('with %s every class says why it has no link', async (_, start_date, today) => {
  await getStore().cohorts.put(aClub({ start_date }));
  // The club was changed in the store behind the session's back, so the session reads it again
  // before the page is mounted.
  await session.refreshCohort();
  // Only Date is faked: the timers stay real, so that polling can go on.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today}T10:00:00`) });
  try {
    mount(<HomePractice />);
    await expect.poll(() => id('hp-no-link').all()).toHaveLength(2);
    expect(id('hp-copy').query()).toBeNull();
  } finally {
    // Restoring the mocks does not bring back the clock, so this runs even when an expectation
    // fails.
    vi.useRealTimers();
  }
});
