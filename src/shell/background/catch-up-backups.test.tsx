/*
 * Steps through the looks of the catch-up timer by hand and records the store's change count at
 * each backup.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { forgetBackupFolder } from '../../data/sync/backup/backup-folder.ts';
import { getStore } from '../../store/store.ts';
import { aClub, aSession } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { chooseStick } from '../../testing/sync/folders.ts';
import { router } from '../routing/router.ts';
import { useCatchUpBackups } from './catch-up-backups.ts';
import { services } from './services.ts';

afterEach(async () => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  delete services.runBackup;
  await forgetBackupFolder();
});

test('a backup follows once nothing more is stored, and never while a child reads', async () => {
  await signInAs('LEAD_TEACHER');
  await chooseStick();
  const counts: number[] = [];
  services.runBackup = async () => async () => counts.push(await getStore().changeCount());
  const path = vi.spyOn(router, 'path', 'get').mockReturnValue('/');
  const asked = vi.spyOn(getStore(), 'changeCount');
  // Only intervals are faked, so promises and the polling of expect go on in real time.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const look = async () => {
    asked.mockClear();
    vi.advanceTimersByTime(20_000);
    await expect.poll(() => asked).toHaveBeenCalled();
    // Waits for the counts themselves, so that one look has its answer before the next begins.
    await Promise.all(asked.mock.results.map(({ value }) => value));
  };
  const Page = () => {
    useCatchUpBackups(aClub());
    return null;
  };
  mount(<Page />);
  // The look on mounting has nothing to compare with and backs up nothing; the next finds the same
  // count and does.
  await expect.poll(() => asked.mock.calls.length).toBe(1);
  const atUnlock = await getStore().changeCount();
  await look();
  await expect.poll(() => counts).toEqual([atUnlock]);

  await getStore().classSessions.put(aSession());
  // This look sees the new count, the one on "/assess" finds it quiet but holds back, and the one
  // after it on "/" makes the second backup.
  await look();
  path.mockReturnValue('/assess');
  await look();
  path.mockReturnValue('/');
  await look();
  await expect.poll(() => counts).toEqual([atUnlock, atUnlock + 1]);
});
