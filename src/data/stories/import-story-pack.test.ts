/*
 * Runs story pack texts through importStoryPack against a fresh store and checks both the returned
 * outcome and what the store then holds. The accepted cases follow one story id through ADDED,
 * UNCHANGED and REPLACED, which depend on the fingerprint that the import computes itself. The
 * refused cases expect the exact list of errors and an empty story list. Converted books and
 * built-in stories have tests of their own, since they are compared by other rules.
 */
import { expect, test, vi } from 'vitest';
import { BUNDLED_STORIES } from '../../content/stories/bundled-stories.ts';
import { setStoryReview } from '../../rules/stories/story-reviews.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { aStoryFile, DOT_PICTURE } from '../../testing/stories/stories.ts';
import { importStoryPack } from './import-story-pack.ts';

test('a file is added once, and another version leaves no picture of the first behind', async () => {
  const { store } = await memoryStore();
  // The import and the reads below all run after lock(), so none of them may depend on a store
  // that is not locked.
  store.lock();
  // No page needs to name spare.jpg for it to be stored; it serves below to show that a
  // replacement clears old pictures.
  const images = { 'cover.png': DOT_PICTURE, 'p01.png': DOT_PICTURE, 'spare.jpg': DOT_PICTURE };
  const first = await importStoryPack(store, aStoryFile({ images }), '2026-03-07T09:00:00.000Z');
  expect(first).toMatchObject({ outcome: 'ADDED' });
  const row = (await store.getStoryMeta('market-day'))!;
  expect(row).toMatchObject({ imported_at: '2026-03-07T09:00:00.000Z', readable_version: 1 });
  expect(row.pack).not.toHaveProperty('images');
  // The size is the length of the pack's JSON plus the decoded pictures. Each dot decodes to 70
  // bytes, so the three add 210, the spare one included.
  expect(row.bytes).toBe(JSON.stringify(row.pack).length + 3 * 70);

  const put = vi.spyOn(store, 'putStoryPack');
  // The fingerprint that a file claims is overwritten by the computed one, so a false claim does
  // not make the same story look new.
  const again = aStoryFile({ images, content_sha256: 'whatever it claims' });
  expect(await importStoryPack(store, again)).toMatchObject({ outcome: 'UNCHANGED' });
  expect(put).not.toHaveBeenCalled();

  // The default file has no spare.jpg. Pictures count towards the fingerprint, so this is another
  // version of the story, and putting it must remove the picture that it lacks.
  expect(await importStoryPack(store, aStoryFile())).toMatchObject({ outcome: 'REPLACED' });
  const pictures = await store.listStoryImages('market-day');
  expect(pictures.map(({ name, blob }) => `${name} ${blob.type}`)).toEqual([
    'cover.png image/png',
    'p01.png image/png',
  ]);
});

test('of two converted books that differ in their pictures the reviewed one stays', async () => {
  const [{ store }, elsewhere] = [await memoryStore(), await memoryStore()];
  const redrawn = 'data:image/webp;base64,AAAA';
  const images = { 'cover.png': redrawn, 'p01.png': redrawn };
  // The second store is there only to obtain the pack with its fingerprint, which the review
  // needs; nothing of it reaches the first store.
  const other = await importStoryPack(elsewhere.store, aStoryFile({ images }));
  if (!other.ok) throw new Error(other.errors.join());
  const reviews = setStoryReview({}, other.pack, 'APPROVED', 'T1', '2026-03-07T09:00:00.000Z');
  const add = (fields: object, reviewed = {}) =>
    importStoryPack(store, aStoryFile(fields), undefined, { reviews: reviewed });

  const first = await add({});
  // The fingerprints differ but the texts agree and no review names the new pack, so the stored
  // book stays and its own pack is returned. With the approval passed in, the next call replaces
  // it.
  expect(await add({ images })).toEqual({ ...first, outcome: 'UNCHANGED' });
  expect(await add({ images }, reviews)).toEqual({ ...other, outcome: 'REPLACED' });
  // Another author changes the text fingerprint too. The book then no longer counts as the same
  // one redrawn, and it is replaced without any review.
  expect(await add({ images, authors: ['Ada'] })).toMatchObject({ outcome: 'REPLACED' });
});

test('a built-in story is never replaced', async () => {
  const { store } = await memoryStore();
  const { pack } = BUNDLED_STORIES[0]!;
  const names = [pack.cover_image, ...pack.pages.flatMap(page => page.image ?? [])];
  // Validation wants every named picture to be present, but the comparison with a built-in story
  // leaves pictures out. A dot for each name is therefore enough to count as unchanged.
  const file = { ...pack, images: Object.fromEntries(names.map(name => [name, DOT_PICTURE])) };
  expect(await importStoryPack(store, JSON.stringify(file))).toEqual({
    ok: true,
    pack,
    outcome: 'UNCHANGED',
  });
  // One changed field gives another fingerprint under a built-in id, which is refused instead of
  // stored.
  expect(await importStoryPack(store, JSON.stringify({ ...file, title: 'Mine' }))).toEqual({
    ok: false,
    errors: [
      `A built-in story already uses the id "${pack.story_id}". Give this story another id.`,
    ],
  });
  expect(await store.listStoryMeta()).toEqual([]);
});

/**
 * Each entry breaks one rule: types that are not accepted, five base64 characters where groups of
 * four are needed, no data at all, a web address, and a good picture under a name that leaves its
 * folder. The order of the keys is also the order of the expected errors.
 */
const BAD_PICTURES = {
  'a.webp': 'data:image/gif;base64,AAAA',
  'b.png': 'data:image/svg+xml;base64,AAAA',
  'cut.png': 'data:image/png;base64,AAAAA',
  'empty.png': 'data:image/png;base64,',
  'far.png': 'https://example.org/far.png',
  '../up.png': DOT_PICTURE,
};

// A row holds its name, the file's text and then one or more errors. The last row writes the key
// into the JSON text because JSON.parse makes an own property of it, while a later plain
// assignment could turn it into a prototype from which a title would be inherited.
test.each<[string, string, ...string[]]>([
  ['an empty file', '', 'This file is not a story pack (it is not JSON).'],
  ['half a file', aStoryFile().slice(0, 500), 'This file is not a story pack (it is not JSON).'],
  ['a list', '[]', 'This file is not a story pack.'],
  [
    'lists in lists without end',
    aStoryFile({ extra: 'X' }).replace('"X"', '['.repeat(50_000) + ']'.repeat(50_000)),
    'This file is not a story pack.',
  ],
  [
    'pictures that are null',
    aStoryFile({ images: null }),
    'The pictures in this file are not valid.',
  ],
  [
    'pictures that are none',
    aStoryFile({ images: BAD_PICTURES }),
    ...Object.keys(BAD_PICTURES).map(name => `The picture "${name}" is not a valid image.`),
  ],
  [
    'a newer format without pictures',
    aStoryFile({ format: 'qv-storypack/2', images: undefined }),
    'The format is not qv-storypack/1.',
    'Cover: the picture "cover.png" is missing.',
    'Page 1: the picture "p01.png" is missing.',
  ],
  [
    'a title that hides in __proto__',
    aStoryFile({ title: undefined }).replace('{', '{"__proto__":{"title":"Hidden"},'),
    'The title is missing.',
  ],
])('%s: refused, and nothing is stored', async (_what, text, ...errors) => {
  const { store } = await memoryStore();
  // The whole list is compared, so an additional error fails the test as much as a missing one.
  expect(await importStoryPack(store, text)).toEqual({ ok: false, errors });
  expect(await store.listStoryMeta()).toEqual([]);
});

test('a picture as large as a file may be is taken', async () => {
  const { store } = await memoryStore();
  // The 8,000,000 characters are whole groups of four and decode to 6,000,000 bytes, so both the
  // check and the decoding must cope with a string of that length.
  const images = {
    'cover.png': `data:image/png;base64,${'A'.repeat(8_000_000)}`,
    'p01.png': DOT_PICTURE,
  };
  expect(await importStoryPack(store, aStoryFile({ images }))).toMatchObject({ outcome: 'ADDED' });
});
