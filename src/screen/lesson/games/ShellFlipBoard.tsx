/*
 * Draws the shells of a pair-finding game, face up or down. What is open, matched or missed is
 * worked out from the list of picks on each render, so nothing is kept here and the picks alone
 * must tell the whole story. A click reports the shell's index, and the shells turn when the new
 * picks arrive.
 */
import { svgDataUrl } from '../../../base/svg-data-url.ts';
import { SHELL_FLIP_TEXTS } from '../../../rules/course/games/class-games/game-cues.ts';
import {
  type ShellCard,
  type ShellsRound,
  shellFlipState,
} from '../../../rules/course/games/class-games/shell-flip.ts';
import look from '../../frame/look.module.css';
import { type BoardProps, cursorMark } from './board-props.ts';
import styles from './flip-boards.module.css';
import { GamePrompt } from './GamePrompt.tsx';
import { ShellMark, Tick } from './game-marks.tsx';
import games from './games.module.css';

/** The class calls two shells, to find an English word and its picture with the Igbo. */
export function ShellFlipBoard(props: BoardProps<ShellsRound>) {
  const { round, game, phase, onPick } = props;
  const { matched, open, miss } = shellFlipState(round, game.picks ?? []);
  const isDone = phase === 'DONE';
  // Right after a pair is found no shell is open, and the next pick opens one. So shells 2 and 5
  // matching shows `PAIR`, and picking 7 goes back to `PLAY`.
  const isNewPair = open.length === 0 && matched.length > 0;
  // The order matters: the last pair also counts as a new pair, so `DONE` has to come first.
  const cue = isDone ? 'DONE' : miss ? 'MISS' : isNewPair ? 'PAIR' : 'PLAY';
  return (
    <div class={look.page} data-testid="shell-flip">
      <div class={styles.shells}>
        {round.cards.map((card, index) => {
          const isMatched = matched.includes(index);
          // A lone open shell is disabled, so it cannot be called as its own partner. After a miss
          // two are open, and either may be called again.
          const isOpen = open.includes(index);
          // At the end all shells show their faces, matched or not.
          const isUp = isDone || isMatched || isOpen;
          const word = card.side === 'EN' ? card.word.en : card.word.igbo;
          return (
            <button
              key={index}
              type="button"
              class={games.cell}
              disabled={isDone || isMatched || (isOpen && open.length === 1)}
              aria-label={`Shell ${index + 1}${isUp ? `: ${word}` : ''}`}
              data-testid={`shell-${index + 1}`}
              data-state={isMatched ? 'matched' : isUp ? 'open' : 'down'}
              data-miss={miss && isOpen && !isDone ? '' : undefined}
              data-cursor={cursorMark(props, index)}
              onClick={() => onPick(index)}
            >
              <span class={games.number}>{index + 1}</span>
              {isUp ? <Face card={card} /> : <ShellMark />}
              {isMatched && <Tick />}
            </button>
          );
        })}
      </div>
      <GamePrompt cue={SHELL_FLIP_TEXTS[cue]} />
    </div>
  );
}

function Face({ card: { side, word } }: { card: ShellCard }) {
  // The picture goes with the Igbo side, and its empty `alt` leaves the word beside it to speak.
  if (side === 'EN') return <b class={styles.face}>{word.en}</b>;
  return (
    <span class={styles.face}>
      <img src={svgDataUrl(word.picture)} alt="" />
      <b lang="ig">{word.igbo}</b>
    </span>
  );
}
