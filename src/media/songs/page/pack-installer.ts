/*
 * Carries out the three song actions (install from a folder, install online, remove all) and
 * publishes their state in signals. Each one passes through `#run`, which lets a single action in
 * at a time, stores the status its work returns and then counts the installed songs again. An
 * error thrown by the work becomes an `ERROR` status, so callers read the signals and need not
 * catch. `refresh` stands outside that lock and also runs in the middle of an install, to keep the
 * count moving.
 */
import { signal } from '@preact/signals';
import { totalBytes } from '../../../base/listed-file.ts';
import { messageOf, reasonOf } from '../../../base/message-of.ts';
import type { DownloadResult } from '../../../data/downloads/download-files.ts';
import { installFolder, planFolder } from '../../../data/media/songs/folder-pack.ts';
import { downloadPackFiles, fetchSongPackIndex } from '../../../data/media/songs/online-pack.ts';
import { songPackStore } from '../../../data/media/songs/song-pack-store.ts';
import { makeRoomFor } from '../../../data/storage-space.ts';
import {
  type InstallFailure,
  type InstallOutcome,
  installSummaryLine,
  sortPackEntries,
} from '../../../rules/media/songs/pack-install.ts';
import { SOUND_SONGS } from '../../../rules/media/songs/sound-songs.ts';

export interface PackResult {
  readonly kind: 'RESULT';
  readonly line: string;
  readonly failures: readonly InstallFailure[];
  readonly end: DownloadResult<never>['end'];
  /** Songs that were not tried. */
  readonly left: number;
  readonly storageError?: string;
}

export type PackStatus =
  | { readonly kind: 'LOOKING' }
  | { readonly kind: 'ERROR'; readonly error: string }
  | { readonly kind: 'NO_SPACE'; readonly need: number; readonly free: number }
  /** Only a download names its `bytes`: they are paid for. */
  | {
      readonly kind: 'PROGRESS';
      readonly done: number;
      readonly total: number;
      readonly bytes?: number;
    }
  | PackResult;

type PackAction = 'FOLDER' | 'ONLINE' | 'REMOVE';

/**
 * Songs outside this set are refused on install and left out of the count.
 */
const KNOWN: ReadonlySet<string> = new Set(SOUND_SONGS.map(song => song.id));

/** Installs and removes the songs, one action at a time. It outlives the page, as a download does. */
export class PackInstaller {
  /** The installed sounds; null until they have been counted. */
  readonly have = signal<ReadonlySet<string> | null>(null);
  /**
   * Cleared by the next count that succeeds. A failed count leaves `have` as it was.
   */
  readonly countFailure = signal<string | null>(null);
  readonly lastAction = signal<PackAction>('FOLDER');
  readonly status = signal<PackStatus | null>(null);
  readonly isBusy = signal(false);
  readonly isCancelling = signal(false);

  async refresh(): Promise<void> {
    try {
      const installed = await songPackStore.installed();
      // A new set for each count, because a signal tells its readers of a change only when the
      // value is another object.
      this.have.value = new Set([...installed.keys()].filter(id => KNOWN.has(id)));
      this.countFailure.value = null;
    } catch (error) {
      this.countFailure.value = `Could not read the songs: ${messageOf(error)}`;
    }
  }

  installFolder(files: readonly File[]): Promise<void> {
    const failed = (error: unknown) => `Could not read the folder (${reasonOf(error)}).`;
    return this.#run('FOLDER', failed, async () => {
      const plan = await planFolder(files, KNOWN);
      if (!plan.ok) return { kind: 'ERROR', error: plan.error };
      // With nothing to install the room is not asked about, so a full device still gets its
      // result line.
      const shortfall = plan.jobs.length > 0 && (await makeRoomFor(plan.bytes));
      if (shortfall) return { kind: 'NO_SPACE', ...shortfall };

      // Songs that failed in planning go in first and so head the list of failures.
      const outcomes: InstallOutcome[] = [...plan.early];
      for (const [done, { entry, file }] of plan.jobs.entries()) {
        this.status.value = { kind: 'PROGRESS', done, total: plan.jobs.length };
        // From the second turn on, a song has just been dealt with. The count is not awaited, so
        // it does not hold up the next song; `#run` counts after the last one.
        if (done > 0) void this.refresh();
        // This is the imported function for one song, not the method around it.
        outcomes.push(await installFolder(entry, file));
      }
      return resultOf(installSummaryLine(outcomes, plan.already), outcomes);
    });
  }

  installOnline(base: string): Promise<void> {
    const failed = (error: unknown) =>
      `Could not reach the online song pack (${reasonOf(error)}). Check the internet and try again.`;
    return this.#run('ONLINE', failed, async () => {
      const index = await fetchSongPackIndex(base);
      if (!index.ok) {
        const error = `The online song pack is not readable: ${index.errors.join(' ')}`;
        return { kind: 'ERROR', error };
      }
      // Read from the store because `have` keeps ids alone, while a changed song is told by its
      // hash.
      const installed = await songPackStore.installed();
      const { have, todo } = sortPackEntries(index.value.videos, installed, KNOWN);
      if (todo.length === 0) return resultOf('All the songs are on this device.');
      const bytes = totalBytes(todo);
      const shortfall = await makeRoomFor(bytes);
      if (shortfall) return { kind: 'NO_SPACE', ...shortfall };

      const { outcomes, ...ending } = await downloadPackFiles(base, todo, {
        // A function and not a value, so that a cancel pressed during the download is seen.
        stopped: () => this.isCancelling.value,
        onProgress: (done, total, underWay) => {
          this.status.value = { kind: 'PROGRESS', done, total, bytes };
          if (!underWay) void this.refresh();
        },
      });
      const result = resultOf(installSummaryLine(outcomes, have.length), outcomes);
      // The order of the spreads matters: `ending` has to replace the `DONE` that `resultOf` fills
      // in. With three songs to do and one outcome, `left` is 2.
      return { ...result, ...ending, left: todo.length - outcomes.length };
    });
  }

  /** The song under way is finished first. */
  cancel(): void {
    this.isCancelling.value = true;
  }

  removeAll(): Promise<void> {
    const failed = (error: unknown) => `Could not remove the songs: ${messageOf(error)}`;
    return this.#run('REMOVE', failed, async () => {
      await songPackStore.removeAll();
      return resultOf('Removed all the songs from this device.');
    });
  }

  async #run(
    action: PackAction,
    failed: (error: unknown) => string,
    work: () => Promise<PackStatus>,
  ): Promise<void> {
    // No await stands between this check and the next line, so two quick presses cannot both get
    // in. The second call resolves without doing anything.
    if (this.isBusy.value) return;
    this.isBusy.value = true;
    // A cancel is not cleared when its action ends, so it has to be cleared here or it would stop
    // the next download.
    this.isCancelling.value = false;
    this.lastAction.value = action;
    // Removing has no search to show, so the old result is just taken away.
    this.status.value = action === 'REMOVE' ? null : { kind: 'LOOKING' };
    try {
      this.status.value = await work();
    } catch (error) {
      this.status.value = { kind: 'ERROR', error: failed(error) };
    }
    this.isBusy.value = false;
    await this.refresh();
  }
}

/**
 * The defaults fit a run that reached its end. The online install overrides them.
 */
function resultOf(line: string, outcomes: readonly InstallOutcome[] = []): PackResult {
  const failures = outcomes.filter(outcome => !outcome.ok);
  return { kind: 'RESULT', line, failures, end: 'DONE', left: 0 };
}
