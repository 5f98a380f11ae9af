/*
 * Draws the stories page of a club: it reads the stories and the children, drops what the filters
 * exclude and hands the same matches to the shelf and to the review list. The reviews come from
 * the club's config and are joined to the stories on each render. Which lessons make a story
 * readable is worked out on the side and arrives in updates, so the page can be drawn before those
 * answers are there.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import { loadClub } from '../../data/load-club.ts';
import { listStories } from '../../data/stories/device-stories.ts';
import {
  type ReadableUpdate,
  watchReadableAfter,
} from '../../data/stories/watch-readable-after.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import { byChildName } from '../../rules/model/child-names.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { enrollmentOf } from '../../rules/model/enrollment.ts';
import type { Student } from '../../rules/model/student.ts';
import {
  fitsReader,
  readableLine,
  readableProgressText,
} from '../../rules/stories/readable-after.ts';
import type { StoryEntry } from '../../rules/stories/story-entry.ts';
import { filterStories, reviewCounts, sourcesPresent } from '../../rules/stories/story-filter.ts';
import { storyReviewFor } from '../../rules/stories/story-reviews.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { WithSidebar } from '../../ui/layout/WithSidebar.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { seasonNow, useWeekSlots } from '../this-week.ts';
import { AddingColumn } from './AddingColumn.tsx';
import { ReviewList } from './ReviewList.tsx';
import { StoryFilters } from './StoryFilters.tsx';
import { StoryShelf } from './StoryShelf.tsx';
import type { ShelfStory } from './shelf-story.ts';
import { useShelfFilters } from './use-shelf-filters.ts';

/**
 * Texts for the kinds of reader filter other than a track. Library looks a text up by its kind, so
 * a new kind needs an entry here.
 */
const READER_NOTES = {
  ANY: 'Advanced readers: any book',
  NO_TRACK: 'No level yet: place this child first. All books shown.',
  NO_LESSON: 'The course has not started yet. All books shown.',
};

/** The club's picture books: the class shelf, what waits for review, and the ways of adding more. */
export function Stories() {
  return (
    <WithClub title="Stories" icon="book">
      {club => <ClubStories club={club} />}
    </WithClub>
  );
}

/**
 * Holds the two reads of the page. While the children are being read, or when that fails, the
 * library gets an empty list and still shows the stories; the failure is drawn above it. An import
 * calls the stories' own read again, which brings the new book into the library.
 */
function ClubStories({ club }: { club: Cohort }) {
  const stories = useRecords(listStories, []);
  // Read apart: a child's record that can't be read must not close the shelf.
  const readers = useRecords(() => loadReaders(club.cohort_id), [club.cohort_id]);
  return (
    <div class="page">
      <PageHeader
        title="Stories"
        lede="Picture books for Preview – View – Review reading. Only stories a lead teacher has checked are on the class shelf."
        underTabs
      />
      {readers.failure && (
        <Loaded records={readers} what="the children">
          {() => null}
        </Loaded>
      )}
      <Loaded records={stories} what="the stories">
        {entries => (
          <WithSidebar
            main={<Library club={club} entries={entries} readers={readers.value ?? []} />}
            side={session.can('stories.import') && <AddingColumn onimported={stories.read} />}
          />
        )}
      </Loaded>
    </div>
  );
}

/**
 * Only active children can be chosen as readers. A link that names a child who has left therefore
 * finds nobody, and the shelf shows its stories without a reader filter.
 */
async function loadReaders(clubId: string): Promise<Student[]> {
  const { students, teams } = await loadClub(clubId, ['students', 'teams']);
  const active = students.filter(child => enrollmentOf(child) === 'ACTIVE');
  return withGroupsOfToday(active, teams).sort(byChildName);
}

interface LibraryProps {
  club: Cohort;
  /**
   * The effect in useReadableAfter depends on this array itself, so it must stay the same object
   * between renders; a new one each time would start the watch afresh.
   */
  entries: readonly StoryEntry[];
  /**
   * Empty while the children are being read and when they could not be read.
   */
  readers: readonly Student[];
}

function Library({ club, entries, readers }: LibraryProps) {
  const filters = useShelfFilters(readers, useWeekSlots(club, localDate()));
  const { answers, progress } = useReadableAfter(entries);
  const season = seasonNow(club);
  const reviews = club.config.story_reviews;
  const packs = entries.map(({ pack }) => pack);
  // Counted over all stories, before any filter, so neither the line of counts nor the message of
  // an empty shelf changes with a search.
  const counts = reviewCounts(packs, reviews);
  // Keyed by the pack object and not by its id. The lookup below works because the filter hands
  // back the very objects it was given; copies would find no entry, and the assertion there would
  // hide it.
  const entryOf = new Map(entries.map(entry => [entry.pack, entry]));
  const { search, reader, track } = filters;
  // An empty array drops a story and an array of one keeps it, so this step both filters and
  // builds the shelf story. A story must fit the reader and the track when both are chosen; a
  // filter that is null is passed over.
  const matching = filterStories(packs, reviews, search).flatMap((pack): ShelfStory[] => {
    // Undefined until the answer for this story has arrived; the fit and the readable line are
    // both worked out from that same value.
    const map = answers.get(pack.story_id);
    if ([reader, track].some(filter => filter && !fitsReader(map, filter))) return [];
    const review = storyReviewFor(pack, reviews);
    return [{ ...entryOf.get(pack)!, review, readable: readableLine(map, season) }];
  });

  // The shelf takes only approved matches, while the review list gets matches of every status. A
  // search for a rejected story can thus leave the shelf without a match and still show a row for
  // review.
  return (
    <div class="page">
      <p class="muted" data-testid="library-counts">
        {countText(counts.total, 'story', 'stories')} · {counts.UNREVIEWED} not reviewed ·{' '}
        {counts.APPROVED} on the class shelf
      </p>
      {!session.can('stories.import') && <p class="muted">Only an admin can add books.</p>}
      <StoryFilters
        filters={filters}
        sources={sourcesPresent(packs)}
        readers={readers}
        season={season}
      />
      {reader && reader.kind !== 'TRACK' && (
        <Alert role="status" data-testid="reader-note">
          {READER_NOTES[reader.kind]}
        </Alert>
      )}
      <StoryShelf
        stories={matching.filter(({ review }) => review?.status === 'APPROVED')}
        isEmpty={counts.APPROVED === 0}
        filterKey={filters.key}
        progress={progress && readableProgressText(progress.done, progress.total)}
      />
      {session.can('stories.review') && (
        <ReviewList stories={matching} isFiltered={filters.isSet} filterKey={filters.key} />
      )}
    </div>
  );
}

/** Keeps the answers it has until those for a new list arrive. */
function useReadableAfter(entries: readonly StoryEntry[]): ReadableUpdate {
  const update = useSignal<ReadableUpdate>({ answers: new Map(), progress: null });
  // The arrow gives back what the watch returns, and Preact runs that as the cleanup. The watch on
  // an old list ends before one on a new list begins, and leaving the page ends it too.
  useEffect(
    () =>
      watchReadableAfter(entries, next => {
        update.value = next;
      }),
    [entries],
  );
  // Reading the value during render is what subscribes the library to later updates.
  return update.value;
}
