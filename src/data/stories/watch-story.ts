import { messageOf } from '../../base/message-of.ts';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';
import { getStore } from '../../store/store.ts';

/** With all built-in books: a class that is told its lesson's own story needs none of them. */
const library = () => import('./story-library.ts');

/** Fetches the code that opens stories, so that no story waits for it. Whether it is there. */
export function fetchStoryLibrary(): Promise<boolean> {
  return library().then(
    () => true,
    () => false,
  );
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
    library()
      .then(({ openStory }) => openStory(getStore(), storyId))
      .then(deliver, (error: unknown) => {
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

/** The browser keeps a picture in memory for as long as its address stands. */
export function releaseStory(story: OpenedStory | null): void {
  if (story?.origin !== 'IMPORTED') return;
  for (const address of Object.values(story.images)) {
    if (address.startsWith('blob:')) URL.revokeObjectURL(address);
  }
}
