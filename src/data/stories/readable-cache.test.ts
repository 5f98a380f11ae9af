/*
 * Checks when a stored answer about who can read a story is reused and when it is worked out
 * again. Answers for built-in stories are kept together in one record, those for imported stories
 * in the story's own row, so both paths are tried. The tests change the story, the rule number or
 * the stored map, and then look at what knownReadableAfter reports as pending.
 */
import { expect, test, vi } from 'vitest';
import type { StoryEntry } from '../../rules/stories/story-entry.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { aStoryFile, aStoryPack } from '../../testing/stories/stories.ts';
import { importStoryPack } from './import-story-pack.ts';
import { computeReadableAfter, knownReadableAfter, readableAfterFor } from './readable-cache.ts';
import { listStoryPacks } from './story-library.ts';

const pagesOf = (text_en: string) => [{ image: null, text_en }];
const builtIn = (story_id: string, text: string): StoryEntry => ({
  pack: aStoryPack({ story_id, pages: pagesOf(text) }),
  origin: 'BUNDLED',
});

test('answers for built-in stories are kept until a story changes', async () => {
  const { store } = await memoryStore();
  // The id "constructor" is also a property that plain objects inherit, so a careless lookup by id
  // would find something that nobody stored.
  const [early, easy, hard] = [
    builtIn('early', 'sat'),
    builtIn('easy', 'sit'),
    builtIn('constructor', 'physique'),
  ];
  // This answer is stored first, to show that the later write adds to the record and does not
  // replace it.
  await readableAfterFor(store, [early]);
  const write = vi.spyOn(store, 'putBundledReadable');
  const answers = await readableAfterFor(store, [easy, hard]);
  // Two stories are worked out, but their answers are saved together in one write.
  expect(write).toHaveBeenCalledOnce();
  expect(answers.get('easy')).toHaveProperty('B1');
  // An empty map is a full answer. It has to come back as known below, or the story would be
  // worked out each time.
  expect(answers.get('constructor')).toEqual({});

  // Only the fingerprint differs here, and that alone makes the kept answer useless.
  const changed = { ...easy, pack: { ...easy.pack, content_sha256: 'b'.repeat(64) } };
  const { known, pending } = await knownReadableAfter(store, [early, changed, hard]);
  expect([...known.keys()]).toEqual(['early', 'constructor']);
  expect(pending).toEqual([changed]);
});

// The first map is well formed but carries another rule number than the current 1. The other two
// carry the current number, with a map that is not accepted.
test.each([
  [{ B1: 'L03' }, 2],
  [{ ADV: 'L03' }, 1],
  [{ B1: 'L13' }, 1],
])('the stored answer %j of rule %i is worked out again', async (map, version) => {
  const { store } = await memoryStore();
  await importStoryPack(store, aStoryFile());
  // The eight built-in stories are listed first, so the slice leaves only the added one.
  const added = (await listStoryPacks(store)).slice(8);
  await store.setStoryReadable('market-day', map as object, version);
  expect((await knownReadableAfter(store, added)).pending).toEqual(added);
  await readableAfterFor(store, added);
  expect((await knownReadableAfter(store, added)).pending).toEqual([]);
});

test('a late answer for an older version does not pass for the story that replaced it', async () => {
  const { store } = await memoryStore();
  await importStoryPack(store, aStoryFile({ pages: pagesOf('sit') }));
  const older = (await listStoryPacks(store)).slice(8);
  await importStoryPack(store, aStoryFile({ pages: pagesOf('physique') }));
  // The older pack would give an answer with B1, the stored one gives an empty map. The row must
  // keep the empty one, because the fingerprint passed along belongs to the replaced text.
  await computeReadableAfter(store, older);
  expect((await store.getStoryMeta('market-day'))?.readable_after).toEqual({});
});

test('a device whose storage is full answers all the same', async () => {
  const { store } = await memoryStore();
  await importStoryPack(store, aStoryFile({ pages: pagesOf('sit') }));
  const added = (await listStoryPacks(store)).slice(8);
  // Each failed write is logged, so the log is silenced for this test.
  const error = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.spyOn(store, 'putBundledReadable').mockRejectedValue(new Error('full'));
  vi.spyOn(store, 'setStoryReadable').mockRejectedValue(new Error('full'));
  const answers = await readableAfterFor(store, [builtIn('easy', 'sit'), ...added]);
  expect(answers.get('easy')).toHaveProperty('B1');
  expect(answers.get('market-day')).toHaveProperty('B1');
  error.mockRestore();
});
