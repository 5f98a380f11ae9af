import { INBOX_POLL_MS } from '../../data/sync/phones/inbox-poller.ts';
import type { RosterPoster } from '../../data/sync/phones/roster-poster.ts';
import { canAutoMergeOn } from '../../rules/devices/packs/auto-merge.ts';
import { type PhonePack, packListKey } from '../../rules/devices/packs/phone-packs.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { LockedError } from '../../store/errors.ts';
import { anyDialogOpen } from '../../ui/dialogs/any-dialog-open.ts';
import { deletePack, fetchPack, foundHelper } from './phone-polling.ts';

// Every device starts the loop, but only one with a helper needs the code of sealing and merging.
const loadMerging = () => import('./apply-pack.ts');
const loadPosting = () => import('../../data/sync/phones/roster-poster.ts');

/** Merges the plain results of phones and offers them the children's list, until it is stopped. */
export function startAutoSync(onMerged: () => void): () => void {
  const sync = new AutoSync(onMerged);
  const timer = setInterval(() => sync.tick(), INBOX_POLL_MS);
  void sync.tick();
  return () => {
    clearInterval(timer);
    sync.stop();
  };
}

export class AutoSync {
  readonly #onMerged: () => void;
  /** Merged, but still on the helper: merging them every tick would flood the activity log. */
  readonly #undeleted = new Set<string>();
  #roster: RosterPoster | undefined;
  #isRunning = false;
  #isStopped = false;

  constructor(onMerged: () => void) {
    this.#onMerged = onMerged;
  }

  async tick(): Promise<void> {
    if (this.#isRunning || document.visibilityState !== 'visible') return;
    this.#isRunning = true;
    await this.#mergeWaitingPacks().catch(logUnlessLocked);
    await this.#postRoster().catch(logUnlessLocked);
    this.#isRunning = false;
  }

  stop(): void {
    this.#isStopped = true;
  }

  #mayMerge(): boolean {
    return (
      !this.#isStopped &&
      session.can('bundle.merge_results') &&
      canAutoMergeOn(router.path) &&
      !anyDialogOpen()
    );
  }

  async #mergeWaitingPacks(): Promise<void> {
    for (const pack of phonesBanner.packs) {
      if (!this.#mayMerge()) return;
      if (phonesBanner.held.includes(pack.id)) continue;
      try {
        await this.#takeIn(pack);
      } catch (error) {
        if (error instanceof LockedError) return;
        // Left as it is, this pack would fail every tick and keep all later ones waiting.
        console.error('Could not merge a pack from a phone', error);
        hold(pack);
      }
    }
  }

  async #takeIn(pack: PhonePack): Promise<void> {
    const key = packListKey([pack]);
    const isThrough = this.#undeleted.has(key) || (await this.#merge(pack));
    if (!isThrough) return;
    if (await deletePack(pack.id)) this.#undeleted.delete(key);
    else this.#undeleted.add(key);
  }

  /** Whether the laptop now has all that is in the pack. */
  async #merge(pack: PhonePack): Promise<boolean> {
    const [fetched, { applyPack }] = await Promise.all([fetchPack(pack.id), loadMerging()]);
    if (!fetched.ok) return false;
    // A child may have begun to read since the pack was fetched.
    const outcome = await applyPack(fetched.text, 'RESULTS_SUMMARY', false, () => this.#mayMerge());
    if (outcome === 'NEEDS_A_PERSON') hold(pack);
    if (outcome === 'MERGED') {
      phonesBanner.merged = true;
      this.#onMerged();
    }
    return outcome === 'MERGED' || outcome === 'NOTHING_NEW';
  }

  async #postRoster(): Promise<void> {
    const [base, club] = [foundHelper(), session.cohort];
    if (this.#isStopped || !base || !club || !session.can('bundle.export')) return;
    this.#roster ??= new (await loadPosting()).RosterPoster();
    await this.#roster.postWhenDue(base, club);
  }
}

function hold({ id }: PhonePack): void {
  phonesBanner.held = [...phonesBanner.held, id];
}

function logUnlessLocked(error: unknown): void {
  if (!(error instanceof LockedError)) console.error('Could not sync with the phones', error);
}
