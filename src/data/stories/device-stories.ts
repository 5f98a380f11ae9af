import { messageOf } from '../../base/message-of.ts';
import type { OpenedStory, StoryEntry } from '../../rules/stories/story-entry.ts';
import { getStore } from '../../store/store.ts';
import {
  deleteImportedStory,
  listStoryPacks,
  openStory,
  releaseStory,
  type StoryCoverHandle,
  storyCoverUrl,
} from './story-library.ts';

/* The library on the application's own store: what screens call. */

export function listStories(): Promise<StoryEntry[]> {
  return listStoryPacks(getStore());
}

export function loadStoryCover(entry: StoryEntry): Promise<StoryCoverHandle> {
  return storyCoverUrl(getStore(), entry);
}

export function removeStory(storyId: string): Promise<boolean> {
  return deleteImportedStory(getStore(), storyId);
}

/**
 * Opens a story and hands it over once; null when there is none, with the reason when it can't be
 * read. The function that comes back releases the story, also one that is still on its way.
 */
export function watchStory(
  storyId: string | null,
  onStory: (story: OpenedStory | null, failure?: string) => void,
): () => void {
  let isStopped = false;
  let delivered: OpenedStory | null = null;
  const deliver = (story: OpenedStory | null) => {
    if (isStopped) return releaseStory(story);
    delivered = story;
    onStory(story);
  };
  if (storyId === null) {
    onStory(null);
  } else {
    openStory(getStore(), storyId).then(deliver, (error: unknown) => {
      console.error('Could not open a story', error);
      if (!isStopped) onStory(null, messageOf(error));
    });
  }
  return () => {
    isStopped = true;
    releaseStory(delivered);
    delivered = null;
  };
}
