import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { dateOfDay, dayNumberOf, localDate } from '../../base/dates.ts';
import { decodeClassLink } from '../../rules/home/codes/class-link.ts';
import { appLinkBase } from '../../shell/device.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { HomePractice } from './HomePractice.tsx';

vi.mock('../../shell/device.ts', { spy: true });

const id = (testid: string) => page.getByTestId(testid);

beforeEach(async () => {
  vi.mocked(appLinkBase).mockReturnValue('https://readers.example.org/');
  await signInAs('TEACHER');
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
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('refused'));
  const command = vi.spyOn(document, 'execCommand').mockReturnValue(false);
  mount(<HomePractice />);
  await id('hp-copy').first().click();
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

  const inOtherWindow = { cohort_id: 'club-1', week: 3, teams: ['eagles'] };
  localStorage.setItem('qv-home-sent', JSON.stringify(inOtherWindow));
  window.dispatchEvent(new Event('focus'));
  await expect.element(id('hp-title')).toHaveTextContent('This week · 2 of 2 sent');
});

test('a class whose only child is paused has nothing to send', async () => {
  await getStore().classSessions.put(aSession({ week_number: 3, session_date: localDate() }));
  const obi = aChild({ student_id: 'obi', current_group: 'ODUM_B', team_id: 'eagles' });
  await getStore().students.putMany([
    aChild({ current_group: 'UGO_A1', team_id: 'sunbirds' }),
    obi,
  ]);
  mount(<HomePractice />);
  await expect.element(id('hp-title')).toHaveTextContent('0 of 2 sent');
  await getStore().students.put({ ...obi, active: false });
  window.dispatchEvent(new Event('focus'));
  await expect.element(id('hp-title')).toHaveTextContent('0 of 1 sent');
});

test('children without a class are named, so that their families get a message, too', async () => {
  await getStore().classSessions.put(aSession({ week_number: 3, session_date: localDate() }));
  const inClass = aChild({ current_group: 'UGO_A1', team_id: 'sunbirds' });
  await getStore().students.putMany([
    inClass,
    aChild({ student_id: 'new', learner_code: 'ZLM-2' }),
  ]);
  mount(<HomePractice />);
  await expect
    .element(id('hp-without-class'))
    .toHaveTextContent(/^Not in a class yet: 1 child. Send their families/);
  await getStore().students.put(aChild({ student_id: 'newer', learner_code: 'ZLM-3' }));
  window.dispatchEvent(new Event('focus'));
  await expect
    .element(id('hp-without-class'))
    .toHaveTextContent(/^Not in a class yet: 2 children. Once they are placed/);
  await getStore().students.delete('newer');
  await getStore().students.delete('new');
  window.dispatchEvent(new Event('focus'));
  await expect.element(id('hp-without-class')).not.toBeInTheDocument();
});

test('a link that no family can open never counts as sent', async () => {
  await getStore().classSessions.put(aSession({ week_number: 6, session_date: localDate() }));
  vi.mocked(appLinkBase).mockReturnValue('http://localhost:8765/');
  vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  mount(<HomePractice />);
  await expect.element(id('hp-local')).toHaveTextContent('Families can’t open these links');
  await id('hp-copy').first().click();
  await expect.element(id('hp-copied-local')).toHaveTextContent('It doesn’t count as sent.');
  await expect.element(id('hp-title')).toHaveTextContent('This week · 0 of 2 sent');
  expect(localStorage.getItem('qv-home-sent')).toBeNull();

  await id('hp-qr-toggle').first().click();
  await expect.element(page.getByRole('figure')).toHaveTextContent('parents’ phones can’t open it');
});

test('while parents scan a code, the page shows them no level', async () => {
  await getStore().teams.put(aClass({ team_id: 'eagles', name: 'Slow readers', level: 'INT' }));
  mount(<HomePractice />);
  const level = page.getByText('F1', { exact: true });
  await expect.element(level).toBeVisible();
  await id('hp-qr-toggle').first().click();
  await expect.element(id('hp-code').first()).not.toBeVisible();
  expect(level.elements()).toEqual([]);
  const names = id('team-name').elements();
  expect(names.map(name => name.textContent)).toEqual(['Sunbirds', '']);
  await id('hp-qr-toggle').first().click();
  await expect.element(level).toBeVisible();
});

test('families practise the lesson of today, not what is planned for later in the week', async () => {
  const lessons = { 'station_split-1@sunbirds': { pack: 'SEASON_A', lesson: 'L04' } } as const;
  await getStore().classSessions.putMany([
    aSession({ class_session_id: 'today', week_number: 3, session_date: localDate() }),
    aSession({
      class_session_id: 'later',
      week_number: 3,
      session_date: dateOfDay(dayNumberOf(localDate()) + 1),
      club_plan: aPlan([aBlock('station_split')], { lessons }),
    }),
  ]);
  mount(<HomePractice />);
  await expect.element(id('hp-code').first()).toHaveTextContent('SA-F1-L03');
});

const dayAgo = (days: number) => dateOfDay(dayNumberOf(localDate()) - days);

test.each([
  ['fell out', 'A', 'SA-F1-L03'],
  ['was only checked in', 'P', 'SA-F1-L04'],
] as const)(
  'after a day that %s families practise the lesson taught last',
  async (_, mark, code) => {
    const lessons = { 'station_split-1@sunbirds': { pack: 'SEASON_A', lesson: 'L03' } } as const;
    await getStore().classSessions.putMany([
      aSession({
        class_session_id: 'held',
        week_number: 3,
        session_date: dayAgo(8),
        club_plan: aPlan([aBlock('station_split')], { lessons }),
        attendance_records: marks({ ada: 'P' }),
      }),
      aSession({
        week_number: 4,
        session_date: dayAgo(1),
        attendance_records: marks({ ada: mark }),
      }),
    ]);
    mount(<HomePractice />);
    await expect.element(id('hp-code').first()).toHaveTextContent(code);
  },
);

test.each([
  ['a wrong clock', '2025-01-04', '2025-02-01'],
  ['a first week still to come', '2026-09-05', '2026-08-01'],
])('with %s every class says why it has no link', async (_, start_date, today) => {
  await getStore().cohorts.put(aClub({ start_date }));
  await session.refreshCohort();
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today}T10:00:00`) });
  try {
    mount(<HomePractice />);
    await expect.poll(() => id('hp-no-link').all()).toHaveLength(2);
    expect(id('hp-copy').query()).toBeNull();
  } finally {
    vi.useRealTimers();
  }
});
