/*
 * Follows stories from the store to the shelf and the reader: listing, opening, covers, release
 * and deletion. Further tests carry a review from one device to another for converted books, put
 * damaged rows straight into the store, and make the fetch of page pictures fail in several ways.
 * Each device is a fresh store, so only what the test passes on can link two of them.
 */
import { resolveObjectURL } from 'node:buffer';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { BUNDLED_STORIES, type BundledStory } from '../../content/stories/bundled-stories.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import { setStoryReview, storyReviewStatus } from '../../rules/stories/story-reviews.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { aStoryFile, aStoryPack, DOT_PICTURE } from '../../testing/stories/stories.ts';
import { type ConvertedHere, importStoryPack } from './import-story-pack.ts';
import { loadPagePictures } from './page-pictures.ts';
import { deleteImportedStory, listStoryPacks, openStory, storyCoverUrl } from './story-library.ts';
import { releaseStory } from './watch-story.ts';

// Removes the fetch stub, so it can't answer for a later test.
afterEach(() => vi.unstubAllGlobals());

/**
 * Goes straight into the store without the checks of the import, so the pack may be damaged or
 * lack fields.
 */
const rowOf = (story_id: string, pack: object) => ({
  story_id,
  pack: pack as StoryPack,
  imported_at: '',
  bytes: 0,
});

test('an added story is listed after the built-in ones, opened, released and deleted', async () => {
  const { store } = await memoryStore();
  // The id "aaa" comes early in the alphabet, which shows that the added story is not sorted in
  // among the built-in ones.
  await importStoryPack(store, aStoryFile({ story_id: 'aaa' }));
  const listed = await listStoryPacks(store);
  expect(listed.map(({ origin }) => origin)).toEqual([...Array(8).fill('BUNDLED'), 'IMPORTED']);

  const story = await openStory(store, 'aaa');
  const cover = await storyCoverUrl(store, listed[8]!);
  // Three object URLs are open: two for the pictures of the opened story and one for the cover on
  // the shelf. Each leads to a dot of 70 bytes.
  const addresses = [...Object.values(story!.images), cover.url!];
  expect(addresses.map(address => resolveObjectURL(address)?.size)).toEqual([70, 70, 70]);
  // The story and the cover are released separately, as each has made URLs of its own. A revoked
  // URL no longer resolves, which the next check relies on.
  releaseStory(story);
  cover.release();
  expect(addresses.filter(address => resolveObjectURL(address))).toEqual([]);

  // A built-in story can't be deleted, and the answer false says so.
  expect(await deleteImportedStory(store, listed[0]!.pack.story_id)).toBe(false);
  expect(await deleteImportedStory(store, 'aaa')).toBe(true);
  expect(await openStory(store, 'aaa')).toBeNull();
  // The pictures are stored apart from the pack, so their removal is checked as well.
  expect(await store.listStoryImages('aaa')).toEqual([]);
});

describe('a decision on a converted book', () => {
  const DRAWN = { 'cover.webp': 'data:image/webp;base64,AAAA' };
  const REDRAWN = { 'cover.webp': 'data:image/webp;base64,BBBB' };
  // The cover and the only page share one picture, so a single entry in images completes the book;
  // the fields given can override any part.
  const aBook = (fields: object) => ({
    story_id: 'up-01234567-market-day',
    cover_image: 'cover.webp',
    pages: [{ image: 'cover.webp', text_en: 'She ran.' }],
    ...fields,
  });
  // Left out or undefined, the last argument means a book converted on the device without reviews;
  // null means an ordinary pack file. The default applies only to undefined, so the two stay
  // apart.
  async function packOnDevice(fields: object, converted: ConvertedHere | null = { reviews: {} }) {
    const { store } = await memoryStore();
    await importStoryPack(store, aStoryFile(aBook(fields)), undefined, converted);
    // The pack is taken from the list and not from the import's result, so it is the one that a
    // reader of the shelf would see.
    return { store, pack: (await listStoryPacks(store)).at(-1)!.pack };
  }

  // A decision carries over to the same text with other pictures or picture names, but only for a
  // converted book. Another text, or the same book from a pack file, starts without a review.
  test.each<[string, object, ConvertedHere | null | undefined, string]>([
    ['as another browser draws it', { images: REDRAWN }, undefined, 'REJECTED'],
    [
      'as a browser without WebP names it',
      {
        cover_image: 'cover.jpg',
        pages: [{ image: 'cover.jpg', text_en: 'She ran.' }],
        images: { 'cover.jpg': 'data:image/jpeg;base64,AAAA' },
      },
      undefined,
      'REJECTED',
    ],
    [
      'with another text',
      { pages: [{ image: null, text_en: 'She hid.' }], images: DRAWN },
      undefined,
      'UNREVIEWED',
    ],
    ['from a pack file with other pictures', { images: REDRAWN }, null, 'UNREVIEWED'],
  ])('on one device, the book on another %s', async (_how, fields, converted, status) => {
    const { pack } = await packOnDevice({ images: DRAWN });
    const reviews = setStoryReview({}, pack, 'REJECTED', 'T1', '2026-03-07T09:00:00Z', 'Too sad.');
    const other = await packOnDevice(fields, converted);
    // The fingerprints differ in every row, so a status that carries over can't come from equal
    // fingerprints.
    expect(other.pack.content_sha256).not.toBe(pack.content_sha256);
    expect(storyReviewStatus(other.pack, reviews)).toBe(status);
    const opened = await openStory(other.store, pack.story_id);
    // The list and the opened story must agree, or a rejected book could look different once it is
    // open.
    expect(storyReviewStatus(opened!.pack, reviews)).toBe(status);
  });

  test('holds for a copy that an older version stored', async () => {
    const { pack } = await packOnDevice({ images: DRAWN });
    const reviews = setStoryReview({}, pack, 'APPROVED', 'T1', '2026-03-07T09:00:00Z');
    const { store } = await memoryStore();
    // The row lacks text_sha256 and has another content_sha256, so neither stored value can link
    // it to the approval.
    const { text_sha256: _, ...stored } = { ...pack, content_sha256: 'b'.repeat(64) };
    await store.putStoryPack(rowOf(pack.story_id, stored), []);
    const listed = (await listStoryPacks(store)).at(-1)!;
    expect(storyReviewStatus(listed.pack, reviews)).toBe('APPROVED');
  });
});

test('a damaged row is left out; a story that lost its pictures is listed but does not open', async () => {
  const { store } = await memoryStore();
  const builtIn = BUNDLED_STORIES[0]!.pack;
  await store.putStoryPack(rowOf('market-day', aStoryPack()), []);
  // The row's id and the id inside its pack differ, so the row is left out.
  await store.putStoryPack(rowOf('another-id', aStoryPack()), []);
  await store.putStoryPack(rowOf('broken', { pages: [null] }), []);
  // A row under a built-in id must not add a second entry for that story.
  await store.putStoryPack(rowOf(builtIn.story_id, builtIn), []);
  const added = (await listStoryPacks(store)).slice(8);
  expect(added).toEqual([{ pack: aStoryPack(), origin: 'IMPORTED' }]);
  // The pack names pictures that the store doesn't hold, so opening gives null, while the list
  // still shows the story without a cover.
  expect(await openStory(store, 'market-day')).toBeNull();
  expect((await storyCoverUrl(store, added[0]!)).url).toBeNull();
});

test('page pictures are fetched again after each kind of failure, and never after a success', async () => {
  // The cover is shipped, so only p01.png has to come from pagesUrl.
  const story: BundledStory = {
    pack: aStoryPack({ story_id: 'lazy-story' }),
    origin: 'BUNDLED',
    images: { 'cover.png': 'shipped.png' },
    pagesUrl: 'pages.json',
  };
  const pages = { 'cover.png': DOT_PICTURE, 'p01.png': DOT_PICTURE };
  // In order: no connection, good pictures under an error status, a body that is not JSON, a web
  // address in place of a picture, and a sound but empty answer that lacks p01.png.
  const failures = [
    () => Promise.reject(new TypeError('offline')),
    () => Response.json(pages, { status: 404 }),
    () => new Response('<html>'),
    () => Response.json({ 'p01.png': 'https://example.org/p01.png' }),
    () => Response.json({}),
  ];
  for (const answer of failures) {
    vi.stubGlobal('fetch', answer);
    expect(await loadPagePictures(story)).toBeNull();
  }
  const fetch = vi.fn(async () => Response.json(pages));
  vi.stubGlobal('fetch', fetch);
  // Both calls start before the first answer arrives and must share one request; the third call
  // gets the very same object.
  const [opened] = await Promise.all([loadPagePictures(story), loadPagePictures(story)]);
  expect(await loadPagePictures(story)).toBe(opened);
  expect(fetch).toHaveBeenCalledOnce();
  const images = { 'cover.png': 'shipped.png', 'p01.png': DOT_PICTURE };
  // The strict comparison also fails on a key that is present but undefined, so pagesUrl has to be
  // gone from the opened story.
  expect(opened).toStrictEqual({ pack: story.pack, origin: 'BUNDLED', images });
});
