/*
 * Draws and moves the grown-ups of the market: a distant orange seller, a shouting man and the
 * woman who sells the fish. The orange seller's stall is built once and redraws itself, while the
 * other two are made by the scene and are only posed here. Their talk follows the shared noise
 * level. The fish seller also follows the beats of the fish, so that her hand stays with it on its
 * way.
 */
import { shade } from '../../../rules/media/palette.ts';
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import { blinkAt, bump, lerp, ramp, riseFall } from '../../../rules/media/timing.ts';
import { type Character, makeCharacter } from '../../stage/character/character.ts';
import type { Draw } from '../../stage/kit.ts';
import { bench } from '../../stage/props/household.ts';
import { ovalsPath } from '../../stage/scenery/merged-shapes.ts';
import { path } from '../../stage/shapes.ts';
import { C, el } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import type { Beats } from './beats.ts';
import { noiseArcs } from './marks.ts';
import { marketStall } from './props.ts';

export const FISH_SELLER = {
  kind: 'woman',
  hair: 'wrap',
  top: 'teal',
  bottom: 'purple',
  wrap: 'coral',
} as const;
export const MAN = { kind: 'man', hair: 'short', top: 'orange', bottom: 'navy' } as const;
const ORANGE_SELLER = {
  kind: 'woman',
  hair: 'wrap',
  top: 'green',
  bottom: 'orange',
  wrap: 'orange',
} as const;

// biome-ignore format: a table.
const ORANGES = [[128, 510], [150, 510], [139, 492], [222, 510], [244, 510], [233, 492]] as const;

/** An arm that goes up and down with loud talk. */
function gesture(t: number): PlainArm {
  // The sine swings a between 10 and 22 while b runs the other way, between -58 and -98.
  return { a: 16 + 6 * Math.sin(5 * t), b: -78 - 20 * Math.sin(5 * t), hand: 'open' };
}

/** Far off, a woman cries her oranges all day. */
export function orangeStall(world: Element): Draw {
  marketStall(world, 380).pose(185, 598, 0.52);
  const seller = makeCharacter(world, ORANGE_SELLER);
  bench(world).pose({ x: 185, y: 602, k: 0.64 });
  path(world, ovalsPath(ORANGES.map(([x, y]) => [x, y, 11])), C.orange, {
    stroke: shade(C.orange),
    'stroke-width': 1.5,
  });
  const arcs = el(world, 'g');
  return t => {
    const mouth = Math.sin(9 * t) > -0.4 ? 'a' : 'o';
    seller.pose({ x: 185, y: 596, k: 1, mouth, look: 0.5, arms: { l: gesture(t), r: REST } });
    const [x, y] = seller.at('mouth');
    // It is never silent: the arcs go from 0.45 up to 1 as the noise starts, and sink back while
    // the 'sees' line is spoken.
    const loudness = riseFall(
      t,
      cue('noisy').at - 0.2,
      cue('noisy').at,
      cue('sees').at,
      cue('sees').end,
    );
    noiseArcs(arcs, t, [x + 22, y], 1, lerp(0.45, 1, loudness), 0.65, 0.2);
  };
}

export function poseMan(man: Character, t: number, { noise }: Beats): void {
  // One threshold drives both brows and mouth, so they change together, while the wagging arm and
  // the tilt fade in smoothly.
  const isShouting = noise > 0.3;
  const wagging: PlainArm = { a: 14, b: -150 + 12 * Math.sin(9 * t), hand: 'point' };
  man.pose({
    x: 1185,
    y: 640,
    k: 2,
    look: -0.8,
    gaze: [-1, 0],
    tilt: -2 * noise * (1 + Math.sin(5 * t)),
    blink: blinkAt(t, 4.3, 0.7),
    brows: isShouting ? 'up' : null,
    mouth: isShouting ? (Math.sin(11 * t) > -0.3 ? 'a' : 'o') : null,
    arms: { l: { to: 'hip', elbow: 'out' }, r: mixPose(REST, wagging, noise) },
  });
}

export function poseFishSeller(seller: Character, t: number, beats: Beats): void {
  const { noise, liftsAt, landsAt, carried, fishAt } = beats;
  const heard = cue('i1').at;
  const turned = ramp(t, heard, heard + 0.5);
  // She stops arguing as she turns, by 21.1, although the noise itself lasts until about 21.4.
  const arguing = noise * (1 - turned);
  const serving = riseFall(t, liftsAt - 0.6, liftsAt, landsAt + 0.1, landsAt + 0.7);
  // Carried stays at 1 after the landing, so it is serving that brings her upright again, by 25.
  const body = { x: 865, y: 618, k: 2, tilt: -8 * carried * serving };
  // The grip must be reckoned with the very body that is posed below, lean included, or the hand
  // would miss the fish.
  const grip = seller.toGrip([fishAt[0] + 22, fishAt[1] - 12], body);
  const look = lerp(0.9, -0.9, turned);
  // The left arm serves and the right one argues, so the two blends never meet on one arm.
  seller.pose({
    ...body,
    look,
    gaze: [look, 0.3 * turned],
    nod:
      bump(t, heard + 0.6, 0.5) + bump(t, heard + 1.1, 0.5) + bump(t, cue('thanks').end - 0.8, 0.6),
    blink: blinkAt(t, 4.1, 1.3),
    face: t > landsAt ? 'happy' : 'smile',
    mouth: arguing > 0.3 && Math.sin(12 * t + 2) > -0.3 ? 'a' : null,
    arms: {
      l: mixPose({ a: 22, b: 60 }, { to: grip, elbow: 'in' }, serving),
      r: mixPose({ a: 22, b: 60 }, gesture(t), arguing),
    },
  });
}
