/*
 * Keeps the filters of the shelf in two places: what is typed, with level and source, in a signal
 * that goes with the page, and the reader, track and lesson in the address. Each render reads
 * both, checks what the address names and returns the filters with their setters. The setters
 * change only the source; the values follow on the next render.
 */
import { useSignal } from '@preact/signals';
import { type LessonSlots, lessonOfTier } from '../../rules/course/calendar/lesson-sets.ts';
import { isLessonId, type LessonId } from '../../rules/model/lesson-ids.ts';
import type { Student } from '../../rules/model/student.ts';
import { isReadableTrack, type ReadableTrack } from '../../rules/stories/readable-after.ts';
import { DEFAULT_STORY_FILTER, type StoryFilter } from '../../rules/stories/story-filter.ts';
import { rewriteAddress, router } from '../../shell/routing/router.ts';
import { readerFilterOf } from '../this-week.ts';

/**
 * Used when neither the address nor the week gives a lesson for the chosen track.
 */
const LAST_LESSON: LessonId = 'L12';

export type ShelfFilters = ReturnType<typeof useShelfFilters>;

/** Reader, track and lesson live in the address, so that a link or a reload keeps them. */
export function useShelfFilters(children: readonly Student[], slots: LessonSlots) {
  const typed = useSignal(DEFAULT_STORY_FILTER);
  const search = typed.value;
  const { query } = router;
  // An id that fits no child, or children still being read, count as no reader filter, so an old
  // link shows the books and not an empty shelf.
  const child = children.find(({ student_id }) => student_id === query.get('reader'));
  const [trackNamed, lessonNamed] = [query.get('track'), query.get('lesson')];
  // The address can be edited by hand, so lesson and track are both checked. “track=B2” alone
  // gives B2 with L12; a lesson without a valid track filters nothing, but setTrack will still
  // take it up.
  const lesson = isLessonId(lessonNamed) ? lessonNamed : null;
  const track = isReadableTrack(trackNamed)
    ? ({ kind: 'TRACK', track: trackNamed, lesson: lesson ?? LAST_LESSON } as const)
    : null;
  const { level, source } = search;

  // Spaces alone do not count as a set filter, because the query is trimmed for isSet; the key
  // uses the query as typed.
  return {
    search,
    readerId: child?.student_id ?? '',
    reader: child ? readerFilterOf(child, slots) : null,
    track,
    isSet: Boolean(search.query.trim() || level || source || child || track),
    /** Changes whenever a filter does. */
    key: JSON.stringify([search, child?.student_id, track]),
    // Merges into the signal's present value and not into the search of this render, so two
    // changes made before the next render both stay.
    setSearch(changes: Partial<StoryFilter>) {
      typed.value = { ...typed.value, ...changes };
    },
    setReader: (reader: string) => changeAddress({ reader }),
    setLesson: (next: LessonId) => changeAddress({ lesson: next }),
    // A lesson already in the address goes first, then the track's lesson of this week, then the
    // last one. An empty track makes the lesson empty too, so both parameters go.
    setTrack(next: ReadableTrack | '') {
      changeAddress({
        track: next,
        lesson: next && (lesson ?? lessonOfTier(slots, next) ?? LAST_LESSON),
      });
    },
    clear() {
      typed.value = DEFAULT_STORY_FILTER;
      changeAddress({ reader: '', track: '', lesson: '' });
    },
  };
}

/** An empty value takes its parameter out. */
function changeAddress(changes: Record<string, string>): void {
  // A copy, so the query in use is not altered and the router gets a new object.
  const query = new URLSearchParams(router.query);
  for (const [name, value] of Object.entries(changes)) {
    if (value === '') query.delete(name);
    else query.set(name, value);
  }
  rewriteAddress('/stories', query);
  router.query = query;
}
