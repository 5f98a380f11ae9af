import { previewMerge } from '../../data/sync/apply-merge.ts';
import { openPack } from '../../data/sync/phones/open-pack.ts';
import { autoMergeable, mergeChanged } from '../../rules/devices/packs/auto-merge.ts';
import { ITERATIONS } from '../../rules/sync/bundle/sealed-bundle.ts';
import type { BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import type { MergePreview } from '../../rules/sync/merge/merge-bundle.ts';
import { session } from '../../shell/session/session.ts';
import { mergeIntoDevice } from '../merge-into-device.ts';

export type PackOutcome = 'MERGED' | 'NOTHING_NEW' | 'NEEDS_A_PERSON';

/** Merges a pack that leaves nothing to decide. Fails when the store does. */
export async function applyPack(
  packText: string,
  kind: BundleKind,
  isFollowing: boolean,
): Promise<PackOutcome> {
  const preview = await previewPack(packText, kind, isFollowing);
  return preview ? storePack(preview) : 'NEEDS_A_PERSON';
}

/** The slow half, which writes nothing. Null when a person must look at the pack. */
export async function previewPack(
  packText: string,
  kind: BundleKind,
  isFollowing: boolean,
): Promise<MergePreview | null> {
  const club = session.cohort;
  const opened = club && (await openPack(packText, club, ITERATIONS));
  if (!opened?.ok || opened.bundle.kind !== kind) return null;
  const preview = await previewMerge(club, opened.bundle);
  return autoMergeable(preview.result, isFollowing) ? preview : null;
}

export async function storePack(preview: MergePreview): Promise<'MERGED' | 'NOTHING_NEW'> {
  // What follows from the records, such as a child's level, can change where no record is newer.
  const { keep } = await mergeIntoDevice(preview);
  return mergeChanged(preview.result) || keep.length > 0 ? 'MERGED' : 'NOTHING_NEW';
}
