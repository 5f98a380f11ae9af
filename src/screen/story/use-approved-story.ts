import { useMemo } from 'preact/hooks';
import { titleForClass } from '../../rules/course/story/class-title.ts';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';
import { storyReviewStatus } from '../../rules/stories/story-reviews.ts';
import { session } from '../../shell/session/session.ts';
import { useStory } from '../../ui/stories/use-story.ts';

/**
 * Undefined while it opens, null when it can't be shown. Approval is asked of what was opened: the
 * pack may have been replaced since the list was read.
 */
export function useApprovedStory(storyId: string | null): OpenedStory | null | undefined {
  const { story } = useStory(storyId);
  const forClass = useMemo(() => story && withTitleForClass(story), [story]);
  if (storyId === null) return null;
  if (!story) return story;
  const status = storyReviewStatus(story.pack, session.cohort?.config.story_reviews);
  return status === 'APPROVED' ? forClass : null;
}

function withTitleForClass(story: OpenedStory): OpenedStory {
  return { ...story, pack: { ...story.pack, title: titleForClass(story.pack.title) } };
}
