import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { forgetBackupFolder } from '../../data/sync/backup/backup-folder.ts';
import { runBackup } from '../../data/sync/backup/run-backup.ts';
import { openBundleFile } from '../../data/sync/bundle-transfer.ts';
import { getStore } from '../../store/store.ts';
import { aClub, aSession } from '../../testing/club/club.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { chooseStick, namesIn, pullOut } from '../../testing/sync/folders.ts';
import { hasLastSaves } from '../../ui/last-saves.ts';
import { LockScreen } from '../lock/LockScreen.tsx';
import { router } from '../routing/router.ts';
import { session } from '../session/session.ts';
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
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const look = async () => {
    asked.mockClear();
    vi.advanceTimersByTime(20_000);
    await expect.poll(() => asked).toHaveBeenCalled();
    await Promise.all(asked.mock.results.map(({ value }) => value));
  };
  const Page = () => {
    useCatchUpBackups(aClub());
    return null;
  };
  mount(<Page />);
  await expect.poll(() => asked.mock.calls.length).toBe(1);
  const atUnlock = await getStore().changeCount();
  await look();
  await expect.poll(() => counts).toEqual([atUnlock]);

  await getStore().classSessions.put(aSession());
  await look();
  path.mockReturnValue('/assess');
  await look();
  path.mockReturnValue('/');
  await look();
  await expect.poll(() => counts).toEqual([atUnlock, atUnlock + 1]);
});

test('a lock saves the changes that the backup lacks, and says when it can’t', async () => {
  await signInAs('LEAD_TEACHER');
  const stick = await chooseStick();
  services.runBackup = async () => runBackup;
  const Window = () => {
    useCatchUpBackups(session.cohort);
    return session.status === 'locked' ? <LockScreen /> : null;
  };
  mount(<Window />);
  // Effects run after the first frame, and nobody locks before it.
  await expect.poll(hasLastSaves).toBe(true);
  const { teacher_id } = session.teacher!;
  const { transfer_secret } = session.cohort!;
  await getStore().classSessions.put(aSession());
  await session.lock();
  await expect.element(page.getByTestId('lock-backup')).toHaveTextContent('Backup saved.');
  const [name] = await namesIn(stick);
  const file = await (await stick.getFileHandle(name!)).getFile();
  expect(await openBundleFile(await file.text(), transfer_secret)).toMatchObject({
    bundle: { class_sessions: [{ class_session_id: 'session-1' }] },
  });

  const unlock = async () => {
    await session.unlock(teacher_id, TEST_PIN);
    await expect.poll(hasLastSaves).toBe(true);
  };
  await unlock();
  await session.lock();
  await expect.element(page.getByTestId('lock-backup')).not.toBeInTheDocument();
  await unlock();
  await getStore().classSessions.put(aSession());
  await pullOut(stick);
  await session.lock();
  await expect.element(page.getByTestId('lock-backup')).toHaveTextContent('not in the backup');
});
