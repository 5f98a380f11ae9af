/*
 * Reads the online library and downloads packs, and publishes the state as signals that the panel
 * draws. `look` reads the catalogue and then each pack's list, comparing it with the stories on
 * this device to find the books still missing. `fetchPack` downloads those, writes the audit
 * entry, counts all packs again and only then reports the end. A running visit is kept in a static
 * field, so a panel that is mounted again joins it instead of starting another.
 */
import { signal } from '@preact/signals';
import { totalBytes } from '../../base/listed-file.ts';
import { messageOf, reasonOf } from '../../base/message-of.ts';
import type { DownloadResult } from '../../data/downloads/download-files.ts';
import { makeRoomFor, type Shortfall } from '../../data/storage-space.ts';
import { presentFingerprints } from '../../data/stories/library/listed-books.ts';
import {
  downloadBooks,
  fetchLibraryCatalogue,
  fetchPackIndex,
} from '../../data/stories/library/online-library.ts';
import {
  hasNewStories,
  type ImportSummary,
  importCounts,
  importSummary,
} from '../../rules/stories/import-summary.ts';
import {
  type LibraryBookEntry,
  type LibraryIndex,
  type LibraryPackEntry,
  type PresentStories,
  splitPresentBooks,
} from '../../rules/stories/library/library-lists.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';

/**
 * The two forms are told apart by which key they have, `error` or `index`.
 */
export type PackState =
  | { readonly error: string }
  | {
      /**
       * Kept so that the books can be counted again after a download without asking the network.
       */
      readonly index: LibraryIndex;
      readonly have: number;
      /**
       * Exactly what `fetchPack` will download.
       */
      readonly todo: readonly LibraryBookEntry[];
    };

/** The last download that was asked for. */
export type Download = { readonly pack: string } & (
  | { readonly step: 'NO_SPACE'; readonly shortfall: Shortfall }
  | {
      readonly step: 'RUNNING';
      readonly done: number;
      readonly total: number;
      readonly title: string | null;
    }
  | {
      readonly step: 'ENDED';
      readonly summary: ImportSummary;
      readonly end: DownloadResult<unknown>['end'];
      /** The books that are still to be downloaded. */
      readonly left: number;
      readonly storageError?: string;
    }
);

/** The work behind the "Get books online" panel. A download goes on when the page is left. */
export class LibraryVisit {
  static #downloading: LibraryVisit | null = null;

  /** Whoever comes back, or unlocks, during a download finds it, and does not pay for its books twice. */
  static open(base: string, onImported: () => void): LibraryVisit {
    // A running visit wins over the arguments: its own base stays in use.
    const visit = LibraryVisit.#downloading ?? new LibraryVisit(base, onImported);
    // The page that had asked first may be gone, so the latest one hears of new stories.
    visit.#onImported = onImported;
    return visit;
  }

  readonly isLoading = signal(false);
  readonly error = signal<string | null>(null);
  /**
   * Null until a catalogue has been read and again when reading fails; an empty list is a valid
   * answer.
   */
  readonly packs = signal<readonly LibraryPackEntry[] | null>(null);
  /** A pack has none while its list is read. */
  readonly states = signal<ReadonlyMap<string, PackState>>(new Map());
  readonly download = signal<Download | null>(null);
  readonly isCancelling = signal(false);
  readonly #base: string;
  #onImported: () => void;

  private constructor(base: string, onImported: () => void) {
    this.#base = base;
    this.#onImported = onImported;
  }

  get isDownloading(): boolean {
    return this.download.value?.step === 'RUNNING';
  }

  async look(): Promise<void> {
    // Looking clears `download` and `states`, which a running download still needs.
    if (this.isLoading.value || this.isDownloading) return;
    this.isLoading.value = true;
    this.error.value = null;
    this.download.value = null;
    this.states.value = new Map();
    this.packs.value = await this.#readCatalogue();
    // One pack after another, so the rows fill in as they are read. `#lookAt` turns a failure into
    // that pack's own error, so the rest are still read.
    for (const pack of this.packs.value ?? []) await this.#lookAt(pack);
    this.isLoading.value = false;
  }

  async fetchPack(pack: string): Promise<void> {
    const state = this.states.value.get(pack);
    // No second download can slip in: `#fetchBooks` sets RUNNING before it first waits, so the
    // next call is turned away here.
    if (!state || 'error' in state || this.isDownloading) return;
    LibraryVisit.#downloading = this;
    try {
      await this.#fetchBooks(pack, state.todo);
    } finally {
      LibraryVisit.#downloading = null;
    }
  }

  async #fetchBooks(pack: string, todo: readonly LibraryBookEntry[]): Promise<void> {
    const onProgress = (done: number, total: number, book: LibraryBookEntry | null) => {
      this.download.value = { pack, step: 'RUNNING', done, total, title: book?.title ?? null };
    };
    // A cancel left from the last download would stop this one at once.
    this.isCancelling.value = false;
    onProgress(0, todo.length, null);
    // Asks for room for the missing books only, not for the whole pack.
    const shortfall = await makeRoomFor(totalBytes(todo));
    if (shortfall) {
      this.download.value = { pack, step: 'NO_SPACE', shortfall };
      return;
    }

    // A function, so that the download sees a cancel pressed after it began.
    const stopped = () => this.isCancelling.value;
    const { outcomes, ...ending } = await downloadBooks(this.#base, pack, todo, {
      stopped,
      onProgress,
    });
    const summary = importSummary(outcomes);
    await writeAudit('STORY_IMPORT', pack, { online: true, ...importCounts(summary) });
    // Before the buttons are free again, or "Continue" would fetch the same books once more.
    await this.#countAgain();
    // `left` counts books without an outcome: 4 asked for and 1 outcome leaves 3. A book that
    // failed with an outcome of its own is not in it; the summary names it.
    this.download.value = {
      pack,
      step: 'ENDED',
      summary,
      ...ending,
      left: todo.length - outcomes.length,
    };
    // Told only of real additions, so a download that added nothing does not disturb the page.
    if (hasNewStories(summary)) this.#onImported();
  }

  async #readCatalogue(): Promise<readonly LibraryPackEntry[] | null> {
    try {
      const catalogue = await fetchLibraryCatalogue(this.#base);
      if (catalogue.ok) return catalogue.value.packs;
      this.error.value = `The online library is not readable: ${catalogue.errors.join(' ')}`;
    } catch (error) {
      this.error.value = `Could not reach the online library (${reasonOf(error)}). Check the internet and try again.`;
    }
    return null;
  }

  async #lookAt({ name, index_sha256 }: LibraryPackEntry): Promise<void> {
    try {
      // The fingerprint from the catalogue goes along, so a list that was changed since is
      // refused.
      const list = await fetchPackIndex(this.#base, name, index_sha256);
      this.#show(
        name,
        list.ok
          ? stateOf(list.value, await presentFingerprints())
          : { error: list.errors.join(' ') },
      );
    } catch (error) {
      this.#show(name, { error: `Could not get its book list (${reasonOf(error)}).` });
    }
  }

  /** Counts the missing books of all packs, because one story may be in several. */
  async #countAgain(): Promise<void> {
    try {
      const present = await presentFingerprints();
      // Walks the map as it was at the start; `#show` puts a new map in its place and leaves this
      // one alone. Packs with an error have no index and keep their message.
      for (const [name, state] of this.states.value) {
        if ('index' in state) this.#show(name, stateOf(state.index, present));
      }
    } catch (error) {
      this.error.value = `Could not read the stories: ${messageOf(error)}`;
    }
  }

  #show(name: string, state: PackState): void {
    // A signal reports a change only when its value is another object, so the map is copied and
    // not altered in place.
    this.states.value = new Map(this.states.value).set(name, state);
  }
}

function stateOf(index: LibraryIndex, present: PresentStories): PackState {
  const { have, todo } = splitPresentBooks(index.books, present);
  return { index, have: have.length, todo };
}
