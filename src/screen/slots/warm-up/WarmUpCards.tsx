/*
 * Draws one warm-up card at a time with its owners, the piles around it and the buttons below. The
 * caller's deck signal says which card is on show, and everything about the card is derived from
 * it on each render: its face, its phoneme, whether there is a recording and whether there is a
 * story. The action hint and the open story are kept here. The steering code reaches the story and
 * the recording through the imperative handle, which shares its functions with the buttons.
 */
import { type Signal, signal, useSignal } from '@preact/signals';
import type { Ref } from 'preact';
import { useImperativeHandle, useMemo, useRef } from 'preact/hooks';
import { clamp } from '../../../base/clamp.ts';
import { isOneOf } from '../../../base/fields.ts';
import { useRecordedClips } from '../../../media/audio/use-recorded-clips.ts';
import { HandIcon } from '../../../media/widgets/HandIcon.tsx';
import {
  type DeckState,
  deckItemLabel,
  deckItems,
  stepStoryDeck,
} from '../../../rules/course/board/lesson-deck.ts';
import { flashcardItem } from '../../../rules/course/board/screen-steppers.ts';
import type { SpiralBadge } from '../../../rules/course/lesson/warm-up-spiral.ts';
import { PHONEMES } from '../../../rules/course/words/phonemes.ts';
import { STORY_SOUNDS } from '../../../rules/media/sound-stories/cue-timing.ts';
import type { WarmUpSlot } from '../../../rules/screen/club/stage-slot.ts';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { FitText } from '../../frame/FitText.tsx';
import { BandHead, classNamesOf } from '../pieces/BandHead.tsx';
import look from '../pieces/look.module.css';
import { SignalCard, type SignalCardHandle } from '../pieces/SignalCard.tsx';
import { useStoryPlayer } from '../pieces/use-story-player.ts';
import styles from './WarmUpCards.module.css';

export interface WarmUpHandle {
  /** Whether a story was showing. */
  closeStory(): boolean;
  /**
   * Closes the story if one is showing, and otherwise opens the one for the current card, if it
   * has one.
   */
  toggleStory(): void;
  play(): void;
}

interface WarmUpCardsProps extends Omit<WarmUpSlot, 'kind'> {
  /**
   * Owned by the caller, who can move the deck too; the buttons here write to the same signal.
   */
  state: Signal<DeckState>;
  ref?: Ref<WarmUpHandle>;
}

/** The sound cards of the Silent Signal, one at a time. */
export function WarmUpCards({ ui, spiral, owners, state, ref }: WarmUpCardsProps) {
  const items = deckItems(ui);
  const { at } = state.value;
  const item = items[at];
  const card = item?.kind === 'CARD' ? item.card : null;
  const face = card === null ? null : flashcardItem(card, PHONEMES);
  const phoneme = face?.kind === 'SOUND' ? face.phoneme : null;
  const clips = useRecordedClips();
  // False for a card that is not a sound as well as for a sound without a clip; either way the
  // play button is disabled.
  const hasPureSound = phoneme !== null && clips.sound(phoneme);
  const storySound = isOneOf(STORY_SOUNDS, phoneme) ? phoneme : null;
  // `owners` runs parallel to `ui.flashcards`, so the card's place there finds its owners. A card
  // that occurs twice gets the owners of its first place, and one without an entry gets an empty
  // list.
  const cardOwners = (card !== null && owners[ui.flashcards.indexOf(card)]) || [];

  // Kept for the whole deck and not for each card, so the hint stays on while the adult moves
  // through the cards.
  const hint = useSignal(false);
  const signalCard = useRef<SignalCardHandle>(null);
  const { Player, load } = useStoryPlayer();
  // One for each card: moving on closes a story, also one whose player is still loading.
  const story = useMemo(() => signal<string | null>(null), [at]);

  // The signal is set before the player has loaded, so that closing or moving on in the meantime
  // counts. This call holds the signal of the card it was opened on: if loading fails after a
  // move, it clears that old signal and not the new card's. Nothing is drawn until both the signal
  // and `Player` are there.
  async function openStory(): Promise<void> {
    story.value = storySound;
    if (storySound && !(await load())) story.value = null;
  }
  function closeStory(): boolean {
    // `peek` reads without subscribing. The answer has to be taken before the signal is cleared,
    // since callers use it to decide whether their key or step is used up.
    const wasOpen = story.peek() !== null;
    story.value = null;
    return wasOpen;
  }
  function play(): void {
    // The disabled button stops a click, but a key comes in through the handle and needs this
    // check.
    if (hasPureSound) signalCard.current?.play();
  }
  function move(delta: number): void {
    state.value = stepStoryDeck(ui, state.value, { kind: 'step', delta });
  }
  // Without a dependency list the handle is renewed on each render. A list that left out the card
  // would keep the functions of an earlier one, with its story signal and its sound.
  useImperativeHandle(ref ?? null, () => ({
    closeStory,
    // `closeStory` answers true if it closed something, and then `openStory` is not called. `void`
    // drops the promise.
    toggleStory: () => void (closeStory() || openStory()),
    play,
  }));

  return (
    <div
      class={styles.board}
      data-testid="whole-class"
      data-at={at}
      data-kind={item?.kind}
      data-hint={hint.value}
    >
      <div class={styles.top}>
        <h1 class={styles.rule}>
          <HandIcon hand="RIGHT" size="1.4em" />
          Silent Signal: watch hands, 1 clean sound
        </h1>
        {spiral ? (
          <SpiralPill spiral={spiral} at={at} />
        ) : (
          <span class={look.pill} data-testid="signal-spiral">
            {deckItemLabel(item)}
          </span>
        )}
      </div>

      <div class={styles.middle}>
        <FitText
          of={cardOwners.map(({ classes }) => classNamesOf(classes)).join()}
          class={styles.ownersLine}
        >
          {cardOwners.length > 0 && (
            <p class={styles.owners} data-testid="signal-owner">
              {cardOwners.map(({ band, classes }) => (
                <span key={band} data-track={band}>
                  <BandHead band={band} classes={classes} />
                </span>
              ))}
            </p>
          )}
        </FitText>
        <div class={styles.table}>
          {!hint.value && <Pile side="done" count={at} />}
          {card !== null && (
            <SignalCard
              key={`${at} ${card}`}
              ref={signalCard}
              card={card}
              cue={hint.value}
              motion={hint.value}
            />
          )}
          {!hint.value && <Pile side="left" count={items.length - at - 1} />}
        </div>
      </div>

      <div class={styles.buttons}>
        <button
          type="button"
          {...EVERY_PRESS_COUNTS}
          class={look.round}
          aria-label="Previous card"
          disabled={at === 0}
          onClick={() => move(-1)}
        >
          <Icon name="back" />
        </button>
        <button
          type="button"
          class={look.button}
          data-testid="signal-hint"
          aria-pressed={hint.value}
          onClick={() => {
            // Besides the cue and the motion on the card, this takes away both piles while it is
            // on.
            hint.value = !hint.value;
          }}
        >
          <Icon name="point" />
          Action hint
        </button>
        <button
          type="button"
          class={look.button}
          data-testid="signal-play"
          disabled={!hasPureSound}
          onClick={play}
        >
          <Icon name="sound" />
          Play pure sound
        </button>
        <span class={styles.storyPlace}>
          {storySound && (
            <button
              type="button"
              class={look.button}
              data-testid="signal-story-btn"
              onClick={openStory}
            >
              <Icon name="play" />
              Story
            </button>
          )}
        </span>
        <button
          type="button"
          {...EVERY_PRESS_COUNTS}
          class={look.round}
          data-testid="signal-next"
          aria-label="Next card"
          disabled={at >= items.length - 1}
          onClick={() => move(1)}
        >
          <Icon name="next" />
        </button>
      </div>

      {story.value && Player && (
        <Player key={story.value} sound={story.value} onclose={closeStory} />
      )}
    </div>
  );
}

/**
 * The dots mean nothing to a screen reader, so the pill is one image with a spoken label: at place
 * 2 of 5 dots it says "card 3 of 5". `at` counts from 0, and `data-current` is left off all other
 * dots.
 */
function SpiralPill({ spiral: { label, dots }, at }: { spiral: SpiralBadge; at: number }) {
  return (
    <span
      class={look.pill}
      role="img"
      data-testid="signal-spiral"
      aria-label={`${label}, card ${at + 1} of ${dots.length}`}
    >
      {label}
      {dots.map((kind, index) => (
        <span
          key={index}
          class={styles.dot}
          data-kind={kind}
          data-current={index === at ? '' : undefined}
        />
      ))}
    </span>
  );
}

/**
 * The piles hint at progress and do not count it: 9 cards left look the same as 4.
 */
const MOST_IN_A_PILE = 4;

/** The cards that were said and those still to come, face down. */
function Pile({ side, count }: { side: 'done' | 'left'; count: number }) {
  // An empty deck gives the "left" pile a count of -1, which the clamp turns into no cards.
  return (
    <div class={styles.pile} data-side={side} aria-hidden="true">
      {Array.from({ length: clamp(count, 0, MOST_IN_A_PILE) }, (_, index) => (
        <span key={index} style={{ '--place': index }}>
          <Icon name={side === 'done' ? 'check' : 'star'} />
        </span>
      ))}
    </div>
  );
}
