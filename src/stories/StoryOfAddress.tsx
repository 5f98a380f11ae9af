import type { ComponentChildren } from 'preact';
import type { OpenedStory } from '../rules/stories/story-entry.ts';
import { href, router } from '../shell/routing/router.ts';
import { BackLink } from '../ui/BackLink.tsx';
import { EmptyState } from '../ui/EmptyState.tsx';
import { Loading } from '../ui/Loading.tsx';
import { useStory } from '../ui/stories/use-story.ts';

/** A page about the story that the address names. */
export function StoryOfAddress({
  children,
}: {
  children: (story: OpenedStory) => ComponentChildren;
}) {
  const story = useStory(router.query.get('id'));
  return (
    <div class="page">
      <BackLink href={href('/stories')}>Stories</BackLink>
      {story === undefined && <Loading />}
      {story === null && (
        <EmptyState icon="book" title={<h1>Story not found</h1>}>
          This story is not on this device.
        </EmptyState>
      )}
      {story && children(story)}
    </div>
  );
}
