/*
 * Mounts small components around `useDailyTasks` and checks what its effects leave behind: backups
 * started, requests for lasting storage, and a stored plan that has been settled. The tests share
 * the store, the `services` object and the chosen backup folder, so the clean-up after each one
 * resets the clock, the backup service and the folder.
 */
import { useSignal } from '@preact/signals';
import { afterEach, expect, test, vi } from 'vitest';
import { forgetBackupFolder } from '../../data/sync/backup/backup-folder.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import { withSessionLessons } from '../../rules/club/classes/session-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { getStore } from '../../store/store.ts';
import { aClass, aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { chooseStick } from '../../testing/sync/folders.ts';
import { useDailyTasks } from './daily-tasks.ts';
import { services } from './services.ts';

afterEach(async () => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  delete services.runBackup;
  await forgetBackupFolder();
});

test('a laptop that only sleeps starts one backup on each day it is unlocked', async () => {
  await chooseStick();
  const days: number[] = [];
  services.runBackup = async () => async () => days.push(new Date().getDate());
  let show = (_club: Cohort | null) => {};
  const Page = () => {
    const club = useSignal<Cohort | null>(null);
    show = next => {
      club.value = next;
    };
    useDailyTasks(club.value);
    return null;
  };
  mount(<Page />);
  // The second 9 is another unlock on the same date: the hook's ref already holds that date, so
  // nothing starts, and four rounds leave three backups.
  for (const day of [9, 9, 10, 11]) {
    // Only `Date` is faked, so the timers that polling depends on keep running. Month 2 is March.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, day, 8) });
    show(aClub());
    await expect.poll(() => days.at(-1)).toBe(day);
    // Going back to null stands for the lock. The component stays mounted, so its refs remember
    // the day across rounds.
    show(null);
    await effectsDone();
  }
  expect(days).toEqual([9, 10, 11]);
});

test('a browser that decides alone is asked to keep the records as long as an adult works', async () => {
  const persist = vi.spyOn(navigator.storage, 'persist').mockResolvedValue(false);
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const Page = () => {
    useDailyTasks(aClub());
    return null;
  };
  mount(<Page />);
  await expect.poll(() => persist.mock.calls.length).toBe(1);
  // An hour holds twelve intervals of five minutes, which with the request at mounting makes 13.
  vi.advanceTimersByTime(3_600_000);
  expect(persist.mock.calls.length).toBeGreaterThan(5);
  persist.mockRestore();
});

test('a coming plan that was stored whole keeps what was picked, and follows the classes', async () => {
  await signInAs('TEACHER');
  const session = sessionOfWeek(4, {}, { session_date: '2099-01-03' });
  const classes = planClasses([aClass()]);
  const facts = { config: aClub().config, sessions: [] };
  const preset = planFromPreset('club_standard_120', null);
  const club_plan = withSessionLessons(preset, facts, classes, session);
  const entries = async () =>
    Object.keys((await getStore().classSessions.get('w4'))!.club_plan!.lessons!);
  await getStore().classSessions.put({ ...session, club_plan });
  // Without this check, the empty list at the end could also mean that the entry was never stored.
  expect(await entries()).toContain('station_split-1@class-1');
  const Page = () => {
    useDailyTasks(aClub());
    return null;
  };
  mount(<Page />);
  // Settling waits 1500 ms after mounting, longer than a poll lasts by default.
  await expect.poll(entries, { timeout: 5000 }).toEqual([]);
});
