import { compareCodeUnits } from '../../base/compare.ts';
import { pictureNamesOf } from '../../rules/stories/pack/story-pictures.ts';
import { validateStoryPack } from '../../rules/stories/pack/validate-story-pack.ts';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';

export interface BundledStory extends OpenedStory {
  /** Where the page pictures lie, for a story that ships only its cover as a file of its own. */
  readonly pagesUrl?: string;
}

const PAGES_FILE = 'pages.json';

const PACKS = import.meta.glob<unknown>('./*/storypack.json', { eager: true, import: 'default' });
// Never inlined: a small picture would become part of every script that lists the stories.
const FILES = import.meta.glob<string>(['./*/*.{webp,png,jpg,jpeg}', './*/pages.json'], {
  eager: true,
  import: 'default',
  query: '?url&no-inline',
});

/** The built-in stories, by their folders' names. One that fails its check is left out. */
export const BUNDLED_STORIES: readonly BundledStory[] = Object.keys(PACKS)
  .sort(compareCodeUnits)
  .flatMap(path => storyIn(path.slice(0, path.lastIndexOf('/') + 1), PACKS[path]) ?? []);

export function bundledStory(storyId: string): BundledStory | undefined {
  return BUNDLED_STORIES.find(({ pack }) => pack.story_id === storyId);
}

function storyIn(folder: string, pack: unknown): BundledStory | null {
  const { [PAGES_FILE]: pagesUrl, ...images } = filesIn(folder);
  const available = pagesUrl ? pictureNamesOf(pack) : new Set(Object.keys(images));
  const checked = validateStoryPack(pack, available);
  if (!checked.ok) return null;
  return { pack: checked.pack, origin: 'BUNDLED', images, ...(pagesUrl && { pagesUrl }) };
}

function filesIn(folder: string): Record<string, string> {
  const own = Object.entries(FILES).filter(([path]) => path.startsWith(folder));
  return Object.fromEntries(own.map(([path, address]) => [path.slice(folder.length), address]));
}
