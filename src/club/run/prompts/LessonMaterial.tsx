/*
 * Draws the material of one view as a stack of boxes, in a fixed order from the sound cards down
 * to the tricky words, and leaves out the box of whatever the material lacks. Quick cards, word
 * chains and review words differ by class, so they share one helper, PlaceLists, which takes the
 * names of the places and a function that turns a list into its text. Nothing is sorted or stored
 * here: cards, words and steps appear in the order of their arrays.
 */
import { QUICK_CARD_WHERE } from '../../../rules/course/board/quick-cards.ts';
import { REVIEW_DICTATION_WHERE } from '../../../rules/course/lesson/review-words.ts';
import type { ScreenMaterial } from '../../../rules/course/run/screen-material.ts';
import { WORD_CHAIN_WHERE } from '../../../rules/course/words/word-chains.ts';
import { shortLevelName } from '../../../rules/model/levels.ts';
import { seatLabel } from '../../../rules/model/seats.ts';
import { Line, Lines } from './Lines.tsx';
import styles from './Prompts.module.css';

/** The cards and words that the adults need at hand for one view. */
export function LessonMaterial({ material }: { material: ScreenMaterial }) {
  // Each of these may be absent, and each box tests its own. An object whose lists are empty still
  // counts as present, so its heading shows with nothing under it. The tricky steps are their own
  // keys and must therefore differ from one another.
  const { signal, quick, chain, dictation, review, tricky } = material;
  return (
    <>
      {signal && (
        <div class={styles.box} data-testid="prompt-signal">
          <p>
            <b>Sound cards, in this order:</b>{' '}
            <span class={styles.words} data-testid="prompt-signal-cards">
              {/* One card, "c k", would look like two at the end of a line. */}
              {signal.cards.map(card => card.replaceAll(' ', '\u00a0')).join(', ')}
            </span>
          </p>
          <Line text={signal.note} testid="prompt-signal-note" />
        </div>
      )}
      {quick && (
        <div class={styles.box} data-testid="prompt-quick">
          <p>
            <b>Quick cards first</b> (about one minute, old sounds only):
          </p>
          <PlaceLists
            testid="prompt-quick-list"
            lists={quick.lists}
            places={QUICK_CARD_WHERE}
            text={({ cards }) => cards.join(', ')}
          />
          {quick.how && <p class={styles.small}>{quick.how}</p>}
        </div>
      )}
      {chain && (
        <div class={styles.box} data-testid="prompt-chain">
          <p>
            <b>Then the word chain</b> (one bottle cap changes each time):
          </p>
          <PlaceLists
            testid="prompt-chain-list"
            lists={chain.lists}
            places={WORD_CHAIN_WHERE}
            text={({ words }) => words.join(' → ')}
          />
          {chain.how && <p class={styles.small}>{chain.how}</p>}
        </div>
      )}
      {dictation && (
        <p class={styles.box} data-testid="prompt-dictation" data-track={dictation.track}>
          <b>{dictation.line}</b>
        </p>
      )}
      {review && (
        <div class={styles.box} data-testid="prompt-review">
          <b>{review.note}</b>
          <PlaceLists
            testid="prompt-review-list"
            lists={review.lists}
            places={REVIEW_DICTATION_WHERE}
            text={({ words }) => words.join(', ')}
          />
        </div>
      )}
      {tricky && (
        <div class={styles.box} data-testid="prompt-tricky">
          <p>
            <b>{seatLabel('T1')} · Tricky words in three steps</b> ({tricky.words.join(', ')}):
          </p>
          <ol class={styles.lines} data-testid="prompt-tricky-steps">
            {tricky.steps.map(step => (
              <li key={step}>{step}</li>
            ))}
          </ol>
          <Lines lines={tricky.hints} testid="prompt-tricky-hints" />
        </div>
      )}
    </>
  );
}

/**
 * Generic, so that each kind of list keeps its own fields: the helper itself needs only a track
 * and a place, and leaves the rest to text.
 */
interface PlaceListsProps<List extends { track: string; where: string }> {
  testid: string;
  lists: readonly List[];
  /**
   * Must name each place that these lists can have; the type turns a gap in the table into a
   * compile error.
   */
  places: Readonly<Record<List['where'], string>>;
  text: (list: List) => string;
}

/** A line for the class at the screen and one for the class in the offline corner. */
function PlaceLists<List extends { track: string; where: string }>(props: PlaceListsProps<List>) {
  const { testid, lists, places, text } = props;
  // The track is the key, so one call may hold only one list for a track. The cast gives the place
  // its narrow type again, which reading it through the constraint widens to string.
  return (
    <ul class={styles.lines}>
      {lists.map(list => (
        <li key={list.track} data-testid={testid} data-track={list.track}>
          <b>
            {places[list.where as List['where']]} ({shortLevelName(list.track)}):
          </b>{' '}
          <span class={styles.words}>{text(list)}</span>
        </li>
      ))}
    </ul>
  );
}
