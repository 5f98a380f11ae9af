/*
 * Draws the bar of search fields above the shelf. It keeps no filter of its own: each field shows
 * a value from the filters it is given and hands a change straight back to them. The select fields
 * use an empty string for “no filter”, which becomes null in the typed search or removes the
 * parameter from the address. The clear button is there only while some filter is set.
 */
import { useRef } from 'preact/hooks';
import { namesById } from '../../rules/model/child-names.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import { lessonCode, packLessonCode } from '../../rules/model/lesson-codes.ts';
import { LESSON_IDS } from '../../rules/model/lesson-ids.ts';
import { levelNameOf } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import {
  SOURCE_PLATFORM_LABELS,
  type SourcePlatform,
  STORY_LEVELS,
} from '../../rules/stories/pack/story-pack.ts';
import { READABLE_TRACKS, type ReadableTrack } from '../../rules/stories/readable-after.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import styles from './StoryFilters.module.css';
import type { ShelfFilters } from './use-shelf-filters.ts';

interface StoryFiltersProps {
  filters: ShelfFilters;
  /**
   * Taken from the whole list and not from the matches, so an option does not vanish while another
   * filter is on.
   */
  sources: readonly SourcePlatform[];
  readers: readonly Student[];
  /**
   * Goes into the labels of the lessons only; the value chosen is the plain lesson id.
   */
  season: ThemePackId;
}

export function StoryFilters({ filters, sources, readers, season }: StoryFiltersProps) {
  // Without a track the lesson field is disabled and shows L12, and its labels come from the
  // season alone. With a track, the labels name that track's lessons and the value is the lesson
  // the filter really uses.
  const { search, track } = filters;
  // The bar has a tabIndex of -1, so code can focus it while the Tab key passes it by.
  const bar = useRef<HTMLDivElement>(null);

  // Once nothing is set, the button just pressed is no longer drawn, and keyboard focus would be
  // lost with it. The bar takes the focus instead, without scrolling the page.
  function clear() {
    filters.clear();
    // Not into the search field: a phone would raise its keyboard.
    bar.current?.focus({ preventScroll: true });
  }

  // The level is found by its place in the list: “3” reads index 2. “All levels” is an empty
  // string, which Number turns into 0, so index -1 gives undefined and the level becomes null.
  // This needs the levels to be 1, 2, 3 and so on, in order and without a gap.
  return (
    <div
      ref={bar}
      role="search"
      aria-label="Find stories"
      tabIndex={-1}
      class={styles.bar}
      data-testid="story-filters"
    >
      <TextField
        id="story-search"
        type="search"
        label="Search title or author"
        igbo={false}
        class={styles.search}
        value={search.query}
        onValue={query => filters.setSearch({ query })}
        data-testid="story-search"
      />
      <SelectField
        id="story-level"
        label="Level"
        value={String(search.level ?? '')}
        options={[
          { value: '', label: 'All levels' },
          ...STORY_LEVELS.map(level => ({ value: String(level), label: `Level ${level}` })),
        ]}
        onValue={chosen => filters.setSearch({ level: STORY_LEVELS[Number(chosen) - 1] ?? null })}
        data-testid="story-level"
      />
      <SelectField<SourcePlatform | ''>
        id="story-source"
        label="Source"
        value={search.source ?? ''}
        options={[
          { value: '', label: 'All sources' },
          ...sources.map(value => ({ value, label: SOURCE_PLATFORM_LABELS[value] })),
        ]}
        onValue={source => filters.setSearch({ source: source || null })}
        data-testid="story-source"
      />
      <SelectField
        id="story-reader"
        label="Readable by"
        class={styles.reader}
        value={filters.readerId}
        options={[
          { value: '', label: 'Any child' },
          ...[...namesById(readers)].map(([value, label]) => ({ value, label })),
        ]}
        onValue={filters.setReader}
        data-testid="story-reader"
      />
      <SelectField<ReadableTrack | ''>
        id="story-after-track"
        label="Readable after"
        value={track?.track ?? ''}
        options={[
          { value: '', label: 'Any track' },
          ...READABLE_TRACKS.map(value => ({ value, label: levelNameOf(value).full })),
        ]}
        onValue={filters.setTrack}
        data-testid="story-after-track"
      />
      <SelectField
        id="story-after-lesson"
        label="Lesson"
        disabled={!track}
        value={track?.lesson ?? 'L12'}
        options={LESSON_IDS.map(value => ({
          value,
          label: track ? lessonCode(season, track.track, value) : packLessonCode(season, value),
        }))}
        onValue={filters.setLesson}
        data-testid="story-after-lesson"
      />
      {filters.isSet && (
        <Button icon="close" class={styles.clear} data-testid="story-clear" onClick={clear}>
          Clear
        </Button>
      )}
    </div>
  );
}
