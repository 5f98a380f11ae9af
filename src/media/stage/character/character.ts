import {
  CHARACTERS,
  type CharacterDescription,
  type CharacterName,
} from '../../../rules/media/characters.ts';
import { shade } from '../../../rules/media/palette.ts';
import { DEGREE, type Point } from '../../../rules/media/point.ts';
import { type ArmPose, HANGING, solveArm } from '../../../rules/media/rig/arms.ts';
import {
  type BodyPose,
  bodyOf,
  bodyPoint,
  bodyPointOn,
  type Landmark,
  stagePoint,
} from '../../../rules/media/rig/body.ts';
import { type Legs, type LegsName, legOf } from '../../../rules/media/rig/legs.ts';
import { along, type Side } from '../../../rules/media/rig/limb.ts';
import { groundShadow, outlined } from '../shapes.ts';
import { colourOf, el, place, placeStretched, STYLE } from '../stage.ts';
import { drawClothes, topColourOf } from './clothes.ts';
import type { FaceFields } from './face.ts';
import { makeHead } from './head.ts';
import { makeArm, makeLeg, OUTLINE_WIDTH } from './limbs.ts';

export type Arms = Partial<Record<Side, ArmPose>>;

/** A field that is left out takes its default, never the value of the pose before. */
export interface CharacterPose extends BodyPose, FaceFields {
  legs?: LegsName | Legs;
  arms?: Arms;
}

export type Who = CharacterName | CharacterDescription;

export interface Character {
  readonly g: SVGGElement;
  pose(pose: CharacterPose): void;
  /** The stage point of a fingertip. Like `at` and `scale` it tells of the last pose: pose first. */
  handAt(side: Side): Point;
  at(target: Landmark | Point, side?: Side): Point;
  scale(): number;
  /** A stage point in the body units of a pose, as if it stood still and upright. */
  toBody(point: Point, pose: BodyPose): Point;
  /** Like `toBody`, but a hand sent there stays on the point through every hop, squash and tilt. */
  toGrip(point: Point, pose: BodyPose): Point;
}

const SIDES = ['l', 'r'] as const;

export function makeCharacter(parent: Element, who: Who): Character {
  const person = descriptionOf(who);
  const { soft } = STYLE;
  const isAdult = person.kind === 'woman' || person.kind === 'man';
  const baseScale = person.scale ?? (isAdult ? 1.25 : 1);
  const skin = colourOf(person.skin ?? 'skin');
  const limbSkin = { l: soft ? shade(skin, 0.2) : skin, r: skin };

  const g = outlined(parent, OUTLINE_WIDTH);
  g.setAttribute('data-character', typeof who === 'string' ? who : person.kind);
  // Outside the figure, so that it stays on the ground when the figure jumps or leans.
  groundShadow(g, [0, 3, 36, 6]);
  const figure = el(g, 'g');
  const backArms = el(figure, 'g');
  const legs = SIDES.map(side => ({ side, pose: makeLeg(figure, side, limbSkin[side]) }));
  drawClothes(figure, person);
  const poseHead = makeHead(figure, person, skin);
  const frontArms = el(figure, 'g');
  const arms = SIDES.map(side => ({
    side,
    ...makeArm(frontArms, side, limbSkin[side], topColourOf(person)),
    layer: frontArms,
  }));

  let body = bodyOf({}, baseScale, soft);
  const tips = { l: solveArm(body, 'l', HANGING).tip, r: solveArm(body, 'r', HANGING).tip };

  return {
    g,
    pose(pose) {
      body = bodyOf(pose, baseScale, soft);
      const { origin, scale, tilt, stretch, lift } = body;
      place(g, origin[0], origin[1], scale);
      // The lift runs along the body, so it leans and stretches with it.
      const feet = along([0, 0], -tilt * DEGREE, -lift * stretch[1]);
      placeStretched(figure, feet[0], feet[1], stretch[0], stretch[1], tilt);
      for (const leg of legs) leg.pose(legOf(leg.side, pose.legs, pose.walk));
      poseHead(pose, body);
      for (const arm of arms) {
        const solved = solveArm(body, arm.side, pose.arms?.[arm.side] ?? HANGING);
        arm.pose(solved);
        tips[arm.side] = solved.tip;
        const layer = solved.behind ? backArms : frontArms;
        if (arm.layer === layer) continue;
        arm.layer = layer;
        // The left arm lies under the right one, whichever came to the layer last.
        if (arm.side === 'l') layer.prepend(arm.g);
        else layer.append(arm.g);
      }
    },
    handAt: side => stagePoint(body, tips[side]),
    at: (target, side = 'r') => stagePoint(body, bodyPoint(body, target, side)),
    scale: () => body.scale,
    toBody: (point, { x, y, k }) => bodyPointOn(bodyOf({ x, y, k }, baseScale, soft), point),
    toGrip: (point, pose) => bodyPointOn(bodyOf(pose, baseScale, soft), point),
  };
}

function descriptionOf(who: Who): CharacterDescription {
  if (typeof who !== 'string') return who;
  if (!Object.hasOwn(CHARACTERS, who)) throw new Error(`unknown character ${who}`);
  return CHARACTERS[who];
}
