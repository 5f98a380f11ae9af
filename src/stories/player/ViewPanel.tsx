/*
 * Shows the page being read beside the adult's tools and turns it by button or arrow key. Both
 * ways send the same TURN event, and the page number comes back from the reading's state, so a
 * turn made on the big screen looks no different here. The sheet around the page keeps the
 * greatest height it has had, which holds the buttons below in place.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { StoryReader } from '../../ui/stories/StoryReader.tsx';
import type { OpenReading } from './open-reading.ts';
import { ReadingTools } from './ReadingTools.tsx';
import styles from './ViewPanel.module.css';

/** The reading itself: the adult's tools, the page, and the way to the next one. */
export function ViewPanel({ story, reading }: { story: OpenedStory; reading: OpenReading }) {
  const { page, anchors } = reading.state;
  // Places run from 0 to pageCount: with two pages, 0 and 1 are pages and 2 is "About this book".
  const pageCount = story.pack.pages.length;
  const sheet = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => keepHeight(sheet.current!), [story]);
  const turn = (delta: 1 | -1) => reading.send({ type: 'TURN', delta });

  // Listens on the window so that the arrows work wherever the focus is. The handler may keep the
  // turn of an older drawing, because that uses nothing but the reading, and a new reading sets up
  // a new listener.
  useLayoutEffect(() => {
    function turnByKey(event: KeyboardEvent) {
      const { key, target } = event;
      // In a text field the arrows belong to the caret.
      if (target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) return;
      if (key !== 'ArrowRight' && key !== 'ArrowLeft') return;
      event.preventDefault();
      // Unlike the buttons, the keys are not switched off at either end, so the limits have to
      // hold where the event is reduced.
      turn(key === 'ArrowRight' ? 1 : -1);
    }
    window.addEventListener('keydown', turnByKey);
    return () => window.removeEventListener('keydown', turnByKey);
  }, [reading]);

  return (
    <section class={styles.panel} data-testid="stage-view">
      <h2 class="visually-hidden">Read · English only</h2>
      <ReadingTools reading={reading} />
      <Card class={styles.book}>
        <div ref={sheet} class={styles.sheet}>
          <StoryReader story={story} pageIndex={page} active={new Set(anchors)} />
        </div>
        <div class={styles.turning}>
          <Button
            {...EVERY_PRESS_COUNTS}
            data-testid="page-previous"
            disabled={page === 0}
            onClick={() => turn(-1)}
          >
            ← Previous page
          </Button>
          <b data-testid="page-number" aria-live="polite">
            {page < pageCount ? `Page ${page + 1} of ${pageCount}` : 'About this book'}
          </b>
          <Button
            {...EVERY_PRESS_COUNTS}
            variant="sun"
            data-testid="page-next"
            disabled={page >= pageCount}
            onClick={() => turn(1)}
          >
            Next page →
          </Button>
        </div>
        <p class={styles.keys}>Keyboard: ← and → turn the pages.</p>
      </Card>
    </section>
  );
}

/** After a long page a short one leaves its room free: else "Next: Review" would come up under the finger. */
function keepHeight(sheet: HTMLElement): () => void {
  // Runs once on observing and then at each change of size. As a minimum the height can grow but
  // not shrink: after a page of 600 pixels, one of 400 still takes up 600.
  const observer = new ResizeObserver(() => {
    sheet.style.minHeight = `${sheet.getBoundingClientRect().height}px`;
  });
  // A new window size lays the text out anew, so the old minimum is dropped and the observer
  // measures again.
  const forget = () => {
    sheet.style.minHeight = '';
  };
  observer.observe(sheet);
  window.addEventListener('resize', forget);
  return () => {
    observer.disconnect();
    window.removeEventListener('resize', forget);
    forget();
  };
}
