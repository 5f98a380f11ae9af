import { decodePackText } from '../../../rules/devices/packs/pack-text.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { parseBundleEnvelope } from '../../../rules/sync/bundle/bundle-envelope.ts';
import { packErrorText } from '../../../rules/sync/bundle/bundle-error-texts.ts';
import type { SyncBundle } from '../../../rules/sync/bundle/sync-bundle.ts';
import { openBundleFile } from '../bundle-transfer.ts';

export type OpenedPack =
  | { readonly ok: true; readonly bundle: SyncBundle }
  | { readonly ok: false; readonly reason: string };

/**
 * The bundle in a pack of this club, or the sentence that says why there is none. Anybody on the Wi-Fi can
 * leave a pack that takes minutes to try: with `maxIterations` such a one is refused unopened.
 */
export async function openPack(
  packText: string,
  club: Cohort,
  maxIterations = Number.POSITIVE_INFINITY,
): Promise<OpenedPack> {
  const file = decodePackText(packText);
  if (!file.ok) return file;
  const head = parseBundleEnvelope(file.text);
  if (head.ok && head.header.cohort_id !== club.cohort_id) {
    return { ok: false, reason: packErrorText('OTHER_COHORT') };
  }
  if (head.ok && head.iterations > maxIterations) {
    return { ok: false, reason: packErrorText('UNSUPPORTED') };
  }
  const opened = await openBundleFile(file.text, club.transfer_secret);
  return opened.ok ? opened : { ok: false, reason: packErrorText(opened.error) };
}
