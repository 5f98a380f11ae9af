/*
 * Draws the one stage of an opened story that `reading.place` names, under a row of buttons for
 * all stages. It keeps no state: a button calls `reading.setStage`, and the new place comes back
 * through the props.
 */
import { STAGE_LABELS, STORY_STAGES } from '../../rules/stories/reading/story-stages.ts';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';
import { KeyCap } from '../frame/KeyLine.tsx';
import look from '../frame/look.module.css';
import styles from './story.module.css';
import { StoryPageView, StoryPreview, StoryTalk } from './story-views.tsx';
import type { MirroredReading } from './use-mirrored-reading.ts';

export function ReadingView({ story, reading }: { story: OpenedStory; reading: MirroredReading }) {
  const { stage, page, anchors } = reading.place;
  const { pages, review_stage } = story.pack;
  const { questions } = review_stage;
  // `reading.question` may lie past the end: with 3 questions, 3 becomes 2. With none the index is
  // -1, `question` is undefined, and the talk shows without its count.
  const index = Math.min(reading.question, questions.length - 1);
  const question = questions[index];
  // `page` counts from zero, and one place follows the last page: of 8 pages, 0 reads "Page 1 of
  // 8" and 8 reads "About this book".
  return (
    <div class={look.page}>
      <nav class={styles.stages} aria-label="Reading steps">
        {STORY_STAGES.map((each, place) => (
          <button
            key={each}
            type="button"
            class={look.button}
            aria-current={each === stage ? 'step' : undefined}
            data-testid={`screen-story-stage-${place + 1}`}
            onClick={() => reading.setStage(each)}
          >
            <KeyCap>{place + 1}</KeyCap> {STAGE_LABELS[each]}
          </button>
        ))}
      </nav>
      {stage === 'PREVIEW' && <StoryPreview story={story} testid="screen-story-preview" />}
      {stage === 'VIEW' && (
        <>
          <StoryPageView story={story} pageIndex={page} active={new Set(anchors)} />
          <PlaceLine testid="screen-story-page">
            {page < pages.length ? `Page ${page + 1} of ${pages.length}` : 'About this book'}
          </PlaceLine>
        </>
      )}
      {stage === 'REVIEW' && (
        <section class={styles.talk} data-testid={question && 'screen-story-question'}>
          <StoryTalk question={question} />
          {question && <PlaceLine>{`Question ${index + 1} of ${questions.length}`}</PlaceLine>}
        </section>
      )}
    </div>
  );
}

/**
 * The arrows are only a hint; `StoryScreen` handles the keys.
 */
function PlaceLine({ testid, children }: { testid?: string; children: string }) {
  return (
    <p class={styles.place} data-testid={testid}>
      {children} · <KeyCap>←</KeyCap> <KeyCap>→</KeyCap>
    </p>
  );
}
