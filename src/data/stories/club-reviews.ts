import type { Cohort } from '../../rules/model/club-config.ts';
import type { StoryReviews } from '../../rules/model/story-review.ts';
import { changeRecord } from '../../store/change-record.ts';
import { getStore } from '../../store/store.ts';

/** Changes the reviews of the club as it is stored now: a merge may have brought newer settings. */
export async function changeStoryReviews(
  club: Cohort,
  change: (reviews: StoryReviews | undefined) => StoryReviews,
): Promise<void> {
  const changed = ({ config, ...rest }: Cohort): Cohort => ({
    ...rest,
    config: { ...config, story_reviews: change(config.story_reviews) },
  });
  const store = getStore();
  const written = await changeRecord(store, 'cohorts', club.cohort_id, changed);
  if (!written) await store.cohorts.put(changed(club));
}
