/*
 * Draws the question slot: a header with cover and title, then a row of cards, or the cover with
 * "Let's talk" when the book has no cards. What is lit and whether answers show comes in through
 * `qa`; nothing is kept here. A tap on a card or on its answer button goes out through `onspot`
 * and `onanswer`, and the change is seen once the owner passes a new `qa`. The style sheet gets
 * its cues from data attributes and the `--others` variable.
 */
import { pictureUrl } from '../../../content/pictures/picture-table.ts';
import type { QaView } from '../../../rules/course/board/question-view.ts';
import {
  QA_STRATEGIES,
  type QuestionCard,
  type QuestionDeck,
} from '../../../rules/course/story/story-questions.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { BuddyShape } from '../../../ui/teams/BuddyShape.tsx';
import { bandKeyName, bandShapeName } from '../../../ui/teams/band-names.ts';
import { FitText } from '../../frame/FitText.tsx';
import { BandHead, classNamesOf } from '../pieces/BandHead.tsx';
import look from '../pieces/look.module.css';
import styles from './QuestionCards.module.css';

interface QuestionCardsProps {
  board: QuestionDeck;
  qa: QaView;
  bookCircle?: boolean;
  /**
   * Gets the card's id as it stands in the deck, while the `data-spot` and `data-id` attributes
   * carry the name that `bandKeyName` makes of it.
   */
  onspot(id: string): void;
  onanswer(): void;
}

/** A question for each class. The lit one grows, and the others wait beside it. */
export function QuestionCards({
  board,
  qa,
  bookCircle = false,
  onspot,
  onanswer,
}: QuestionCardsProps) {
  // The count of cards steers the layout. Three cards give `--others` 2; one card or none still
  // gives 1, because of the `Math.max`. A lit card marks the row as lit only if another card is
  // there to wait beside it, and `data-many` starts at four cards.
  const { cards, cover } = board;
  // Stays undefined when `spot` is null or names a card that is not on this board. Then
  // `data-spot` says "none" and no card counts as lit.
  const lit = cards.find(({ id }) => id === qa.spot);
  // A cover's own `src` goes before the picture table. Without a cover this is falsy, and with a
  // cover but no address the header falls back to the book icon.
  const coverUrl = cover && (cover.src ?? pictureUrl(cover.placeholder_id));
  return (
    <section
      class={styles.slot}
      data-testid="club-slot"
      data-slot="qa"
      data-spot={lit ? bandKeyName(lit.id) : 'none'}
      data-answer={qa.answer ? 'shown' : 'hidden'}
    >
      <header class={styles.header}>
        {cover && (
          <span class={styles.cover} data-testid="qa-cover">
            {coverUrl ? <img src={coverUrl} alt="" draggable={false} /> : <Icon name="book" />}
          </span>
        )}
        <FitText of={board.story_title} class={styles.title}>
          <h1 data-testid="qa-title">{board.story_title} · Questions</h1>
        </FitText>
      </header>
      {/* Books that were added from a file have no questions of their own. */}
      {cover && cards.length === 0 && (
        <div class={styles.talk}>
          {coverUrl && <img src={coverUrl} alt="" draggable={false} />}
          <h2>Let's talk</h2>
        </div>
      )}
      <div
        class={styles.cards}
        style={{ '--others': Math.max(1, cards.length - 1) }}
        data-lit={lit && cards.length > 1 ? '' : undefined}
        data-many={cards.length >= 4 ? '' : undefined}
      >
        {cards.map(card => (
          <Question
            key={card.id}
            card={card}
            isLit={card === lit}
            showsAnswer={qa.answer}
            withCircle={bookCircle && card.band === 'ADV'}
            onspot={() => onspot(card.id)}
            onanswer={onanswer}
          />
        ))}
      </div>
    </section>
  );
}

interface QuestionProps {
  card: QuestionCard;
  isLit: boolean;
  /**
   * One flag for the whole board: once it is set, the cards that have an answer show it together,
   * lit or not.
   */
  showsAnswer: boolean;
  /**
   * True just for the ADV card, and only while the board was given `bookCircle`.
   */
  withCircle: boolean;
  onspot(): void;
  onanswer(): void;
}

/**
 * The face of the card is one big button, and the answer button stands outside it in the footer,
 * since a button must not hold another button. Keep it there, or a tap on the answer would also
 * count as a tap on the card.
 */
function Question({ card, isLit, showsAnswer, withCircle, onspot, onanswer }: QuestionProps) {
  const { band, classes, kind, moral, question, igbo } = card;
  // May be empty; the label of the card is then its kind alone, without a colon in front.
  const names = classNamesOf(classes);
  // Null both while the answer is hidden and when the card has none. It is part of the text given
  // to `FitText`, so that text changes when the answer opens. The footer must ask `card.answer`
  // instead: by this value the button would vanish whenever the answer is hidden. Cards without an
  // answer get tags there, the strategies for the MORAL layer and "Discuss" for the others.
  const answer = showsAnswer ? card.answer : null;
  return (
    <article
      class={styles.card}
      data-testid="qa-card"
      data-track={band}
      data-band={bandShapeName(band)}
      data-layer={card.layer}
      data-id={bandKeyName(card.id)}
      data-lit={isLit ? '' : undefined}
      aria-label={names ? `${names}: ${kind}` : kind}
    >
      <button
        type="button"
        class={classNames(look.bare, styles.face)}
        data-testid="qa-card-open"
        aria-pressed={isLit}
        onClick={onspot}
      >
        <span class={styles.head} data-testid="qa-card-head">
          <FitText as="span" of={`${names} ${kind} ${withCircle}`}>
            <span class={styles.headLine}>
              <BandHead band={band} classes={classes} onBand />
              <span class={styles.kind} data-testid="qa-kind">
                {kind}
              </span>
              {withCircle && (
                <span class={styles.circle} data-testid="qa-book-circle">
                  <BuddyShape team="CIRCLE" decorative />
                  with Book Circle
                </span>
              )}
            </span>
          </FitText>
        </span>
        <FitText as="span" of={[moral, question, igbo, answer].join()} class={styles.body}>
          {moral && (
            <span class={styles.moral} data-testid="qa-moral">
              {moral}
            </span>
          )}
          <span class={styles.question} data-testid="qa-question">
            {question}
          </span>
          {igbo && (
            <span class={styles.igbo} lang="ig" data-testid="qa-igbo">
              {igbo}
            </span>
          )}
          {answer && (
            <span class={styles.answer} data-testid="qa-answer">
              {answer}
            </span>
          )}
        </FitText>
      </button>
      <footer class={styles.foot}>
        {card.answer === null ? (
          (card.layer === 'MORAL' ? QA_STRATEGIES : ['Discuss']).map(tag => (
            <span key={tag} class={look.pill}>
              {tag}
            </span>
          ))
        ) : (
          <button
            type="button"
            class={classNames(look.button, styles.reveal)}
            data-testid="qa-reveal"
            aria-pressed={showsAnswer}
            onClick={onanswer}
          >
            {showsAnswer ? 'Hide answer' : 'Reveal answer'}
          </button>
        )}
      </footer>
    </article>
  );
}
