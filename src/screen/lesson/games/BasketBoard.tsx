/*
 * Draws one round of the basket game: a wheel of spellings and, beside it, a card with either the
 * basket or the sound that came up. Phase, round and progress arrive as props, and `landed` is
 * derived from them; the card, the wheel's label and the highlighted slice all follow from it.
 * Landing is treated as an event, noticed as a change of phase between renders, and it starts both
 * the animation class and the sound.
 */
import { useEffect } from 'preact/hooks';
import { GameTrack } from '../../../media/widgets/GameTrack.tsx';
import { LetterCaps } from '../../../media/widgets/LetterCaps.tsx';
import type { BasketRound } from '../../../rules/course/games/class-games/basket-game.ts';
import { BASKET_CUES, BASKET_DONE } from '../../../rules/course/games/class-games/game-cues.ts';
import { palette } from '../../../rules/media/palette.ts';
import { classNames } from '../../../ui/class-names.ts';
import { FitText } from '../../frame/FitText.tsx';
import look from '../../frame/look.module.css';
import { playSound } from '../phoneme-sounds.ts';
import { useHasChanged } from '../use-has-changed.ts';
import styles from './BasketBoard.module.css';
import type { BoardProps } from './board-props.ts';
import { GamePrompt } from './GamePrompt.tsx';
import games from './games.module.css';

/**
 * Eight slices fill the circle, 360 / 45, so the wheel needs eight entries: a ninth would lie on
 * top of the first. `SLICE` covers the same angle, 22.5 degrees to each side of the top, and has
 * to change along with this number.
 */
const SLICE_DEG = 45;
/**
 * The tints repeat every four slots. With eight slots no neighbours match, not even the last and
 * the first: slot 7 takes tint 3 and slot 0 takes tint 0.
 */
const TINTS = ['var(--b1-tint)', 'var(--int-tint)', 'var(--adv-tint)', 'var(--accent-soft)'];
/** The slice at the top, of radius 96. */
const SLICE = 'M0 0-36.74-88.69A96 96 0 0 1 36.74-88.69Z';

/** The basket goes round while the wheel spins; whoever holds it then says the sound. */
export function BasketBoard(props: BoardProps<BasketRound>) {
  const { round, progress, track } = props;
  // The cast promises that the phase has an entry in `BASKET_CUES`; a phase without one would
  // leave the prompt with no cue.
  const phase = props.phase as keyof typeof BASKET_CUES;
  // Set only in the `LANDED` phase, so the result stays hidden while the wheel is idle or turning,
  // although `round.stop` is already known.
  const landed = phase === 'LANDED' ? round.wheel[round.stop] : undefined;
  // A board that opens on a landed round, as after a dark screen, neither turns nor sounds again.
  const isLanding = useHasChanged(phase) && landed !== undefined;
  // Depends on `isLanding` alone, so renders that leave it true do not play the sound again.
  useEffect(() => {
    if (isLanding) void playSound(landed.id);
  }, [isLanding]);

  // `data-stop` tests the landed entry and not the number, so a stop at slot 0 is still written.
  // The closing cue needs a landed wheel as well as a full track.
  return (
    <div
      class={classNames(look.page, isLanding && styles.landing)}
      data-testid="basket-game"
      data-phase={phase}
      data-stop={landed && round.stop}
    >
      <div class={styles.stage}>
        <Wheel round={round} isSpinning={phase === 'SPIN'} landed={landed?.grapheme} />
        <div class={classNames(look.board, styles.card)} data-testid="basket-card">
          <FitText>
            {landed ? (
              <div class={styles.result}>
                <p class={styles.caps}>
                  <LetterCaps parts={[landed.grapheme]} />
                </p>
                <p>{round.action_cue}</p>
              </div>
            ) : (
              <>
                <Basket />
                <p class={styles.wait}>
                  Press Space to {phase === 'SPIN' ? 'stop' : 'spin'} the wheel.
                </p>
              </>
            )}
          </FitText>
        </div>
      </div>
      <div class={games.foot}>
        <GamePrompt
          cue={landed && progress >= track ? BASKET_DONE : BASKET_CUES[phase]}
          testid="basket-prompt"
        />
        <GameTrack track={track} progress={progress} label={`${progress} of ${track} turns`} />
      </div>
    </div>
  );
}

function Wheel(props: { round: BasketRound; isSpinning: boolean; landed: string | undefined }) {
  const { round, isSpinning, landed } = props;
  // Slot n sits n * 45 degrees clockwise from the top, so the disc turns back by as much to bring
  // it under the pointer. The extra 720 adds two full turns without changing where it ends: stop 3
  // gives -135 - 720 = -855, which rests at -135.
  const turn = landed === undefined ? 0 : -round.stop * SLICE_DEG - 720;
  // Each spelling is moved out along its slice and then turned back by the slice's angle, so slot
  // 2 gets 90 and then -90 and reads level on an unturned disc. The ringed slice lies inside the
  // disc group and travels with it, while the hub and the pointer are outside and stay still.
  return (
    <svg
      class={styles.wheel}
      style={{ '--turn': `${turn}deg` }}
      viewBox="-100 -108 200 210"
      role="img"
      aria-label={landed === undefined ? 'Drum wheel' : `The wheel stopped on ${landed}`}
    >
      <g class={classNames(styles.disc, isSpinning && styles.spinning)}>
        {round.wheel.map(({ grapheme }, slot) => (
          <g key={slot} transform={`rotate(${slot * SLICE_DEG})`} data-testid="basket-slot">
            <path class={styles.slice} d={SLICE} fill={TINTS[slot % TINTS.length]} />
            <g transform={`translate(0 -64) rotate(${-slot * SLICE_DEG})`}>
              <Spelling text={grapheme} look={styles.upright} />
            </g>
          </g>
        ))}
        <circle r="96" fill="none" stroke={palette['wood-dark']} stroke-width="5" />
        {landed !== undefined && (
          <path class={styles.ringed} d={SLICE} transform={`rotate(${round.stop * SLICE_DEG})`} />
        )}
      </g>
      <circle class={styles.hub} r="27" />
      <Spelling text={landed ?? '?'} look={landed === undefined ? undefined : styles.result} />
      <path class={styles.pointer} d="M-10-106H10L0-86Z" />
    </svg>
  );
}

/**
 * One or two letters get the full size of 30; longer spellings shrink to fit the slice, with 72 /
 * 3 = 24 for three letters and 18 for four.
 */
function Spelling({ text, look }: { text: string; look: string | undefined }) {
  return (
    <text class={look} y="0.32em" font-size={Math.min(30, 72 / text.length)}>
      {text}
    </text>
  );
}

/**
 * The order of the shapes matters, as later ones cover earlier ones. The circles reach down to
 * about y 74, and the body from y 66 and the rim from y 59 hide their lower parts, so they seem to
 * lie inside.
 */
function Basket() {
  return (
    <svg
      class={styles.basket}
      viewBox="0 0 160 130"
      stroke="var(--ink)"
      stroke-width="3"
      stroke-linejoin="round"
      aria-hidden="true"
    >
      <path d="M24 62C24-12 136-12 136 62h-10C126 2 34 2 34 62Z" fill={palette.wood} />
      <circle cx="56" cy="56" r="18" fill={palette.orange} />
      <circle cx="104" cy="56" r="18" fill={palette.green} />
      <circle cx="80" cy="50" r="19" fill={palette.yellow} />
      <path d="M16 66h128l-14 52q-2 8-10 8H40q-8 0-10-8Z" fill={palette.basket} />
      <path
        d="M22 88h116M27 106h106M48 70l6 55M80 70v55m32-55-6 55"
        fill="none"
        stroke={palette['wood-dark']}
      />
      <rect x="8" y="59" width="144" height="13" rx="6.5" fill={palette.wood} />
    </svg>
  );
}
