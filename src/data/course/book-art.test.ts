/*
 * Checks how a picture id leads to a background and a drawing, and how a failed load is tried
 * again, with a fetch that answers from FILES. The modules are reset before each test and
 * book-art.ts is imported inside it, so its map of loaded files starts empty.
 */
import { beforeEach, expect, test, vi } from 'vitest';

const FILES: Record<string, unknown> = {
  'sa-f1-l01': { p3: { bg: 'day', color: '<svg>ant</svg>', line: '<svg>ant #</svg>' } },
  backgrounds: { day: { color: '<svg>sky</svg>', line: '<svg>hill</svg>' } },
};
const asked: string[] = [];
let isOnline = true;

beforeEach(() => {
  asked.length = 0;
  isOnline = true;
  vi.resetModules();
  vi.stubGlobal('fetch', async (address: string) => {
    asked.push(address);
    const file = FILES[/^book-art\/(.+)\.json$/.exec(address)?.[1] ?? ''];
    return isOnline && file ? Response.json(file) : new Response('', { status: 404 });
  });
  // Vitest runs a function returned from beforeEach as the cleanup after the test.
  return () => vi.unstubAllGlobals();
});

test('a page picture lies over its background, in colour or to colour in', async () => {
  const { bookArtPicture } = await import('./book-art.ts');
  const prefix = 'data:image/svg+xml;charset=utf-8,';
  expect(await bookArtPicture('sa-f1-l01-p3', 'line')).toEqual({
    back: `${prefix}${encodeURIComponent('<svg>hill</svg>')}`,
    front: `${prefix}${encodeURIComponent('<svg>ant #</svg>')}`,
  });
  expect(await bookArtPicture('sa-f1-l01-p2')).toBeNull();
  // Two pictures cost two requests, sa-f1-l01 and backgrounds: p2 is looked up in a file already
  // loaded.
  expect(asked).toHaveLength(2);
});

test('a file that could not be loaded is asked for again', async () => {
  const { bookArtPicture, loadBookArtFile } = await import('./book-art.ts');
  isOnline = false;
  await expect(loadBookArtFile('sa-f1-l01')).rejects.toThrow('sa-f1-l01: 404');
  // The same failure that loadBookArtFile throws comes out of bookArtPicture as null.
  expect(await bookArtPicture('sa-f1-l01-p3')).toBeNull();
  isOnline = true;
  expect(await bookArtPicture('sa-f1-l01-p3')).not.toBeNull();
});
