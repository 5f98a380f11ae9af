import { render } from 'preact';
import { expect, onTestFinished, test, vi } from 'vitest';
import { getStore } from '../store/store.ts';
import { arriveAt } from '../testing/arrive.ts';
import { aSession } from '../testing/club/club.ts';
import { TEST_PIN } from '../testing/memory-store.ts';
import { effectsDone, mount } from '../testing/mount.tsx';
import { signInAs } from '../testing/sign-in.ts';
import { openRoute, rewriteAddress, router } from './routing/router.ts';
import { session } from './session/session.ts';
import { sessionAnchors } from './session-anchors.ts';
import { useWakeOnTodaysSession } from './wake-on-todays-session.ts';

const SATURDAYS = ['2026-03-07', '2026-03-14', '2026-03-21'];

function Shell() {
  useWakeOnTodaysSession(session.status === 'unlocked' ? 'club-1' : null);
  return <p>{sessionAnchors.id}</p>;
}

const itIs = (date: string) => vi.setSystemTime(new Date(`${date}T10:00`));
const named = () => router.query.get('id');
const shows = (date: string) =>
  expect.poll(() => document.querySelector('p')?.textContent).toBe(date);

async function lock(): Promise<string> {
  const { teacher_id } = session.teacher!;
  await session.lock();
  await sessionAnchors.refresh(null);
  await shows('');
  return teacher_id;
}

async function unlock(teacherId: string, date: string): Promise<void> {
  await session.unlock(teacherId, TEST_PIN);
  await sessionAnchors.refresh('club-1');
  await shows(date);
  await effectsDone();
}

test('a laptop that slept or was off since the last club day wakes on the check-in of today', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => {
    vi.useRealTimers();
    sessionStorage.clear();
  });
  itIs('2026-03-07');
  await signInAs('LEAD_TEACHER');
  for (const date of SATURDAYS) {
    await getStore().classSessions.put(aSession({ class_session_id: date, session_date: date }));
  }
  const first = mount(<Shell />);
  await sessionAnchors.refresh('club-1');
  await shows('2026-03-07');
  await unlock(await lock(), '2026-03-07');
  // As when the day is picked in the calendar.
  await arriveAt('/sessions');
  rewriteAddress('/checkin', { id: '2026-03-07' });

  // Awake before the lock comes, the window already knows today's session.
  itIs('2026-03-14');
  await sessionAnchors.reload();
  await shows('2026-03-14');
  await unlock(await lock(), '2026-03-14');
  await expect.poll(named).toBe('2026-03-14');

  // Whoever corrects the last session today stays there.
  openRoute('/checkin', { id: '2026-03-07' });
  await expect.poll(named).toBe('2026-03-07');
  const adult = await lock();
  await unlock(adult, '2026-03-14');
  expect(named()).toBe('2026-03-07');

  // Scores and notes would go into the last lesson, too.
  for (const path of ['/lesson', '/teacher/live-log'] as const) {
    await arriveAt(path, { session: '2026-03-07' });
    const scorer = await lock();
    sessionStorage.setItem('qv-unlocked-on', '2026-03-07');
    await unlock(scorer, '2026-03-14');
    await expect.poll(() => router.query.get('session')).toBe('2026-03-14');
  }

  // Left in the dialog of the last session, whose "End session" was pressed.
  for (const id of ['2026-03-07', null]) {
    await arriveAt('/sessions', id ? { id, end: 1 } : {});
    const admin = await lock();
    sessionStorage.setItem('qv-unlocked-on', '2026-03-07');
    await unlock(admin, '2026-03-14');
    await expect.poll(() => router.path).toBe('/checkin');
    expect([named(), router.query.has('end')]).toEqual(['2026-03-14', false]);
  }
  openRoute('/checkin', { id: '2026-03-07' });
  await expect.poll(named).toBe('2026-03-07');

  // The battery ran flat, and the browser opens the window where it was.
  await lock();
  render(null, first);
  itIs('2026-03-21');
  mount(<Shell />);
  await unlock(adult, '2026-03-21');
  await expect.poll(named).toBe('2026-03-21');
});
