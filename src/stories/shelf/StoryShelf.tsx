/*
 * Shows the approved stories as cards, one page at a time. The caller has already filtered them,
 * so this code only cuts the list into pages and tells two empty cases apart: nothing approved
 * yet, and nothing that matches. The paging hook supplies the page shown, the ref for the section
 * and the function with which the pager turns pages.
 */
import { useId } from 'preact/hooks';
import { storyLevelLabel } from '../../rules/stories/pack/story-pack.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import { LicenceLine } from '../../ui/stories/LicenceLine.tsx';
import { StoryCover } from '../../ui/stories/StoryCover.tsx';
import { Pager, usePaging } from './Pager.tsx';
import styles from './StoryShelf.module.css';
import type { ShelfStory } from './shelf-story.ts';

interface StoryShelfProps {
  /** The approved stories that pass the filters. */
  stories: readonly ShelfStory[];
  /** No story is approved at all. */
  isEmpty: boolean;
  /**
   * Stands for all the filters in one string. Paging gets it together with the stories, so that a
   * changed filter starts at page 1 again.
   */
  filterKey: string;
  /**
   * Null hides the line, which is so before the first update arrives.
   */
  progress: string | null;
}

/**
 * An empty list alone does not say why it is empty. With 25 approved stories and a search that
 * fits none, isEmpty is false and the list has length 0, so the search message shows; with none
 * approved, isEmpty is true and only the first message shows.
 */
export function StoryShelf({ stories, isEmpty, filterKey, progress }: StoryShelfProps) {
  // The ref belongs to the section, whose tabIndex of -1 lets code focus it without making it a
  // stop for the Tab key.
  const { shown, top, turnTo } = usePaging(stories, filterKey);
  const titleId = useId();
  // Cards are keyed by story id and not by position, so a card stays with its story when a filter
  // moves it up or down.
  return (
    <section
      ref={top}
      tabIndex={-1}
      aria-labelledby={titleId}
      class={styles.shelf}
      data-testid="story-shelf"
    >
      <div class={styles.head}>
        <h2 id={titleId}>Story shelf</h2>
        {progress && (
          <p role="status" class="muted small" data-testid="readable-progress">
            {progress}
          </p>
        )}
      </div>
      {isEmpty && (
        <EmptyState icon="book" title="No stories on the shelf yet. " data-testid="shelf-empty">
          {session.can('stories.review')
            ? 'Check a story under “Review stories” below to put it here.'
            : 'A lead teacher checks each story before it goes on the shelf.'}
        </EmptyState>
      )}
      {!isEmpty && stories.length === 0 && (
        <EmptyState
          icon="search"
          title="No story on the shelf matches the search."
          data-testid="shelf-none-match"
        />
      )}
      {stories.length > 0 && (
        <ul class={styles.cards}>
          {shown.items.map(story => (
            <ShelfCard key={story.pack.story_id} story={story} />
          ))}
        </ul>
      )}
      <Pager shown={shown} label="Shelf pages" onPage={turnTo} />
    </section>
  );
}

/**
 * Draws one story from values that are ready: the readable line was made in the library and is
 * only printed here.
 */
function ShelfCard({ story }: { story: ShelfStory }) {
  const { pack } = story;
  // The button has the same words on each card. Its aria-describedby points to this heading, so a
  // screen reader can tell which book it opens. The id must be unique to the card, hence useId.
  const titleId = useId();
  return (
    <li class={styles.card} data-testid="shelf-card">
      <StoryCover head={story} />
      <div class={styles.words}>
        <h3 id={titleId} class="kid-text">
          {pack.title}
        </h3>
        <p data-testid="shelf-level">{storyLevelLabel(pack)}</p>
        <p class="muted small" data-testid="shelf-readable">
          {story.readable}
        </p>
      </div>
      <div class={styles.foot}>
        <LinkButton
          variant="primary"
          wide
          href={href('/story', { id: pack.story_id })}
          aria-describedby={titleId}
        >
          Read with the class
        </LinkButton>
        <LicenceLine pack={pack} data-testid="shelf-licence" />
        <details>
          <summary>Credits</summary>
          <p class="muted" data-testid="shelf-credit">
            {pack.attribution_text}
          </p>
        </details>
      </div>
    </li>
  );
}
