import { signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { watchStory } from '../../data/stories/watch-story.ts';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';

interface HeldStory {
  /** Undefined while it loads; null when there is none, or it can't be read. */
  story?: OpenedStory | null;
  /** Why it can't be read. */
  failure?: string;
}

/** The story of this id, held open while it is shown. */
export function useStory(storyId: string | null): HeldStory {
  // A signal for each id: the story before is released, and must not be drawn once more.
  const held = useMemo(() => signal<HeldStory>({}), [storyId]);
  useEffect(
    () =>
      watchStory(storyId, (story, failure) => {
        held.value = { story, failure };
      }),
    [held],
  );
  return held.value;
}
