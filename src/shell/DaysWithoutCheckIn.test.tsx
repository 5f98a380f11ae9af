/*
 * Mounts the notice with made-up sessions dated back from today and reads its words, its link and
 * when it stays away. Signing in comes first in each test, then the sessions are built, and the
 * last in the list is the one whose lessons are being prepared. Dates are counted from the real
 * day, so the tests hold on whatever day they run.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { dateOfDay, dayNumberOf, localDate } from '../base/dates.ts';
import { planFromPreset } from '../rules/course/plan/plan-from-preset.ts';
import { startRun } from '../rules/course/run/session-clock.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import { sessionLabel } from '../rules/model/session-label.ts';
import { aChild, aSession } from '../testing/club/club.ts';
import { aBlock, aPlan } from '../testing/course/plans.ts';
import { mount } from '../testing/mount.tsx';
import { signInAs } from '../testing/sign-in.ts';
import { DaysWithoutCheckIn } from './DaysWithoutCheckIn.tsx';

test('the link of a planned day that may have fallen out opens that session, not today’s', async () => {
  await signInAs('LEAD_TEACHER');
  const today = localDate();
  // Yesterday's day has a plan, but its lessons are still empty: they are given out in turn, so
  // deleting the day would bring them first again.
  const planned = aSession({
    class_session_id: 'rain',
    session_date: dateOfDay(dayNumberOf(today) - 1),
    club_plan: { ...aPlan([aBlock('station_split')]), lessons: {} },
  });
  const session = aSession({ class_session_id: 'today', session_date: today });
  mount(<DaysWithoutCheckIn session={session} sessions={[planned, session]} students={[]} />);
  await expect
    .element(page.getByRole('link', { name: 'Teach › Sessions' }))
    .toHaveAttribute('href', '#/sessions?id=rain');
  await expect.element(page.getByText('its lessons then come first')).toBeVisible();
  // With a lesson fixed for the block, the same day no longer promises that its lessons come
  // first, only that the next ones change.
  const lessons = { 'station_split-1': { pack: 'SEASON_A', lesson: 'L12' } } as const;
  const show = { ...planned, club_plan: { ...planned.club_plan!, lessons } };
  expect(
    mount(<DaysWithoutCheckIn session={session} sessions={[show, session]} students={[]} />)
      .textContent,
  ).toContain('the next lessons then change');
  // Its lessons stay as they are now, whatever is deleted.
  const timeline_run = startRun('club_standard_120', new Date().toISOString());
  // A run started today counts as begun, which ends the component before it looks at any earlier
  // day.
  const begun = { ...session, timeline_run };
  expect(
    mount(<DaysWithoutCheckIn session={begun} sessions={[planned, begun]} students={[]} />)
      .innerHTML,
  ).toBe('');
});

test('without the club’s first day the next one needs another start date', async () => {
  await signInAs('LEAD_TEACHER');
  const today = localDate();
  const session = aSession({ class_session_id: 'today', session_date: today });
  // The week 1 day is the only one before today, so deleting it would leave the club without its
  // first day.
  const first = aSession({
    session_date: dateOfDay(dayNumberOf(today) - 7),
    mode: 'WEEK1_BASELINE',
    club_plan: planFromPreset('week1_baseline', null),
  });
  const notice = mount(
    <DaysWithoutCheckIn session={session} sessions={[first, session]} students={[]} />,
  );
  expect(notice.textContent).toContain('Then an admin must correct the start date');
  expect(notice.textContent).not.toContain('its lessons then come first');
});

test('a Saturday on paper is typed in before the next papers are printed: its lessons come again', async () => {
  await signInAs('LEAD_TEACHER');
  const today = dayNumberOf(localDate());
  const club_plan = { ...aPlan([aBlock('station_split')]), lessons: {} };
  const dayAgo = (days: number, fields = {}) =>
    aSession({ class_session_id: `${days}`, session_date: dateOfDay(today - days), ...fields });
  // The ids are the days gone by, "14", "7" and "0". Only the oldest is given a plan here; the
  // middle one is the day held on paper.
  const [taught, onPaper, next] = [dayAgo(14, { club_plan }), dayAgo(7), dayAgo(0)];
  const noticeOf = (...sessions: ReturnType<typeof aSession>[]) =>
    mount(<DaysWithoutCheckIn session={next} sessions={[...sessions, next]} students={[]} />)
      .textContent;
  expect(noticeOf(taught, onPaper)).toContain(
    'First open that day in Teach › Sessions and mark who came',
  );
  // An end time on the paper day is enough to silence the notice, although nobody was marked.
  expect(noticeOf(taught, { ...onPaper, ended_at: `${onPaper.session_date}T12:00:00Z` })).toBe('');
  // The same day alone brings no notice either: it takes the earlier, planned day before it.
  expect(noticeOf(onPaper)).toBe('');
});

test('the sheets of a first day are asked for as long as none is typed in, also after a day without tests', async () => {
  await signInAs('LEAD_TEACHER');
  const today = dayNumberOf(localDate());
  const dayAgo = (days: number, fields = {}) =>
    aSession({ class_session_id: `${days}`, session_date: dateOfDay(today - days), ...fields });
  const first = dayAgo(14, { club_plan: planFromPreset('week1_baseline', null) });
  const planned = dayAgo(7, { club_plan: { ...aPlan([aBlock('station_split')]), lessons: {} } });
  const next = dayAgo(0);
  // One child stands for the whole club, and its last test date alone decides whether the sheets
  // count as typed in.
  const noticeFor = (second: ClassSession, last_assessed_at: string | null) =>
    mount(
      <DaysWithoutCheckIn
        session={next}
        sessions={[first, second, next]}
        students={[aChild({ last_assessed_at })]}
      />,
    ).textContent;
  // The second day is tried with a plan and without one, as the two reach the question about the
  // sheets by different ways.
  for (const second of [planned, dayAgo(7)]) {
    const asked = `Tests on paper on ${sessionLabel(first)}? Type in the sheets`;
    expect(noticeFor(second, null)).toContain(asked);
    // A result from the first day itself, 14 days ago, already counts as typed in, since the
    // comparison includes that date.
    const typedIn = noticeFor(second, `${first.session_date}T12:00:00Z`);
    // Both forms of the notice begin with these words, so this holds for either kind of second
    // day.
    expect(typedIn).toContain(`Nobody was checked in on ${sessionLabel(second)}`);
    expect(typedIn).not.toContain('Type in the sheets');
  }
});
