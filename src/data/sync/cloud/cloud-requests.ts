/*
 * Asks a sync server for its chunk size, and uploads, lists and downloads bundles there. Each call
 * goes through `withRetries` with a judge that turns the answer into an outcome; the loops here
 * act on it, and `throwFor` ends those that can't go on. Nothing is stored here: progress is
 * handed to `onState` and `onPiece` and awaited before the next request, so a caller that saves it
 * can resume.
 */
import type { Bytes } from '../../../base/bytes.ts';
import { sha256Hex } from '../../../base/sha256.ts';
import { CloudError } from '../../../rules/sync/cloud/cloud-error.ts';
import type { BundleInfo } from '../../../rules/sync/cloud/cloud-listing.ts';
import {
  type CloudAnswer,
  chunkSizeOutcome,
  type FilePiece,
  listingOutcome,
  nextRange,
  rangeOutcome,
  throwFor,
  uploadOutcome,
} from '../../../rules/sync/cloud/cloud-outcomes.ts';
import { type CloudLine, withRetries } from './cloud-line.ts';

const PAGE_SIZE = 100;
/**
 * Ends the listing even if the server says without end that there is more.
 */
const MAX_PAGES = 1000;

/**
 * What it takes to resume an upload. `size` and `sha256` describe the whole file and stay fixed,
 * while `received` moves.
 */
export interface UploadState {
  readonly bundle_id: string;
  readonly cohort_hash: string;
  readonly device: string;
  readonly created_at: string;
  readonly size: number;
  readonly sha256: string;
  /** How many bytes the server has confirmed. */
  readonly received: number;
}

const folderPath = (cohortHash: string) => `/v1/cohorts/${cohortHash}/bundles`;

export async function fetchChunkSize(line: CloudLine): Promise<number> {
  const outcome = await withRetries(line, { path: '/v1/info' }, chunkSizeOutcome);
  return outcome.type === 'OK' ? outcome.value : throwFor(outcome);
}

/** Sends what the server does not hold yet, and gives the byte that it went on from. */
export async function uploadBundle(
  line: CloudLine,
  state: UploadState,
  bytes: Bytes,
  chunk: number,
  onState: (state: UploadState) => Promise<void>,
): Promise<number> {
  const { size, sha256, device, created_at: created } = state;
  // Checked before any request, as offsets and checksum would otherwise describe another file.
  if (bytes.length !== size) {
    throw new RangeError('uploadBundle: bytes do not match the upload state');
  }
  const path = `${folderPath(state.cohort_hash)}/${state.bundle_id}`;
  const judge = (answer: CloudAnswer) => uploadOutcome(answer, size);
  let { received } = state;
  const confirm = (count: number) => {
    received = count;
    return onState({ ...state, received });
  };

  // The server may hold more or less than was noted here, so its own count replaces ours. From 0
  // there is nothing to ask.
  if (received > 0) {
    const held = await withRetries(line, { path: `${path}/status` }, judge);
    if (held.type === 'COMPLETE') await confirm(size);
    else if (held.type === 'PROGRESS') await confirm(held.received);
    else if (held.type === 'NONE') await confirm(0);
    else throwFor(held);
    if (held.type === 'COMPLETE') return size;
  }

  // Kept apart, because `received` moves on, and back to 0 after a restart.
  const resumedFrom = received;
  let hasRestarted = false;
  // Answers can set `received` back, so the rounds are capped: 2500 bytes in chunks of 1000 get 4
  // * 3 + 8 = 20.
  for (let round = 0; round < 4 * Math.ceil(size / chunk) + 8; round += 1) {
    // No range is left when all bytes are confirmed but the server has not called the file
    // complete. An empty piece at 0 then gets another answer from it.
    const { start, end } = nextRange(size, received, chunk) ?? { start: 0, end: 0 };
    const call = {
      path,
      query: { offset: start, size, sha256, device, created },
      headers: { 'Content-Type': 'application/octet-stream' },
      body: bytes.slice(start, end),
    };
    const outcome = await withRetries(line, call, judge);
    switch (outcome.type) {
      case 'COMPLETE':
        await confirm(size);
        return resumedFrom;
      case 'PROGRESS':
      case 'OFFSET':
        await confirm(outcome.received);
        break;
      case 'NONE':
        await confirm(0);
        break;
      case 'CHECKSUM':
        // One restart from byte 0 is allowed; a second wrong checksum ends the upload.
        if (hasRestarted) throw new CloudError('CHECKSUM');
        hasRestarted = true;
        await confirm(0);
        break;
      default:
        throwFor(outcome);
    }
  }
  throw new CloudError('SERVER', 'upload did not finish');
}

export async function listBundles(
  line: CloudLine,
  cohortHash: string,
  since: string | null,
): Promise<{ bundles: BundleInfo[]; next: string | null }> {
  const bundles: BundleInfo[] = [];
  let next = since;
  for (let page = 0; page < MAX_PAGES; page += 1) {
    // Without a cursor `since` is left out of the query altogether.
    const query = { ...(next !== null && { since: next }), limit: PAGE_SIZE };
    const outcome = await withRetries(
      line,
      { path: folderPath(cohortHash), query },
      listingOutcome,
    );
    if (outcome.type !== 'OK') throwFor(outcome);
    bundles.push(...outcome.value.bundles);
    // A page without a cursor keeps the last one, so an empty listing does not lose the place.
    next = outcome.value.next ?? next;
    if (!outcome.value.more) break;
  }
  return { bundles, next };
}

/** Fetches what `held`, the file's first pieces, still lacks. A piece that starts at 0 replaces all. */
export async function downloadBundle(
  line: CloudLine,
  { cohort_hash, info }: { cohort_hash: string; info: BundleInfo },
  held: readonly Bytes[],
  chunk: number,
  onPiece: (piece: FilePiece) => Promise<void>,
): Promise<Bytes> {
  const path = `${folderPath(cohort_hash)}/${info.id}`;
  const heldSize = held.reduce((sum, piece) => sum + piece.length, 0);
  // More bytes than the file has can't be its beginning, so they are dropped. Exactly as many lead
  // straight to the checksum.
  let pieces = heldSize <= info.size ? [...held] : [];
  let range = nextRange(info.size, pieces.length > 0 ? heldSize : 0, chunk);
  while (range) {
    const { start, end } = range;
    // The end of a Range header is inclusive: 1000 to 2000 is asked for as `bytes=1000-1999`.
    const call = { path, headers: { Range: `bytes=${start}-${end - 1}` } };
    const outcome = await withRetries(line, call, answer => rangeOutcome(answer, start, info.size));
    if (outcome.type !== 'OK') throwFor(outcome);
    const piece = outcome.value;
    // A server may send the file from its start whatever was asked; keeping the earlier pieces
    // would double them.
    if (piece.start === 0) pieces = [];
    pieces.push(piece.bytes);
    await onPiece(piece);
    // Counts from what arrived, not from what was asked: ten bytes from 1000 lead on to 1010.
    range = nextRange(info.size, piece.start + piece.bytes.length, chunk);
  }
  const bytes = new Uint8Array(await new Blob(pieces).arrayBuffer());
  // Covers the held pieces, too. `onPiece` has seen all new ones by now, so a caller that stored
  // them must drop them on this error.
  if ((await sha256Hex(bytes)) !== info.sha256) throw new CloudError('CHECKSUM');
  return bytes;
}
