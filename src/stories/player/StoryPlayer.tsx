/*
 * Lets a story into class only when its review says APPROVED; otherwise the title appears with a
 * notice and a link to the review. StoryOfAddress supplies the opened story, and the check sits in
 * a component inside it because it needs the pack.
 */
import type { OpenedStory } from '../../rules/stories/story-entry.ts';
import { storyReviewStatus } from '../../rules/stories/story-reviews.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { StoryOfAddress } from '../StoryOfAddress.tsx';
import { ClassReading } from './ClassReading.tsx';

/** Reads one story with the whole class, once a lead teacher has approved it. */
export function StoryPlayer() {
  return <StoryOfAddress>{story => <IfApproved story={story} />}</StoryOfAddress>;
}

function IfApproved({ story }: { story: OpenedStory }) {
  const { pack } = story;
  // The status is worked out again at every drawing. When a rejection replaces the class reading
  // with the notice, ClassReading is unmounted and its reading ends with it.
  const status = storyReviewStatus(pack, session.cohort?.config.story_reviews);
  if (status === 'APPROVED') return <ClassReading story={story} />;
  const toReview = (
    <LinkButton href={href('/story/review', { id: pack.story_id })}>Review it now</LinkButton>
  );
  return (
    <>
      <PageHeader title={<span class="kid-text">{pack.title}</span>} />
      <Alert tone="careful" actions={toReview}>
        <p data-testid="player-not-approved">This story has not been approved for class yet.</p>
      </Alert>
    </>
  );
}
