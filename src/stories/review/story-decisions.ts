/*
 * Carries out a decision about a story, or its deletion, and logs it. The log entry comes last in
 * both, so a change that failed is not logged as done; the error goes on to the caller.
 */
import { nowIso } from '../../base/dates.ts';
import { changeStoryReviews } from '../../data/stories/club-reviews.ts';
import { removeStory } from '../../data/stories/device-stories.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { StoryDecision } from '../../rules/model/story-review.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import { setStoryReview } from '../../rules/stories/story-reviews.ts';
import { session } from '../../shell/session/session.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';

/* What the signed-in adult decides about a story; the activity log notes both. */

export async function saveStoryReview(
  club: Cohort,
  pack: StoryPack,
  decision: StoryDecision,
  note?: string,
): Promise<void> {
  const seat = session.teacher?.seat ?? null;
  // Passed as a function of the reviews, so the new decision is added to the list that
  // `changeStoryReviews` supplies.
  await changeStoryReviews(club, reviews =>
    setStoryReview(reviews, pack, decision, seat, nowIso(), note),
  );
  // The review page reads `session.cohort`; without this step it would go on showing the old
  // status.
  await session.refreshCohort();
  await writeAudit('STORY_REVIEW', pack.story_id, { decision });
}

/** False for a built-in story, which stays. */
export async function deleteStory({ story_id }: StoryPack): Promise<boolean> {
  const isDeleted = await removeStory(story_id);
  if (isDeleted) await writeAudit('STORY_DELETE', story_id);
  return isDeleted;
}
