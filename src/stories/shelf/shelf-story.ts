import type { StoryReview } from '../../rules/model/story-review.ts';
import type { StoryEntry } from '../../rules/stories/story-entry.ts';

/** A story with what its card and its row say of it. */
export interface ShelfStory extends StoryEntry {
  /** The review of the story as it is now; one of an earlier version does not count. */
  readonly review: StoryReview | null;
  /** "Readable after SA-F1-L03". */
  readonly readable: string;
}
