/*
 * Puts the review of one story together, from the present decision through facts, pages and
 * teaching notes to the new decision at the end. `StoryOfAddress` hands over the opened story, and
 * `Review` works out the review, the title problem and the planned days once. The cards get these
 * as props, so the status line and the decision card rest on the same review.
 */
import { bookTitleProblem } from '../../rules/course/story/class-title.ts';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';
import { storyReviewFor } from '../../rules/stories/story-reviews.ts';
import { session } from '../../shell/session/session.ts';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { StoryOfAddress } from '../StoryOfAddress.tsx';
import { BookFacts } from './BookFacts.tsx';
import { DecisionCard } from './DecisionCard.tsx';
import { DeleteStoryCard } from './DeleteStoryCard.tsx';
import { EveryPage } from './EveryPage.tsx';
import { ReviewStatusLine } from './ReviewStatusLine.tsx';
import { TeachingNotes } from './TeachingNotes.tsx';
import { usePlannedDays } from './use-planned-days.ts';

/** All that children would see or hear of a story, and the decision whether they may. */
export function StoryReviewPage() {
  return <StoryOfAddress>{story => <Review story={story} />}</StoryOfAddress>;
}

function Review({ story }: { story: OpenedStory }) {
  const { pack, origin } = story;
  // Taken from the session's club rather than from the story, so a saved decision shows up here
  // once the session has been refreshed.
  const review = storyReviewFor(pack, session.cohort?.config.story_reviews);
  const titleProblem = bookTitleProblem(pack.title);
  // One sentence for both cards below, since a rejection and a deletion upset the same plans.
  const planned = usePlannedDays(pack.story_id);
  return (
    <>
      <PageHeader title={`Review: ${pack.title}`} />
      <ReviewStatusLine review={review} />
      {titleProblem && (
        <Alert tone="careful" data-testid="review-title">
          {titleProblem}
        </Alert>
      )}
      <BookFacts pack={pack} />
      <EveryPage story={story} />
      <TeachingNotes pack={pack} />
      <DecisionCard pack={pack} status={review?.status ?? 'UNREVIEWED'} planned={planned} />
      {origin === 'IMPORTED' && session.can('stories.import') && (
        <DeleteStoryCard pack={pack} planned={planned} />
      )}
    </>
  );
}
