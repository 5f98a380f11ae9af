/*
 * Offers three pieces of story work as named functions, ready to be timed. Their inputs, a shelf
 * of 1,000 stories and one very large file, are built once as the module loads, so the functions
 * don't pay for them.
 */
import { BUNDLED_STORIES } from '../../src/content/stories/bundled-stories.ts';
import { readableAfterOf } from '../../src/rules/stories/readable-search.ts';
import { DEFAULT_STORY_FILTER, filterStories } from '../../src/rules/stories/story-filter.ts';
import { storyFingerprint } from '../../src/rules/stories/story-fingerprint.ts';
import { parseStoryPackFile } from '../../src/rules/stories/story-pack-file.ts';
import { aStoryFile } from '../../src/testing/stories.ts';

const shelf = Array.from({ length: 1000 }, (_, index) => {
  // The bundled stories come round again until the shelf is full; the index in the title tells the
  // copies apart.
  const { pack } = BUNDLED_STORIES[index % BUNDLED_STORIES.length]!;
  return { ...pack, title: `${pack.title} ${index}` };
});
const largestFile = aStoryFile({
  images: { 'cover.png': `data:image/png;base64,${'A'.repeat(8_000_000)}` },
});

export const WORK = {
  'the lessons that ten stories fit (one slice of idle time)': () =>
    shelf.slice(0, 10).map(readableAfterOf),
  'a typed letter filters 1,000 stories': () =>
    filterStories(shelf, {}, { ...DEFAULT_STORY_FILTER, query: 'o' }),
  'a file of 8 MB is read and fingerprinted': () => {
    const file = parseStoryPackFile(largestFile);
    // A refused file would end here with false, and the time would cover the parsing alone.
    return file.ok && storyFingerprint(file.fields, file.images);
  },
};
