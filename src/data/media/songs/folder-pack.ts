/*
 * Installs songs from a folder that the user picks, in two steps. planFolder reads the song list,
 * compares it with what is installed and sorts the entries into jobs, songs already there and
 * early failures, without storing anything. installFolder then takes one job, checks the file
 * against its entry and saves it.
 */
import type { Bytes } from '../../../base/bytes.ts';
import { checkListedFile, totalBytes } from '../../../base/listed-file.ts';
import { messageOf, reasonOf } from '../../../base/message-of.ts';
import { pathIn, pickedPath } from '../../../base/picked-path.ts';
import { sha256Hex } from '../../../base/sha256.ts';
import {
  type PackEntry,
  parsePackIndex,
  SONG_PACK_KIND,
} from '../../../rules/media/songs/pack-index.ts';
import {
  findIndexFolder,
  type InstallFailure,
  type InstallOutcome,
  installFailure,
  sortPackEntries,
} from '../../../rules/media/songs/pack-install.ts';
import { songPackStore } from './song-pack-store.ts';

interface FolderJob {
  readonly entry: PackEntry;
  readonly file: File;
}

export type FolderPlan =
  | { readonly ok: false; readonly error: string }
  | {
      readonly ok: true;
      readonly jobs: readonly FolderJob[];
      readonly already: number;
      /** What fails before any song is read. */
      readonly early: readonly InstallFailure[];
      /**
       * The sum of the sizes that the song list states for the jobs, so no song has to be read for
       * it.
       */
      readonly bytes: number;
    };

const NO_INDEX = 'There is no songs.json in this folder. Choose the video-pack folder.';
const NOT_IN_FOLDER = 'It is in the song list but not in the folder. Copy the folder again.';

/** What a picked folder would add. Throws when its song list cannot be read. */
export async function planFolder(
  files: readonly File[],
  known: ReadonlySet<string>,
): Promise<FolderPlan> {
  // If two files share a path, the later one wins.
  const byPath = new Map(files.map(file => [pickedPath(file), file]));
  const folder = findIndexFolder([...byPath.keys()]);
  if (folder === undefined) return { ok: false, error: NO_INDEX };
  // The assertion relies on findIndexFolder returning only a folder whose index file is among
  // these paths.
  const index = parsePackIndex(await byPath.get(pathIn(folder, SONG_PACK_KIND.indexFile))!.text());
  if (!index.ok) return { ok: false, error: index.errors.join(' ') };

  const installed = await songPackStore.installed();
  const { have, todo, unknown } = sortPackEntries(index.value.videos, installed, known);
  const early = unknown.map(entry => installFailure(entry, SONG_PACK_KIND.unknownSound));
  const jobs: FolderJob[] = [];
  for (const entry of todo) {
    const file = byPath.get(pathIn(folder, entry.file));
    if (file) jobs.push({ entry, file });
    else early.push(installFailure(entry, NOT_IN_FOLDER));
  }
  const bytes = totalBytes(jobs.map(job => job.entry));
  return { ok: true, jobs, already: have.length, early, bytes };
}

/** Reads, checks and stores one song. */
export async function installFolder(entry: PackEntry, file: File): Promise<InstallOutcome> {
  // A failed read or save comes back as an outcome instead of an error, so a caller can go on with
  // the next song.
  let bytes: Bytes;
  try {
    bytes = new Uint8Array(await file.arrayBuffer());
  } catch (error) {
    return installFailure(entry, `Could not read it from the folder: ${messageOf(error)}`);
  }
  // Length and hash are checked before the store is touched, so a damaged copy never gets saved.
  const fault = checkListedFile(entry, bytes.length, await sha256Hex(bytes));
  if (fault) return installFailure(entry, `${fault} It was not installed. Copy it again.`);
  try {
    await songPackStore.put(entry, bytes);
  } catch (error) {
    return installFailure(entry, `Could not save it on this device (${reasonOf(error)}).`);
  }
  return { sound_id: entry.sound_id, ok: true };
}
