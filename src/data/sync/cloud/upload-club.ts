import { utf8Bytes } from '../../../base/bytes.ts';
import { randomBytes } from '../../../base/random-bytes.ts';
import { sha256Hex } from '../../../base/sha256.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { bundleRefs } from '../../../rules/sync/bundle/bundle-refs.ts';
import { encryptBundle } from '../../../rules/sync/bundle/sealed-bundle.ts';
import { CloudError } from '../../../rules/sync/cloud/cloud-error.ts';
import {
  BUNDLE_ID_RANDOM_BYTES,
  deriveCohortHash,
  deviceTag,
  newBundleId,
} from '../../../rules/sync/cloud/cloud-names.ts';
import { withNamedLock } from '../../../store/named-lock.ts';
import { getStore, type Store } from '../../../store/store.ts';
import { BUNDLE_FACILITIES } from '../bundle-transfer.ts';
import { buildBundle } from '../bundles.ts';
import type { CloudLine } from './cloud-line.ts';
import { fetchChunkSize, type UploadState, uploadBundle } from './cloud-requests.ts';
import {
  clearUpload,
  isUploadOutdated,
  noteUploaded,
  readUpload,
  saveUpload,
  saveUploadState,
  type Upload,
} from './stored-upload.ts';

export interface Uploaded {
  readonly type: 'DONE';
  readonly size: number;
  readonly resumedFrom: number;
}

export type UploadResult = Uploaded | { readonly type: 'NOTHING' };

export interface UploadProgress {
  readonly sent: number;
  readonly size: number;
}

export interface UploadJob {
  /** Uploads also when nothing is new. */
  readonly force: boolean;
  readonly onProgress: (progress: UploadProgress) => void;
  /** After each file that the server has whole: a run can send two. */
  readonly onUploaded: (upload: Uploaded) => Promise<void>;
}

/** Finishes an upload that stopped part-way, then sends what is new since. */
export function uploadFullBundle(
  line: CloudLine,
  known: Cohort,
  job: UploadJob,
  store: Store = getStore(),
): Promise<UploadResult> {
  // An upload outlives its page, and there is one stored upload for all windows.
  return withNamedLock('quorvel:cloud-sync-upload', async () => {
    const chunk = await fetchChunkSize(line);
    let result: UploadResult = { type: 'NOTHING' };
    for (const force of [job.force, false]) {
      // Another window may have changed the club since this one was unlocked.
      const club = (await store.cohorts.get(known.cohort_id)) ?? known;
      const upload = await nextUpload(line, club, force, store);
      if (!upload) break;
      const resumedFrom = await send(line, upload, chunk, job, store);
      await store.markExported(upload.refs);
      await noteUploaded(store, line.server, upload);
      await clearUpload(store);
      result = { type: 'DONE', size: upload.state.size, resumedFrom };
      await job.onUploaded(result);
    }
    return result;
  });
}

async function nextUpload(
  { server }: CloudLine,
  club: Cohort,
  force: boolean,
  store: Store,
): Promise<Upload | null> {
  const cohort_hash = await deriveCohortHash(club.transfer_secret);
  const stored = await readUpload(store);
  if (stored?.state.cohort_hash === cohort_hash) return stored;
  await clearUpload(store);

  // What was merged from a phone waits for no bundle here, and the server may not have it.
  const isAsked = force || (await isUploadOutdated(store, server, cohort_hash));
  const waiting = new Set((await store.listUnexported()).map(({ id }) => id));
  if (!isAsked && waiting.size === 0) return null;
  const changes = await store.changeCount();
  const bundle = await buildBundle(club, 'FULL', null, store);
  const refs = bundleRefs(bundle);
  // An assessment under way waits too, but no bundle carries it.
  if (!isAsked && !refs.some(({ id }) => waiting.has(id))) return null;

  const bytes = utf8Bytes(await encryptBundle(bundle, club.transfer_secret, BUNDLE_FACILITIES));
  const state = {
    bundle_id: newBundleId(bundle.created_at, randomBytes(BUNDLE_ID_RANDOM_BYTES)),
    cohort_hash,
    device: await deviceTag(cohort_hash, await store.deviceId()),
    created_at: bundle.created_at,
    size: bytes.length,
    sha256: await sha256Hex(bytes),
    received: 0,
  };
  const upload = { state, bytes, refs, changes };
  await saveUpload(store, upload);
  return upload;
}

async function send(
  line: CloudLine,
  { state, bytes }: Upload,
  chunk: number,
  { onProgress }: UploadJob,
  store: Store,
): Promise<number> {
  const report = ({ received, size }: UploadState) => onProgress({ sent: received, size });
  report(state);
  try {
    return await uploadBundle(line, state, bytes, chunk, async next => {
      await saveUploadState(store, next);
      report(next);
    });
  } catch (error) {
    if (isRefusedForGood(error)) await clearUpload(store);
    throw error;
  }
}

/** Such an upload is dropped: it would be refused at every try, and no newer one would ever be made. */
function isRefusedForGood(error: unknown): boolean {
  if (!(error instanceof CloudError)) return false;
  return error.code === 'CHECKSUM' || error.code === 'TOO_LARGE' || error.detail === 'CONFLICT';
}
