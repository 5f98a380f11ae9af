/*
 * Merges two versions of the club record. The newer one is the basis, and withLaterSettings brings
 * in what the other changed later. Block types, game types, templates and story reviews are then
 * merged from both configs, whichever record is newer. The outcome must not depend on which side
 * is local, or two devices would keep different clubs.
 */
import { isFields, withField } from '../../../base/fields.ts';
import { rememberLearnerCode } from '../../club/children/learner-codes.ts';
import { mergeBlockTypes } from '../../course/plan/block-types/merge-block-types.ts';
import { mergeTemplates } from '../../course/plan/stored-templates.ts';
import type { ClubConfig, Cohort } from '../../model/club-config.ts';
import type { StoryReviews } from '../../model/story-review.ts';
import { mergeGameTypes } from '../../planning/game-types.ts';
import { compareTexts, compareTimes, pickNewer } from './pick-newer.ts';
import { withLaterSettings } from './settings-stamps.ts';

/**
 * The newer club record, but with what either device set, gave out, edited or reviewed: changing one
 * setting on an older copy must not undo those.
 */
export function mergeCohort(local: Cohort, incoming: Cohort): Cohort {
  const picked = pickNewer(local, incoming);
  const other = picked === local ? incoming : local;
  const newer = withLaterSettings(picked, other);
  const [mine, theirs] = [local.config, incoming.config];
  let { config } = newer;
  // When a merge yields undefined, the key stays as the newer record has it.
  const take = <Key extends keyof ClubConfig>(key: Key, merged: ClubConfig[Key] | undefined) => {
    if (merged !== undefined) config = withField(config, key, merged);
  };
  take('club_block_types', mergeBlockTypes(mine.club_block_types, theirs.club_block_types));
  take('club_game_types', mergeGameTypes(mine.club_game_types, theirs.club_game_types));
  take(
    'club_schedule_templates',
    mergeTemplates(mine.club_schedule_templates, theirs.club_schedule_templates),
  );
  take('story_reviews', mergeStoryReviews(mine.story_reviews, theirs.story_reviews));

  // Does not go down: 12 on the older record and 9 on the newer give 12. Without the field on
  // either side both count as 0, and none is added.
  const home_ref_max = Math.max(local.home_ref_max ?? 0, incoming.home_ref_max ?? 0);
  return rememberLearnerCode(
    { ...newer, config, ...(home_ref_max > (newer.home_ref_max ?? 0) && { home_ref_max }) },
    other.last_learner_code,
  );
}

/** For each story the later decision. Nothing has checked the shape of a received setting. */
function mergeStoryReviews(a?: StoryReviews, b?: StoryReviews): StoryReviews | undefined {
  // With one usable side that one is taken as it is; with none the result is undefined.
  if (!isFields(a) || !isFields(b)) return [a, b].find(isFields);
  const timeOf = (review: unknown) => isFields(review) && review.at;
  // A Map, because a story id such as constructor would seem to be present already on a plain
  // object.
  const reviews = new Map(Object.entries(a));
  for (const [storyId, review] of Object.entries(b)) {
    const held = reviews.get(storyId);
    // At equal times the larger text wins, so both devices choose the same review.
    const isLater =
      held === undefined ||
      (compareTimes(timeOf(review), timeOf(held)) || compareTexts(review, held)) > 0;
    if (isLater) reviews.set(storyId, review);
  }
  return Object.fromEntries(reviews);
}
