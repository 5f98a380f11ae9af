import type { Colour } from '../../../rules/media/characters.ts';
import { blinkAt } from '../../../rules/media/timing.ts';
import {
  type Character,
  type CharacterPose,
  makeCharacter,
  type Who,
} from '../character/character.ts';
import type { Build, Kit, Span } from '../kit.ts';
import { el, UI } from '../stage.ts';
import { softBackdrop } from './soft-backdrop.ts';

export interface ActionOptions {
  who?: Who;
  x?: number;
  y?: number;
  k?: number;
  pose: (t: number) => CharacterPose;
  /** Draws behind the character. */
  back?: Build;
  /** Draws over the character, which has its pose by then. */
  marks?: (t: number, group: SVGGElement, character: Character) => void;
  bg?: Colour;
}

/** A character shows the sound's action for the children to copy. */
export function actionSection(kit: Kit, span: Span, options: ActionOptions): void {
  const { who = 'ada', x = 640, y = 690, k = 3.6, pose, back, marks, bg = UI.bgAction } = options;
  kit.section('action', span, { bg }, group => {
    const backdrop = softBackdrop(group, 'action');
    const drawBack = back?.(el(group, 'g'));
    const character = makeCharacter(group, who);
    const front = el(group, 'g');
    return t => {
      backdrop?.pose(t);
      drawBack?.(t);
      character.pose({ x, y, k, blink: blinkAt(t), ...pose(t) });
      marks?.(t, front, character);
    };
  });
}
