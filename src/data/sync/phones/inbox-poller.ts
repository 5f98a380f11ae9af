import { inboxPackUrl } from '../../../rules/devices/helper/helper-address.ts';
import type { HelperFindState } from '../../../rules/devices/helper/helper-search.ts';
import type { TextResult } from '../../../rules/devices/packs/pack-text.ts';
import {
  type PhonePack,
  packListKey,
  parsePackList,
} from '../../../rules/devices/packs/phone-packs.ts';
import { discoverHelper, probeHelper } from '../../devices/find-helper.ts';
import { askHelper, fetchHelperJson } from '../../devices/helper-request.ts';

export const INBOX_POLL_MS = 5000;
/** A search is up to twenty requests. */
const SEARCH_EVERY_MS = 30_000;

/** The laptop's side of the helper's inbox: finds the helper and follows what waits there. */
export class InboxPoller {
  readonly #onPacks: (packs: readonly PhonePack[]) => void;
  #base: string | null = null;
  #packs: readonly PhonePack[] = [];
  /** By a clock that nobody can set back. */
  #searchedAtMs = Number.NEGATIVE_INFINITY;
  #tick: Promise<void> | null = null;
  /** Counts stops and deletions: a list that was asked for before one of them is out of date. */
  #changes = 0;
  #users = 0;
  #timer: ReturnType<typeof setInterval> | undefined;

  constructor(onPacks: (packs: readonly PhonePack[]) => void) {
    this.#onPacks = onPacks;
  }

  get base(): string | null {
    return this.#base;
  }

  /** Polls until everybody who started it has called the function that this gives. */
  start(): () => void {
    this.#users += 1;
    if (this.#users === 1) {
      this.#timer = setInterval(() => this.#poll(), INBOX_POLL_MS);
      this.#poll();
    }
    let isStopped = false;
    return () => {
      if (isStopped) return;
      isStopped = true;
      this.#users -= 1;
      if (this.#users > 0) return;
      clearInterval(this.#timer);
      this.#changes += 1;
      this.#setPacks([]);
    };
  }

  /** Looks at once, also where the browser must ask first. `READY` when there is a helper. */
  async checkNow(): Promise<HelperFindState> {
    let find: HelperFindState = 'NOT_STARTED';
    // A tick under way may not have found the helper yet, or may not be allowed to look.
    while (this.#tick) await this.#tick;
    await this.#run(async () => {
      if (this.#base) await this.#fetchInbox();
      if (this.#base) return;
      await this.#search(async () => {
        const found = await probeHelper();
        find = found.find;
        return found.base;
      });
    });
    return this.#base ? 'READY' : find;
  }

  async fetchPack(id: string): Promise<TextResult> {
    const failed = (reason: string) => ({ ok: false, reason }) as const;
    if (!this.#base) {
      return failed('The connection helper is not running. Start it, then check again.');
    }
    const answer = await askHelper({ url: inboxPackUrl(this.#base, id) }).catch(() => null);
    if (!answer) return failed('Could not reach the connection helper. Is it still running?');
    if (!answer.ok) return failed(`The helper answered HTTP ${answer.status}.`);
    return { ok: true, text: answer.text };
  }

  async deletePack(id: string): Promise<boolean> {
    if (!this.#base) return false;
    const request = { url: inboxPackUrl(this.#base, id), method: 'DELETE' };
    const answer = await askHelper(request).catch(() => null);
    if (!answer?.ok) return false;
    this.#changes += 1;
    this.#setPacks(this.#packs.filter(pack => pack.id !== id));
    return true;
  }

  #poll(): void {
    if (this.#tick || document.visibilityState !== 'visible') return;
    if (this.#base) void this.#run(() => this.#fetchInbox());
    else if (performance.now() - this.#searchedAtMs >= SEARCH_EVERY_MS) {
      void this.#run(() => this.#search(discoverHelper));
    }
  }

  #run(work: () => Promise<void>): Promise<void> {
    this.#tick = work().finally(() => {
      this.#tick = null;
    });
    return this.#tick;
  }

  async #search(find: () => Promise<string | null>): Promise<void> {
    const changes = this.#changes;
    this.#searchedAtMs = performance.now();
    this.#base = await find();
    if (this.#base && changes === this.#changes) await this.#fetchInbox();
  }

  async #fetchInbox(): Promise<void> {
    const changes = this.#changes;
    const packs = parsePackList(await fetchHelperJson({ url: `${this.#base}/api/inbox` }));
    if (!packs) {
      this.#base = null;
      this.#searchedAtMs = performance.now();
      this.#setPacks([]);
    } else if (changes === this.#changes) this.#setPacks(packs);
  }

  #setPacks(packs: readonly PhonePack[]): void {
    if (packListKey(packs) === packListKey(this.#packs)) return;
    this.#packs = packs;
    this.#onPacks(packs);
  }
}
