/*
 * Draws a story as a book of cards and moves through it. The place and the open bubbles are held
 * in a signal that the caller owns, so keys handled elsewhere and the buttons here act on the same
 * view. Every change replaces that view with one computed by the story rules, and the next drawing
 * picks the card from it: cover, words to know, or a page with its picture and caption. Taps on
 * Igbo words go to a shared clip player, and the sound icon appears where a recording is known to
 * exist.
 */
import type { Signal } from '@preact/signals';
import { isShipped } from '../../../content/media/shipped-clips.ts';
import { pictureUrl } from '../../../content/pictures/picture-table.ts';
import { listClipPaths } from '../../../data/media/voice-store.ts';
import { motionSettings } from '../../../media/motion-settings.ts';
import {
  closeGlosses,
  type DeckStory,
  igboWordAudioPath,
  moveStoryDeck,
  STORY_VIEW_START,
  type StoryDeckView,
  storyDeckItems,
  storyItemLabel,
  storyPageTokens,
  toggleGloss,
  type WordToKnow,
} from '../../../rules/course/story/story-deck.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { StoryPicture } from '../../../ui/stories/StoryPicture.tsx';
import { FitText } from '../../frame/FitText.tsx';
import look from '../pieces/look.module.css';
import { useClip } from '../pieces/use-clip.ts';
import styles from './BigBook.module.css';
import { BookCaption } from './BookCaption.tsx';

/** Letters of a page from which on its words need more room than its picture. */
const LONG_TEXT = 300;

/**
 * Whether `onend` is given also decides the Next button: without it the button is disabled on the
 * last card, with it the button stays usable there.
 */
interface BigBookProps {
  story: DeckStory;
  state: Signal<StoryDeckView>;
  /** Called for a step forward from the last page. */
  onend?: (() => void) | undefined;
}

/** A picture book for the whole class: its cover, the words to know, and page after page. */
export function BigBook({ story, state, onend }: BigBookProps) {
  // Worked out at each drawing, so that the places fit the story as it is now.
  const items = storyDeckItems(story);
  // The book may have been changed for a shorter one while it was open.
  const view = items[state.value.at] ? state.value : STORY_VIEW_START;
  const item = items[view.at]!;
  // Null on the cover and the words card, 0 on a page without words. The two must stay apart: 0
  // drops the caption and gives the picture the wordless style.
  const letters = item.kind === 'PAGE' ? item.page.text.trim().length : null;
  const { played, play } = useClip();
  // The word itself is passed as the clip's name, and the path is derived from it, so equal words
  // share one recording.
  const playIgbo = (word: string) => void play(word, igboWordAudioPath(word));
  // May be undefined while the list has not been read; `isRecorded` then goes by the shipped clips
  // alone.
  const own = useRecords(listClipPaths, []).value;
  const isRecorded = (word: string) => {
    // A clip counts if it is shipped or if its path is among the stored ones. This decides about
    // the icon only; the tap is passed on either way.
    const path = igboWordAudioPath(word);
    return isShipped(path) || own?.includes(path) === true;
  };

  // Steps from the view that is drawn. With three cards, +1 from place 1 gives place 2; from place
  // 2 there is no next view, so `onend` is called if there is one. A step back from the cover does
  // nothing.
  function move(delta: number): void {
    const next = moveStoryDeck(story, view, delta);
    if (next) state.value = next;
    else if (delta > 0) onend?.();
  }

  return (
    // biome-ignore lint/a11y: a short cut for the pointer; the key K closes the bubbles, too.
    <div
      class={classNames(styles.book, letters !== null && letters > LONG_TEXT && styles.wordy)}
      data-testid="live-story"
      data-kind={item.kind}
      data-at={view.at}
      data-page={item.kind === 'PAGE' ? item.n : 0}
      data-open={view.open.length}
      data-played={played?.sound}
      data-word={played?.name}
      onClick={event => {
        // The click of a button also arrives here, after the button's own handler. Without this
        // test the line below would write the old `view` back and undo a turn of the page or a
        // bubble just opened. The whole path is searched because the target may be an icon inside
        // the button.
        const isOnButton = event.composedPath().some(target => target instanceof HTMLButtonElement);
        if (!isOnButton) state.value = closeGlosses(view);
      }}
    >
      <div class={styles.art} data-testid="story-art">
        <FitText of={story.title} class={styles.title}>
          <span class={look.pill} data-testid="story-title-pill">
            <Icon name="book" />
            {story.title}
          </span>
        </FitText>
        <span class={classNames(look.pill, styles.label)} data-testid="story-pageno">
          {storyItemLabel(item)}
        </span>
        <button
          type="button"
          {...EVERY_PRESS_COUNTS}
          class={classNames(look.round, styles.prev)}
          data-testid="story-prev"
          aria-label="Previous page"
          disabled={view.at === 0}
          onClick={() => move(-1)}
        >
          <Icon name="back" />
        </button>
        <button
          type="button"
          {...EVERY_PRESS_COUNTS}
          class={classNames(look.round, styles.next)}
          data-testid="story-next"
          aria-label="Next page"
          disabled={view.at === items.length - 1 && !onend}
          onClick={() => move(1)}
        >
          <Icon name="next" />
        </button>
        {item.kind === 'COVER' && <Cover story={story} />}
        {item.kind === 'WORDS' && (
          <WordsToKnow words={item.words} isRecorded={isRecorded} onplay={playIgbo} />
        )}
        {item.kind === 'PAGE' && (
          <div
            key={item.n}
            class={classNames(
              styles.picture,
              letters === 0 ? styles.wordless : styles.leaf,
              motionSettings.plan.ui && styles.turning,
            )}
          >
            <StoryPicture picture={item.page.picture} />
          </div>
        )}
      </div>
      {item.kind === 'PAGE' && letters !== 0 && (
        <BookCaption
          key={item.n}
          page={item.page}
          tokens={storyPageTokens(story, view)}
          open={view.open}
          ontoggle={token => {
            // `token` is the word's position in `tokens`, the same number that `view.open` holds.
            state.value = toggleGloss(story, view, token);
          }}
          isRecorded={isRecorded}
          onplay={playIgbo}
        />
      )}
    </div>
  );
}

/**
 * Borrows the picture of the first page. It is left out when the book has no pages, or when the
 * picture has neither a source of its own nor an entry in the picture table, so no empty frame is
 * drawn.
 */
function Cover({ story: { title, pages } }: { story: DeckStory }) {
  const picture = pages[0]?.picture;
  return (
    <div class={styles.cover}>
      <FitText of={title} class={styles.coverTitle}>
        <h1 data-testid="story-cover">{title}</h1>
      </FitText>
      {picture && (picture.src || pictureUrl(picture.placeholder_id)) && (
        <div class={styles.picture}>
          <StoryPicture picture={picture} />
        </div>
      )}
    </div>
  );
}

/**
 * One card for each word, with the word as its key, so words must not repeat within the list. The
 * number of cards goes to the stylesheet as `--count`. A word without Igbo keeps its card but gets
 * no button.
 */
function WordsToKnow({
  words,
  isRecorded,
  onplay,
}: {
  words: readonly WordToKnow[];
  isRecorded(word: string): boolean;
  /**
   * Receives the English word, not the Igbo, since the path of the clip is built from it.
   */
  onplay(word: string): void;
}) {
  return (
    <ul class={styles.words} style={{ '--count': words.length }} data-testid="story-words">
      {words.map(({ word, ig, picture }) => (
        <li key={word} class={look.panel} data-testid="story-word-card">
          <div class={styles.picture}>
            <StoryPicture picture={picture} />
          </div>
          <FitText of={word} class={styles.word}>
            <span data-testid="story-word">{word}</span>
          </FitText>
          <FitText of={ig} class={styles.igbo}>
            {ig && (
              <button
                type="button"
                class={look.button}
                data-testid="story-word-igbo"
                aria-label={`Igbo: ${ig}. Play`}
                onClick={() => onplay(word)}
              >
                <span lang="ig" class={look.igbo}>
                  {ig}
                </span>
                {isRecorded(word) && <Icon name="sound" />}
              </button>
            )}
          </FitText>
        </li>
      ))}
    </ul>
  );
}
