/*
 * Draws the tiles of a club game from its state: buttons on a board when the kind is BINGO, an
 * ordered list of cards otherwise. Both branches take their words from the same mapping of cells
 * to cards and spread the same data attributes, so a tile differs between them only in its wrapper
 * and its marks. Nothing here changes the game. A press on a bingo tile goes out through the
 * callback, and the result comes back as new props. Cells count from 0 in the state and from 1 on
 * the screen.
 */
import {
  cardForCell,
  gridShape,
  wordWidth,
} from '../../../rules/course/games/club-game/board-layout.ts';
import type { ClubGameState } from '../../../rules/course/games/club-game/club-game-board.ts';
import {
  completedLines,
  type TierCard,
  type TierRow,
} from '../../../rules/course/games/club-game/club-game-cards.ts';
import { CLASS_STAR_CHEER } from '../../../rules/course/games/game-tally.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { BandMark } from '../../../ui/teams/BandMark.tsx';
import { bandShapeName } from '../../../ui/teams/band-names.ts';
import { FitText } from '../../frame/FitText.tsx';
import styles from './GameTiles.module.css';
import type { Cheer } from './use-cheer.ts';

interface GameTilesProps {
  game: ClubGameState;
  cells: readonly TierRow[];
  /** Where the light of a spin is. */
  lit: number | null;
  cheer: Cheer | null;
  oncall(cell: number): void;
}

type TileState = 'marked' | 'called' | 'open';

/** The bingo board, or the cards of a deck laid out side by side. */
export function GameTiles({ game, cells, lit, cheer, oncall }: GameTilesProps) {
  const { marked, called, card, done, revealed } = game;
  const { cols, rows } = gridShape(cells.length);
  const grid = {
    class: styles.tiles,
    style: { '--cols': cols, '--rows': rows },
    'data-cols': cols,
    'data-rows': rows,
  };
  // Worked out again at each render from the row, the cell, the number of columns and the seed.
  // The index in this array is the cell number that `marked`, `done`, `card` and `called` refer
  // to, so its order must stay that of `cells`.
  const words = cells.map((row, cell) => cardForCell(row, cell, cols, game.seed));
  const marksOf = ({ tier, text }: TierCard, state: TileState) => ({
    class: styles.tile,
    'data-track': tier,
    'data-tier': bandShapeName(tier),
    'data-word': text,
    'data-state': state,
  });

  if (game.kind !== 'BINGO') {
    return (
      <ol {...grid} data-testid="club-deck" data-card={card} data-done={done.join()}>
        {words.map((word, cell) => {
          // The current card can be done before it is revealed, and until then it stays called.
          // With done [0, 1], card 1 and revealed false, cell 0 is marked, cell 1 called and cell
          // 2 open.
          const isRead = done.includes(cell) && (cell !== card || revealed);
          const state = isRead ? 'marked' : cell === card ? 'called' : 'open';
          return (
            <li
              key={cell}
              {...marksOf(word, state)}
              data-testid={`club-card-${cell + 1}`}
              aria-current={cell === card ? 'step' : undefined}
            >
              <TileFace cell={cell} word={word} state={state} cheer={cheer} />
            </li>
          );
        })}
      </ol>
    );
  }

  // One flat list of cells is enough, since it is only asked whether a cell is in it; a cell that
  // two lines share may stand in it twice.
  const inLine = completedLines(marked).flat();
  return (
    <div
      {...grid}
      data-testid="club-bingo-board"
      data-called={called ?? ''}
      data-marked={marked.join()}
      data-lit={lit ?? ''}
    >
      {words.map((word, cell) => {
        const isRead = marked.includes(cell);
        // Being read wins over being called, so a cell that is both keeps its check mark and stays
        // disabled.
        const state = isRead ? 'marked' : cell === called ? 'called' : 'open';
        return (
          <button
            key={cell}
            type="button"
            {...marksOf(word, state)}
            data-testid={`club-bingo-${cell + 1}`}
            data-lit={cell === lit ? '' : undefined}
            data-line={inLine.includes(cell) ? '' : undefined}
            aria-label={`Number ${cell + 1}: ${word.text}${isRead ? ', read' : ''}`}
            disabled={isRead || lit !== null}
            onClick={() => oncall(cell)}
          >
            <TileFace cell={cell} word={word} state={state} cheer={cheer} />
          </button>
        );
      })}
    </div>
  );
}

/**
 * The cheer is keyed by its count: a new count on the same cell makes a new element instead of
 * keeping the old one, and so the cheer begins again.
 */
function TileFace({
  cell,
  word,
  state,
  cheer,
}: {
  cell: number;
  word: TierCard;
  state: TileState;
  cheer: Cheer | null;
}) {
  const { width_em, phrase } = wordWidth(word.text);
  return (
    <>
      <span class={styles.number}>
        {cell + 1}
        {state !== 'open' && <Icon name={state === 'marked' ? 'check' : 'star'} />}
        <BandMark band={word.tier} />
      </span>{' '}
      <span class={styles.room} style={{ '--width': width_em }}>
        <FitText as="span" of={word.text} class={classNames(styles.word, phrase && styles.phrase)}>
          <span data-testid="club-tile-word">{word.text}</span>
        </FitText>
      </span>
      {cheer?.cell === cell && (
        <span key={cheer.count} class={styles.cheer} lang="ig" data-testid="club-tile-cheer">
          {CLASS_STAR_CHEER.igbo}
        </span>
      )}
    </>
  );
}
