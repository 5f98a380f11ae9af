import { shade } from '../../../rules/media/palette.ts';
import { between, type Point } from '../../../rules/media/point.ts';
import type { SolvedArm } from '../../../rules/media/rig/arms.ts';
import { type Leg, legJoints } from '../../../rules/media/rig/legs.ts';
import { SIGN, type Side } from '../../../rules/media/rig/limb.ts';
import { ellipse, line, lineColour } from '../shapes.ts';
import { el, place, STYLE, set } from '../stage.ts';
import { makeHand } from './hands.ts';

export const OUTLINE_WIDTH = 3.6;

export function makeLeg(parent: Element, side: Side, skin: string): (leg: Leg) => void {
  const bones = line(parent, '', lineColour(skin), STYLE.soft ? 9.5 : OUTLINE_WIDTH);
  const foot = ellipse(parent, STYLE.soft ? [0, 0, 9, 5.4] : [0, 0, 8, 4.6], skin);
  return leg => {
    const { hip, knee, ankle } = legJoints(side, leg);
    set(bones, 'd', through(hip, knee, ankle));
    place(foot, ankle[0] + 4 * SIGN[side], ankle[1]);
  };
}

export function makeArm(parent: Element, side: Side, skin: string, top: string) {
  const g = el(parent, 'g', { 'data-arm': side });
  // Without a darker edge a finger at the nose or the lips would vanish in the face.
  const poseEdge = STYLE.soft ? makeHand(g, shade(skin, 0.3), 0.6) : null;
  const bones = line(g, '', lineColour(skin), STYLE.soft ? 9 : OUTLINE_WIDTH);
  const poseHand = makeHand(g, skin);
  const sleeve = STYLE.soft ? line(g, '', top, 11) : null;

  return {
    g,
    pose(arm: SolvedArm) {
      const { shoulder, elbow, wrist } = arm;
      // It starts inside the sleeve, so that no skin shows above the shoulder.
      set(bones, 'd', through(between(shoulder, elbow, sleeve ? 0.2 : 0), elbow, wrist));
      poseEdge?.(arm);
      poseHand(arm);
      const seam: Point = [0.9 * shoulder[0], shoulder[1] + 1];
      if (sleeve) set(sleeve, 'd', through(seam, between(shoulder, elbow, 0.3)));
    },
  };
}

function through(...points: Point[]): string {
  return `M${points.map(([x, y]) => `${x.toFixed(2)} ${y.toFixed(2)}`).join(' L')}`;
}
