/*
 * Runs the screen side of the class game: it deals the tiles from the content and the seed, shows
 * progress, stars and the open tile, and turns presses into moves. Buttons, tiles and the outer
 * handle all go through `act`, which may put a spin before a bingo call. The moves then go to
 * `onplay`, and the caller's new state comes back as `game`. Only the spin and the cheer live
 * here.
 */
import type { Ref } from 'preact';
import { useImperativeHandle, useMemo } from 'preact/hooks';
import { motionSettings } from '../../../media/motion-settings.ts';
import { ClassStars } from '../../../media/widgets/ClassStars.tsx';
import { GameTrack } from '../../../media/widgets/GameTrack.tsx';
import {
  gridShape,
  spinPath,
  withoutRepeats,
} from '../../../rules/course/games/club-game/board-layout.ts';
import {
  type ClubGameAction,
  type ClubGameState,
  clubGameProgress,
  GAME_KIND_NAMES,
} from '../../../rules/course/games/club-game/club-game-board.ts';
import {
  bingoBoard,
  completedLines,
  nextCall,
  tierCards,
} from '../../../rules/course/games/club-game/club-game-cards.ts';
import { gameButtonOf, gamePromptOf } from '../../../rules/screen/club/game-texts.ts';
import type { GameSlot } from '../../../rules/screen/club/stage-slot.ts';
import { FitText } from '../../frame/FitText.tsx';
import { ActiveTile } from './ActiveTile.tsx';
import styles from './GameBoard.module.css';
import { GameTiles } from './GameTiles.tsx';
import { type PlayEffect, useCheer } from './use-cheer.ts';
import { useSpin } from './use-spin.ts';

export interface GameBoardHandle {
  /** As the board's own buttons do it: `NEXT` on an open bingo board spins first. */
  act(action: ClubGameAction): void;
}

interface GameBoardProps extends Omit<GameSlot, 'kind'> {
  game: ClubGameState;
  onplay(action: ClubGameAction): void;
  sfx?: PlayEffect | undefined;
  ref?: Ref<GameBoardHandle>;
}

/** The class game: every tile holds a word for each class. The caller keeps the game and applies the moves. */
export function GameBoard({
  game,
  ui,
  onplay,
  sfx,
  bands = [],
  name,
  stars = true,
  ref,
}: GameBoardProps) {
  const { kind, seed } = game;
  // Null for the other games, which is how the code below tells bingo apart.
  const bingo = useMemo(() => (kind === 'BINGO' ? bingoBoard(ui, seed) : null), [kind, ui, seed]);
  // Kept until the content or the seed changes, so a move does not deal again. The caller should
  // pass the same `ui` object between renders, since a fresh copy counts as a change. The column
  // count goes along so that repeats are judged on the grid as it is laid out.
  const cells = useMemo(() => {
    const dealt = bingo?.cells ?? tierCards(ui, seed);
    return withoutRepeats(dealt, gridShape(dealt.length).cols, seed);
  }, [bingo, ui, seed]);
  const { progress, track } = clubGameProgress(game, ui);
  const lines = completedLines(game.marked);
  // The end of a spin sends `NEXT` straight to the caller. Through `act` it could set off another
  // spin, because no tile is called yet.
  const spin = useSpin(seed, () => onplay({ kind: 'NEXT' }));
  const cheer = useCheer(game, progress, track, sfx);
  const isSpinning = spin.lit.value !== null;

  // While the light runs, only stars get through; a second `NEXT` or a tile press is dropped.
  // `peek` reads the light as it is now without subscribing to it.
  function act(action: ClubGameAction): void {
    if (spin.lit.peek() !== null && action.kind !== 'STAR') return;
    // A spin needs `NEXT`, no called tile and motion not reduced. In any other case, or when no
    // tile is left to call, the target is null and the move goes out at once.
    const spins = action.kind === 'NEXT' && game.called === null && !motionSettings.reduced;
    const target = bingo && spins ? nextCall(bingo, game.marked) : null;
    if (target === null) onplay(action);
    else spin.start(spinPath(target, game.marked));
  }
  // With no dependency list the handle is renewed on each render, so an outside caller acts on the
  // game as last drawn and not on an older one.
  useImperativeHandle(ref ?? null, () => ({ act }));

  const title = name ?? GAME_KIND_NAMES[kind];
  // Bingo keeps its open tile in `called`, the other games in `card`; both are used as an index
  // into `cells`.
  const active = bingo ? game.called : game.card;
  const action = gameButtonOf(game, track);

  // The bingo sign is keyed by the number of full lines, so going from one line to two puts in a
  // new element instead of updating the old one. The levels are read from the first tile, so there
  // must be at least one tile, and its tiers stand for the whole board.
  return (
    <section
      class={styles.game}
      data-testid="club-game"
      data-kind={kind}
      data-stars={game.stars}
      data-spinning={isSpinning}
    >
      <header class={styles.header}>
        <FitText of={title} class={styles.title}>
          <h1>{title}</h1>
        </FitText>
        {stars && <ClassStars stars={game.stars} />}
        {lines.length > 0 && (
          <strong
            key={lines.length}
            class={styles.bingo}
            data-testid="club-bingo"
            data-lines={lines.length}
          >
            Bingo!
          </strong>
        )}
        <GameTrack track={track} progress={progress} label={`${progress} of ${track} done`} />
      </header>
      <GameTiles
        game={game}
        cells={cells}
        lit={spin.lit.value}
        cheer={cheer}
        oncall={cell => act({ kind: 'CALL', cell })}
      />
      <div class={styles.side}>
        <button
          type="button"
          class={styles.action}
          data-testid="club-spin"
          data-action={action.id}
          disabled={isSpinning}
          onClick={() => act({ kind: action.id === 'restart' ? 'RESTART' : 'NEXT' })}
        >
          {action.label}
        </button>
        <ActiveTile
          game={game}
          tile={active}
          words={active === null ? undefined : cells[active]}
          levels={cells[0]!.map(({ tier }) => tier)}
          prompt={gamePromptOf(game, track, isSpinning)}
          bands={bands}
        />
      </div>
    </section>
  );
}
