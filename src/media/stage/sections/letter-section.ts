/*
 * Stages the writing of a letter on a card, with or without a character beside it. Backdrop,
 * character and card are made once in that order, and the function returned poses them for the
 * time it is given. One optional cue ties the two together: it sets the card's beat and gives the
 * character its mouth for as long as it lasts.
 */
import type { Colour } from '../../../rules/media/characters.ts';
import { HANGING } from '../../../rules/media/rig/arms.ts';
import type { Mouth } from '../../../rules/media/rig/faces.ts';
import { blinkAt } from '../../../rules/media/timing.ts';
import { type LetterUnit, letterCard } from '../cards/letter-card.ts';
import { type Arms, type CharacterPose, makeCharacter, type Who } from '../character/character.ts';
import type { Kit, Span } from '../kit.ts';
import { UI } from '../stage.ts';
import { cue, during } from '../timeline.ts';
import { softBackdrop } from './soft-backdrop.ts';

export interface LetterOptions {
  /** Null shows the card alone. */
  who?: Who | null;
  units: readonly LetterUnit[];
  write: readonly [start: number, dur: number];
  /** The cue at which the card beats and the character says the sound. */
  pulse?: string;
  /**
   * Has no effect without `pulse`.
   */
  mouth?: Mouth;
  pose?: (t: number, arms: Required<Arms>) => CharacterPose | undefined;
  bg?: Colour;
}

/**
 * One object serves all frames and is handed to the `pose` option, which must therefore not change
 * it.
 */
const ARMS = { l: HANGING, r: HANGING };

/** The letter is written on a card while a character says its sound. */
export function letterSection(kit: Kit, span: Span, options: LetterOptions): void {
  const { who = 'ada', units, write, pulse, mouth, pose, bg = UI.bgLetter } = options;
  kit.section('letter', span, { bg }, group => {
    const backdrop = softBackdrop(group, 'letter');
    const character = who && makeCharacter(group, who);
    const card = letterCard(group, { units });
    return t => {
      backdrop?.pose(t);
      // Stays undefined without a cue, and the card then gets no beat.
      const beat = pulse === undefined ? undefined : cue(pulse);
      card.pose(t, {
        x: character ? 780 : 640,
        start: write[0],
        dur: write[1],
        enter: span[0] + 0.1,
        pulse: beat && [beat.at, beat.end],
      });
      // Without a character the card has been centred at 640; with one it stands at 780, to leave
      // room on the left.
      if (!character) return;
      const fields = pose?.(t, ARMS);
      // The arms come after `fields`, so a pose that gives one arm leaves the other hanging.
      character.pose({
        x: 270,
        y: 680,
        k: 2.7,
        blink: blinkAt(t),
        mouth: pulse && during(t, pulse) ? mouth : null,
        ...fields,
        arms: { ...ARMS, ...fields?.arms },
      });
    };
  });
}
