/*
 * Shows the prompt of the class game and, for each playing level, a row with its classes and its
 * word on the open tile. Without an open tile the rows remain and only the words are missing. Once
 * the game is revealed, a verdict or a check mark joins the word, except in bingo. The game state
 * is only read here; moves are made elsewhere.
 */
import type { BandRow } from '../../../rules/club/classes/band-rows.ts';
import { TIER_MARKS, wordWidth } from '../../../rules/course/games/club-game/board-layout.ts';
import type { ClubGameState } from '../../../rules/course/games/club-game/club-game-board.ts';
import type { TierRow } from '../../../rules/course/games/club-game/club-game-cards.ts';
import { BANDS, type Band } from '../../../rules/model/levels.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { BandMark } from '../../../ui/teams/BandMark.tsx';
import { bandShapeName } from '../../../ui/teams/band-names.ts';
import { FitText } from '../../frame/FitText.tsx';
import { BandHead, classNamesOf } from '../pieces/BandHead.tsx';
import { MarkedText } from '../pieces/MarkedText.tsx';
import styles from './ActiveTile.module.css';

interface ActiveTileProps {
  game: ClubGameState;
  /**
   * Counts from zero, or null when no tile is up. Tile 0 is reported in the page as 1, so compare
   * it with null and not by truthiness.
   */
  tile: number | null;
  /**
   * Undefined when no tile is up. Rows look their word up by tier, so the order of the cards in it
   * does not matter.
   */
  words: TierRow | undefined;
  /** Those that play. */
  levels?: readonly Band[];
  /**
   * The finished sentence: the caller works it out from the state of the game.
   */
  prompt: string;
  bands: readonly BandRow[];
}

/** The words of the tile that is up, each beside the classes that read it. */
export function ActiveTile({
  game: { kind, revealed },
  tile,
  words,
  levels = BANDS,
  prompt,
  bands,
}: ActiveTileProps) {
  return (
    <div
      class={styles.panel}
      data-testid="club-active"
      data-tile={tile === null ? '' : tile + 1}
      data-revealed={revealed}
    >
      <div class={styles.words}>
        <p class={styles.prompt} data-testid="club-game-prompt">
          {prompt}
        </p>
        {kind === 'REAL_OR_ALIEN' && !revealed && (
          <p data-testid="club-game-hint">Real word: thumbs up. Alien word: thumbs down.</p>
        )}
      </div>
      {levels.map(band => {
        // Stays undefined without an open tile or when the tile has no card for this level; what
        // follows guards against that.
        const word = words?.find(({ tier }) => tier === band);
        // A level with no classes gets an empty list, and its row still shows the shape.
        const classes = bands.find(row => row.band === band)?.classes ?? [];
        const isUpper = band === 'INT' || band === 'ADV';
        // Sound marks are for the lower levels only: a word for INT or ADV is printed as plain
        // text. For the others the measured text decides whether it is marked as a sentence or as
        // a single word.
        const isMarkedPhrase = !isUpper && word !== undefined && wordWidth(word.text).phrase;
        // In bingo an upper word gets the extra task beneath it, and there is no verdict column.
        // In the other games that column is there from the start but stays empty until the reveal,
        // when an alien game tells real from alien and any other gives a check mark.
        return (
          <div
            key={band}
            class={styles.row}
            data-testid="club-tier-row"
            data-track={band}
            data-tier={bandShapeName(band)}
            data-word={word?.text}
            data-alien={word?.alien}
          >
            <div class={styles.who} data-named={classes.length > 0 ? '' : undefined}>
              <FitText of={classNamesOf(classes)}>
                <div class={styles.signs}>
                  <TierMark tier={band} band />
                  <BandHead band={band} classes={classes} noMark logoSize="1.1em" />
                </div>
              </FitText>
            </div>
            <FitText
              of={word?.text ?? ''}
              class={classNames(styles.word, isMarkedPhrase && styles.phrase)}
            >
              {word &&
                (isUpper ? (
                  word.text
                ) : (
                  <MarkedText text={word.text} variant={isMarkedPhrase ? 'sentence' : 'word'} />
                ))}
              {word && isUpper && kind === 'BINGO' && (
                <small data-testid="club-tier-bonus">Blend + part of speech</small>
              )}
            </FitText>
            {kind !== 'BINGO' && (
              <div class={styles.verdict}>
                {word &&
                  revealed &&
                  (kind === 'REAL_OR_ALIEN' ? (
                    <Verdict isAlien={word.alien} />
                  ) : (
                    <Icon name="check" />
                  ))}
              </div>
            )}
          </div>
        );
      })}
    </div>
  );
}

/** The shape of a track, named for screen readers. */
export function TierMark({ tier, band = false }: { tier: Band; band?: boolean }) {
  // The label comes from the shared table and goes to the drawn mark as well as to the data
  // attributes, so all of them name the shape alike.
  const { label } = TIER_MARKS[tier];
  return (
    <span class={styles.mark} data-testid="tier-mark" data-shape={label} data-tier={label}>
      <BandMark band={tier} onBand={band} label={label} testid="tier-band-mark" />
    </span>
  );
}

/** The faces are drawn: an old laptop may have no font for them. */
function Verdict({ isAlien }: { isAlien: boolean }) {
  // The drawing is hidden from screen readers, so the word after it is what tells them the result.
  // It also means the verdict does not hang on colour or picture alone.
  return (
    <span data-testid="club-verdict" data-alien={isAlien}>
      <svg viewBox="0 0 48 48" aria-hidden="true">
        <title>{isAlien ? '👽' : '👍'}</title>
        {isAlien ? (
          <>
            <path
              fill="var(--adv-tint)"
              d="M24 3 C37 3 43 11 43 20 C43 31 31 45 24 45 C17 45 5 31 5 20 C5 11 11 3 24 3 Z"
            />
            <path
              fill="var(--ink)"
              d="M11 20 Q20 19 21 28 Q12 29 11 20 Z M37 20 Q28 19 27 28 Q36 29 37 20 Z"
            />
            <path fill="none" d="M20 35 Q24 38 28 35" />
          </>
        ) : (
          <path
            fill="var(--sun)"
            d="M5 22 H14 V43 H5 Z M14 23 C20 19 21 12 22 5 C29 4 30 11 28 19 H39 C44 19 44 25 42 30 L39 39 C38 42 36 43 33 43 H22 L14 41 Z"
          />
        )}
      </svg>
      {isAlien ? 'Alien' : 'Real'}
    </span>
  );
}
