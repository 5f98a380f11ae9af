/*
 * Draws the board that the status describes: a note form for the kind NOTES, otherwise a button
 * for each label. No state is kept here; a press goes out through send, and the locked cells come
 * back in the board.
 */
import type { GameBoardStatus } from '../../rules/course/games/class-games/game-status.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { ControlRow } from './ControlRow.tsx';
import styles from './Controls.module.css';
import type { ControlsProps } from './controls-props.ts';
import { NoteForm } from './NoteForm.tsx';

interface BoardControlsProps extends Omit<ControlsProps, 'status'> {
  board: GameBoardStatus;
}

/** Puts on the big screen what the class calls out: a cell of the board, or a note. */
export function BoardControls({ board, send, disabled = false }: BoardControlsProps) {
  // A cell is known by its position, not its label, so two equal labels stay apart. The first cell
  // sends index 0.
  return (
    <div data-testid="board-controls">
      {board.kind === 'NOTES' ? (
        <NoteForm mode={board.mode} count={board.count} send={send} disabled={disabled} />
      ) : (
        <ControlRow label="Pick">
          {board.labels.map((label, index) => (
            <Button
              key={index}
              class={styles.cell}
              disabled={disabled || board.locked.includes(index)}
              onClick={() => send({ type: 'GAME_PICK', index })}
            >
              {label}
            </Button>
          ))}
        </ControlRow>
      )}
    </div>
  );
}
