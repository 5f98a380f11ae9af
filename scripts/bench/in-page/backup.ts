/*
 * Times a backup of the large club and finds the longest stretch in which the page could not run
 * its timer. One store is set up and filled, a folder is chosen once, and each round backs up the
 * same club into it. The middle of the rounds is taken for each figure by itself, so the two may
 * come from different rounds.
 */
import { chooseBackupFolder } from '../../../src/data/sync/backup/folder-access.ts';
import { runBackup } from '../../../src/data/sync/backup/run-backup.ts';
import { getStore } from '../../../src/store/store.ts';
import { aClub } from '../../../src/testing/club/club.ts';
import { fillLargeClub } from '../harness/large-club.ts';
import { ROUNDS } from '../harness/stopwatch.ts';

/** The milliseconds of the middle round of each measurement. */
export async function measure() {
  const store = getStore();
  await store.initDevice({
    pin: '135790',
    deviceName: 'Laptop',
    firstTeacher: { display_name: 'Ada', seat: null, roles: ['ADMIN'] },
  });
  await store.cohorts.put(aClub());
  await fillLargeClub(store);
  // Choosing a folder would open a dialog, so the browser's own private file system answers for
  // it. This has to stand before the folder is chosen.
  Object.assign(window, { showDirectoryPicker: () => navigator.storage.getDirectory() });
  await chooseBackupFolder();

  const rounds = [];
  for (let round = 0; round < ROUNDS; round += 1) rounds.push(await timeBackup());
  const middle = (times: number[]) => times.sort((a, b) => a - b)[Math.floor(ROUNDS / 2)];
  return {
    total: middle(rounds.map(round => round.total)),
    longestPause: middle(rounds.map(round => round.longestPause)),
  };
}

async function timeBackup() {
  const start = performance.now();
  let [lastTick, longestPause] = [start, 0];
  // A tick is due every 4 ms and notes the gap since the one before. Work that holds the thread
  // for 80 ms between two ticks shows up as a gap of at least 80.
  const ticker = setInterval(() => {
    longestPause = Math.max(longestPause, performance.now() - lastTick);
    lastTick = performance.now();
  }, 4);
  const { kind } = await runBackup(aClub(), 'SESSION_END');
  clearInterval(ticker);
  // A backup that ended in another way did other work, so its time must not count as a round.
  if (kind !== 'ok') throw new Error(`The backup ended as ${kind}`);
  return { total: performance.now() - start, longestPause };
}
