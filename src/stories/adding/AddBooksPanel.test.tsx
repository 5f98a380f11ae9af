/*
 * Drives the mounted panel in a browser through whole picks: files, folders, the details form, a
 * change of adult and storage trouble. Each test starts from a signed-in adult and a freshly
 * mounted panel, then checks the page, the audit log and the store. Slow files are held back by
 * hand, so that a run can be watched while it is still unfinished.
 */
import { render } from 'preact';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { getStore } from '../../store/store.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { handOver, signInAs } from '../../testing/sign-in.ts';
import {
  aBookPack,
  anEpub,
  CREDIT_LINES,
  GOAT_PAGES,
  pickedFile,
} from '../../testing/stories/book-files.ts';
import { aStoryFile } from '../../testing/stories/stories.ts';
import { AddBooksPanel } from './AddBooksPanel.tsx';

const onimported = vi.fn();
let host: HTMLElement;
const byId = (testid: string) => page.getByTestId(testid);

// The sign-in comes before the mount, because the work behind the panel notes the adult when it is
// opened.
beforeEach(async () => {
  await signInAs('ADMIN');
  onimported.mockClear();
  host = mount(<AddBooksPanel onimported={onimported} />);
});
afterEach(() => vi.restoreAllMocks());

/**
 * Waiting for the picker to be enabled also waits for the pick before it, since a busy panel
 * disables both pickers.
 */
async function pick(picker: 'files' | 'folder', files: File[]) {
  await expect.element(byId(`storypack-${picker}`)).toBeEnabled();
  const input = byId(`storypack-${picker}`).element();
  // An own property hides the input's real file list. It is configurable so that a second pick on
  // the same input can define it again. A plain array will do, as the panel just spreads it.
  Object.defineProperty(input, 'files', { value: files, configurable: true });
  input.dispatchEvent(new Event('change', { bubbles: true }));
}

/**
 * Sorted as text, so the tests do not depend on the order in which the entries were written.
 */
const logged = async () =>
  (await getStore().auditLog())
    .filter(({ action }) => action === 'STORY_IMPORT')
    .map(({ details }) => `${details['added']} added, ${details['failed']} failed`)
    .sort();

test('books are completed or skipped while a later file is still read, and each counts once', async () => {
  // These pages carry no credit lines, so the book goes to the form instead of straight into the
  // store.
  const bare = (name: string) => new File([anEpub({ pages: GOAT_PAGES })], name);
  const slow = new File([], 'slow.json');
  let endReading = (_text: string) => {};
  // The promise stays open until endReading is called, which holds the run at its last file while
  // the form is used.
  slow.text = () => new Promise(resolve => (endReading = resolve));
  await pick('files', [bare('one.epub'), bare('two.epub'), new File([], 'photo.png'), slow]);

  // Three files are done at this point, and the panel shows done + 1.
  await expect.element(byId('import-progress')).toHaveTextContent('Adding 4 of 4…');
  await expect
    .element(byId('book-details'))
    .toHaveTextContent(/one\.epub.* 1 more book needs details/);
  // Typed text belongs to one queued book. The save below fails for want of an author, which
  // proves that this name did not pass to two.epub.
  await byId('bd-authors').fill('Not for the next book');
  await byId('book-details-skip').click();
  await expect.element(byId('book-details')).toHaveTextContent('two.epub');
  await byId('book-details-save').click();
  await expect.element(page.getByText('Write who wrote the story.')).toBeVisible();
  await byId('bd-authors').fill('Ann and Bob');
  await byId('bd-illustrators').fill('Cy');
  await byId('bd-license').selectOptions('CC BY-SA 4.0');
  await byId('bd-source').fill('http://example.org');
  await expect.element(byId('bd-source')).toHaveAttribute('aria-invalid', 'true');
  await byId('bd-source').fill('https://example.org');
  await byId('book-details-save').click();
  // The confirmed book is announced by itself, ahead of the run. The pickers stay disabled, since
  // the run still counts as a task.
  await expect.poll(() => onimported.mock.calls.length).toBe(1);
  await expect.element(byId('storypack-files')).toBeDisabled();

  endReading(aStoryFile());
  await expect.element(byId('storypack-files')).toBeEnabled();
  // Added are slow.json and two.epub; not added are photo.png, which was refused, and one.epub,
  // which was skipped.
  await expect
    .element(byId('import-summary-line'))
    .toHaveTextContent('Added 2 stories, replaced 0, 0 already added, 2 could not be added.');
  // The run's outcomes are put before those of the form when it ends, so photo.png leads although
  // both books were settled in the form meanwhile.
  await expect
    .element(byId('import-failures'))
    .toHaveTextContent(/^photo\.png: Only EPUB.*one\.epub: Skipped/);
  // One entry is for the confirmed book, the other for the run with slow.json and photo.png. A
  // skip writes no entry.
  expect(await logged()).toEqual(['1 added, 0 failed', '1 added, 1 failed']);
  const stored = (await getStore().listStoryMeta()).map(({ pack }) => pack.authors);
  expect(stored).toEqual([['Ngozi'], ['Ann', 'Bob']]);
});

test('books that are being added stay those of the adult who picked them, over a lock and another’s turn', async () => {
  const bare = new File([anEpub({ pages: GOAT_PAGES })], 'one.epub');
  const slow = new File([], 'slow.json');
  let endReading = (_text: string) => {};
  slow.text = () => new Promise(resolve => (endReading = resolve));
  await pick('files', [new File([], 'photo.png'), bare, slow]);
  await expect.element(byId('import-progress')).toHaveTextContent('Adding 3 of 3…');
  await byId('bd-authors').fill('Ann');

  // Unmounting while the run is busy keeps the work under the first adult's id, so the second
  // adult gets an empty panel.
  render(null, host);
  await effectsDone();
  const handBack = await handOver('ADMIN');
  host = mount(<AddBooksPanel onimported={onimported} />);
  await expect.element(byId('storypack-files')).toBeEnabled();
  expect(byId('book-details').query()).toBeNull();
  endReading(aStoryFile());
  await expect.poll(logged).toEqual(['1 added, 1 failed']);
  const entries = await getStore().auditLog();
  // The run ended during the second adult's turn, yet the entry carries the seat of the one who
  // picked.
  expect(entries.find(({ action }) => action === 'STORY_IMPORT')).toMatchObject({ seat: 'T1' });

  render(null, host);
  await effectsDone();
  await handBack();
  mount(<AddBooksPanel onimported={onimported} />);
  // The typed name lived on with the queued book, not with the form that was unmounted.
  await expect.element(byId('bd-authors')).toHaveValue('Ann');
  await expect.element(byId('import-failures')).toHaveTextContent('photo.png');
  await byId('book-details-skip').click();
  await expect.element(byId('storypack-files')).toBeEnabled();
});

test('a corrected book is a second story, and the older one is pointed out', async () => {
  // The third page differs and the credits are complete, so the book is added without the form and
  // under another story id.
  const pages = [...GOAT_PAGES.slice(0, 2), '<p>It eats a hat!</p>', CREDIT_LINES.join('<br/>')];
  await pick('files', [new File([anEpub()], 'goat.epub')]);
  await expect.element(byId('import-summary')).toHaveTextContent('Added 1 story');
  expect(byId('import-book-notes').query()).toBeNull();
  await pick('files', [new File([anEpub({ pages })], 'goat.epub')]);
  await expect
    .element(byId('import-book-notes'))
    .toHaveTextContent('an older story with this title');
  // The same corrected file is now a duplicate. The note about an older story goes with newly
  // added ones alone.
  await pick('files', [new File([anEpub({ pages })], 'goat.epub')]);
  await expect.element(byId('import-summary')).toHaveTextContent('1 already added');
  expect(byId('import-book-notes').query()).toBeNull();
});

test('a folder is taken by its book lists, or else by the names of its files', async () => {
  const { files } = await aBookPack('a', ['one', 'two']);
  const picked = [...files].map(([path, text]) => pickedFile(path, text));
  // goat.epub is a usable book, but once a folder has a book list, files outside the list are left
  // out.
  await pick('folder', [...picked, pickedFile('a/goat.epub', anEpub())]);
  await expect
    .element(byId('import-summary'))
    .toHaveTextContent(
      /^Added 2 stories.*Book packs: Pack a1 other file was left out \(not in a book list\)\.$/,
    );
  // Without a book list the names decide. A plain .json is left out of a folder, although
  // slow.json was accepted above as a picked file.
  await pick('folder', [picked[0]!, pickedFile('a/x.json', ''), pickedFile('a/y.png', '')]);
  await expect
    .element(byId('import-summary'))
    .toHaveTextContent(
      /1 already added, 0 could not be added\."Story one"2 other files were left out \(not EPUB/,
    );
  await pick('folder', [pickedFile('a/y.png', '')]);
  await expect
    .element(byId('import-summary'))
    .toHaveTextContent('There are no EPUB, PDF or .storypack.json files in this folder.');
  // Only the first of the three picks brought new stories.
  expect(onimported).toHaveBeenCalledOnce();
});

test('no space, a full disk or a store that can’t be read is said, and frees the pickers', async () => {
  const store = getStore();
  const story = new File([aStoryFile()], 'a.storypack.json');
  vi.spyOn(store, 'isPersisted').mockResolvedValue(false);
  const asked = vi.spyOn(store, 'requestPersist').mockResolvedValue(false);
  // Leaves 100 bytes free, too few for the story, so the pick stops before a file is read and
  // before protection is asked for.
  const estimate = vi
    .spyOn(store, 'storageEstimate')
    .mockResolvedValue({ usage: 900, quota: 1000 });
  await pick('files', [story]);
  await expect.element(byId('import-no-space')).toHaveTextContent('Nothing was added.');
  expect(asked).not.toHaveBeenCalled();

  // A quota of 0 counts as unknown, not as full, so this pick goes ahead.
  estimate.mockResolvedValue({ usage: 900, quota: 0 });
  vi.spyOn(store, 'putStoryPack').mockRejectedValueOnce(new DOMException('', 'QuotaExceededError'));
  // One byte over 8 × 1024 × 1024. The rejected save of the first file does not keep the second
  // from being judged.
  await pick('files', [story, new File([new Uint8Array(8_388_609)], 'big.json')]);
  await expect
    .element(byId('import-failures'))
    .toHaveTextContent(/Could not read or save it: This device’s storage is full.*more than 8 MB/);
  await expect.element(byId('import-persist')).toHaveTextContent('The browser said no');

  // This error arises while the folder is scanned, outside the handling of single files, so it
  // ends the whole pick.
  vi.spyOn(store, 'listStoryMeta').mockRejectedValueOnce(new Error('The disk is gone.'));
  await pick('folder', [pickedFile('a/library-index.json', '')]);
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not add the books: The disk is gone.');
  await pick('files', [story]);
  await expect.element(byId('import-summary-line')).toHaveTextContent('Added 1 story');
  // Protection was asked for in the second pick and not again in the last one.
  expect(asked).toHaveBeenCalledOnce();
});
