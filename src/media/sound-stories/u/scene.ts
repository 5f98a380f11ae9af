/*
 * Sets up the yard once and returns a function that poses everything in it for a given time. Each
 * draw poses Obi first, reads where his hand has come to, hangs the cup there, and ends with the
 * camera, which follows his x. Elements are painted in the order in which they are made, so the
 * order of the set-up decides what hides what.
 */
import { between, type Point } from '../../../rules/media/point.ts';
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import { walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, held, lerp, riseFall, seg } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { type Character, makeCharacter } from '../../stage/character/character.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { bench } from '../../stage/props/household.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { el, opacity, show } from '../../stage/stage.ts';
import { around, cue, talking } from '../../stage/timeline.ts';
import { cupBeats, GROUND, LOST_CUP, ON_THE_TABLE } from './beats.ts';
import { obisWay, poseObi } from './obi.ts';
import { cup } from './props.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

/**
 * Shared by both cups, or the change from one to the other would show. The cup stands 56 stage
 * units high.
 */
const CUP_SCALE = 1.4;

/** Obi looks everywhere for his cup and shrugs: "u". It is under the table. */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, yard);
}

function yard(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1135, 125],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[230, 175, 1, 7], [860, 130, 0.85, 5], [560, 275, 0.5, 3, 0.85]],
  });
  hut(world).pose({ x: 170, y: 612, k: 0.85 });
  tree(world).pose({ x: 1110, y: 612, k: 1.2 });
  bench(world).pose({ x: 760, y: GROUND, k: 1.3 });
  // Two cups, shown in turn: Obi walks past before the lost one, and holds the found one before him.
  const lost = cup(world).pose({ x: LOST_CUP[0], y: LOST_CUP[1], k: CUP_SCALE });
  const mama = makeCharacter(world, 'mama');
  const obi = makeCharacter(world, 'obi');
  const found = cup(world);
  const rings = el(world, 'g');

  return t => {
    const way = obisWay(t);
    poseObi(obi, t, way);
    poseMama(mama, t);

    const { isFound, lifted, drinking, putDown } = cupBeats(t);
    // The change comes at `got` - 0.1, when the hand has just arrived and `lifted` is still 0. The
    // found cup therefore appears exactly where the lost one lay.
    show(lost.g, !isFound);
    show(found.g, isFound);
    // Must come after `poseObi`, or the cup would follow the hand of the draw before.
    const hand = obi.handAt('r');
    const inHand: Point = [hand[0] - 2, hand[1] + lerp(46, 26, lifted) - 12 * drinking];
    // The cup is wholly in the hand after a quarter of the lift. The fourth power keeps it there
    // until late in the putting down: halfway, it is drawn only 0.0625 of the way to the table
    // spot. At 1 it stands on that spot wherever the hand goes, so the hand can let go.
    const [x, y] = between(
      between(LOST_CUP, inHand, Math.min(1, 4 * lifted)),
      ON_THE_TABLE,
      putDown ** 4,
    );
    found.pose({ x, y, k: CUP_SCALE, rot: -55 * drinking });

    const look = cue('look').at;
    // About the middle of the cup, as the lost point marks its foot.
    const at: Point = [LOST_CUP[0], LOST_CUP[1] - 30];
    impactRings(
      rings,
      t,
      [look + 1.4, cue('got').at - 0.05].map(when => ({ at, when })),
      { size: 80 },
    );

    const again = cue('u1b').at;
    const first = around(t, 'u1', 0.6, 1.2);
    const second = held(t, again - 1.4, look + 0.4, 0.8);
    // Moves only the centre of the view, since both ends have a zoom of 1; the real zoom is set
    // below, 1.45 at the first sound and 1.75 at the second. The cap keeps the centre from passing
    // Obi if the two weights overlap.
    const aimed = closeIn({ z: 1, fx: way.x, fy: 410 }, Math.min(1, first + second));
    film(t, { ...aimed, z: 1 + 0.45 * first + 0.75 * second });
  };
}

/**
 * Keeps Mama hidden until 0.4 s before her question, then fades her in while she walks up. Her
 * body is worked out first, because the pointing arm is aimed from it.
 */
function poseMama(mama: Character, t: number): void {
  const ask = cue('ask');
  const look = cue('look').at;
  const got = cue('got').at;
  const comes = ask.at - 0.4;
  show(mama.g, t >= comes);
  opacity(mama.g, seg(t, comes, comes + 0.4));
  const body = { ...walkAt(t, 175, [[comes, ask.at + 1.2, 325]]), y: GROUND, k: 2 };
  const pointing = riseFall(t, look + 0.9, look + 1.5, got, got + 0.6);
  const atTheCup: PlainArm = {
    to: mama.toBody([LOST_CUP[0] - 20, 594], body),
    hand: 'point',
    elbow: 'down',
  };
  // Her mouth starts 0.9 s into the `ask` cue, leaving out the opening words "Mama asks", and her
  // eyes drop to the cup once the arm is nearly a third raised.
  mama.pose({
    ...body,
    look: 0.6,
    gaze: [1, pointing > 0.3 ? 0.8 : 0],
    nod: 0.5 * bump(t, cue('drink').end - 0.6, 0.6),
    blink: blinkAt(t, 4.1, 1.3),
    face: t >= look ? 'happy' : 'smile',
    mouth: t > ask.at + 0.9 ? talking(t, 'ask') : null,
    arms: { l: REST, r: mixPose(REST, atTheCup, pointing) },
  });
}
