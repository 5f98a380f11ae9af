import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { dateOfDay, dayNumberOf, localDate, nowIso } from '../../base/dates.ts';
import { moveChild, saveClass } from '../../data/club/store-classes.ts';
import { loadDeviceFacts } from '../../data/this-device.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { decodeClassLink } from '../../rules/home/codes/class-link.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { formatSessionDate } from '../../rules/model/session-label.ts';
import { appLinkBase } from '../../shell/device.ts';
import { laptopListTime } from '../../shell/phones/helper-address.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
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

test('a class counts as sent once its message was really copied, until it takes another lesson', async () => {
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
    monday: '2026-01-19',
    teams: ['sunbirds'],
    lessons: { sunbirds: 'SA-F1-L03' },
  });
  expect(id('hp-local').query()).toBeNull();
  expect(id('hp-paper').all()).toHaveLength(2);
  expect(id('hp-voice').all()).toHaveLength(1);

  const inOtherWindow = { cohort_id: 'club-1', week: 3, monday: '2026-01-19', teams: ['eagles'] };
  localStorage.setItem('qv-home-sent', JSON.stringify(inOtherWindow));
  window.dispatchEvent(new Event('focus'));
  await expect.element(id('hp-title')).toHaveTextContent('This week · 2 of 2 sent');

  await getStore().teams.put(aClass({ team_id: 'sunbirds', name: 'Sunbirds', level: 'B2' }));
  window.dispatchEvent(new Event('focus'));
  await expect.element(id('hp-title')).toHaveTextContent('This week · 1 of 2 sent');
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

test('a link that no family can open never counts as sent; the lesson’s own book, or card with its record, can be printed', async () => {
  await getStore().classSessions.put(aSession({ week_number: 6, session_date: localDate() }));
  vi.mocked(appLinkBase).mockReturnValue('http://localhost:8765/');
  vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  mount(<HomePractice />);
  await expect.element(id('hp-local')).toHaveTextContent('These links open on this device only.');
  await id('hp-copy').first().click();
  await expect.element(id('hp-copied-local')).toHaveTextContent('It doesn’t count as sent.');
  await expect.element(id('hp-title')).toHaveTextContent('This week · 0 of 2 sent');
  expect(localStorage.getItem('qv-home-sent')).toBeNull();

  await id('hp-qr-toggle').first().click();
  await expect.element(page.getByRole('figure')).toHaveTextContent('parents’ phones can’t open it');
  await expect.element(id('hp-what').first()).toHaveTextContent('little book “Frog on Top”');
  expect(
    id('hp-paper')
      .elements()
      .map(link => link.getAttribute('href')),
  ).toEqual([
    '#/print/mini-books?pack=SEASON_A&level=B1&lesson=L06',
    '#/print/club-cards?card=INT-6A',
    '#/print/club-cards?sheet=FLUENCY_RECORD',
  ]);
});

test('who joined a class in the week of the message is named, also where the club has met since', async () => {
  const ended = (day: string) => ({ session_date: day, ended_at: `${day}T12:00:00.000Z` });
  await getStore().classSessions.putMany([
    aSession({ class_session_id: 'last', week_number: 2, ...ended(dayAgo(7)) }),
    aSession({ class_session_id: 'between', week_number: 3, ...ended(dayAgo(2)) }),
    aSession({ week_number: 3, ...ended(dayAgo(0)) }),
  ]);
  const until = `${dayAgo(5)}T10:00:00.000Z`;
  const levels = [{ level: 'B1', until }] as const;
  const sunbirds = (await getStore().teams.get('sunbirds'))!;
  await getStore().teams.put({ ...sunbirds, level: 'B2', earlier_levels: levels });
  await getStore().teams.put(aClass({ team_id: 'eagles', name: 'Slow readers', level: 'INT' }));
  const inClass = (name: string, group_assigned_at: string) =>
    aChild({
      student_id: name,
      display_name: name,
      learner_code: name,
      current_group: 'UGO_A2',
      team_id: 'sunbirds',
      group_assigned_at,
    });
  await getStore().students.putMany([
    inClass('Ada', `${dayAgo(30)}T10:00:00.000Z`),
    inClass('Obi', `${dayAgo(4)}T00:00:00.000Z`),
    // With the whole class.
    inClass('Uju', until),
    // Moves up on Monday.
    inClass('Eze', `${dayAgo(-1)}T00:00:00.000Z`),
  ]);
  mount(<HomePractice />);
  await expect
    .element(id('hp-newcomers'))
    .toHaveTextContent(/^New in this class: Obi\. Put their families/);
  // Parents scan it from this page.
  const level = page.getByText('F2', { exact: true });
  await expect.element(level).toBeVisible();
  await id('hp-qr-toggle').first().click();
  await expect.element(id('hp-newcomers')).not.toBeVisible();
  await expect.element(id('hp-code').first()).not.toBeVisible();
  expect(level.elements()).toEqual([]);
  const names = () =>
    id('team-name')
      .elements()
      .map(name => name.textContent);
  expect(names()).toEqual(['Sunbirds', '']);
  await id('hp-qr-toggle').first().click();
  await expect.element(level).toBeVisible();
});

test.each([
  ['after the first club day, but for that evening’s classes', [7], 'Ada, Ife and Uju'],
  ['later on', [14, 7], 'Ada, Eze, Ife and Uju'],
])(
  'who got another class, or a first one, within its level is named %s',
  async (_, daysAgo, named) => {
    await getStore().teams.put(aClass({ team_id: 'kites', name: 'Kites', level: 'B1' }));
    await getStore().classSessions.putMany([
      ...daysAgo.map(days =>
        aSession({
          class_session_id: `held-${days}`,
          session_date: dayAgo(days),
          ended_at: `${dayAgo(days)}T12:00:00.000Z`,
        }),
      ),
      aSession({ session_date: localDate(), ended_at: nowIso() }),
    ]);
    const inKites = (name: string) =>
      aChild({
        student_id: name,
        display_name: name,
        learner_code: name,
        current_group: 'UGO_A1',
        team_id: 'kites',
        group_assigned_at: `${dayAgo(30)}T10:00:00.000Z`,
      });
    // After the message of last week was sent.
    const earlier_teams = [{ team_id: 'kites', until: `${dayAgo(7)}T15:00:00.000Z` }];
    await getStore().students.putMany([
      ...['Ada', 'Obi', 'Uju'].map(inKites),
      { ...inKites('Eze'), team_id: 'sunbirds', earlier_teams },
      // Placed weeks ago, and in no class until now.
      { ...inKites('Ife'), team_id: null },
    ]);
    const move = (student_id: string, team_id: string) =>
      moveChild('club-1', { student_id, team_id, reason: '' });
    const untick = { fields: {}, added: new Set<string>(), removed: new Set(['Uju']), reason: '' };
    await move('Ada', 'sunbirds');
    await move('Ife', 'sunbirds');
    await move('Obi', 'sunbirds');
    await move('Obi', 'kites');
    // Out of the class first, then into another one.
    await saveClass('club-1', 'kites', untick);
    await move('Uju', 'sunbirds');
    mount(<HomePractice />);
    // Obi is back in its own.
    await expect.element(id('hp-newcomers')).toHaveTextContent(`New in this class: ${named}.`);
  },
);

test('a class that changed its level after the session practises what it was taught', async () => {
  const ended_at = new Date().toISOString();
  await getStore().classSessions.put(
    aSession({ week_number: 3, session_date: localDate(), ended_at }),
  );
  const until = new Date(Date.now() + 60_000).toISOString();
  await getStore().teams.put(
    aClass({ team_id: 'sunbirds', level: 'B2', earlier_levels: [{ level: 'B1', until }] }),
  );
  mount(<HomePractice />);
  await expect.element(id('hp-code').first()).toHaveTextContent('SA-F1-L03');
});

test('a class that moved up and had only stories since practises the last lesson of its old level', async () => {
  const held = (days: number) => ({
    session_date: dayAgo(days),
    attendance_records: marks({ ada: 'P' }),
    ended_at: `${dayAgo(days)}T12:00:00.000Z`,
  });
  const lessons = { 'station_split-1@sunbirds': { pack: 'SEASON_A', lesson: 'L03' } } as const;
  await getStore().classSessions.putMany([
    aSession({
      class_session_id: 'taught',
      week_number: 3,
      club_plan: aPlan([aBlock('station_split')], { lessons }),
      ...held(8),
    }),
    aSession({
      week_number: 4,
      club_plan: aPlan([aBlock('storytelling')], { lessons: {} }),
      ...held(1),
    }),
  ]);
  const until = `${dayAgo(6)}T10:00:00.000Z`;
  await getStore().teams.put(
    aClass({ team_id: 'sunbirds', level: 'B2', earlier_levels: [{ level: 'B1', until }] }),
  );
  mount(<HomePractice />);
  await expect.element(id('hp-code').first()).toHaveTextContent('SA-F1-L03');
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
  { day: 'fell out', ago: 1, attendance_records: [], code: 'SA-F1-L03' },
  // "Everyone else" is stamped a year back.
  {
    day: 'falls out this morning',
    ago: 0,
    attendance_records: marks({ ada: 'A' }, dayAgo(365)),
    code: 'SA-F1-L03',
  },
  {
    day: 'was only checked in',
    ago: 1,
    attendance_records: marks({ ada: 'P' }),
    code: 'SA-F1-L04',
  },
])('after a day that $day families practise $code', async ({ ago, attendance_records, code }) => {
  const lessons = { 'station_split-1@sunbirds': { pack: 'SEASON_A', lesson: 'L03' } } as const;
  await getStore().classSessions.putMany([
    aSession({
      class_session_id: 'held',
      week_number: 3,
      session_date: dayAgo(8),
      club_plan: aPlan([aBlock('station_split')], { lessons }),
      ended_at: `${dayAgo(8)}T12:00:00.000Z`,
    }),
    aSession({ week_number: 4, session_date: dayAgo(ago), attendance_records }),
  ]);
  mount(<HomePractice />);
  await expect.element(id('hp-code').first()).toHaveTextContent(code);
});

test.each([
  [
    '“No lesson”',
    aPlan([aBlock('station_split')], { lessons: { 'station_split-1@sunbirds': null } }),
  ],
  ['nothing but stories', aPlan([aBlock('storytelling')], { lessons: {} })],
])('a class that had %s practises its last lesson, not the one to come', async (_, club_plan) => {
  const lessons = { 'station_split-1@sunbirds': { pack: 'SEASON_A', lesson: 'L05' } } as const;
  const attendance_records = marks({ ada: 'P' });
  await getStore().classSessions.putMany([
    aSession({
      class_session_id: 'taught',
      week_number: 3,
      session_date: dayAgo(7),
      club_plan: aPlan([aBlock('station_split')], { lessons }),
      attendance_records,
    }),
    aSession({ week_number: 4, session_date: localDate(), club_plan, attendance_records }),
  ]);
  mount(<HomePractice />);
  await expect.element(id('hp-code').first()).toHaveTextContent('SA-F1-L05');
});

test.each([
  ['for all', 'http://localhost:8765/', 'hp-local'],
  ['for families without a phone', 'https://readers.example.org/', 'hp-next-papers'],
])('paper %s is printed from the plan of the next session', async (_, base, notice) => {
  vi.mocked(appLinkBase).mockReturnValue(base);
  const inDays = (days: number) => dateOfDay(dayNumberOf(localDate()) + days);
  const attendance_records = marks({ ada: 'P' });
  await getStore().students.put(aChild({ student_id: 'ada', team_id: 'sunbirds' }));
  await getStore().classSessions.putMany([
    aSession({ week_number: 3, session_date: inDays(-5), attendance_records }),
    aSession({ class_session_id: 'next', week_number: 4, session_date: inDays(2) }),
  ]);
  mount(<HomePractice />);
  await expect
    .element(id(notice))
    .toHaveTextContent(`The papers below are those of ${formatSessionDate(inDays(-5))}.`);
  await expect
    .element(id(notice).getByRole('link'))
    .toHaveAttribute('href', '#/schedule?session=next&open=papers');
});

test('in the week before a session that nobody has made yet, the papers on the page are called the old ones', async () => {
  vi.mocked(appLinkBase).mockReturnValue('http://localhost:8765/');
  const { students, classSessions } = getStore();
  await students.put(aChild({ student_id: 'ada', team_id: 'sunbirds' }));
  const heldDaysAgo = (days: number) =>
    aSession({
      week_number: 3,
      session_date: dayAgo(days),
      ended_at: `${dayAgo(days)}T12:00:00.000Z`,
      attendance_records: marks({ ada: 'P' }),
    });
  await classSessions.put(heldDaysAgo(0));
  mount(<HomePractice />);
  await expect.element(id('hp-local')).toHaveTextContent('stands below each class.');
  await classSessions.put(heldDaysAgo(5));
  window.dispatchEvent(new Event('focus'));
  await expect
    .element(id('hp-local'))
    .toHaveTextContent(/first create its session, then print it from the plan\. The papers below/);
  onPhoneOf();
  window.dispatchEvent(new Event('focus'));
  await expect.element(id('hp-local')).toHaveTextContent('stands below each class.');
});

test('after a first day without its lesson, the papers on the page are those of the next session', async () => {
  vi.mocked(appLinkBase).mockReturnValue('http://localhost:8765/');
  const inDays = (days: number) => dateOfDay(dayNumberOf(localDate()) + days);
  const { blocks, ...plan } = planFromPreset('week1_baseline', null);
  const club_plan = {
    ...plan,
    blocks: [...blocks.slice(0, -1), { ...blocks.at(-1)!, enabled: false }],
  };
  await getStore().classSessions.putMany([
    aSession({
      week_number: 1,
      session_date: inDays(-5),
      club_plan,
      attendance_records: marks({ ada: 'P' }),
    }),
    aSession({ class_session_id: 'next', week_number: 2, session_date: inDays(2) }),
  ]);
  mount(<HomePractice />);
  await expect.element(id('hp-local')).toHaveTextContent('stands below each class.');
  await expect.element(id('hp-code').first()).toHaveTextContent('SA-F1-L01');
});

test('a lesson without a book or card has the reading bookmark, or says that nothing is printed', async () => {
  vi.mocked(appLinkBase).mockReturnValue('http://localhost:8765/');
  await getStore().teams.put(aClass({ team_id: 'sunbirds', name: 'Sunbirds', level: 'ADV' }));
  await getStore().classSessions.put(aSession({ week_number: 12, session_date: localDate() }));
  mount(<HomePractice />);
  await expect
    .element(id('hp-paper'))
    .toHaveAttribute('href', '#/print/club-cards?bookmark=FOUR_SQUARE');
  await expect.element(id('hp-no-paper')).toBeVisible();
});

test.each([
  { today: '2026-01-17', came: true, said: [] },
  {
    today: '2026-01-17',
    came: false,
    said: [
      'Nobody has been checked in yet. If the club doesn’t meet today, delete that session and send nothing yet.',
    ],
  },
  { today: '2026-01-23', came: true, said: [] },
  { today: '2026-01-24', came: true, said: ['Nobody has been checked in on this device since.'] },
  {
    today: '2026-01-21',
    came: true,
    before: ['2026-01-14'],
    said: ['Nobody has been checked in on this device since.'],
  },
  {
    today: '2026-01-22',
    came: true,
    before: ['2026-01-14'],
    unused: ['2026-01-21'],
    said: ['Nobody has been checked in on this device since.'],
  },
  // A club that meets on Sundays, held a day early.
  { today: '2026-01-18', came: true, before: ['2026-01-04', '2026-01-11'], said: [] },
  {
    today: '2026-01-19',
    came: false,
    said: [
      'Nobody was checked in that day. If the club didn’t meet, delete that session and send nothing yet.',
    ],
  },
])(
  'on $today the page doubts lessons of Sat 17 January: $said',
  async ({ today, came, said, before = [], unused = [] }) => {
    const attendance_records = came ? marks({ ada: 'P' }) : [];
    const held = { club_plan: aPlan([]), attendance_records };
    await getStore().classSessions.putMany([
      aSession({ session_date: '2026-01-17', ...held }),
      ...before.map(date => aSession({ class_session_id: date, session_date: date, ...held })),
      ...unused.map(date => aSession({ class_session_id: date, session_date: date })),
    ]);
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today}T10:00:00`) });
    try {
      mount(<HomePractice />);
      await expect.element(id('home-practice')).toBeVisible();
      const notes = id('hp-old-session').all();
      expect(notes.map(note => note.element().textContent)).toEqual(
        said.map(text => expect.stringContaining(`the lessons of Sat 17 Jan 2026. ${text}`)),
      );
    } finally {
      vi.useRealTimers();
    }
  },
);

test.each([0, 1])(
  'a phone that lacks the check-in of %d days ago doubts that the planned lessons were taught',
  async ago => {
    onPhoneOf();
    const planned = aSession({ session_date: dayAgo(ago), club_plan: aPlan([]) });
    await getStore().classSessions.put(planned);
    mount(<HomePractice />);
    await expect
      .element(id('hp-old-session'))
      .toHaveTextContent(
        `the lessons of ${formatSessionDate(dayAgo(ago))}. This device doesn’t have that day’s check-in.`,
      );
    // Also a helper's own marks tell that the club met.
    const attendance_records = marks({ ada: 'P' });
    await getStore().classSessions.put({ ...planned, attendance_records });
    window.dispatchEvent(new Event('focus'));
    await expect.element(id('hp-old-session')).not.toBeInTheDocument();
  },
);

test.each<[string, (day: ClassSession) => unknown]>([
  ['has ended it', day => getStore().classSessions.put({ ...day, ended_by: 'lead-of-laptop' })],
  ['sends its list', () => laptopListTime.write(nowIso())],
])(
  'a helper’s phone that took the check-in and ended the session says that the laptop may have changed the lessons, until that %s',
  async (_, hear) => {
    onPhoneOf();
    const { device_id } = await loadDeviceFacts();
    const updated_at = nowIso();
    const own = marks({ ada: 'P' }).map(mark => ({
      ...mark,
      updated_at,
      updated_by_device: device_id,
    }));
    const fromLaptop = aSession({ session_date: dayAgo(0), club_plan: aPlan([]) });
    const { teacher_roles: roles } = fromLaptop;
    const planned = {
      ...fromLaptop,
      teacher_roles: { ...roles, T1: { ...roles.T1, teacher_id: 'lead-of-laptop' } },
      attendance_records: own,
      ended_at: updated_at,
      ended_by: session.teacher!.teacher_id,
    };
    await getStore().classSessions.put(planned);
    mount(<HomePractice />);
    await expect.element(id('hp-old-session')).toHaveTextContent('changed on the laptop that day');
    await hear(planned);
    window.dispatchEvent(new Event('focus'));
    await expect.element(id('hp-old-session')).not.toBeInTheDocument();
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
