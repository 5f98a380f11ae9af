/*
 * Completes a built-in story with the page pictures that are fetched apart from it. A story
 * without pagesUrl is returned as it is. For others the fetched pictures are merged with the
 * shipped ones, and the result counts only if every picture the pack names is there.
 */
import { isFields } from '../../base/fields.ts';
import type { BundledStory } from '../../content/stories/bundled-stories.ts';
import { pictureNamesOf, type StoryPictures } from '../../rules/stories/pack/story-pictures.ts';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';

/**
 * Holds promises by story id, so calls made during a load share one request. A failed load is
 * removed again.
 */
const loads = new Map<string, Promise<OpenedStory | null>>();

/** A built-in story with all its pictures; null when they can't be had, and the next call tries again. */
export async function loadPagePictures(story: BundledStory): Promise<OpenedStory | null> {
  const { pagesUrl, ...shipped } = story;
  if (pagesUrl === undefined) return story;
  const id = story.pack.story_id;
  let load = loads.get(id);
  if (!load) {
    load = withPages(shipped, pagesUrl).then(opened => {
      if (!opened) loads.delete(id);
      return opened;
    });
    loads.set(id, load);
  }
  return load;
}

async function withPages(story: OpenedStory, pagesUrl: string): Promise<OpenedStory | null> {
  const fetched = await fetchPictures(pagesUrl);
  if (!fetched) return null;
  // Shipped pictures come last and win over fetched ones of the same name.
  const images = { ...fetched, ...story.images };
  const isComplete = [...pictureNamesOf(story.pack)].every(name => Object.hasOwn(images, name));
  return isComplete ? { ...story, images } : null;
}

async function fetchPictures(url: string): Promise<StoryPictures | null> {
  try {
    const answer = await fetch(url);
    const pictures: unknown = answer.ok ? await answer.json() : null;
    // An empty object passes here; the completeness check in withPages then decides.
    const isSound = isFields(pictures) && Object.values(pictures).every(isInlinePicture);
    return isSound ? (pictures as StoryPictures) : null;
  } catch {
    return null;
  }
}

function isInlinePicture(value: unknown): boolean {
  return typeof value === 'string' && value.startsWith('data:image/');
}
