import { DEGREE } from '../../../rules/media/point.ts';
import type { Hand } from '../../../rules/media/rig/arms.ts';
import { along } from '../../../rules/media/rig/limb.ts';
import { circle, ellipse, line } from '../shapes.ts';
import { INK, STYLE } from '../stage.ts';
import { oneOf } from './choice.ts';

/** The thumb first. */
const FINGER_ANGLES = [-58, -24, 0, 24, 50];

/** Every shape of a hand, pointing down from a wrist at (0, 0), and `grown` larger all round. */
export function makeHand(parent: Element, skin: string, grown = 0): (hand: Hand) => void {
  const fingers = (group: Element, d: string, softWidth: number) => {
    if (!STYLE.soft) line(group, d, INK, 5.6);
    line(group, d, skin, STYLE.soft ? softWidth + 2 * grown : 2.4);
  };
  const showShape = oneOf(parent, 'hand', {
    fist: group => circle(group, [0, 4.4, 5.6 + grown], skin),
    open(group) {
      // With no outline between them, short thick fingers would run together into a paw.
      fingers(group, spreadFingers(STYLE.soft ? 8 : 6), 3);
      circle(group, [0, 5, 5.8 + grown], skin);
    },
    flat: group => ellipse(group, [0, 8.5, 4.4 + grown, 9.5 + grown], skin),
    point(group) {
      fingers(group, 'M0 6 L0 17', 4.4);
      circle(group, [0, 4.2, 5.2 + grown], skin);
    },
    pinch: group => circle(group, [0, 3.6, 4.4 + grown], skin),
  });
  return hand => showShape(hand === 'up' ? 'point' : hand);
}

function spreadFingers(length: number): string {
  const fingers = FINGER_ANGLES.map((degrees, index) => {
    const at = (reach: number) =>
      along([0, 5], degrees * DEGREE, reach)
        .map(value => value.toFixed(2))
        .join(' ');
    return `M${at(4.5)} L${at(4.5 + (index === 0 ? 0.75 * length : length))}`;
  });
  return fingers.join(' ');
}
