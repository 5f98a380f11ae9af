import { previewList, previewMerge } from '../../data/sync/apply-merge.ts';
import { openPack } from '../../data/sync/phones/open-pack.ts';
import { autoMergeable, mergeChanged } from '../../rules/devices/packs/auto-merge.ts';
import { ITERATIONS } from '../../rules/sync/bundle/sealed-bundle.ts';
import type { BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import type { MergePreview } from '../../rules/sync/merge/merge-bundle.ts';
import { mergeNotices } from '../../rules/sync/merge/merge-notices.ts';
import { session } from '../../shell/session/session.ts';
import { finishBeforeLock } from '../../ui/finish-before-lock.ts';
import { mergeIntoDevice } from '../merge-into-device.ts';

/** What merging a pack would do, if it leaves nothing to decide; null when a person must look at it. */
export async function previewPack(
  packText: string,
  kind: BundleKind,
  isFollowing: boolean,
): Promise<MergePreview | null> {
  const club = session.cohort;
  const opened = club && (await openPack(packText, club, ITERATIONS));
  if (!opened?.ok || opened.bundle.kind !== kind) return null;
  const preview = await (isFollowing ? previewList : previewMerge)(club, opened.bundle);
  return autoMergeable(preview.result, isFollowing) ? preview : null;
}

interface StoredPack {
  outcome: 'MERGED' | 'NOTHING_NEW';
  /** The sentences of `mergeNotices`. */
  outrun: string[];
}

/** Fails when the store does. */
export async function storePack(preview: MergePreview): Promise<StoredPack> {
  // A lock in between would leave out what follows once the records are stored, such as a late child's check-in.
  const { keep } = await finishBeforeLock(mergeIntoDevice(preview));
  // What follows from the records, such as a child's level, can change where no record is newer.
  const hasNews = mergeChanged(preview.result) || keep.length > 0;
  return { outcome: hasNews ? 'MERGED' : 'NOTHING_NEW', outrun: mergeNotices(preview) };
}
