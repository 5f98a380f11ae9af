/*
 * Shows a dialog with two tabs for choosing a block's book and reports the choice through
 * `onPick`. The library tab gives a story id, the lesson tab a lesson, or null when the block
 * simply follows its own lesson. The dialog keeps only the open tab as state; the picked book
 * comes in with the request and marks the pressed button. Closing is left to the owner, since a
 * pick does not call `onClose` here.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { seasonShortName } from '../../../rules/course/calendar/club-cycles.ts';
import { sameLessonRef } from '../../../rules/course/plan/lessons/block-lessons.ts';
import { storyName } from '../../../rules/course/story/story-sequence.ts';
import { LESSON_COUNT } from '../../../rules/model/lesson-ids.ts';
import type { BookRequest, PickedBook } from '../../../rules/planning/builder/book-choice.ts';
import type { PlanDay } from '../../../rules/planning/builder/plan-day.ts';
import { Dialog } from '../../../ui/dialogs/Dialog.tsx';
import { Tabs } from '../../../ui/layout/Tabs.tsx';
import styles from './BookPicker.module.css';
import { LibraryBooks } from './LibraryBooks.tsx';
import type { StoryList } from './story-list.ts';

interface BookPickerProps {
  day: PlanDay;
  stories: StoryList;
  request: BookRequest;
  onPick: (book: PickedBook) => void;
  onClose: () => void;
}

/** Chooses the book of one block: from the club's library, or the story of a lesson. */
export function BookPicker({ day, stories, request, onPick, onClose }: BookPickerProps) {
  // Null means that no book was chosen for the block, so its own lesson decides.
  const { picked } = request;
  // Opens on the tab that holds the present choice. Without a choice, as with a library book, that
  // is the library.
  const tab = useSignal(picked?.src === 'LESSON' ? 'lessons' : 'library');
  // Reads the list again on each opening, even if it was read before, so books added since then
  // turn up. `void` drops the promise, because an effect may return nothing but a cleanup
  // function.
  useEffect(() => void stories.load(), []);
  // Counts by packs times lessons per pack, without going through the lessons: with two written
  // packs the label shows twice `LESSON_COUNT`.
  const lessonCount = seasonRegistry.written.length * LESSON_COUNT;
  return (
    <Dialog title="Choose the book" size="wide" data-testid="book-picker" onClose={onClose}>
      <Tabs
        label="Where the book comes from"
        value={tab.value}
        onValue={value => (tab.value = value)}
        tabs={[
          { value: 'library', label: 'Stories library', testid: 'book-tab-library' },
          {
            value: 'lessons',
            label: `Lesson stories (${lessonCount})`,
            testid: 'book-tab-lessons',
          },
        ]}
      >
        <div class={styles.tab}>
          {tab.value === 'library' ? (
            <LibraryBooks
              day={day}
              stories={stories}
              pickedId={picked?.src === 'LIBRARY' ? picked.story_id : null}
              onPick={story_id => onPick({ src: 'LIBRARY', story_id })}
            />
          ) : (
            <LessonStories request={request} onPick={onPick} />
          )}
        </div>
      </Tabs>
    </Dialog>
  );
}

/**
 * Has two forms, chosen by the mode of the request: a single button for a block tied to its
 * lesson, or the stories of all written packs.
 */
function LessonStories({ request, onPick }: Pick<BookPickerProps, 'request' | 'onPick'>) {
  const { mode, picked } = request;
  // In this mode there is no lesson to choose. Picking null removes a library book chosen earlier,
  // and the button looks pressed while nothing else is picked.
  if (mode === 'FOLLOW') {
    return (
      <>
        <p>The book follows the lesson of this block.</p>
        <button
          type="button"
          class={styles.story}
          aria-pressed={!picked}
          onClick={() => onPick(null)}
        >
          <b>The lesson’s story</b>
        </button>
      </>
    );
  }
  return (
    <>
      {seasonRegistry.written.map(pack => (
        <section key={pack} class={styles.tab}>
          <h3>{seasonShortName(pack)}</h3>
          <div class={styles.stories}>
            {seasonRegistry.lessonsOf(pack).map(({ lesson_id, tiered_qa }) => {
              // Holds the pack as well as the lesson id, since the ids are listed per pack and the
              // pick must say which pack is meant.
              const lesson = { pack, lesson: lesson_id };
              // This object is new on each render, so it is compared by content. The match also
              // gets the focus, which brings the present choice into view in a long list.
              const isPicked = picked?.src === 'LESSON' && sameLessonRef(picked.lesson, lesson);
              return (
                <button
                  key={lesson_id}
                  type="button"
                  class={styles.story}
                  aria-pressed={isPicked}
                  autofocus={isPicked}
                  onClick={() => onPick({ src: 'LESSON', lesson })}
                >
                  <b>{storyName(pack, lesson_id)}</b> {tiered_qa.story_title}
                </button>
              );
            })}
          </div>
        </section>
      ))}
    </>
  );
}
