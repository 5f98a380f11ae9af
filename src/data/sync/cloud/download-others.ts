/*
 * Fetches and opens the newest bundle of each other device in a club's folder, and leaves the
 * merging to the caller. A run reads the chunk size, lists the folder from the stored cursor, then
 * downloads and opens the files one after another. The cursor is returned, not saved: until the
 * caller passes it to `saveSinceCursor`, the next run lists the same files again. Pieces are
 * stored as they arrive, so a cut download can go on later.
 */
import type { Bytes } from '../../../base/bytes.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { readBundleHeader } from '../../../rules/sync/bundle/bundle-envelope.ts';
import type { SyncBundle } from '../../../rules/sync/bundle/sync-bundle.ts';
import { CloudError } from '../../../rules/sync/cloud/cloud-error.ts';
import { type BundleInfo, newestPerDevice } from '../../../rules/sync/cloud/cloud-listing.ts';
import { deriveCohortHash, deviceTag } from '../../../rules/sync/cloud/cloud-names.ts';
import { withNamedLock } from '../../../store/named-lock.ts';
import { getStore, type Store } from '../../../store/store.ts';
import { openBundleFile } from '../bundle-transfer.ts';
import type { CloudLine } from './cloud-line.ts';
import { downloadBundle, fetchChunkSize, listBundles } from './cloud-requests.ts';
import { addPiece, clearDownload, type Download, takeUpDownload } from './stored-download.ts';

export interface DownloadProgress {
  /** Counted from 1. */
  readonly index: number;
  readonly count: number;
  /**
   * Includes bytes that an earlier run had already stored.
   */
  readonly received: number;
  readonly size: number;
}

/** How far the club's folder was listed. It means nothing to another server. */
export interface SinceCursor {
  readonly server: string;
  readonly cohortHash: string;
  /**
   * Null when there was no cursor to start from and the listing gave none.
   */
  readonly next: string | null;
}

export interface OtherDevices {
  readonly type: 'OK';
  /** In the order to merge them. */
  readonly bundles: readonly { readonly info: BundleInfo; readonly bundle: SyncBundle }[];
  readonly cursor: SinceCursor;
  /** Files that can't be read or belong to another club. */
  readonly skipped: number;
}

/**
 * A new transfer code gives another hash, and so a cursor of its own.
 */
const cursorName = (cohortHash: string) => `since:${cohortHash}`;

/** The newest upload of every other device since the stored cursor, opened. Nothing is merged. */
export function downloadOtherDevices(
  line: CloudLine,
  transferCode: string,
  club: Cohort | null,
  onProgress: (progress: DownloadProgress) => void,
  store: Store = getStore(),
): Promise<OtherDevices | { readonly type: 'WRONG_SECRET' }> {
  // One run at a time: `clearDownload` is not told which file it is for, so a second run could
  // drop pieces that the first still needs.
  return withNamedLock('quorvel:cloud-sync-download', async () => {
    const chunk = await fetchChunkSize(line);
    const cohortHash = await deriveCohortHash(transferCode);
    // A device without the club has merged nothing, whatever it was shown before.
    const since = club && (await storedSince(line.server, cohortHash, store));
    const listed = await listBundles(line, cohortHash, since);
    // Lets `newestPerDevice` leave out what this device uploaded itself.
    const ownTag = await deviceTag(cohortHash, await store.deviceId());
    const entries = newestPerDevice(listed.bundles, ownTag);

    const bundles = [];
    for (const [at, info] of entries.entries()) {
      const report = (received: number) =>
        onProgress({ index: at + 1, count: entries.length, received, size: info.size });
      const bytes = await fetchFile(line, { cohort_hash: cohortHash, info }, chunk, report, store);
      const text = new TextDecoder().decode(bytes);
      const head = readBundleHeader(text);
      // The header is readable without the code, so a file of another club is passed over before
      // it is opened. Without a club on this device any club will do.
      if (!head.ok || (club && head.header.cohort_id !== club.cohort_id)) continue;
      const opened = await openBundleFile(text, transferCode);
      // A wrong code ends the whole run, and bundles opened before it are not returned. Other
      // errors just skip the file.
      if (opened.ok) bundles.push({ info, bundle: opened.bundle });
      else if (opened.error === 'WRONG_SECRET') return { type: 'WRONG_SECRET' };
    }
    const cursor = { server: line.server, cohortHash, next: listed.next };
    // Whatever was not opened counts as skipped: three files with one opened make 2. The cursor
    // moves past those as well.
    return { type: 'OK', bundles, cursor, skipped: entries.length - bundles.length };
  });
}

/** Once the adult has gone through all bundles of a run: they are not listed again. */
export async function saveSinceCursor(cursor: SinceCursor, store = getStore()): Promise<void> {
  // Without a new cursor the stored one stays as it is.
  if (cursor.next !== null) await store.setCloudState(cursorName(cursor.cohortHash), cursor);
}

async function storedSince(server: string, cohortHash: string, store: Store) {
  const cursor = (await store.getCloudState(cursorName(cohortHash))) as SinceCursor | null;
  // With null the listing starts from the beginning.
  return cursor?.server === server ? cursor.next : null;
}

async function fetchFile(
  line: CloudLine,
  download: Download,
  chunk: number,
  report: (received: number) => void,
  store: Store,
): Promise<Bytes> {
  const held = await takeUpDownload(store, download);
  // Reports before the first request, so a resumed download does not seem to start from 0.
  report(held.reduce((sum, piece) => sum + piece.length, 0));
  try {
    const bytes = await downloadBundle(line, download, held, chunk, async piece => {
      // Stored first and reported second, so progress that was shown is also kept.
      await addPiece(store, download, piece);
      report(piece.start + piece.bytes.length);
    });
    await clearDownload(store);
    return bytes;
  } catch (error) {
    // With a wrong checksum the stored pieces can't be relied on, and resuming would fail the same
    // way. After any other error they stay for the next run.
    if (error instanceof CloudError && error.code === 'CHECKSUM') await clearDownload(store);
    throw error;
  }
}
