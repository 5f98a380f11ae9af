/*
 * Shows the device's books with search, level and status filters, and lets one be picked. The
 * entries come from the shared story list, the reviews from the day's config, and both pass
 * through `filterStories` to give the packs to show, a page at a time. Books without approval
 * appear on request but lead to their review or stay disabled. When a book can be read is loaded
 * separately and added to its line once known, so the list does not wait for it.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { loadKnownReadableAfter } from '../../../data/stories/device-readable.ts';
import type { ReadableAnswers } from '../../../data/stories/readable-cache.ts';
import type { PlanDay } from '../../../rules/planning/builder/plan-day.ts';
import { STORY_LEVELS, storyLevelLabel } from '../../../rules/stories/pack/story-pack.ts';
import { readableAfterLabel } from '../../../rules/stories/readable-after.ts';
import type { StoryEntry } from '../../../rules/stories/story-entry.ts';
import {
  DEFAULT_STORY_FILTER,
  filterStories,
  type StoryFilter,
} from '../../../rules/stories/story-filter.ts';
import { storyReviewStatus } from '../../../rules/stories/story-reviews.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { SearchBox } from '../../../ui/fields/SearchBox.tsx';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { StoryCover } from '../../../ui/stories/StoryCover.tsx';
import styles from './BookPicker.module.css';
import { BooksUnread } from './BooksUnread.tsx';
import type { StoryList } from './story-list.ts';

interface LibraryBooksProps {
  day: PlanDay;
  stories: StoryList;
  pickedId: string | null;
  onPick: (storyId: string) => void;
}

/**
 * Both the first number of books shown and the step by which the button adds more.
 */
const PAGE_SIZE = 24;
/**
 * The select field works with strings, so levels are turned into text here and back into numbers
 * when one is chosen. The empty string stands for no level filter.
 */
const LEVELS = [
  { value: '', label: 'All levels' },
  ...STORY_LEVELS.map(level => ({ value: String(level), label: `Level ${level}` })),
];

/** Only a book that a lead teacher has checked can be chosen. */
export function LibraryBooks({ day, stories, pickedId, onPick }: LibraryBooksProps) {
  // Reading this starts the load if nobody has yet, and subscribes the component, so it renders
  // again when the books arrive.
  const { entries } = stories;
  // Starts with approved books only. The checkbox sets the status to null, which lets the others
  // through as well.
  const filter = useSignal<StoryFilter>({ ...DEFAULT_STORY_FILTER, status: 'APPROVED' });
  // Grows with the button and is cut to nothing by no one but `setFilter`, which takes it back to
  // one page.
  const shownCount = useSignal(PAGE_SIZE);
  const readable = useKnownReadable(entries);
  // Each change of a filter goes back to the first page, or a new search would keep the long list
  // opened for the former one.
  const setFilter = (changes: Partial<StoryFilter>) => {
    filter.value = { ...filter.value, ...changes };
    shownCount.value = PAGE_SIZE;
  };

  const reviews = day.config.story_reviews;
  // Keyed by the pack object itself, since the filter works on packs while a cover needs the whole
  // entry. Before the books are read the Map is empty, so the steps below need no null check.
  const entryOf = new Map(entries?.map(entry => [entry.pack, entry]));
  const found = filterStories([...entryOf.keys()], reviews, filter.value);
  // How many the next press would add. With 30 found and 24 shown it is 6; after the press 48 are
  // allowed, the result is -18 and the button goes away.
  const more = Math.min(PAGE_SIZE, found.length - shownCount.value);
  const { query, level, status } = filter.value;
  return (
    <>
      <div class={styles.filters}>
        <SearchBox
          label="Find a book"
          placeholder="Find a book by title or author"
          value={query}
          onValue={text => setFilter({ query: text })}
        />
        <SelectField
          label="Level"
          beside
          options={LEVELS}
          value={String(level ?? '')}
          onValue={text => setFilter({ level: STORY_LEVELS.find(n => n === Number(text)) ?? null })}
        />
        <CheckboxField
          label="Show books not checked yet"
          data-testid="book-unchecked"
          checked={status === null}
          onValue={isOn => setFilter({ status: isOn ? null : 'APPROVED' })}
        />
      </div>
      <BooksUnread stories={stories}>Loading the books…</BooksUnread>
      {entries && found.length === 0 && (
        <p class="muted" role="status">
          {query || level
            ? 'No book matches.'
            : 'No checked books yet. A lead teacher checks each story in Teach › Stories first.'}
        </p>
      )}
      <div class={styles.books}>
        {found.slice(0, shownCount.value).map(pack => {
          const id = pack.story_id;
          // Found by identity, so this relies on the filter handing back the same pack objects
          // that it was given.
          const entry = entryOf.get(pack)!;
          // The filter alone is not enough to protect the choice: with unchecked books shown, this
          // test keeps them from becoming buttons that call `onPick`.
          if (storyReviewStatus(pack, reviews) !== 'APPROVED') {
            return <UncheckedBook key={id} entry={entry} />;
          }
          // Undefined while the answers load and for a book without one. The line then holds just
          // the level, as `filter(Boolean)` drops the empty part together with its dot.
          const answer = readable?.get(id);
          const after = answer && readableAfterLabel(answer, day.season.pack);
          return (
            <button
              key={id}
              type="button"
              class={styles.book}
              aria-pressed={id === pickedId}
              data-testid="book-item"
              onClick={() => onPick(id)}
            >
              <BookFace
                entry={entry}
                line={[storyLevelLabel(pack), after].filter(Boolean).join(' · ')}
              />
            </button>
          );
        })}
      </div>
      {more > 0 && (
        <Button onClick={() => (shownCount.value += PAGE_SIZE)}>Show {more} more</Button>
      )}
    </>
  );
}

/**
 * Takes no `onPick`, so a book shown this way cannot end up in the plan.
 */
function UncheckedBook({ entry }: { entry: StoryEntry }) {
  const face = <BookFace entry={entry} line="Check it in Teach › Stories first" />;
  // Shared by both forms below, so they look alike and answer to the same test id.
  const look = { class: styles.unchecked, 'data-testid': 'book-item-unchecked' };
  // Someone who may review gets a link straight to the story's review; for others the same face is
  // a disabled button.
  return session.can('stories.review') ? (
    <Link
      {...look}
      href={href('/story/review', { id: entry.pack.story_id })}
      title="Check this story first"
    >
      {face}
    </Link>
  ) : (
    <button type="button" {...look} disabled>
      {face}
    </button>
  );
}

/**
 * Returns a fragment, because the caller supplies the element around it: a button to pick, a link
 * to review or a disabled button.
 */
function BookFace({ entry, line }: { entry: StoryEntry; line: string }) {
  return (
    <>
      <StoryCover head={entry} />
      <b>{entry.pack.title}</b>
      <span class="muted small">{line}</span>
    </>
  );
}

/**
 * Returns null until the first answers arrive. A failed load is only logged, and the books can
 * still be picked without that detail.
 */
function useKnownReadable(entries: readonly StoryEntry[] | null): ReadableAnswers | null {
  const known = useSignal<ReadableAnswers | null>(null);
  useEffect(() => {
    if (!entries) return;
    // Belongs to this run of the effect. The cleanup clears it when the entries change or the
    // component goes, so a slow answer for an older list cannot overwrite a newer one.
    let isCurrent = true;
    loadKnownReadableAfter(entries).then(
      answers => {
        if (isCurrent) known.value = answers;
      },
      (error: unknown) => console.error('Could not read when the books can be read', error),
    );
    return () => {
      isCurrent = false;
    };
  }, [entries]);
  // Answers for the former list stay in use while those for a new one load; they are looked up by
  // story id, so they still fit the books they belong to.
  return known.value;
}
