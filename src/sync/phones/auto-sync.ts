import { sleep } from '../../base/sleep.ts';
import { INBOX_POLL_MS } from '../../data/sync/phones/inbox-poller.ts';
import type { RosterPoster } from '../../data/sync/phones/roster-poster.ts';
import { canAutoMergeOn } from '../../rules/devices/packs/auto-merge.ts';
import { type PhonePack, packListKey } from '../../rules/devices/packs/phone-packs.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import type { StoreName } from '../../store/database.ts';
import { LockedError } from '../../store/errors.ts';
import { getStore } from '../../store/store.ts';
import { anyDialogOpen } from '../../ui/dialogs/any-dialog-open.ts';
import { followPages, stopWaiting } from './page-wait.ts';
import { deletePack, fetchPack, foundHelper } from './phone-polling.ts';

// Every device starts the loop, but only one with a helper needs the code of sealing and merging.
const loadMerging = () => import('./apply-pack.ts');
const loadPosting = () => import('../../data/sync/phones/roster-poster.ts');

/** What phones ask for as soon as the laptop has it: who is here, in which class, and who tests whom. */
const AWAITED: readonly StoreName[] = ['cohorts', 'students', 'teams', 'classSessions'];
/** A check-in stores every mark. Making a list for each would slow the next one. */
const AFTER_CHANGE_MS = 2000;

/** Merges the plain results of phones and offers them the children's list, until it is stopped. */
export function startAutoSync(onMerged: () => void): () => void {
  const sync = new AutoSync(onMerged);
  const timer = setInterval(() => sync.tick(), INBOX_POLL_MS);
  let soon: ReturnType<typeof setTimeout> | undefined;
  const stopListening = getStore().onStored(tables => {
    if (!AWAITED.some(table => tables.has(table))) return;
    clearTimeout(soon);
    soon = setTimeout(() => sync.listChanged(), AFTER_CHANGE_MS);
  });
  const stopFollowing = followPages(() => sync.mergeNow());
  void sync.tick();
  return () => {
    stopFollowing();
    stopListening();
    clearTimeout(soon);
    clearInterval(timer);
    sync.stop();
  };
}

export class AutoSync {
  readonly #onMerged: () => void;
  /** Merged, but still on the helper: merging them every tick would flood the activity log. */
  readonly #undeleted = new Set<string>();
  #roster: RosterPoster | undefined;
  #turn: Promise<void> | null = null;
  #isStopped = false;

  constructor(onMerged: () => void) {
    this.#onMerged = onMerged;
  }

  async tick(): Promise<void> {
    if (this.#turn || document.visibilityState !== 'visible') return;
    this.#turn = this.#takeTurn().finally(() => {
      this.#turn = null;
    });
    await this.#turn;
  }

  /** Offers the phones the list again at once, or after a turn under way, which may have read the old one. */
  async listChanged(): Promise<void> {
    await this.#turn;
    this.#roster?.listChanged();
    await this.tick();
  }

  /** By the next turn the adult may have left the page on which packs merge. */
  async mergeNow(): Promise<void> {
    // A dialog of the page before only goes with it.
    await sleep(0);
    await this.#turn;
    await this.tick();
  }

  stop(): void {
    this.#isStopped = true;
  }

  async #takeTurn(): Promise<void> {
    await this.#mergeWaitingPacks().catch(logUnlessLocked);
    stopWaiting();
    await this.#postRoster().catch(logUnlessLocked);
  }

  #mayMerge(): boolean {
    return (
      !this.#isStopped &&
      session.can('bundle.merge_results') &&
      (phonesBanner.isHoldingPage || canAutoMergeOn(router.path)) &&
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
    const [fetched, { previewPack, storePack }] = await Promise.all([
      fetchPack(pack.id),
      loadMerging(),
    ]);
    if (!fetched.ok) return false;
    const preview = await previewPack(fetched.text, 'RESULTS_SUMMARY', false);
    // That took seconds on an old laptop: a child may have begun to read since.
    if (!this.#mayMerge()) return false;
    if (!preview) {
      hold(pack);
      return false;
    }
    const { outcome, outrun } = await storePack(preview);
    // The newest stands last: a child's decision may have changed to and fro.
    const earlier = phonesBanner.outrun.filter(text => !outrun.includes(text));
    phonesBanner.outrun = [...earlier, ...outrun];
    // A page that waits shows it all, and its rows would move when the notice goes.
    const isSeen = outcome === 'MERGED' && !phonesBanner.isHoldingPage;
    if (isSeen || outrun.length > 0) phonesBanner.merged = true;
    if (outcome === 'MERGED') this.#onMerged();
    return true;
  }

  async #postRoster(): Promise<void> {
    const [base, club] = [foundHelper(), session.cohort];
    phonesBanner.hasHelper = base !== null;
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
