/*
 * Shows a pair of words as two buttons, with a caption button and a listen button above them. The
 * state of the drill comes in through `trap`, and the card keeps none of its own: a pick or a
 * press on the caption is only reported to the parent. From that state it derives the verdict on
 * each word, whether the quiz is on, and whether the answer must still be hidden.
 */
import { Fragment } from 'preact';
import { RECORDED_WORDS } from '../../../content/media/shipped-clips.ts';
import { playClip } from '../../../media/audio/playback.ts';
import { HandIcon } from '../../../media/widgets/HandIcon.tsx';
import { TrapVerdict } from '../../../media/widgets/TrapVerdict.tsx';
import { type PairTrap, wordAudioPath } from '../../../rules/course/words/trap-drills.ts';
import {
  canQuiz,
  saidWord,
  type TrapState,
  trapMarks,
} from '../../../rules/course/words/trap-state.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { FitText } from '../../frame/FitText.tsx';
import look from './look.module.css';
import { MarkedText } from './MarkedText.tsx';
import styles from './StationPairCard.module.css';

interface StationPairCardProps {
  card: PairTrap;
  trap: TrapState;
  current?: boolean;
  marks?: boolean;
  caption: string;
  /**
   * Gets the position of the word in `card.words`, not the word itself.
   */
  onpick(index: number): void;
  onselect(): void;
}

/** Two words that sound alike. In the quiz the children raise a hand for the one they heard. */
export function StationPairCard(props: StationPairCardProps) {
  const { card, trap, current = false, marks = true, caption, onpick, onselect } = props;
  // Matched to the words by index; a word without a verdict gets `NONE` in its data attribute and
  // no mark.
  const verdicts = trapMarks(card, trap);
  // Both are needed: the quiz can be switched on while this pair does not allow one, and then the
  // card looks as it does outside the quiz.
  const isQuiz = trap.quiz && canQuiz(card);
  // While this holds, the caption asks the question and the label of the listen button leaves out
  // the word, which would otherwise give the answer away to a screen reader. After the reveal the
  // hands stay, but caption, label and `vs` come back.
  const isHidden = isQuiz && !trap.revealed;
  // Falls back to a string when the index has no word, so that `toLowerCase` below cannot fail.
  const said = card.words[saidWord(card, trap)] ?? '';

  // Listening is possible only for recorded words, looked up in lower case. The fitted row is
  // identified by the pair and by `isQuiz`, because the hands take up room that the words have to
  // themselves outside the quiz.
  return (
    <div
      class={styles.card}
      data-testid="trap-pair"
      data-pack={card.id}
      data-current={current}
      data-revealed={trap.revealed}
      data-quiz={isQuiz}
      aria-current={current || undefined}
    >
      <div class={styles.head}>
        <button
          type="button"
          class={classNames(look.bare, styles.caption)}
          data-testid="split-tool-MINIMAL_PAIRS"
          onClick={onselect}
        >
          {isHidden ? 'Left hand or right hand?' : caption}
        </button>
        <button
          type="button"
          class={look.round}
          data-testid="trap-listen"
          aria-label={isHidden ? 'Listen' : `Listen: ${said}`}
          disabled={!RECORDED_WORDS.has(said.toLowerCase())}
          onClick={() => void playClip(wordAudioPath(said))}
        >
          <Icon name="sound" />
        </button>
      </div>
      <div class={styles.words}>
        <FitText of={`${card.id} ${isQuiz}`} class={styles.fit}>
          <div class={styles.row}>
            {card.words.map((word, index) => (
              <Fragment key={word}>
                {index > 0 && <span class={styles.between}>{isHidden ? <Ear /> : 'vs'}</span>}
                <button
                  type="button"
                  class={styles.word}
                  data-testid="trap-word"
                  data-word={word}
                  data-verdict={verdicts[index] ?? 'NONE'}
                  aria-label={`I said ${word}`}
                  onClick={() => onpick(index)}
                >
                  {isQuiz && (
                    <span data-testid="trap-hand" data-hand={HANDS[index]}>
                      <HandIcon hand={HANDS[index]!} size="0.62em" />
                    </span>
                  )}
                  <span>
                    <MarkedText text={word} marks={marks} />
                  </span>
                  {verdicts[index] && <TrapVerdict verdict={verdicts[index]} />}
                </button>
              </Fragment>
            ))}
          </div>
        </FitText>
      </div>
    </div>
  );
}

/**
 * In the order of the words: index 0 is the left hand, index 1 the right. The `!` where it is read
 * relies on a pair having no more than two words.
 */
const HANDS = ['LEFT', 'RIGHT'] as const;

/**
 * Stands between the words in place of `vs` until the answer is shown; screen readers skip it.
 */
function Ear() {
  return (
    <svg class={styles.ear} viewBox="0 0 24 24" aria-hidden="true" data-testid="trap-quiz-picture">
      <path d="M6 9.5a6.3 6.3 0 0 1 12.6 0c0 4.8-4.6 5-4.9 8.6a3.5 3.5 0 0 1-6.9.4M9.6 9.6a2.7 2.7 0 0 1 5.4 0M9.6 9.6c2.2.9 2.4 3.3.2 4.4" />
    </svg>
  );
}
