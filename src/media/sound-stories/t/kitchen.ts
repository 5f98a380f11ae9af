import { mixPose, type PlainArm } from '../../../rules/media/rig/arms.ts';
import type { Side } from '../../../rules/media/rig/limb.ts';
import { type Stretch, strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, ramp, riseFall } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { type Character, makeCharacter } from '../../stage/character/character.ts';
import { type Hit, impactRings } from '../../stage/effects.ts';
import type { Draw, Span } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { bench, pot } from '../../stage/props/household.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { circle } from '../../stage/shapes.ts';
import { el, show, UI } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { hearth } from '../p/props.ts';
import { countBadge, tomato } from './props.ts';
import { tapFinger, tapMouth, tapPulse } from './tapping.ts';

export interface Counting {
  /** The cues of the taps, one for each tomato. */
  readonly hits: readonly string[];
  readonly tomX: readonly number[];
  /** When the counting arm comes out, and when it goes back. */
  readonly ready: Span;
  /** The cue after which Titi and Mama show what they think of the count. */
  readonly react: string;
  readonly glad: boolean;
  /** The last tomato arrives as the section opens, at this time. */
  readonly popLast?: number;
  /** When Titi runs off. */
  readonly leaves?: Span;
}

// The table stands before Titi, low enough for her finger to be seen above the tomatoes.
const TABLE = { x: 560, y: 652, k: 1.7 };
const TABLE_TOP = TABLE.y - 126 * TABLE.k;
/** A tap falls in the gap to the right of its tomato. */
const BESIDE = 35;
/** How far to the left of a tap Titi stands. Her arm is shorter than the row, so she steps along it. */
const ARMS_LENGTH = 120;

const BENT: PlainArm = { a: 20, b: 60 };

/** Titi counts the tomatoes on the table, with a tap and a "t" for each. */
export function kitchenScene(group: SVGGElement, counting: Counting): Draw {
  const { hits, tomX, ready, popLast } = counting;
  const { world, film } = makeLocation(group, {
    sun: [1135, 125],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[200, 185, 1.1, 8], [860, 140, 0.85, 5]],
  });
  hut(world).pose({ x: 1080, y: 610 });
  const disc = circle(world, [215, 190, 70], UI.card, { stroke: UI.cardEdge, 'stroke-width': 4 });
  const number = el(world, 'g');
  const titi = makeCharacter(world, 'titi');
  const mama = makeCharacter(world, 'mama');
  const stew = pot(world);
  const fire = hearth(world);
  bench(world).pose(TABLE);
  const row = hits.map((name, i) => ({ name, x: tomX[i]!, fruit: tomato(world) }));

  const rings = el(world, 'g');

  return t => {
    const taps = row.map(
      ({ name, x }): Hit => ({ at: [x + BESIDE, TABLE_TOP], when: cue(name).at }),
    );
    poseTiti(titi, t, counting, taps);
    poseMama(mama, t, counting);
    stew.pose({ x: 1040, y: 628, k: 0.75, steam: t / 2 });
    fire.pose(1040, 656, 0.8, t, 1.3);

    for (const [i, { name, x, fruit }] of row.entries()) {
      const isNew = popLast !== undefined && i === row.length - 1;
      const landed = isNew ? ramp(t, popLast + 0.1, popLast + 0.5) : 1;
      fruit.pose(
        x,
        TABLE_TOP + 2 - 12 * bump(t, cue(name).at, 0.3) - 40 * (1 - landed),
        1.2,
        landed,
      );
    }
    impactRings(rings, t, taps, { size: 46 });

    const counted = taps.filter(({ when }) => t >= when);
    show(disc, counted.length > 0);
    countBadge(number, t, counted.length, (counted.at(-1) ?? taps[0]!).when, [215, 222], 100);

    const close = riseFall(t, ready[0] - 0.4, ready[0] + 0.8, ready[1], ready[1] + 0.8);
    film(t, closeIn({ z: 1.55, fx: 545, fy: 330 }, close));
  };
}

function poseTiti(titi: Character, t: number, counting: Counting, taps: readonly Hit[]): void {
  const { hits, ready, react, glad, leaves } = counting;
  const spots = taps.map(({ at }) => at[0] - ARMS_LENGTH);
  const steps = taps.map(({ when }, i): Stretch => [when - 0.55, when - 0.15, spots[i]!]).slice(1);
  if (leaves) steps.push([...leaves, -120]);
  const way = walkAt(t, spots[0]!, steps, 70);
  const body = { ...way, y: 610, k: 2.4 };
  const reaching = riseFall(t, ready[0], ready[0] + 0.8, ready[1], ready[1] + 0.6);
  const finger = tapFinger(titi.toGrip([way.x + ARMS_LENGTH, TABLE_TOP], body), tapPulse(t, hits));
  const isOff = leaves !== undefined && t > leaves[0];
  const free = (side: Side) => strideArm(isOff ? way.walk : null, side);
  titi.pose({
    ...body,
    look: 0.3 * reaching + (isOff ? 0.6 * way.heading : 0),
    gaze: reaching > 0.5 ? [0.6, 0.8] : null,
    blink: blinkAt(t),
    face: t < cue(react).at || isOff ? 'smile' : glad ? 'happy' : 'sad',
    mouth: tapMouth(t, hits),
    arms: { l: free('l'), r: mixPose(free('r'), finger, reaching) },
  });
}

function poseMama(mama: Character, t: number, { hits, react, glad }: Counting): void {
  const told = cue(react).at;
  const gesture = ramp(t, told + 0.3, told + 0.8);
  const clasped = (x: number): PlainArm => ({ to: [x, -88], hand: 'open', elbow: 'down' });
  const right = glad ? clasped(4) : ({ to: 'chin', dx: 4, dy: 3, elbow: 'down' } as const);
  mama.pose({
    x: 850,
    y: 632,
    k: 2.4,
    look: -0.4,
    nod: 0.6 * Math.max(...hits.map(name => bump(t, cue(name).at, 0.35))),
    blink: blinkAt(t, 4.1, 1),
    face: t < told ? 'smile' : glad ? 'happy' : 'think',
    arms: { l: mixPose(BENT, clasped(-4), glad ? gesture : 0), r: mixPose(BENT, right, gesture) },
  });
}
