/*
 * Tests the online library panel in a browser, with the app's own store and a `fetch` that answers
 * from a map of files. The setup signs in, fills the map with two packs and mounts the panel; each
 * test then presses buttons as a user would. Tests steer the network through `files`, which
 * decides what exists, and `beforeAnswer`, which can hold an answer or change the world before it
 * arrives. `requests` records what was asked for, so a test can prove that a book was not fetched
 * twice or not at all.
 */
import { render } from 'preact';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { getStore } from '../../store/store.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { aBookPack } from '../../testing/stories/book-files.ts';
import { LibraryOnline } from './LibraryOnline.tsx';

const BASE = 'https://library.example/';
const byId = (testid: string) => page.getByTestId(testid);
/**
 * An exact name keeps "Cancel Pack a" and similar labels from matching by a part of their text.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const onimported = vi.fn();
let files: Map<string, string>;
let host: HTMLElement;
/**
 * One entry for each request: the path, a space, and the cache mode.
 */
let requests: string[];
/**
 * Runs after a request is recorded and before it is answered; a promise given back holds the
 * answer until it resolves.
 */
let beforeAnswer: (path: string) => unknown;

beforeEach(async () => {
  await signInAs('ADMIN');
  const [a, b] = [
    await aBookPack('a', ['one', 'two', 'three', 'four']),
    await aBookPack('b', ['five']),
  ];
  const catalogue = { format: 'qv-library/1', generated_at: '', packs: [a.entry, b.entry] };
  files = new Map([...a.files, ...b.files, ['library.json', JSON.stringify(catalogue)]]);
  requests = [];
  beforeAnswer = () => {};
  // Looks up `files` and `beforeAnswer` at each call, so a test can replace either halfway. A path
  // that is not in the map is answered with 404.
  vi.spyOn(window, 'fetch').mockImplementation(async (url, init) => {
    const path = new URL(String(url)).pathname.slice(1);
    requests.push(`${path} ${init?.cache}`);
    await beforeAnswer(path);
    return new Response(files.get(path), { status: files.has(path) ? 200 : 404 });
  });
  // The mock is shared by the whole file, so calls from an earlier test would otherwise be
  // counted.
  onimported.mockClear();
  host = mount(<LibraryOnline base={BASE} onimported={onimported} />);
});
afterEach(() => vi.restoreAllMocks());

/**
 * Both steps are needed: the property for code that reads the state, the event for code that waits
 * for it to change.
 */
function setOnline(isOnline: boolean) {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
  window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
}

// The four books of pack a arrive in three goes: one before Cancel, one as the line drops, and two
// at the end.
test('a pack goes on after Cancel and after a lost connection, and no book is fetched twice', async () => {
  await button('See the book packs').click();
  await expect
    .element(byId('online-pack').last())
    .toHaveTextContent('1 book · 0.1 MBBook Dash 10 of 1 on this device');
  let answer = () => {};
  // Keeps the first book waiting until `answer` is called, which leaves time to press Cancel while
  // it is on its way.
  beforeAnswer = () => new Promise<void>(resolve => (answer = resolve));
  await button('Download Pack a').click();
  await expect
    .element(byId('online-progress'))
    .toHaveTextContent('Downloading 1 of 4: “Story one”…');
  await expect.element(button('Download Pack b')).toBeDisabled();
  await button('Cancel Pack a').click();
  // The book in flight is still delivered and kept; the cancel takes effect before the second one.
  answer();
  await expect
    .element(byId('online-result'))
    .toHaveTextContent(/^Pack a: Added 1 story.*Cancelled\./);

  // The line drops while book two is being answered. That book still arrives, which leaves three
  // and four: "2 books".
  beforeAnswer = () => setOnline(false);
  await button('Continue Pack a').click();
  await expect.element(byId('online-dropped')).toHaveTextContent('2 books are not downloaded yet.');
  await expect.element(button('Continue Pack a')).toBeDisabled();

  beforeAnswer = () => {};
  setOnline(true);
  await button('Continue Pack a').click();
  await expect.element(byId('online-pack-all')).toBeVisible();
  // The first three requests are the catalogue and the lists of both packs. After them each book
  // appears once, over all three goes.
  expect(requests.slice(3)).toEqual(
    ['one', 'two', 'three', 'four'].map(id => `a/${id}.storypack.json default`),
  );
  await expect.poll(() => onimported.mock.calls.length).toBe(3);
  const log = (await getStore().auditLog()).filter(({ action }) => action === 'STORY_IMPORT');
  // One audit entry for each go, and 1 + 1 + 2 makes the four books. Sorted, so the order of the
  // log does not matter.
  expect(log.map(({ target_id, details }) => `${target_id} ${details['added']}`).sort()).toEqual([
    'a 1',
    'a 1',
    'a 2',
  ]);
});

test('a device that runs full is not sent the other books; one that cannot be saved keeps none of them back', async () => {
  await button('See the book packs').click();
  const putStoryPack = vi.spyOn(getStore(), 'putStoryPack');
  // Makes the next save fail once, armed just before the chosen book is answered, so it is that
  // book's save that fails.
  const failAt = (book: string, error: Error) => {
    beforeAnswer = path => path.includes(book) && putStoryPack.mockRejectedValueOnce(error);
  };
  failAt('two', new DOMException('', 'QuotaExceededError'));
  await button('Download Pack a').click();
  await expect.element(byId('online-result')).toHaveTextContent('Added 1 story');
  await expect
    .element(byId('online-storage'))
    .toHaveTextContent(/storage is full.*3 books are not/);
  // Book three was not asked for after the storage ran full. Book two counts as still to come,
  // hence 3 books.
  expect(requests.at(-1)).toContain('a/two');
  // An ordinary error is held against its own book only: two fails, while three and four are
  // added.
  failAt('two', new Error('damaged'));
  await button('Continue Pack a').click();
  await expect.element(byId('online-result')).toHaveTextContent(/Added 2 stories.*damaged/);
});

test('whoever comes back during a download finds it running, and cannot start it again', async () => {
  await button('See the book packs').click();
  // Pack b is the last to be read, so its button shows that the lists are in before answers are
  // held back.
  await expect.element(button('Download Pack b')).toBeEnabled();
  const slowLine = heldPromise();
  beforeAnswer = () => slowLine.promise;
  await button('Download Pack a').click();
  // Takes the panel off the page while the first book is still held; the download goes on without
  // it.
  render(null, host);

  const onBack = vi.fn();
  render(<LibraryOnline base={BASE} onimported={onBack} />, host);
  await expect.element(button('Cancel Pack a')).toBeVisible();
  await expect.element(button('Download Pack b')).toBeDisabled();
  slowLine.resolve();
  await expect.element(byId('online-result')).toHaveTextContent('Added 4 stories');
  // The callback of the panel that came back is the one that hears of the import.
  expect(onBack).toHaveBeenCalledOnce();

  // With no download running, a new mount starts afresh and offers the first look again.
  render(null, host);
  render(<LibraryOnline base={BASE} onimported={onBack} />, host);
  await expect.element(button('See the book packs')).toBeEnabled();
});

test('a changed list spoils its own pack only, and a library out of reach says so', async () => {
  // A trailing space leaves the list valid JSON but changes its fingerprint, so it no longer fits
  // the one in the catalogue.
  files.set('a/library-index.json', `${files.get('a/library-index.json')} `);
  await button('See the book packs').click();
  await expect.element(byId('online-pack-error')).toHaveTextContent('does not match the library');
  vi.spyOn(getStore(), 'storageEstimate').mockResolvedValue({ usage: 0, quota: 10 });
  await button('Download Pack b').click();
  await expect.element(byId('online-no-space')).toHaveTextContent('Nothing was downloaded.');
  // Books are fetched with the default cache mode, so this shows that only the catalogue and lists
  // were asked for.
  expect(requests.every(request => request.endsWith('.json no-cache'))).toBe(true);

  files.clear();
  await button('Check again').click();
  await expect
    .element(byId('online-error'))
    .toHaveTextContent('Could not reach the online library (HTTP 404).');
  expect(byId('online-packs').query()).toBeNull();
  // The button was disabled while loading and must have the keyboard back afterwards.
  await expect.element(byId('online-load')).toHaveFocus();
});
