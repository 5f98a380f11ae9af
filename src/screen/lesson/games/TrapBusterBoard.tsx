/*
 * Draws a river that Dez crosses over many rounds, above the word cards of the current round.
 * Progress places Dez and colours the stones, while the phase decides whether the cards show their
 * verdicts. The class points at the cards, so there is nothing to click here. The board holds no
 * state and reports nothing back: the lesson moves it on.
 */
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import {
  TRAP_BUSTER_CUES,
  TRAP_BUSTER_DONE,
} from '../../../rules/course/games/class-games/game-cues.ts';
import type { TrapBusterRound } from '../../../rules/course/games/class-games/trap-buster.ts';
import { palette } from '../../../rules/media/palette.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Icon } from '../../../ui/Icon.tsx';
import look from '../../frame/look.module.css';
import { LessonWord } from '../LessonWord.tsx';
import type { BoardProps } from './board-props.ts';
import { GamePrompt } from './GamePrompt.tsx';
import styles from './TrapBusterBoard.module.css';

/**
 * Looked up by phase, so it needs an entry for each phase that has a cue.
 */
const DEZ_STATES = { READY: 'IDLE', LISTEN: 'ACTION_CUE', REVEAL: 'CELEBRATE' } as const;
/** Of the river's drawing: a bank or a stone takes one cell. */
const CELL = 160;

/** The class points to the word that was said, and Dez hops a stone across the river. */
export function TrapBusterBoard(props: BoardProps<TrapBusterRound>) {
  const { round, progress, track, marks } = props;
  // The shared phase type is wider than this game's own; a phase with no cue would also leave Dez
  // without a state.
  const phase = props.phase as keyof typeof TRAP_BUSTER_CUES;
  // The river has a cell for each stone plus two banks. With a track of 8 that is 10 cells,
  // counted from 0: progress 0 is the near bank and progress 3 the third stone. Progress 8 is
  // drawn at cell 9, the far bank, so the last hop goes there and not to the eighth stone.
  const isAcross = progress >= track;
  const isRevealed = phase === 'REVEAL';
  return (
    <div class={look.page} data-testid="trap-buster" data-phase={phase} data-progress={progress}>
      <div
        class={styles.river}
        style={{ '--cells': track + 2, '--at': isAcross ? track + 1 : progress }}
        role="img"
        aria-label={isAcross ? 'Dez crossed the river' : `Dez is on stone ${progress}`}
      >
        <River stones={track} done={progress} />
        <span class={styles.dez}>
          <Mascot id="MASCOT_DEZ" state={DEZ_STATES[phase]} size="10vh" />
        </span>
      </div>
      <div
        class={styles.cards}
        style={{ '--letters': Math.max(...round.cards.map(word => word.length)) }}
      >
        {round.cards.map((word, index) => {
          // The verdict is put into the markup only at the reveal; until then each card says
          // `none`.
          const isRight = index === round.answer;
          return (
            <div
              key={index}
              class={styles.card}
              data-testid={`trap-card-${index + 1}`}
              data-verdict={isRevealed ? (isRight ? 'right' : 'trap') : 'none'}
            >
              <b class={styles.number} role="img" aria-label={`Card ${index + 1}`}>
                {index + 1}
              </b>
              <p class={styles.word}>
                <LessonWord word={word} marks={marks} hero />
              </p>
              {isRevealed && (
                <p class={classNames(styles.verdict, look.pop)}>
                  <Icon name={isRight ? 'check' : 'close'} /> {isRight ? "That's it!" : 'Trap!'}
                </p>
              )}
            </div>
          );
        })}
      </div>
      <GamePrompt
        cue={isRevealed && isAcross ? TRAP_BUSTER_DONE : TRAP_BUSTER_CUES[phase]}
        testid="trap-prompt"
      />
    </div>
  );
}

function River({ stones, done }: { stones: number; done: number }) {
  // In drawing units: 8 stones make 10 cells and a width of 1600.
  const width = (stones + 2) * CELL;
  // Drawn once for the left side. The right bank is the same shape mirrored: x becomes width minus
  // x, so its outer edge lands on the river's end.
  const bank = (
    <>
      <path d="M0 84H150Q178 120 156 180H0Z" fill={palette.yard} />
      <path d="M0 62Q110 56 142 82 164 122 132 180H0Z" fill={palette.grass} />
      <path
        d="M24 160l-6-18m6 18V136m0 24 8-18M100 168l-6-14m6 14 6-16"
        stroke={palette.leaf}
        stroke-width="5"
      />
    </>
  );
  // Each stone sits in the middle of its cell, past the near bank: stone 0 is at 1.5 cells, or
  // 240, inside the cell from 160 to 320. With `done` at 3, stones 0 to 2 are lit, the last being
  // the one Dez stands on. The ripples change sides between odd and even stones. The drawing
  // stretches to its box, which keeps the cells evenly spread at any width.
  return (
    <svg viewBox={`0 0 ${width} 180`} preserveAspectRatio="none" stroke-linecap="round">
      <rect width={width} height="180" fill={palette.sky} />
      <rect y="88" width={width} height="92" fill={palette.water} />
      {bank}
      <g transform={`translate(${width}) scale(-1 1)`}>{bank}</g>
      {Array.from({ length: stones }, (_, stone) => (
        <g key={stone} transform={`translate(${(stone + 1.5) * CELL} 128)`}>
          <path
            d={`M${stone % 2 ? 40 : -100} ${stone % 2 ? 38 : -26}q10-8 20 0t20 0`}
            fill="none"
            stroke={palette.white}
            stroke-width="4"
          />
          <ellipse
            cy="9"
            rx="56"
            ry="21"
            fill={stone < done ? palette.thatch : palette['stone-dark']}
          />
          <ellipse rx="54" ry="18" fill={stone < done ? palette.yellow : palette.stone} />
        </g>
      ))}
    </svg>
  );
}
