/*
 * Holds the fixed points of the sample club, such as its base time, device and adults, and builds
 * its cohort record with a few approved stories. The ids of the device and the adults are derived
 * from the base time and a number, so other demo code can refer to them without passing them
 * around.
 */
import { fixedId, newId } from '../../base/ids.ts';
import { BUNDLED_STORIES } from '../../content/stories/bundled-stories.ts';
import { type Cohort, defaultClubConfig, newTransferCode } from '../../rules/model/club-config.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import type { StoryReviews } from '../../rules/model/story-review.ts';
import { setStoryReview } from '../../rules/stories/story-reviews.ts';
import type { TeacherProfile } from '../../store/profiles.ts';

export const DEMO_BASE_TIME = Date.parse('2026-10-26T08:00:00.000Z');
/**
 * Number 100 keeps the device apart from the adults, who use 1 to 3 with the same base time.
 */
export const DEMO_DEVICE_ID = fixedId(DEMO_BASE_TIME, 100);

/** The store puts its own stamps in their place. */
export const NO_STAMPS = { updated_at: '', updated_by_device: '' } as const;

export const DEMO_ADULTS: Readonly<Record<Seat, TeacherProfile>> = {
  T1: { display_name: 'Ruvena', seat: 'T1', roles: ['TEACHER', 'LEAD_TEACHER', 'ADMIN'] },
  T2: { display_name: 'Daniel', seat: 'T2', roles: ['TEACHER'] },
  T3: { display_name: 'Blessing', seat: 'T3', roles: ['TEACHER'] },
};

export const DEMO_TEACHER_IDS: Readonly<Record<Seat, string>> = {
  T1: fixedId(DEMO_BASE_TIME, 1),
  T2: fixedId(DEMO_BASE_TIME, 2),
  T3: fixedId(DEMO_BASE_TIME, 3),
};

/**
 * Each call draws a new cohort_id, so records that belong together must share the result of one
 * call.
 */
export function demoClub(): Cohort {
  return {
    cohort_id: newId(),
    name: 'Zembri Lumbrel (sample data)',
    start_date: '2026-10-26',
    config: { ...defaultClubConfig(), story_reviews: demoStoryReviews() },
    // The same on every device, so that two demo devices can open each other's files.
    transfer_secret: newTransferCode(count => Uint8Array.from({ length: count }, (_, i) => i * 7)),
    created_at: new Date(DEMO_BASE_TIME).toISOString(),
    ...NO_STAMPS,
  };
}

/**
 * Each step passes its reviews on to the next, so the last result holds them all. With fewer than
 * three bundled stories, slice simply gives those there are.
 */
export function demoStoryReviews(): StoryReviews {
  return BUNDLED_STORIES.slice(0, 3).reduce<StoryReviews>(
    (reviews, { pack }) =>
      setStoryReview(reviews, pack, 'APPROVED', 'T1', '2026-10-29T18:00:00.000Z'),
    {},
  );
}
