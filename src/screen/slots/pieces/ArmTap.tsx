/*
 * Draws a word as points along an arm and turns presses into steps through its sounds. The step
 * belongs to the parent: a press on the arm, or a call of `act` through the ref, works out the
 * next step from the current one, reports it through `onstep`, and then plays the clip if a sound
 * was cued. What is lit, revealed and announced is derived from `step` at each render, so the
 * picture moves on only when the parent passes the new step back.
 */
import type { Ref } from 'preact';
import { useImperativeHandle } from 'preact/hooks';
import {
  ARM_NODES,
  armTapLayout,
  type SoundButtonAction,
  soundButtonView,
  stepSoundButtons,
} from '../../../rules/course/board/screen-steppers.ts';
import type { ArmTapWord } from '../../../rules/course/lesson/lesson-script.ts';
import { phonemeAudioPath } from '../../../rules/course/words/phoneme-audio.ts';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { classNames } from '../../../ui/class-names.ts';
import { StoryPicture } from '../../../ui/stories/StoryPicture.tsx';
import styles from './ArmTap.module.css';
import look from './look.module.css';
import { useClip } from './use-clip.ts';

export interface ArmTapHandle {
  act(action: SoundButtonAction): void;
}

interface ArmTapProps {
  word: ArmTapWord;
  step: number;
  /** `isReveal` is the moment to say the whole word. */
  onstep(step: number, isReveal: boolean): void;
  ref?: Ref<ArmTapHandle>;
}

/**
 * Maps a position to the 1000-wide viewBox: 0 lands at 70, 0.5 at 500 and 1 at 930. The 70 units
 * left at either end keep a ring of radius 50 inside the picture.
 */
const xOf = (position: number) => 70 + 860 * position;

/** A word tapped down the arm, one sound a point, and then slid together. */
export function ArmTap({ word, step, onstep, ref }: ArmTapProps) {
  // A word without a layout gives no points: the arm is still drawn, and the step functions count
  // zero sounds.
  const nodes = armTapLayout(word.phonemes) ?? [];
  const view = soundButtonView(step, nodes.length);
  const { played, play } = useClip();

  function act(action: SoundButtonAction): void {
    // Counts from the `step` of this render, so two calls before the parent renders again both
    // start from the same place.
    const { step: next, cue } = stepSoundButtons(step, nodes.length, action);
    // Reported on every action, and before any clip starts. This component plays only single
    // sounds, so the flag is how the parent learns that the word itself is due.
    onstep(next, cue?.kind === 'word');
    // False when the cue is no sound, undefined when no point has that index; either way nothing
    // is played.
    const phoneme = cue?.kind === 'sound' && nodes[cue.index]?.phoneme;
    if (phoneme) void play(phoneme, phonemeAudioPath(phoneme));
  }
  // Has no list of dependencies on purpose: the handle is renewed at each render, so `act` sees
  // the current step and word. A handle kept from an earlier render would count from an old step.
  useImperativeHandle(ref ?? null, () => ({ act }));

  // The arrow ends under the last point, or at 930 when there are none. Its shaft stops 26 short
  // of the tip and its head begins 34 short: for 930 that is 904 and 896, so the two overlap.
  const end = xOf(nodes.at(-1)?.x ?? 1);
  const label = {
    TAP: `sound ${step + 1} of ${nodes.length}`,
    REVEAL: 'show the word',
    DONE: word.word,
  }[view.next];

  return (
    <div
      class={styles.tap}
      data-testid="arm-tap"
      data-word={word.word}
      data-step={step}
      data-revealed={view.revealed ? 'yes' : 'no'}
      data-played={played?.sound}
      data-phoneme={played?.name}
    >
      <div class={styles.parts}>
        <div class={styles.reveal} data-testid="arm-reveal" aria-hidden={!view.revealed}>
          {word.picture && (
            <div class={styles.picture}>
              <StoryPicture picture={word.picture} />
            </div>
          )}
          <span class={styles.word} data-testid="arm-word">
            {word.word}
          </span>
        </div>
        <button
          type="button"
          {...EVERY_PRESS_COUNTS}
          class={classNames(look.bare, styles.arm)}
          aria-label={`Arm tapping: ${label}`}
          onClick={() => act('next')}
        >
          <svg viewBox="0 0 1000 250" aria-hidden="true">
            <Arm />
            {nodes.map(({ node, x, face }, index) => (
              <g
                key={node}
                class={styles.node}
                transform={`translate(${xOf(x)} 0)`}
                data-testid="arm-node"
                data-node={node}
                data-face={face}
                data-lit={view.lit[index]}
              >
                <circle class={styles.ring} cy={70} r={50} />
                <circle class={styles.dot} cy={70} r={38} />
                <text y={164}>{ARM_NODES[node].label}</text>
              </g>
            ))}
            <g class={styles.arrow} data-testid="arm-arrow" data-lit={view.arrow}>
              <path d={`M70 218 H${end - 26}`} />
              <path d={`M${end - 34} 196 L${end} 218 L${end - 34} 240`} />
            </g>
          </svg>
        </button>
      </div>
    </div>
  );
}

/**
 * Drawn before the points, because SVG paints in order and the rings must lie on top; for the same
 * reason the sleeve follows the skin.
 */
function Arm() {
  return (
    <g class={styles.body}>
      <path
        class={styles.skin}
        d="M120 28 C260 24 340 36 431 38 C520 30 620 44 741 47 C775 40 790 22 822 8 C842 0 852 18 838 28 L822 42 L960 38 C982 38 982 54 962 55 L978 56 C998 57 998 72 978 73 L966 74 C986 75 986 90 966 90 L946 91 C962 93 960 106 942 106 L820 107 C785 106 770 96 741 94 C620 98 520 112 431 104 C340 108 260 118 120 114 Z"
      />
      <path
        class={styles.sleeve}
        d="M4 70 C4 24 40 8 90 10 L214 16 C222 50 222 92 214 126 L90 130 C40 132 4 116 4 70 Z"
      />
    </g>
  );
}
