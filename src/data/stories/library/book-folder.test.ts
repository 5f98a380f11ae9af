/*
 * Builds folders of listed books in memory, spoils some of their files and follows them through
 * scanBookFolder and importFolderBook. The scan must settle what can be known from the lists and
 * the store, and leave only the other books as jobs. Running those jobs in order then shows which
 * files are added, replaced or refused.
 */
import { expect, test } from 'vitest';
import { BUNDLED_STORIES } from '../../../content/stories/bundled-stories.ts';
import { memoryStore } from '../../../testing/memory-store.ts';
import { aBookPack, pickedFile } from '../../../testing/stories/book-files.ts';
import { aStoryFile } from '../../../testing/stories/stories.ts';
import { importStoryPack } from '../import-story-pack.ts';
import { importFolderBook, scanBookFolder } from './book-folder.ts';

test('a folder adds what is new and whole, and accounts for every other file', async () => {
  const { store } = await memoryStore();
  const a = await aBookPack('a', ['here', 'older', 'gone', 'short', 'spoilt', 'both']);
  const b = await aBookPack('b', ['both']);
  // Pack b goes in first, yet pack a must be handled first, because the scan sorts the folders.
  // The book that both list therefore comes from a.
  const files = new Map([
    ...b.files,
    ...a.files,
    ['c/library-index.json', '{'],
    ['c/x.storypack.json', ''],
    ['index.html', ''],
    ['notes.txt', ''],
  ]);
  await importStoryPack(store, files.get('a/here.storypack.json')!);
  // The same id with other content makes this book a job that ends as REPLACED, while "here" is
  // stored exactly as listed.
  await importStoryPack(store, aStoryFile({ story_id: 'older' }));
  files.delete('a/gone.storypack.json');
  files.set('a/short.storypack.json', '{}');
  // One letter is swapped for another, so the size still matches the list and only the checksum
  // can tell.
  files.set(
    'a/spoilt.storypack.json',
    files.get('a/spoilt.storypack.json')!.replace('dogs', 'hogs'),
  );

  const scan = await scanBookFolder(
    [...files].map(([path, text]) => pickedFile(`usb/${path}`, text)),
    store,
  );
  // The two ignored files are c/x.storypack.json, whose list is unreadable, and notes.txt. The
  // name index.html is expected in a library folder and is not counted.
  expect(scan).toMatchObject({ packs: ['Pack a', 'Pack b'], ignored: 2 });
  expect(scan.early).toEqual([
    { kind: 'UNCHANGED', file: 'here.storypack.json', title: 'Story here' },
    {
      kind: 'FAILED',
      file: 'gone.storypack.json',
      errors: ['It is in the book list but not in the folder. Copy the folder again.'],
    },
    {
      kind: 'FAILED',
      file: 'usb/c/library-index.json',
      errors: ['The book list (library-index.json) is not readable.'],
    },
  ]);
  const outcomes = [];
  for (const job of scan.jobs) outcomes.push(await importFolderBook(job, store));
  expect(outcomes).toMatchObject([
    { kind: 'REPLACED' },
    {
      errors: [
        expect.stringMatching(
          /^The file is cut short \(2 bytes, .* It was not added\. Copy it again\.$/,
        ),
      ],
    },
    { errors: [expect.stringMatching(/^The file is damaged/)] },
    { kind: 'ADDED', title: 'Story both' },
  ]);
  expect((await store.listStoryMeta()).map(row => row.story_id)).toEqual(['both', 'here', 'older']);
});

test('a listed book in the place of a built-in one is not offered again and again', async () => {
  const { store } = await memoryStore();
  const id = BUNDLED_STORIES[0]!.pack.story_id;
  const { files } = await aBookPack('a', [id]);
  const picked = [...files].map(([path, text]) => pickedFile(path, text));
  const { jobs, early } = await scanBookFolder(picked, store);
  // The list gives a fingerprint of its own for this id, but a built-in id counts as present
  // whatever the list says, so no job arises.
  expect([jobs, early]).toMatchObject([[], [{ kind: 'UNCHANGED' }]]);
});
