import { type Signal, signal } from '@preact/signals';
import { messageOf } from '../../base/message-of.ts';
import {
  loadStorageSpace,
  type Shortfall,
  type StorageSpace,
  shortfallIn,
} from '../../data/storage-space.ts';
import { protectStorage } from '../../data/this-device.ts';
import {
  type BookDetails,
  type TypedDetails,
  typedDetails,
} from '../../rules/stories/conversion/book-details.ts';
import { booksInFolder } from '../../rules/stories/conversion/book-files.ts';
import {
  failedImport,
  hasNewStories,
  type ImportOutcome,
  importCounts,
  importSummary,
} from '../../rules/stories/import-summary.ts';
import { session } from '../../shell/session/session.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import {
  addBookFile,
  addConvertedBook,
  type FileResult,
  type WaitingBook,
} from './add-book-file.ts';

const SKIPPED = 'Skipped: the author, illustrator, licence or web address was missing.';

/** What came of one pick, with the books that were completed or skipped in the form afterwards. */
export interface AddAction {
  readonly progress: { readonly done: number; readonly total: number } | null;
  /** Null until there is something to sum up. */
  readonly outcomes: readonly ImportOutcome[] | null;
  readonly leftOut: number;
  /** Null unless the pick was a folder with book lists. */
  readonly packTitles: readonly string[] | null;
  readonly queue: readonly QueuedBook[];
  readonly notes: readonly { readonly file: string; readonly notes: readonly string[] }[];
  readonly shortfall: Shortfall | null;
  /** Why the whole pick came to nothing. */
  readonly failure: string | null;
}

const NO_ACTION: AddAction = {
  progress: null,
  outcomes: null,
  leftOut: 0,
  packTitles: null,
  queue: [],
  notes: [],
  shortfall: null,
  failure: null,
};

/** A book that waits for its credits, and what was typed of them so far. */
export interface QueuedBook extends WaitingBook {
  readonly typed: Signal<TypedDetails>;
}

/**
 * The work behind the "Add books" panel. The form may settle books while a run converts later ones,
 * and a run goes on when the page is left.
 */
export class BookAdding {
  static readonly #left = new Map<string | undefined, BookAdding>();

  /** An adult who comes back, or unlocks, finds the books that wait and what became of the others. */
  static open(onImported: () => void): BookAdding {
    const adult = session.teacher?.teacher_id;
    const adding = BookAdding.#left.get(adult) ?? new BookAdding();
    BookAdding.#left.delete(adult);
    adding.#onImported = onImported;
    return adding;
  }

  #onImported = () => {};
  /** Who picked the books. By the end of a long run the laptop may be locked, or another adult's. */
  readonly #adult = session.teacher;
  readonly #action = signal(NO_ACTION);
  readonly #space = signal<StorageSpace | null>(null);
  readonly #protection = signal<Awaited<ReturnType<typeof protectStorage>> | null>(null);
  /** The pick and the confirmed books that are being worked on. */
  readonly #tasks = signal(0);
  #hasAskedForProtection = false;

  private constructor() {}

  /** The page is gone. What an adult has seen the end of is over. */
  leave(): void {
    if (this.isBusy || session.status !== 'unlocked')
      BookAdding.#left.set(this.#adult?.teacher_id, this);
  }

  get action(): AddAction {
    return this.#action.value;
  }

  /** Null until it is read. */
  get space(): StorageSpace | null {
    return this.#space.value;
  }

  /** The browser's answer, once it was asked to protect the stories. */
  get protection() {
    return this.#protection.value;
  }

  get isBusy(): boolean {
    return this.#tasks.value > 0 || this.action.queue.length > 0;
  }

  async readSpace(): Promise<StorageSpace> {
    const space = await loadStorageSpace();
    this.#space.value = space;
    return space;
  }

  addFiles(files: readonly File[]): Promise<void> {
    return this.#pick(() => this.#runFiles(files));
  }

  addFolder(files: readonly File[]): Promise<void> {
    return this.#pick(async () => {
      const folder = await import('../../data/stories/library/book-folder.ts');
      if (!folder.hasBookList(files)) {
        const books = booksInFolder(files);
        this.#change({ leftOut: files.length - books.length });
        return books.length > 0 ? this.#runFiles(books) : this.#change({ outcomes: [] });
      }
      const { packs, jobs, early, bytes, ignored } = await folder.scanBookFolder(files);
      this.#change({ leftOut: ignored, packTitles: packs });
      if (jobs.length > 0 && !(await this.#hasRoomFor(bytes))) return;
      await this.#run(jobs, async job => ({ outcome: await folder.importFolderBook(job) }), early);
    });
  }

  async confirm(details: BookDetails): Promise<void> {
    const { book } = this.#takeWaiting() ?? {};
    if (!book) return;
    this.#tasks.value += 1;
    const { outcome, notes = [] } = await addConvertedBook(book, details);
    this.#note(book.draft.file, notes);
    this.#change({ outcomes: [...(this.action.outcomes ?? []), outcome] });
    await this.#announce([outcome]);
    this.#tasks.value -= 1;
  }

  skip(): void {
    const { book } = this.#takeWaiting() ?? {};
    if (!book) return;
    this.#change({
      outcomes: [...(this.action.outcomes ?? []), failedImport(book.draft.file, SKIPPED)],
    });
  }

  async #pick(work: () => Promise<void>): Promise<void> {
    if (this.isBusy) return;
    this.#tasks.value += 1;
    this.#action.value = NO_ACTION;
    try {
      await work();
    } catch (error) {
      this.#change({ progress: null, failure: `Could not add the books: ${messageOf(error)}` });
    }
    this.#tasks.value -= 1;
  }

  async #runFiles(files: readonly File[]): Promise<void> {
    const bytes = files.reduce((sum, { size }) => sum + size, 0);
    if (await this.#hasRoomFor(bytes)) await this.#run(files, addBookFile, []);
  }

  async #run<Item>(
    items: readonly Item[],
    job: (item: Item) => Promise<FileResult>,
    early: readonly ImportOutcome[],
  ): Promise<void> {
    const outcomes = [...early];
    for (const [done, item] of items.entries()) {
      this.#change({ progress: { done, total: items.length } });
      // Lets the progress be drawn, also between files that are refused without a wait.
      await new Promise(resolve => setTimeout(resolve));
      const result = await job(item);
      if ('waiting' in result) {
        const typed = signal(typedDetails(result.waiting.details));
        this.#change({ queue: [...this.action.queue, { ...result.waiting, typed }] });
      } else {
        outcomes.push(result.outcome);
        this.#note(result.outcome.file, result.notes ?? []);
      }
    }
    this.#change({ progress: null, outcomes: [...outcomes, ...(this.action.outcomes ?? [])] });
    await this.#announce(outcomes);
  }

  async #hasRoomFor(bytes: number): Promise<boolean> {
    const space = await this.readSpace();
    const shortfall = shortfallIn(space, bytes);
    this.#change({ shortfall });
    if (!shortfall && !space.isProtected && !this.#hasAskedForProtection) {
      this.#hasAskedForProtection = true;
      // Not waited for: a browser may ask the adult, who may never answer.
      void protectStorage().then(answer => (this.#protection.value = answer));
    }
    return !shortfall;
  }

  async #announce(outcomes: readonly ImportOutcome[]): Promise<void> {
    const summary = importSummary(outcomes);
    if (outcomes.length > 0) {
      await writeAudit('STORY_IMPORT', null, importCounts(summary), this.#adult);
    }
    await this.readSpace();
    if (hasNewStories(summary)) this.#onImported();
  }

  #takeWaiting(): QueuedBook | undefined {
    const [first, ...queue] = this.action.queue;
    this.#change({ queue });
    return first;
  }

  #note(file: string, notes: readonly string[]): void {
    if (notes.length > 0) this.#change({ notes: [...this.action.notes, { file, notes }] });
  }

  #change(changes: Partial<AddAction>): void {
    this.#action.value = { ...this.#action.peek(), ...changes };
  }
}
