/*
 * Draws the rope-skipping scene: the layers are built once, and the returned function redraws them
 * for a given time `t`. One rope angle is worked out first and handed to Ada, Titi, Chidi and the
 * rope, which keeps hands, jumps and rope in step. The characters are posed before the rope is
 * drawn, because its ends are read from the turners' hands. The camera move comes last and depends
 * on cue times alone.
 */
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import { blinkAt, held, riseFall } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { type Character, makeCharacter } from '../../stage/character/character.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { el } from '../../stage/stage.ts';
import { around, cue, during, talking } from '../../stage/timeline.ts';
import { GROUND, JUMPS, MIDDLE, poseChidi, stepsInAt } from './chidi.ts';
import { jumpRope, ropeAngle, TURN_SEC } from './rope.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

/**
 * The y of the rope's middle when it is half a turn from the ground. Since y grows downward, a
 * smaller number takes the rope higher.
 */
const ROPE_TOP = 225;

/** Chidi trips on the rope, learns to watch it, and jumps: "j, j, j, j". */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, playground);
}

function playground(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1135, 110],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[170, 160, 1, 6], [760, 120, 0.75, 4]],
  });
  hut(world, { roof: 'blue' }).pose({ x: 90, y: 602, k: 0.68 });
  hut(world, { roof: 'blue' }).pose({ x: 775, y: 594, k: 0.42 });
  tree(world).pose({ x: 1235, y: 604, k: 1.15 });
  const ada = makeCharacter(world, 'ada');
  const titi = makeCharacter(world, 'titi');
  // SVG paints in document order, so making Chidi between the two rope groups lets the rope pass
  // behind him and then before him.
  const behind = el(world, 'g');
  const chidi = makeCharacter(world, 'chidi');
  const inFront = el(world, 'g');
  const rings = el(world, 'g');

  return t => {
    const hit = cue('hit').at;
    const firstJump = cue('sj1').at;
    const lastJump = cue('sj4').at;
    // Getting up to speed takes one turn's time but covers only half a turn. Starting 1.5 turns
    // early, at 20.2 - 1.2 = 19, therefore gives 1.5 - 0.5 = 1 whole turn at `sj1`, with the rope
    // on the ground. The jumps are 0.8 apart, so it is down again at each, and it stops there at
    // 22.6.
    const angle = ropeAngle(t, hit, firstJump - 1.5 * TURN_SEC, lastJump);
    poseAda(ada, t, angle);
    poseTiti(titi, t, angle);
    poseChidi(chidi, t, angle);
    // Until he has stepped in, the whole turn passes behind him.
    inFront.replaceChildren();
    // While both arguments are `behind`, `jumpRope` does not touch `inFront`. That is why the
    // group is emptied separately, or a rope drawn there earlier would stay.
    const front = t > stepsInAt() + 0.3 ? inFront : behind;
    jumpRope(behind, front, ada.handAt('r'), titi.handAt('l'), angle, GROUND, ROPE_TOP);
    const hits = ['hit', ...JUMPS].map(name => ({
      at: [MIDDLE, GROUND] as const,
      when: cue(name).at,
    }));
    impactRings(rings, t, hits, { size: 60 });

    const shy = cue('shy');
    const onTheShyBoy = riseFall(t, shy.at - 0.2, shy.at + 0.8, shy.end - 0.4, shy.end + 0.4);
    // It begins at 18.8, long after the first close-up has ended at about 8, so the two moves do
    // not compete.
    const onTheJumps = riseFall(
      t,
      firstJump - 1.4,
      firstJump - 0.4,
      lastJump + 0.6,
      lastJump + 1.6,
    );
    const first = closeIn({ z: 1.5, fx: 930, fy: 430 }, onTheShyBoy);
    film(t, closeIn({ z: 1.25, fx: MIDDLE, fy: 390 }, onTheJumps, first));
  };
}

/** The hand that holds an end goes round with the rope. */
function turning(side: -1 | 1, angle: number): PlainArm {
  // The hand is lowest at angle 0, where y is -76, and highest half a turn later, at -96. `side`
  // mirrors x, so the two turners' hands swing inward together.
  return { to: [side * (47 + 5 * Math.sin(angle)), -86 + 10 * Math.cos(angle)], elbow: 'down' };
}

function poseAda(ada: Character, t: number, angle: number): void {
  const hit = cue('hit').at;
  const yes = cue('yes').at;
  const isStartled = t > hit + 0.2 && t < cue('oops').end - 0.8;
  const beckoning: PlainArm = { a: 105, b: -48 - 26 * Math.sin(8 * t), hand: 'open' };
  ada.pose({
    x: 255,
    y: GROUND,
    k: 2.2,
    look: 0.8,
    gaze: [1, 0],
    blink: blinkAt(t),
    face: isStartled ? 'surprised' : t > yes ? 'happy' : 'smile',
    mouth: talking(t, 'come'),
    arms: {
      l: mixPose(REST, beckoning, Math.max(around(t, 'come'), held(t, yes, yes + 2))),
      r: turning(1, angle),
    },
  });
}

function poseTiti(titi: Character, t: number, angle: number): void {
  // This weight scales the nod and brings in the pointing hand, so the beat shows only around
  // `watch`. The beat peaks at `sj1` and at steps of 0.8 from it, which are also the times of the
  // later jumps.
  const coaching = around(t, 'watch', 0.3, 0.4);
  // She keeps the rope's time even while it lies still.
  const beat = 0.5 + 0.5 * Math.cos((2 * Math.PI * (t - cue('sj1').at)) / TURN_SEC);
  const look = -0.8 + 1.6 * held(t, cue('shy').at + 0.8, cue('come').at + 1.8);
  titi.pose({
    x: 925,
    y: GROUND,
    k: 2.2,
    look,
    gaze: [look, 0],
    nod: coaching * beat,
    blink: blinkAt(t, 4.1, 1.3),
    face: t > cue('yes').at ? 'happy' : during(t, 'oops', 0.4) ? 'calm' : 'smile',
    mouth: talking(t, 'watch'),
    arms: {
      l: turning(-1, angle),
      r: mixPose(REST, { a: 45, b: -105 + 45 * beat, hand: 'point' }, coaching),
    },
  });
}
