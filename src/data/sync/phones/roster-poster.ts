import { localDate } from '../../../base/dates.ts';
import { helperOutboxUrl } from '../../../rules/devices/helper/helper-address.ts';
import { bundleFingerprint } from '../../../rules/devices/packs/auto-merge.ts';
import {
  type PhonePack,
  packListKey,
  parsePackList,
  ROSTER_PACK_ID,
} from '../../../rules/devices/packs/phone-packs.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { getStore } from '../../../store/store.ts';
import { askHelper, fetchHelperJson, packPost } from '../../devices/helper-request.ts';
import { packTextOf } from '../../devices/pack-file.ts';
import { encryptBundleFile } from '../bundle-transfer.ts';
import { buildBundle } from '../bundles.ts';
import { isOfAnotherClub } from './open-pack.ts';

export const ROSTER_REPOST_MS = 15_000;

/** Keeps the laptop's current children's list in the helper's outbox, where phones take it. */
export class RosterPoster {
  #triedAtMs = Number.NEGATIVE_INFINITY;
  /**
   * Of the list that the helper last took. Sealing is slow, so an unchanged one is sent again only on another
   * day: phones call yesterday's old.
   */
  #fingerprint: string | null = null;
  /** The day and the changes stored by then: while both stay, an old laptop is spared making the list anew. */
  #madeAt = '';
  /** The pack on the helper that was last seen to be this club's. */
  #ownPack = '';

  /** Phones ask for a change within seconds, so the next post must not wait its time. */
  listChanged(): void {
    this.#triedAtMs = Number.NEGATIVE_INFINITY;
  }

  async postWhenDue(base: string, club: Cohort): Promise<void> {
    if (performance.now() - this.#triedAtMs < ROSTER_REPOST_MS) return;
    this.#triedAtMs = performance.now();
    const url = helperOutboxUrl(base);
    const packs = parsePackList(await fetchHelperJson({ url }));
    if (!packs) return;
    const held = packs.find(({ id }) => id === ROSTER_PACK_ID);
    const isThere = async () => held !== undefined && (await this.#isOwn(held, base, club));
    const today = localDate();
    // The session reads the club a moment after it was stored.
    const madeAt = `${today} ${await getStore().changeCount()} ${club.updated_at}`;
    if (madeAt === this.#madeAt && (await isThere())) return;
    const bundle = await buildBundle(club, 'ROSTER');
    const fingerprint = `${today} ${bundleFingerprint(bundle)}`;
    if (fingerprint !== this.#fingerprint || !(await isThere())) {
      const text = await packTextOf(await encryptBundleFile(bundle, club.transfer_secret));
      const answer = await askHelper(packPost(url, ROSTER_PACK_ID, text)).catch(() => null);
      if (!answer?.ok) return;
    }
    this.#fingerprint = fingerprint;
    this.#madeAt = madeAt;
  }

  /** A window with another club, such as the sample club, leaves its list in the same place. */
  async #isOwn(pack: PhonePack, base: string, club: Cohort): Promise<boolean> {
    const key = packListKey([pack]);
    if (key === this.#ownPack) return true;
    const answer = await askHelper({ url: helperOutboxUrl(base, pack.id) }).catch(() => null);
    if (!answer?.ok || isOfAnotherClub(answer.text, club)) return false;
    this.#ownPack = key;
    return true;
  }
}
