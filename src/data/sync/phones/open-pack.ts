import { decodePackText } from '../../../rules/devices/packs/pack-text.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { readBundleHeader } from '../../../rules/sync/bundle/bundle-envelope.ts';
import { packErrorText } from '../../../rules/sync/bundle/bundle-error-texts.ts';
import type { SyncBundle } from '../../../rules/sync/bundle/sync-bundle.ts';
import { openBundleFile } from '../bundle-transfer.ts';

export type OpenedPack =
  | { readonly ok: true; readonly bundle: SyncBundle }
  | { readonly ok: false; readonly reason: string };

/** The bundle in a pack of this club, or the sentence that says why there is none. */
export async function openPack(packText: string, club: Cohort): Promise<OpenedPack> {
  const file = decodePackText(packText);
  if (!file.ok) return file;
  const head = readBundleHeader(file.text);
  if (head.ok && head.header.cohort_id !== club.cohort_id) {
    return { ok: false, reason: packErrorText('OTHER_COHORT') };
  }
  const opened = await openBundleFile(file.text, club.transfer_secret);
  return opened.ok ? opened : { ok: false, reason: packErrorText(opened.error) };
}
