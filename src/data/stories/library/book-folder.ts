/*
 * Finds the book lists in a picked folder, sorts their books into present, missing and importable
 * ones, and then imports one book at a time. The scan reads only the lists and the store; it hands
 * each remaining book on as a job together with its file. The import reads that file, checks it
 * against the size and checksum in the list, and passes the bytes on to be stored. Problems with a
 * list or a book become failed outcomes, so the other books can still go ahead.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { checkListedFile, totalBytes } from '../../../base/listed-file.ts';
import { isStorageFull, messageOf } from '../../../base/message-of.ts';
import { fileNameOf, folderOf, pathIn, pickedPath } from '../../../base/picked-path.ts';
import { sha256Hex } from '../../../base/sha256.ts';
import { failedImport, type ImportOutcome } from '../../../rules/stories/import-summary.ts';
import {
  CATALOGUE_FILE,
  INDEX_FILE,
  type LibraryBookEntry,
  splitPresentBooks,
  validateLibraryIndex,
} from '../../../rules/stories/library/library-lists.ts';
import { getStore, type Store } from '../../../store/store.ts';
import { importBookBytes, presentFingerprints } from './listed-books.ts';

/** A book folder is a copy of the online library, with what its web host needs. */
const LIBRARY_IGNORED_NAMES = new Set([CATALOGUE_FILE, 'index.html', '_headers', '.DS_Store']);
const NOT_IN_FOLDER = 'It is in the book list but not in the folder. Copy the folder again.';

/**
 * A listed book and the picked file at its path. The file has not been read or checked yet.
 */
export interface FolderJob {
  readonly book: LibraryBookEntry;
  readonly file: File;
}

export interface BookFolderScan {
  /** The titles of the readable book lists. */
  readonly packs: readonly string[];
  readonly jobs: readonly FolderJob[];
  /** Outcomes that are known before any book file is read. */
  readonly early: readonly ImportOutcome[];
  /**
   * The total size of the jobs as their lists state it; present and missing books are not
   * included.
   */
  readonly bytes: number;
  /** How many files no list accounts for. */
  readonly ignored: number;
}

/**
 * Looks for the list's name at any depth, since the picked folder may hold several packs.
 */
export function hasBookList(files: readonly File[]): boolean {
  return files.some(file => fileNameOf(pickedPath(file)) === INDEX_FILE);
}

export async function scanBookFolder(
  files: readonly File[],
  store: Store = getStore(),
): Promise<BookFolderScan> {
  const byPath = new Map(files.map(file => [pickedPath(file), file]));
  const present = await presentFingerprints(store);
  const folders = [...byPath.keys()].filter(path => fileNameOf(path) === INDEX_FILE).map(folderOf);
  // Starts with every path and loses each one that a list explains; what is left at the end
  // decides the ignored count.
  const strays = new Set(byPath.keys());
  const handledStories = new Set<string>();
  const packs: string[] = [];
  const jobs: FolderJob[] = [];
  const early: ImportOutcome[] = [];

  // Sorting makes the result independent of the order in which the files were picked: when two
  // packs list the same story, the first folder wins.
  for (const folder of folders.sort(compareCodeUnits)) {
    const listPath = pathIn(folder, INDEX_FILE);
    strays.delete(listPath);
    const list = await readList(byPath.get(listPath)!);
    if (!list.ok) {
      early.push(failedImport(listPath, list.errors));
      continue;
    }
    packs.push(list.value.title);
    // This must run before the loop below adds the list's own ids, or every book of the list would
    // seem handled already.
    const fresh = list.value.books.filter(book => !handledStories.has(book.story_id));
    for (const book of list.value.books) {
      handledStories.add(book.story_id);
      // A book that an earlier pack has claimed is still accounted for here, so its file does not
      // count as ignored.
      strays.delete(pathIn(folder, book.file));
    }
    const { have, todo } = splitPresentBooks(fresh, present);
    for (const { file, title } of have) early.push({ kind: 'UNCHANGED', file, title });
    for (const book of todo) {
      // A path that is listed but was not picked becomes a failure right away, without stopping
      // the other books.
      const file = byPath.get(pathIn(folder, book.file));
      if (file) jobs.push({ book, file });
      else early.push(failedImport(book.file, NOT_IN_FOLDER));
    }
  }
  const ignored = [...strays].filter(path => !LIBRARY_IGNORED_NAMES.has(fileNameOf(path))).length;
  return { packs, jobs, early, bytes: totalBytes(jobs.map(job => job.book)), ignored };
}

/**
 * Turns failures into outcomes instead of throwing, so a caller can go on with the next job.
 */
export async function importFolderBook(
  { book, file }: FolderJob,
  store: Store = getStore(),
): Promise<ImportOutcome> {
  try {
    // A file of another size may be of any size, and is not read.
    const bytes =
      file.size === book.bytes ? new Uint8Array(await file.arrayBuffer()) : new Uint8Array();
    // For a file of the wrong size the checksum is that of no bytes; the real size goes in
    // separately, so the message can name it.
    const problem = checkListedFile(book, file.size, await sha256Hex(bytes));
    if (problem) return failedImport(book.file, `${problem} It was not added. Copy it again.`);
    return await importBookBytes(book, bytes, store);
  } catch (error) {
    // A full device is the one storage error that importBookBytes lets through. Its message stands
    // alone, because the folder was readable.
    const isFull = isStorageFull(error);
    return failedImport(book.file, isFull ? messageOf(error) : unreadable(error));
  }
}

function readList(file: File): Promise<ReturnType<typeof validateLibraryIndex>> {
  // The second argument handles only a failed read; an error thrown inside validateLibraryIndex
  // would not be caught by it.
  return file
    .text()
    .then(validateLibraryIndex, error => ({ ok: false, errors: [unreadable(error)] }));
}

function unreadable(error: unknown): string {
  return `Could not read it from the folder: ${messageOf(error)}`;
}
