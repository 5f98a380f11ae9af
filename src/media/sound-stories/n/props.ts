import { shade } from '../../../rules/media/palette.ts';
import type { Point } from '../../../rules/media/point.ts';
import { marksOf } from '../../stage/marks.ts';
import { prop } from '../../stage/props/prop.ts';
import { ovals } from '../../stage/scenery/merged-shapes.ts';
import { circle, ellipse, groundShadow, line, outlined, path, rect } from '../../stage/shapes.ts';
import { C, el, opacity, place, show } from '../../stage/stage.ts';

const FEATURES = '#26130C';
const NOTE_COLOUR = '#3A4660';

interface Stirring {
  t: number;
  /** How hard he wriggles, from 0 to 1. */
  fuss: number;
  awake: number;
}

/** Baby Nedu, lying in his basket. */
export function babyBasket(parent: Element) {
  const g = outlined(parent, 3);
  groundShadow(g, [0, 0, 92, 9]);
  ellipse(g, [0, -46, 84, 16], C.brown);
  // A pillow, or his chin would be lost in the brown of the basket.
  ellipse(g, [-44, -54, 32, 13], C.cream);
  const head = el(g, 'g');
  circle(head, [0, 0, 21], C.skin);
  line(head, 'M-1 -19 C-8 -28 6 -32 6 -25', C.hair, 3);
  // biome-ignore format: a table.
  ovals(head, [[-13, 6, 4, 2.8], [13, 6, 4, 2.8]], '#F26D8F', 0.4);
  const openEyes = el(head, 'g', { 'data-face': 'awake' });
  for (const x of [-7.5, 7.5]) ellipse(openEyes, [x, -1, 2.6, 3.2], FEATURES);
  const shutEyes = line(head, 'M-11 -1 Q-7.5 2.5 -4 -1 M4 -1 Q7.5 2.5 11 -1', FEATURES, 1.8);
  const wail = ellipse(head, [0, 10, 4.2, 5], '#4A2118');
  const smile = line(head, 'M-4 9 Q0 12.5 4 9', FEATURES, 1.8);
  const hands = [babyHand(g), babyHand(g)] as const;
  const blanket = el(g, 'g');
  path(blanket, 'M-34 -30 Q-30 -56 -4 -57 Q20 -58 38 -66 Q70 -72 76 -34 Z', C.yellow);
  // biome-ignore format: a table.
  ovals(blanket, [[-10, -47, 3.4], [14, -49, 3.4], [38, -54, 3.4], [58, -51, 3.4]], C.white);
  path(g, 'M-84 -46 Q0 -28 84 -46 Q80 0 52 0 H-52 Q-80 0 -84 -46 Z', C.basket, {
    stroke: shade(C.basket, 0.22),
    'stroke-width': 2,
  });
  const weave = 'M-79 -36 Q0 -20 79 -36 M-75 -24 Q0 -11 75 -24 M-68 -12 Q0 -3 68 -12';
  line(g, weave, shade(C.basket, 0.22), 2.5);

  return prop<Stirring>(g, ({ t, fuss, awake }) => {
    const wriggle = fuss * Math.sin(14 * t);
    const raised = (phase: number) => -60 - 16 * fuss * Math.abs(Math.sin(13 * t + phase));
    place(head, -42 + 3 * wriggle, -72, 1, 8 * wriggle);
    place(blanket, 0, -4 * fuss * Math.abs(Math.sin(11 * t)));
    place(hands[0], -14 + 4 * wriggle, raised(0));
    place(hands[1], 6 - 4 * wriggle, raised(1.7));
    show(openEyes, awake > 0.5);
    show(shutEyes, awake <= 0.5);
    show(wail, fuss > 0.3);
    show(smile, fuss <= 0.3);
  });
}

/** With an arm that reaches under the blanket, however high he waves. */
function babyHand(parent: Element): SVGGElement {
  const g = el(parent, 'g');
  line(g, 'M0 0 V24', C.skin, 8);
  circle(g, [0, 0, 7], C.skin);
  return g;
}

/** It is held at its origin, the head above. */
export function rattle(parent: Element) {
  const g = outlined(parent, 3);
  g.dataset.prop = 'rattle';
  rect(g, [-5, -28, 10, 32, 5], C['wood-dark']);
  // An edge of its own: amber is the colour of the evening sky.
  circle(g, [0, -50, 25], C.amber, { stroke: shade(C.amber, 0.3), 'stroke-width': 2 });
  const beads = Array.from({ length: 8 }, (_, index) => {
    const angle = (index * Math.PI) / 4;
    return [16 * Math.cos(angle), 16 * Math.sin(angle) - 50, 3.4] as const;
  });
  ovals(g, [...beads, [0, -50, 3.4]], C.white);
  return {
    g,
    pose: (x: number, y: number, scale: number, rotation: number) =>
      place(g, x, y, scale, rotation),
  };
}

/** Notes that rise from a point while `on`. It empties the group first. */
export function musicNotes(
  group: Element,
  t: number,
  from: Point,
  on: boolean,
  big: boolean,
): void {
  const [count, size, speed, sway] = big ? [3, 1.5, 1.2, 8] : [2, 1, 0.8, 4];
  marksOf(group, on ? count : 0, makeNote).forEach((note, index) => {
    const phase = (t * speed + index / count) % 1;
    const x = from[0] + 30 + size * (50 * phase + 12 * Math.sin((t + index) * sway));
    place(note, x, from[1] - 20 - 90 * size * phase, size);
    opacity(note, 1 - phase * phase);
  });
}

function makeNote(group: Element) {
  const note = el(group, 'g');
  ellipse(note, [0, 0, 11, 8], NOTE_COLOUR, { transform: 'rotate(-20)' });
  line(note, 'M9 -2 V-41 C11 -31 24 -31 21 -18', NOTE_COLOUR, 3.5);
  return note;
}
