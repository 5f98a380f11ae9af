/*
 * Lists the stories for review under tabs by status, page by page, with a link to the review of
 * each. The stories arrive already filtered; the chosen tab narrows them further, and `usePaging`
 * cuts out the page to show. Status is read through `statusOf` for tabs, counts and rows alike, so
 * a story can't be counted under one status and labelled with another.
 */
import { useSignal } from '@preact/signals';
import { SOURCE_PLATFORM_LABELS, storyLevelLabel } from '../../rules/stories/pack/story-pack.ts';
import { REVIEW_STATUS_LABELS, type ReviewStatus } from '../../rules/stories/story-reviews.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { StoryCover } from '../../ui/stories/StoryCover.tsx';
import { Pager, usePaging } from './Pager.tsx';
import styles from './ReviewList.module.css';
import type { ShelfStory } from './shelf-story.ts';

/**
 * The chips appear in this order, and `Tab` is derived from it. A new entry also needs a label in
 * `TAB_LABELS`.
 */
const TABS = ['UNREVIEWED', 'APPROVED', 'REJECTED', 'ALL'] as const;
type Tab = (typeof TABS)[number];
const TAB_LABELS = { ...REVIEW_STATUS_LABELS, ALL: 'All' };
/**
 * `undefined` leaves an unreviewed story's pill in its default tone.
 */
const TONES = { UNREVIEWED: undefined, APPROVED: 'good', REJECTED: 'alert' } as const;

interface ReviewListProps {
  stories: readonly ShelfStory[];
  isFiltered: boolean;
  filterKey: string;
}

export function ReviewList({ stories, isFiltered, filterKey }: ReviewListProps) {
  // Opens on the stories that still wait for a decision.
  const chosen = useSignal<Tab>('UNREVIEWED');
  const tab = chosen.value;
  // Serves both the shown list and the numbers on the chips. Of five filtered stories with two
  // approved and one rejected, the chips read 2, 2, 1 and 5 in the order of `TABS`.
  const under = (name: Tab) => stories.filter(story => name === 'ALL' || statusOf(story) === name);
  // The key joins tab and filter, so a change of either goes back to page 1. A story that gets a
  // new status leaves the key as it is, and the wanted page with it.
  const { shown, top, turnTo } = usePaging(under(tab), `${tab} ${filterKey}`);
  return (
    <Card
      ref={top}
      tabIndex={-1}
      title="Review stories"
      class={styles.section}
      data-testid="story-review-list"
    >
      <p class="muted">
        Read every page and look at every picture. Approve only stories that are right for our
        children.
      </p>
      <div role="group" aria-label="Review status" class="row">
        {TABS.map(name => (
          <ToggleChip
            key={name}
            pressed={name === tab}
            onValue={() => (chosen.value = name)}
            data-testid={`review-tab-${name}`}
          >
            {TAB_LABELS[name]} ({under(name).length})
          </ToggleChip>
        ))}
      </div>
      {shown.total === 0 ? (
        <p class="muted" data-testid="review-none">
          {tab === 'UNREVIEWED' && !isFiltered ? 'Nothing waiting.' : 'No story matches.'}
        </p>
      ) : (
        <ul class={styles.rows}>
          {shown.items.map(story => (
            <ReviewRow key={story.pack.story_id} story={story} withStatus={tab === 'ALL'} />
          ))}
        </ul>
      )}
      <Pager shown={shown} label="Review list pages" onPage={turnTo} />
    </Card>
  );
}

/**
 * The status pill is asked for under “All” only, since the other tabs already tell the status. The
 * reason for a rejection is shown under either.
 */
function ReviewRow({ story, withStatus }: { story: ShelfStory; withStatus: boolean }) {
  const { pack, origin, review } = story;
  const status = statusOf(story);
  // Any earlier decision, approval or rejection, makes the link say “Review again”. The title goes
  // into its `aria-label`, because links that all read “Review” could not be told apart by ear.
  const again = review ? ' again' : '';
  // The spread adds one entry or none, so a built-in story gets no dangling separator at the end
  // of the joined line.
  const facts = [
    pack.authors.join(', '),
    storyLevelLabel(pack),
    SOURCE_PLATFORM_LABELS[pack.source_platform],
    ...(origin === 'IMPORTED' ? ['added on this device'] : []),
  ];
  return (
    <li class={styles.story} data-testid="review-row">
      <StoryCover head={story} small />
      <div class={styles.words}>
        <h3 class="kid-text">{pack.title}</h3>
        <p class="muted small">{facts.join(' · ')}</p>
        <p class="muted small" data-testid="review-readable">
          {story.readable}
        </p>
        {withStatus && (
          <StatusPill tone={TONES[status]} data-status={status}>
            {REVIEW_STATUS_LABELS[status]}
          </StatusPill>
        )}
        {status === 'REJECTED' && review?.note && <p>Why: {review.note}</p>}
      </div>
      <LinkButton
        href={href('/story/review', { id: pack.story_id })}
        aria-label={`Review ${pack.title}${again}`}
        data-testid="review-open"
      >
        {`Review${again}`}
      </LinkButton>
    </li>
  );
}

/**
 * No review means `UNREVIEWED`; that status is filled in here when the story carries no record of
 * a decision.
 */
function statusOf({ review }: ShelfStory): ReviewStatus {
  return review?.status ?? 'UNREVIEWED';
}
