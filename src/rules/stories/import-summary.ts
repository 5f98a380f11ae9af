import { countText } from '../../base/figure-text.ts';
import type { StoryReviews } from '../model/story-review.ts';
import { type ReviewedStory, storyReviewFor } from './story-reviews.ts';

export type ImportKind = 'ADDED' | 'REPLACED' | 'UNCHANGED';

export interface FailedFile {
  readonly file: string;
  readonly errors: readonly string[];
}

/** What came of adding one file. */
export type ImportOutcome =
  | {
      readonly kind: ImportKind;
      readonly file: string;
      readonly title: string;
      /** Nothing where the file itself was not read. */
      readonly story?: ReviewedStory;
    }
  | ({ readonly kind: 'FAILED' } & FailedFile);

export interface ImportSummary {
  readonly added: number;
  readonly replaced: number;
  readonly unchanged: number;
  readonly failed: readonly FailedFile[];
  /** Those added or replaced. */
  readonly stories: readonly ReviewedStory[];
}

export function failedImport(file: string, errors: string | readonly string[]): ImportOutcome {
  return { kind: 'FAILED', file, errors: [errors].flat() };
}

export function hasNewStories({ added, replaced }: ImportSummary): boolean {
  return added + replaced > 0;
}

/** The club may have decided on a book before: on another device, or before this one was set up anew. */
export function waitForReview({ stories }: ImportSummary, reviews: StoryReviews | undefined) {
  return stories.some(story => !storyReviewFor(story, reviews));
}

/** What the activity log keeps of it. */
export function importCounts({ added, replaced, unchanged, failed }: ImportSummary) {
  return { added, replaced, unchanged, failed: failed.length };
}

export function importSummary(outcomes: readonly ImportOutcome[]): ImportSummary {
  const count = (kind: ImportKind) => outcomes.filter(outcome => outcome.kind === kind).length;
  return {
    added: count('ADDED'),
    replaced: count('REPLACED'),
    unchanged: count('UNCHANGED'),
    failed: outcomes
      .filter(outcome => outcome.kind === 'FAILED')
      .map(({ file, errors }) => ({ file, errors })),
    stories: outcomes.flatMap(outcome =>
      outcome.kind === 'ADDED' || outcome.kind === 'REPLACED' ? (outcome.story ?? []) : [],
    ),
  };
}

export function importSummaryLine({ added, replaced, unchanged, failed }: ImportSummary): string {
  const stories = countText(added, 'story', 'stories');
  return `Added ${stories}, replaced ${replaced}, ${unchanged} already added, ${failed.length} could not be added.`;
}
