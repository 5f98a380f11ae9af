import { useLayoutEffect } from 'preact/hooks';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { StoryReader } from '../../ui/stories/StoryReader.tsx';
import type { OpenReading } from './open-reading.ts';
import { ReadingTools } from './ReadingTools.tsx';
import styles from './ViewPanel.module.css';

/** The reading itself: the adult's tools, the page, and the way to the next one. */
export function ViewPanel({ story, reading }: { story: OpenedStory; reading: OpenReading }) {
  const { page, anchors } = reading.state;
  const pageCount = story.pack.pages.length;
  const turn = (delta: 1 | -1) => reading.send({ type: 'TURN', delta });

  useLayoutEffect(() => {
    function turnByKey(event: KeyboardEvent) {
      const { key, target } = event;
      if (target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) return;
      if (key !== 'ArrowRight' && key !== 'ArrowLeft') return;
      event.preventDefault();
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
        <div class={styles.sheet}>
          <StoryReader story={story} pageIndex={page} active={new Set(anchors)} />
        </div>
        <div class={styles.turning}>
          <Button data-testid="page-previous" disabled={page === 0} onClick={() => turn(-1)}>
            ← Previous page
          </Button>
          <b data-testid="page-number" aria-live="polite">
            {page < pageCount ? `Page ${page + 1} of ${pageCount}` : 'About this book'}
          </b>
          <Button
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
