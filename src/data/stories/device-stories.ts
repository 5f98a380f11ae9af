/*
 * Lists stories, loads a cover or removes an imported story by looking up the store at each call
 * and handing it to the matching library function, whose promise is returned as it is.
 */
import type { StoryEntry } from '../../rules/stories/story-entry.ts';
import { getStore } from '../../store/store.ts';
import {
  deleteImportedStory,
  listStoryPacks,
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
