/*
 * Draws a round of the jumping game: a clue, the asked word in parts, a grid of spellings and a
 * countdown. The phase drives it all. Until `ANSWER` the parts are empty boxes and no square is
 * marked; then the word, its letters and the right squares appear together. The one state kept
 * here is whether the time is up, and it lives in the timer, which starts afresh with each phase.
 */
import { useSignal } from '@preact/signals';
import { Fragment } from 'preact';
import { GameTrack } from '../../../media/widgets/GameTrack.tsx';
import { LetterCaps } from '../../../media/widgets/LetterCaps.tsx';
import {
  PICTURE_SHAPE_IDS,
  PICTURE_SHAPES,
  type PictureTone,
} from '../../../rules/course/games/boards/picture-shapes.ts';
import {
  LETTER_JUMP_CUES,
  LETTER_JUMP_DONE,
} from '../../../rules/course/games/class-games/game-cues.ts';
import {
  jumpTargetOf,
  jumpTargetText,
  type LetterJumpRound,
} from '../../../rules/course/games/class-games/letter-jump.ts';
import { palette } from '../../../rules/media/palette.ts';
import { classNames } from '../../../ui/class-names.ts';
import look from '../../frame/look.module.css';
import { useTimeout } from '../../frame/use-timeout.ts';
import { EarPicture } from '../EarPicture.tsx';
import type { BoardProps } from './board-props.ts';
import { GamePrompt } from './GamePrompt.tsx';
import { Tick } from './game-marks.tsx';
import games from './games.module.css';
import styles from './LetterJumpBoard.module.css';

/**
 * Sets both the timeout and the `--time` given to the styles, so the two stay in step. The timer's
 * texts spell out the five seconds themselves and must be changed along with it.
 */
const JUMP_MS = 5000;

/**
 * The record type asks for a colour for each tone, so a new tone in the shapes fails the type
 * check until it is added.
 */
const TONES: Readonly<Record<PictureTone, string>> = {
  ink: 'var(--ink)',
  gold: palette.amber,
  red: palette.red,
  blue: palette.blue,
  brown: palette.brown,
  cream: palette.cream,
  green: palette.leaf,
};

/** The children jump onto the square of the asked sound, in the grid on the floor. */
export function LetterJumpBoard(props: BoardProps<LetterJumpRound>) {
  const { round, progress, track } = props;
  // The cast narrows the shared phase type to the phases this game has cues for. A phase outside
  // them would find no cue below.
  const phase = props.phase as keyof typeof LETTER_JUMP_CUES;
  const { word, grid, cell, alike } = round;
  const isAnswer = phase === 'ANSWER';
  const target = jumpTargetOf(round);
  return (
    <div class={look.page} data-testid="letter-jump" data-phase={phase} data-word={word}>
      <div class={styles.stage}>
        <div class={styles.clue}>
          <Clue word={word} />
          <Parts round={round} isAnswer={isAnswer} />
          <p class={styles.task}>
            {isAnswer
              ? word
              : `Find ${target.kind === 'NTH' ? '' : 'the '}${jumpTargetText(target)}`}
          </p>
        </div>
        <div class={styles.floor}>
          <ul class={classNames(look.list, styles.grid)} aria-label="Floor grid">
            {grid.map((spelling, index) => {
              // More than one square can be right: with `cell` 2 and `alike` [5], the third and
              // sixth squares get the tick. Before the answer this is false throughout, so the
              // markup does not give the square away.
              const isRight = isAnswer && (index === cell || alike.includes(index));
              return (
                <li
                  key={index}
                  class={games.cell}
                  data-testid="jump-cell"
                  data-right={isRight ? '' : undefined}
                >
                  <b>{spelling}</b>
                  {isRight && <Tick label="That's it" />}
                </li>
              );
            })}
          </ul>
          <JumpTimer key={phase} isRunning={phase === 'JUMP'} isHidden={isAnswer} />
        </div>
      </div>
      <div class={games.foot}>
        <GamePrompt
          cue={isAnswer && progress >= track ? LETTER_JUMP_DONE : LETTER_JUMP_CUES[phase]}
          testid="jump-prompt"
        />
        <GameTrack track={track} progress={progress} label={`${progress} of ${track} words`} />
      </div>
    </div>
  );
}

function Clue({ word }: { word: string }) {
  // `find` returns the typed id, which can then index the shapes, where `includes` would give just
  // a boolean. A word with no picture falls back to the ear.
  const id = PICTURE_SHAPE_IDS.find(pictured => pictured === word);
  if (!id) return <EarPicture label="Listen" testid="jump-ear" />;
  const { label, shapes } = PICTURE_SHAPES[id];
  return (
    <svg viewBox="0 0 100 100" role="img" aria-label={label} data-testid="jump-picture">
      {shapes.map(({ d, tone }, index) => (
        <path key={index} d={d} fill={TONES[tone]} />
      ))}
    </svg>
  );
}

function Parts({ round, isAnswer }: { round: LetterJumpRound; isAnswer: boolean }) {
  const { word, parts, target } = round;
  // Boxes and caps get the same letter count, that of the whole word, so both can be sized alike
  // before and after the answer.
  const size = { '--letters': word.length };
  // For parts `sh`, `i`, `p` with target 0, this gives three boxes with a question mark in the
  // first. The answer then reads sh-i-p with `sh` lit.
  if (!isAnswer) {
    return (
      <p class={styles.parts} style={size} data-testid="jump-boxes">
        {parts.map((_, part) => (
          <span key={part} class={styles.box} data-asked={part === target ? '' : undefined}>
            {part === target && '?'}
          </span>
        ))}
      </p>
    );
  }
  // Each part gets its own `LetterCaps`, a list of one, so the lit index is 0 within that list and
  // not the part's place in the word.
  return (
    <p class={classNames(styles.parts, look.pop)} style={size} data-testid="jump-caps">
      {parts.map((letters, part) => (
        <Fragment key={part}>
          {part > 0 && '-'}
          <LetterCaps parts={[letters]} lit={part === target ? [0] : []} />
        </Fragment>
      ))}
    </p>
  );
}

/** By a timer, as there is no animation to end where less motion is wanted. */
function JumpTimer({ isRunning, isHidden }: { isRunning: boolean; isHidden: boolean }) {
  // The board keys the timer by phase, so this starts as false in each one, and `isRunning` does
  // not change during a timer's life. That is why the timeout needs no dependencies.
  const isUp = useSignal(false);
  const end = () => {
    isUp.value = true;
  };
  useTimeout(end, isRunning ? JUMP_MS : null, []);
  // `isUp` must be asked first: when the time runs out the phase is still `JUMP`, so `isRunning`
  // is true as well.
  const state = isUp.value ? 'up' : isRunning ? 'running' : 'ready';
  return (
    <p
      class={styles.timer}
      style={{ '--time': `${JUMP_MS}ms`, visibility: isHidden ? 'hidden' : undefined }}
      data-testid="jump-timer"
      data-state={state}
    >
      <span class={styles.bar} />
      <b>{{ ready: '5 s', running: '5 seconds', up: 'Time!' }[state]}</b>
    </p>
  );
}
