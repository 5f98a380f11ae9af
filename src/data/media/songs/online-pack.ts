/*
 * Reads the index of a song pack from a server, and downloads songs into the device's database.
 * The shared downloader runs the transfer, while the callbacks here say where a file comes from
 * and how it is saved.
 */
import { listedFileUrl } from '../../../base/listed-file.ts';
import {
  type PackEntry,
  type ParsedIndex,
  parsePackIndex,
  SONG_PACK_KIND,
} from '../../../rules/media/songs/pack-index.ts';
import { type InstallOutcome, installFailure } from '../../../rules/media/songs/pack-install.ts';
import {
  type DownloadHooks,
  type DownloadResult,
  downloadFiles,
} from '../../downloads/download-files.ts';
import { fetchBytes } from '../../downloads/fetch-bytes.ts';
import { songPackStore } from './song-pack-store.ts';

/** `base` ends in a slash. Throws when the server cannot be reached or refuses. */
export async function fetchSongPackIndex(base: string): Promise<ParsedIndex> {
  // Has the browser ask the server before it uses a cached index.
  const bytes = await fetchBytes(base + SONG_PACK_KIND.indexFile, 'no-cache');
  return parsePackIndex(new TextDecoder().decode(bytes));
}

export function downloadPackFiles(
  base: string,
  entries: readonly PackEntry[],
  hooks: Pick<DownloadHooks<PackEntry, InstallOutcome>, 'stopped' | 'onProgress'>,
): Promise<DownloadResult<InstallOutcome>> {
  return downloadFiles<PackEntry, InstallOutcome>(entries, {
    ...hooks,
    // Attempt 0 may be answered from the HTTP cache; a retry goes past it, so a bad cached copy is
    // not read again.
    fetchFile: (entry, attempt) =>
      fetchBytes(listedFileUrl(base, entry), attempt === 0 ? 'default' : 'reload'),
    async save(entry, bytes) {
      await songPackStore.put(entry, bytes);
      return { sound_id: entry.sound_id, ok: true };
    },
    failed: installFailure,
  });
}
