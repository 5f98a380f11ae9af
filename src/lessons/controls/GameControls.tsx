/*
 * Turns the lesson status into the controls of the class games, and sends presses back as
 * commands. The pressed chip, the phase caption, the stars and the board are all read from the
 * status; nothing is stored here. Without a game, the row of choices stands alone. With one, the
 * progress line and the phase and star buttons join it, and BoardControls follows when the round
 * on the screen has a board.
 */
import { countText } from '../../base/figure-text.ts';
import { CLASS_GAME_IDS } from '../../rules/course/games/class-games/class-game-ids.ts';
import { gameDef } from '../../rules/course/games/class-games/class-game-rounds.ts';
import {
  gameProgressLine,
  PHASE_BUTTON_LABELS,
} from '../../rules/course/games/class-games/game-cues.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import { BoardControls } from './BoardControls.tsx';
import { ControlRow } from './ControlRow.tsx';
import styles from './Controls.module.css';
import type { ControlsProps } from './controls-props.ts';

/** The quiz or a class game, the game's phases, the class's stars and the board. */
export function GameControls({ status, send, disabled = false }: ControlsProps) {
  // Missing before the first status and empty while no game is chosen. The Quiz chip needs more
  // than that: the scene must be MOD_GAME_QUIZ too, so it is not lit in other scenes.
  const game = status?.game;
  // False without a status, on a dark screen and for a step such as NO_PACK. The cue and the board
  // are then left out, although the game is still chosen.
  const isRoundShown = status?.step_kind === 'GAME' && !status.dark;
  // Holds for the phase button and the stars. The choice of game and "New rounds" ask for disabled
  // alone, so the adult can still change or restart the game when no round is shown.
  const cannotPlay = disabled || !isRoundShown;
  return (
    <div class={styles.panel} data-testid="game-controls">
      <ControlRow label="Game or quiz">
        <ToggleChip
          pressed={status?.scene === 'MOD_GAME_QUIZ' && !game}
          disabled={disabled}
          onValue={() => send({ type: 'GAME', game: null })}
        >
          Quiz
        </ToggleChip>
        {CLASS_GAME_IDS.map(id => (
          <ToggleChip
            key={id}
            pressed={game?.id === id}
            disabled={disabled}
            onValue={() => send({ type: 'GAME', game: id })}
            data-testid={`game-${id.toLowerCase().replaceAll('_', '-')}`}
          >
            {gameDef(id).name}
          </ToggleChip>
        ))}
      </ControlRow>
      {game && (
        <>
          {isRoundShown && game.cue && (
            <p class={styles.cue} data-testid="game-cue">
              {game.cue}
            </p>
          )}
          <p class="muted">
            {gameProgressLine(game.id, game.progress, game.track)} · Our class:{' '}
            {countText(status.class_stars, 'star')} (whole class, not saved)
          </p>
          {status.step_kind === 'NO_PACK' && (
            <p role="status" data-testid="game-no-rounds">
              This game needs more letters than the class has met. Choose another one.
            </p>
          )}
          <ControlRow label="Game">
            <Button
              variant="primary"
              class={styles.main}
              disabled={cannotPlay}
              onClick={() => send({ type: 'GAME_NEXT' })}
              data-testid="game-next"
            >
              {PHASE_BUTTON_LABELS[game.phase] ?? 'Next'} (Space)
            </Button>
            <Button
              {...EVERY_PRESS_COUNTS}
              disabled={cannotPlay}
              onClick={() => send({ type: 'STAR', delta: 1 })}
            >
              + Star (A)
            </Button>
            <Button
              {...EVERY_PRESS_COUNTS}
              disabled={cannotPlay}
              onClick={() => send({ type: 'STAR', delta: -1 })}
            >
              − Star
            </Button>
            <Button disabled={disabled} onClick={() => send({ type: 'GAME_RESTART' })}>
              New rounds
            </Button>
          </ControlRow>
          {isRoundShown && game.board && (
            <BoardControls board={game.board} send={send} disabled={disabled} />
          )}
        </>
      )}
    </div>
  );
}
