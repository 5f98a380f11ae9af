/*
 * Renders the key words, the pages and the talk of a story from props alone, without state or
 * keys. The caller picks the view and passes the opened story or one question; text that may be
 * missing is left out together with its wrapper.
 */
import type { ComponentChildren } from 'preact';
import {
  IGBO_PROMPT_PLACEHOLDER,
  type StoryQuestion,
} from '../../rules/stories/pack/story-pack.ts';
import { type OpenedStory, storyImageUrl } from '../../rules/stories/story-entry.ts';
import { classNames } from '../../ui/class-names.ts';
import { StoryReader, type StoryReaderProps } from '../../ui/stories/StoryReader.tsx';
import { FitText } from '../frame/FitText.tsx';
import { dotsClass, Igbo } from '../frame/Igbo.tsx';
import look from '../frame/look.module.css';
import { Speech } from '../frame/Speech.tsx';
import styles from './story.module.css';

/* The three stages of a story, as the story screen and the lesson screen show them. */

interface StoryPreviewProps {
  story: OpenedStory;
  /**
   * Set by the caller, so each screen can find its own preview.
   */
  testid: string;
  /** Stands beside the title. */
  host?: ComponentChildren;
}

/**
 * Words are keyed by their English text, which therefore has to be unique within a story. A word
 * without a gloss shows no separating dot either.
 */
export function StoryPreview({ story, testid, host }: StoryPreviewProps) {
  const { title, cover_image, preview_stage } = story.pack;
  // Without a URL the whole cover box is left out, not just the image.
  const cover = storyImageUrl(story, cover_image);
  return (
    <div class={styles.preview} data-testid={testid}>
      {cover && (
        <div class={styles.cover}>
          <img src={cover} alt={`Cover of ${title}`} />
        </div>
      )}
      <FitText class={styles.opening}>
        <div class={styles.titleRow}>
          {host}
          <h1 class={dotsClass(title)}>{title}</h1>
        </div>
        <ul class={classNames(look.list, styles.keyWords)} aria-label="Key words">
          {preview_stage.preteach_vocab.map(({ en, igbo_gloss }) => (
            <li key={en}>
              <b>{en}</b>
              {igbo_gloss && (
                <>
                  {' · '}
                  <Igbo text={igbo_gloss} />
                </>
              )}
            </li>
          ))}
        </ul>
      </FitText>
    </div>
  );
}

/**
 * `big` is fixed here: the type keeps callers from passing it, and it stands after the spread, so
 * it would win anyway. The title is there for screen readers only.
 */
export function StoryPageView(props: Omit<StoryReaderProps, 'big'>) {
  return (
    <FitText class={styles.bookPage}>
      <h1 class="visually-hidden">{props.story.pack.title}</h1>
      <StoryReader {...props} big />
    </FitText>
  );
}

/**
 * A story without questions still gets the mascot and "Let's talk", then in the large title style.
 * With a question the same heading shrinks to a line above it.
 */
export function StoryTalk({ question }: { question: StoryQuestion | undefined }) {
  // Undefined without a question. An empty prompt is left out just like the placeholder.
  const igbo = question?.igbo_support_prompt;
  return (
    <Speech mascot={{ id: 'MASCOT_ENYI', state: 'SPEAK', size: '22vh' }}>
      <h2 class={question ? look.kicker : look.title}>Let's talk</h2>
      {question && (
        <>
          <p class={classNames(styles.question, dotsClass(question.en_prompt))}>
            {question.en_prompt}
          </p>
          {/* The placeholder is a note for whoever writes the Igbo, not a line for the class. */}
          {igbo && igbo !== IGBO_PROMPT_PLACEHOLDER && (
            <p class={look.muted}>
              <Igbo text={igbo} />
            </p>
          )}
          <p class={styles.together}>Say together: “{question.recast_sentence_frame}”</p>
        </>
      )}
    </Speech>
  );
}
