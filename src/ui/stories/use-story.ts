import { signal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { watchStory } from '../../data/stories/device-stories.ts';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';

/** The story of this id, held open while it is shown: undefined while it loads, null when there is none. */
export function useStory(storyId: string | null): OpenedStory | null | undefined {
  // A signal for each id: the story before is released, and must not be drawn once more.
  const story = useMemo(() => signal<OpenedStory | null | undefined>(undefined), [storyId]);
  useEffect(
    () =>
      watchStory(storyId, opened => {
        story.value = opened;
      }),
    [story],
  );
  return story.value;
}
