/*
 * Draws the squares of a noughts-and-crosses game between the class and Dez, with both players and
 * the prompt at the side. Owners, outcome and winning line are all derived from the picks on each
 * render, Dez's squares included. A click just reports an index; the square changes hands once the
 * parent passes the new picks.
 */
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import { TIC_TAC_TOE_TEXTS } from '../../../rules/course/games/class-games/game-cues.ts';
import { type TicTacToeRound, ticTacToeState } from '../../../rules/course/games/tic-tac-toe.ts';
import look from '../../frame/look.module.css';
import { LessonWord } from '../LessonWord.tsx';
import { type BoardProps, cursorMark } from './board-props.ts';
import styles from './flip-boards.module.css';
import { GamePrompt } from './GamePrompt.tsx';
import { ShellMark, SunMark } from './game-marks.tsx';
import games from './games.module.css';

/**
 * The comma leads because these are added to the end of a label, as in `Square 3: ship, Dez`.
 */
const OWNER_WORDS = { CLASS: ', our class', DEZ: ', Dez' };

/** The class reads a word to take its square, and Dez answers. */
export function TicTacToeBoard(props: BoardProps<TicTacToeRound>) {
  const { round, game, phase, marks, onPick } = props;
  const { owners, outcome, line } = ticTacToeState(round, game.picks ?? []);
  // The longest word sets one letter count for all squares: `cat` and `ship` give 4. That lets the
  // styles size the words alike instead of square by square.
  const letters = Math.max(...round.cells.map(word => word.length));
  // Apart from `PLAYING`, the outcome itself is the key of its prompt, so a new outcome needs a
  // text of the same name. Dez celebrates when the class gets its line.
  return (
    <div class={styles.ticTacToe} data-testid="tic-tac-toe">
      <div class={styles.squares} style={{ '--letters': letters }}>
        {round.cells.map((word, index) => {
          // A square without an owner can be picked until the game is done. The owner also chooses
          // the mark and the ending of the label.
          const owner = owners[index];
          return (
            <button
              key={index}
              type="button"
              class={games.cell}
              disabled={Boolean(owner) || phase === 'DONE'}
              aria-label={`Square ${index + 1}: ${word}${owner ? OWNER_WORDS[owner] : ''}`}
              data-testid={`tic-${index + 1}`}
              data-owner={owner ?? 'none'}
              data-line={line?.includes(index) ? '' : undefined}
              data-cursor={cursorMark(props, index)}
              onClick={() => onPick(index)}
            >
              <span class={games.number}>{index + 1}</span>
              <span class={styles.squareWord}>
                <LessonWord word={word} marks={marks} />
              </span>
              {owner && (
                <span class={styles.owner}>{owner === 'CLASS' ? <SunMark /> : <ShellMark />}</span>
              )}
            </button>
          );
        })}
      </div>
      <div class={styles.side}>
        <p class={look.hosted}>
          <SunMark /> Our class
        </p>
        <p class={look.hosted}>
          <ShellMark />
          <Mascot
            id="MASCOT_DEZ"
            state={outcome === 'CLASS_LINE' ? 'CELEBRATE' : 'IDLE'}
            size="7vh"
          />
          Dez
        </p>
        <GamePrompt cue={TIC_TAC_TOE_TEXTS[outcome === 'PLAYING' ? 'PLAY' : outcome]} />
      </div>
    </div>
  );
}
