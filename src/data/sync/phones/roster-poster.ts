import { helperOutboxUrl } from '../../../rules/devices/helper/helper-address.ts';
import { bundleFingerprint } from '../../../rules/devices/packs/auto-merge.ts';
import { parsePackList, ROSTER_PACK_ID } from '../../../rules/devices/packs/phone-packs.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { askHelper, fetchHelperJson, packPost } from '../../devices/helper-request.ts';
import { packTextOf } from '../../devices/pack-file.ts';
import { encryptBundleFile } from '../bundle-transfer.ts';
import { buildBundle } from '../bundles.ts';

export const ROSTER_REPOST_MS = 15_000;

/** Keeps the laptop's current children's list in the helper's outbox, where phones take it. */
export class RosterPoster {
  #triedAtMs = Number.NEGATIVE_INFINITY;
  /** Of the list that the helper last took. Sealing is slow, so an unchanged one is not sent again. */
  #fingerprint: string | null = null;

  async postWhenDue(base: string, club: Cohort): Promise<void> {
    if (performance.now() - this.#triedAtMs < ROSTER_REPOST_MS) return;
    this.#triedAtMs = performance.now();
    const url = helperOutboxUrl(base);
    const held = parsePackList(await fetchHelperJson({ url }));
    if (!held) return;
    const bundle = await buildBundle(club, 'ROSTER');
    const fingerprint = bundleFingerprint(bundle);
    if (fingerprint === this.#fingerprint && held.some(({ id }) => id === ROSTER_PACK_ID)) return;
    const text = await packTextOf(await encryptBundleFile(bundle, club.transfer_secret));
    const answer = await askHelper(packPost(url, ROSTER_PACK_ID, text)).catch(() => null);
    if (answer?.ok) this.#fingerprint = fingerprint;
  }
}
