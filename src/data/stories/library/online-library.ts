/*
 * Fetches the catalogue, the book list of a pack and the books themselves, and checks the lists
 * before they are used. The catalogue leads to a pack's list, and the books of that list go to
 * downloadBooks, which saves them through the same import as books from a folder. Lists with wrong
 * content come back as errors.
 */
import { listedFileUrl } from '../../../base/listed-file.ts';
import { sha256Hex } from '../../../base/sha256.ts';
import { failedImport, type ImportOutcome } from '../../../rules/stories/import-summary.ts';
import {
  CATALOGUE_FILE,
  type CheckedList,
  INDEX_FILE,
  type LibraryBookEntry,
  type LibraryCatalogue,
  type LibraryIndex,
  validateLibraryCatalogue,
  validateLibraryIndex,
} from '../../../rules/stories/library/library-lists.ts';
import {
  type DownloadHooks,
  type DownloadResult,
  downloadFiles,
} from '../../downloads/download-files.ts';
import { fetchBytes } from '../../downloads/fetch-bytes.ts';
import { importBookBytes } from './listed-books.ts';

/* The online library is plain files under `base`, which ends in a slash. A failed request is thrown. */

export async function fetchLibraryCatalogue(base: string): Promise<CheckedList<LibraryCatalogue>> {
  // A cached copy has to be confirmed with the server first, so a changed catalogue is noticed.
  const bytes = await fetchBytes(`${base}${CATALOGUE_FILE}`, 'no-cache');
  return validateLibraryCatalogue(new TextDecoder().decode(bytes));
}

export async function fetchPackIndex(
  base: string,
  name: string,
  sha256: string,
): Promise<CheckedList<LibraryIndex>> {
  const bytes = await fetchBytes(`${packFolderUrl(base, name)}${INDEX_FILE}`, 'no-cache');
  // The checksum covers the raw bytes and comes before any parsing, so a list that does not match
  // is not interpreted at all.
  if ((await sha256Hex(bytes)) !== sha256) {
    const sentence = 'The book list of this pack does not match the library. Try again later.';
    return { ok: false, errors: [sentence] };
  }
  const index = validateLibraryIndex(new TextDecoder().decode(bytes));
  // An index that failed validation keeps its own errors; only a valid one can be said to belong
  // to another pack.
  const isOfAnother = index.ok && index.value.name !== name;
  return isOfAnother ? { ok: false, errors: ['The book list belongs to another pack.'] } : index;
}

/** Downloads books of one pack into the device's stories. */
export function downloadBooks(
  base: string,
  name: string,
  books: readonly LibraryBookEntry[],
  hooks: Pick<DownloadHooks<LibraryBookEntry, ImportOutcome>, 'stopped' | 'onProgress'>,
): Promise<DownloadResult<ImportOutcome>> {
  return downloadFiles(books, {
    // The first attempt may use the browser's cache. Later ones go past it, so a bad cached copy
    // is not handed back again.
    fetchFile: (book, attempt) =>
      fetchBytes(
        listedFileUrl(packFolderUrl(base, name), book),
        attempt > 0 ? 'reload' : 'default',
      ),
    // No store is passed, so the book goes into the default one. A full device is thrown from
    // here, other storage errors come back as outcomes.
    save: (book, bytes) => importBookBytes(book, bytes),
    failed: ({ file }, error) => failedImport(file, error),
    ...hooks,
  });
}

/**
 * Encoding keeps the name a single path segment: "a b/c" becomes "a%20b%2Fc/".
 */
function packFolderUrl(base: string, name: string): string {
  return `${base}${encodeURIComponent(name)}/`;
}
