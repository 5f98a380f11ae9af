import { useSignal } from '@preact/signals';
import { afterEach, expect, test, vi } from 'vitest';
import { forgetBackupFolder } from '../../data/sync/backup/backup-folder.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { aClub } from '../../testing/club/club.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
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
  for (const day of [9, 9, 10, 11]) {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, day, 8) });
    show(aClub());
    await expect.poll(() => days.at(-1)).toBe(day);
    show(null);
    await effectsDone();
  }
  expect(days).toEqual([9, 10, 11]);
});
