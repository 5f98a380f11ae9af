/*
 * Makes legs and arms whose elements are built once and changed when posed. A leg is drawn in its
 * parent's coordinates, but an arm's group has its origin at the wrist and turns with the hand, so
 * the other joints are converted into that frame first. Both remember the last pose drawn and skip
 * the path work if no joint has moved.
 */
import { shade } from '../../../rules/media/palette.ts';
import { between, DEGREE, type Point } from '../../../rules/media/point.ts';
import type { SolvedArm } from '../../../rules/media/rig/arms.ts';
import { type Leg, legJoints } from '../../../rules/media/rig/legs.ts';
import { SIGN, type Side } from '../../../rules/media/rig/limb.ts';
import { ellipse, line, lineColour } from '../shapes.ts';
import { el, place, rounded, STYLE, set } from '../stage.ts';
import { makeHand } from './hands.ts';

export const OUTLINE_WIDTH = 3.6;

export function makeLeg(parent: Element, side: Side, skin: string): (leg: Leg) => void {
  const bones = line(parent, '', lineColour(skin), STYLE.soft ? 9.5 : OUTLINE_WIDTH);
  const foot = ellipse(parent, STYLE.soft ? [0, 0, 9, 5.4] : [0, 0, 8, 4.6], skin);
  let drawn: Leg | undefined;
  return leg => {
    // Compared by value, so a new array with equal numbers costs nothing. The array itself is
    // kept, so a caller must pass a new one and not change the old one in place.
    if (drawn?.[0] === leg[0] && drawn[1] === leg[1] && drawn[2] === leg[2]) return;
    drawn = leg;
    const { hip, knee, ankle } = legJoints(side, leg);
    set(bones, 'd', `M${pointText(hip)} L${pointText(knee)} L${pointText(ankle)}`);
    set(foot, 'cx', rounded(ankle[0] + 4 * SIGN[side]));
    set(foot, 'cy', rounded(ankle[1]));
  };
}

/** The whole arm is drawn as its hand sees it, so that one transform serves all its parts. */
export function makeArm(parent: Element, side: Side, skin: string, top: string) {
  const g = el(parent, 'g', { 'data-arm': side });
  // Without a darker edge a finger at the nose or the lips would vanish in the face.
  const showEdge = STYLE.soft ? makeHand(g, shade(skin, 0.3), 0.6) : null;
  // Added after the edge and before the hand, so the arm covers the edge at the wrist and the hand
  // covers the arm's end.
  const bones = line(g, '', lineColour(skin), STYLE.soft ? 9 : OUTLINE_WIDTH);
  const showHand = makeHand(g, skin);
  const sleeve = STYLE.soft ? line(g, '', top, 11) : null;
  let drawn: SolvedArm | undefined;

  return {
    g,
    pose(arm: SolvedArm) {
      const { shoulder, elbow, wrist, handDirection, hand } = arm;
      showEdge?.(hand);
      showHand(hand);
      // The hand shapes are set before this return because the comparison leaves them out: a still
      // arm may change from a fist to an open hand.
      if (drawn && hasSameJoints(drawn, arm)) return;
      drawn = arm;
      place(g, wrist[0], wrist[1], 1, -handDirection / DEGREE);
      // It starts inside the sleeve, so that no skin shows above the shoulder.
      const start = between(shoulder, elbow, sleeve ? 0.2 : 0);
      // The path ends at 0 0 because the wrist is the group's origin.
      set(bones, 'd', `M${fromHand(arm, start)} L${fromHand(arm, elbow)} L0 0`);
      if (!sleeve) return;
      const seam: Point = [0.9 * shoulder[0], shoulder[1] + 1];
      // The sleeve ends at 0.3 of the upper arm and the skin starts at 0.2, so they overlap. On an
      // upper arm 20 long, skin starts at 4 and the sleeve ends at 6.
      const hem = between(shoulder, elbow, 0.3);
      set(sleeve, 'd', `M${fromHand(arm, seam)} L${fromHand(arm, hem)}`);
    },
  };
}

function hasSameJoints(one: SolvedArm, other: SolvedArm): boolean {
  return (
    one.handDirection === other.handDirection &&
    isSame(one.wrist, other.wrist) &&
    isSame(one.elbow, other.elbow) &&
    isSame(one.shoulder, other.shoulder)
  );
}

function isSame(one: Point, other: Point): boolean {
  return one[0] === other[0] && one[1] === other[1];
}

/**
 * Undoes the group's transform: the wrist is subtracted, then the point is turned by the opposite
 * of the group's angle. With the wrist at (10, 20) and a direction of a quarter turn, the point
 * (10, 0) becomes 20 0, which the group carries back to (10, 0).
 */
function fromHand({ wrist, handDirection }: SolvedArm, point: Point): string {
  const x = point[0] - wrist[0];
  const y = point[1] - wrist[1];
  const cos = Math.cos(handDirection);
  const sin = Math.sin(handDirection);
  return pointText([x * cos - y * sin, x * sin + y * cos]);
}

function pointText(point: Point): string {
  return `${rounded(point[0])} ${rounded(point[1])}`;
}
