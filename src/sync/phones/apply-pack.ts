import { openPack } from '../../data/sync/phones/open-pack.ts';
import { autoMergeable, mergeChanged } from '../../rules/devices/packs/auto-merge.ts';
import { ITERATIONS } from '../../rules/sync/bundle/sealed-bundle.ts';
import type { BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import { lostCheckIns } from '../../rules/sync/merge/lost-check-ins.ts';
import { session } from '../../shell/session/session.ts';
import { mergeIntoDevice, previewHere } from '../merge-into-device.ts';

export type PackOutcome = 'MERGED' | 'NOTHING_NEW' | 'NEEDS_A_PERSON' | 'INTERRUPTED';

/**
 * Merges a pack that leaves nothing to decide. Opening it takes seconds on an old laptop: `mayStore` is asked before
 * anything is written. Fails when the store does.
 */
export async function applyPack(
  packText: string,
  kind: BundleKind,
  mayRemove: boolean,
  mayStore: () => boolean = () => true,
): Promise<PackOutcome> {
  const club = session.cohort;
  const opened = club && (await openPack(packText, club, ITERATIONS));
  const preview =
    opened?.ok && opened.bundle.kind === kind ? await previewHere(opened.bundle) : null;
  if (!mayStore()) return 'INTERRUPTED';
  if (!preview || !autoMergeable(preview.result, mayRemove) || lostCheckIns(preview).length > 0) {
    return 'NEEDS_A_PERSON';
  }
  // What follows from the records, such as a child's level, can change where no record is newer.
  const { keep } = await mergeIntoDevice(preview);
  return mergeChanged(preview.result) || keep.length > 0 ? 'MERGED' : 'NOTHING_NEW';
}
