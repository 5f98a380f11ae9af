/*
 * Stages the whole story as one section in one room. `room` builds the figures and props once,
 * back to front, and returns a function that derives the picture from the time `t` and the cues
 * alone, keeping no state of its own between frames. Within a frame the order matters: Papa's
 * hands place the basket, the basket gives Chika her target, and her hand then carries the cob.
 */
import { between, type Point } from '../../../rules/media/point.ts';
import { lerp, ramp, riseFall, seg } from '../../../rules/media/timing.ts';
import { aim, closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { define } from '../../stage/definitions.ts';
import { type Hit, impactRings } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { door } from '../../stage/props/house.ts';
import { line, rect } from '../../stage/shapes.ts';
import { C, el, H, set, show, W } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { poseChika, poseGrandma, posePapa } from './people.ts';
import { cornBasket, cornCob, roomBackdrop } from './props.ts';
import { thoughtBubble } from './thought.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

const KNOCKS = ['k1', 'k2', 'k3', 'k4', 'k5', 'k6'];
/**
 * The door's place is also used to work out the clip edge below, so door and clip move together.
 */
const DOOR = { x: 1040, y: 610, k: 1.9 };

/** Who is knocking? Chika points to the door: "or". It is Papa, with corn. */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, room);
}

function room(group: SVGGElement): Draw {
  const world = el(group, 'g');
  roomBackdrop(world);
  const frontDoor = door(world);
  line(world, 'M901 610 V110 H1179 V610', C.wood, 27, { 'stroke-linecap': 'butt' });
  // Papa walks in before the door, so the leaf can't hide him: he is cut off at its edge instead.
  const clip = define(world, 'clipPath');
  const gap = rect(clip.node, [0, 0, W, H], 'none');
  const visitor = el(world, 'g', { 'clip-path': clip.url });
  const papa = makeCharacter(visitor, 'papa');
  const basket = cornBasket(visitor);
  const grandma = makeCharacter(world, 'grandma');
  const chika = makeCharacter(world, 'chika');
  const cob = cornCob(world, 0, 0, 70);
  const drawThought = thoughtBubble(world);
  const rings = el(world, 'g');

  return t => {
    // The hits alternate between two spots: k1 lands at [1010, 380], k2 at [1030, 356].
    const knocks = KNOCKS.map(
      (name, i): Hit => ({ at: i % 2 ? [1030, 356] : [1010, 380], when: cue(name).at }),
    );
    // Each knock jumps to 1 at its cue and fades within 0.2 s, and the strongest one counts. The
    // test for `t < when` keeps a knock that is still to come from shaking the door.
    const knock = Math.max(
      ...knocks.map(({ when }) => (t < when ? 0 : 1 - seg(t, when, when + 0.2))),
    );
    impactRings(rings, t, knocks, { size: 70 });

    const or = cue('or1').at;
    const open = ramp(t, or + 0.5, or + 1.2);
    frontDoor.pose({ ...DOOR, open, knock });
    // The free edge of the leaf in stage units: 1040 + 1.9 * 66 = 1165.4 when shut, and 1040 + 1.9
    // * (66 - 105.6) = 964.8 when fully open.
    const leafEdge = DOOR.x + DOOR.k * (66 - 132 * 0.8 * open);
    const stepsOut = ramp(t, or + 1.2, or + 2.2);
    // Once the door is open, the clip grows to the whole stage, so that Papa can come forward past
    // the leaf and below the threshold at 610.
    set(gap, 'x', lerp(leafEdge, 0, stepsOut));
    set(gap, 'height', lerp(DOOR.y, H, stepsOut));
    show(visitor, open > 0);

    posePapa(papa, t);
    const [x, y] = between(papa.handAt('l'), papa.handAt('r'), 0.5);
    basket.pose(x, y + 34, 1.3);
    poseGrandma(grandma, t);
    // The foot of the leftmost cob in the basket: it lies at [-26, -34] there, and the scale of
    // 1.3 and the shift of 34 make that about [x - 34, y - 10].
    const inBasket: Point = [x - 34, y - 10];
    poseChika(chika, t, [inBasket[0] - 8, inBasket[1] - 18]);

    const taken = cue('share').at + 0.7;
    const raised = ramp(t, taken, taken + 0.6);
    const hand = chika.handAt('r');
    show(cob.g, t >= taken);
    // At first the offset of [8, 18] undoes the one in Chika's target, so the loose cob appears
    // right over the leftmost one, at the same tilt of -18 and nearly the same size (52 * 1.3 =
    // 67.6). Then it turns upright as she raises it.
    cob.pose(hand[0] + 8 * (1 - raised), hand[1] + lerp(18, 8, raised), 70, -18 * (1 - raised));
    drawThought(t);

    const point = cue('point').at;
    const greeted = cue('papa').at;
    const close = riseFall(t, point, point + 1, greeted + 0.3, greeted + 1.2);
    // Further to the right, the edge of the picture would cut Grandma in half.
    aim(world, closeIn({ z: 1.35, fx: 722, fy: 412 }, close));
  };
}
