/*
 * Turns the id in the address's query into a page, so that each caller writes just the part for a
 * story that was found. An undefined story is still being read. A null one is reported as not
 * found, but not beside a failure, because a failed read does not show that the story is absent.
 */
import type { ComponentChildren } from 'preact';
import type { OpenedStory } from '../rules/stories/story-entry.ts';
import { BackLink } from '../shell/routing/BackLink.tsx';
import { href, router } from '../shell/routing/router.ts';
import { PageHeader } from '../ui/layout/PageHeader.tsx';
import { Alert } from '../ui/status/Alert.tsx';
import { EmptyState } from '../ui/status/EmptyState.tsx';
import { Loading } from '../ui/status/Loading.tsx';
import { useStory } from '../ui/stories/use-story.ts';

/** A page about the story that the address names. */
export function StoryOfAddress({
  children,
}: {
  /**
   * Called only with a story that was read, so it needs no case for loading or absence.
   */
  children: (story: OpenedStory) => ComponentChildren;
}) {
  const { story, failure } = useStory(router.query.get('id'));
  return (
    <div class="page">
      <BackLink href={href('/stories')}>Stories</BackLink>
      {story === undefined && <Loading />}
      {failure && (
        <>
          <PageHeader title="Story" />
          <Alert tone="alert">Could not read the story: {failure}</Alert>
        </>
      )}
      {story === null && !failure && (
        <EmptyState icon="book" title={<h1>Story not found</h1>}>
          This story is not on this device.
        </EmptyState>
      )}
      {story && children(story)}
    </div>
  );
}
