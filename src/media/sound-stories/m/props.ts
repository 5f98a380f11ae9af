/*
 * Provides the baby in a basket, the rattle and the floating music notes. The baby and the rattle
 * build their shapes once and return a `pose` that only moves, shows or hides them. The notes keep
 * no state between frames: the ones in the air are worked out from the time alone, so a frame
 * looks the same whichever was drawn before it.
 */
import { shade } from '../../../rules/media/palette.ts';
import type { Point } from '../../../rules/media/point.ts';
import { marksOf } from '../../stage/marks.ts';
import { ovals } from '../../stage/scenery/merged-shapes.ts';
import {
  circle,
  ellipse,
  groundShadow,
  line,
  lineColour,
  outlined,
  path,
  rect,
} from '../../stage/shapes.ts';
import { C, el, opacity, place, set, show } from '../../stage/stage.ts';

const BARE = { stroke: 'none' };
const FEATURES = '#26130C';

export interface BabyMood {
  /** From 0 to 1. Above 0.3 it shows in the face. */
  cry?: number;
  /**
   * From 0 to 1. It shuts the eyes above 0.5, but only while `cry` is at most 0.3, as crying has a
   * face of its own.
   */
  asleep?: number;
}

/** A baby who looks out of a basket. */
export function baby(parent: Element) {
  const g = outlined(parent, 3);
  groundShadow(g, [0, 1, 60, 8]);
  ellipse(g, [0, -42, 58, 11], shade(C.basket, 0.4));
  // The head comes after the back of the basket and before the blanket and the front, so it seems
  // to sit inside.
  const head = el(g, 'g');
  const poseFace = babyFace(head);
  path(g, 'M-50 -38 Q-44 -58 -20 -55 Q0 -47 20 -55 Q44 -58 50 -38 Z', C.lilac);
  const rim = shade(C.basket, 0.18);
  // An edge of its own: a mat is nearly the colour of a basket.
  const edge = { stroke: lineColour(rim), 'stroke-width': 2 };
  path(g, 'M-58 -40 H58 Q56 0 36 0 H-36 Q-56 0 -58 -40 Z', C.basket, edge);
  line(g, 'M-53 -24 H53 M-48 -12 H48', rim, 2.5, { 'stroke-dasharray': '9 6' });
  rect(g, [-62, -44, 124, 10, 5], rim);
  return {
    g,
    pose(x: number, y: number, scale: number, t: number, { cry = 0, asleep = 0 }: BabyMood = {}) {
      place(g, x, y, scale);
      // Both the shaking and the tilt are scaled by `cry`, so a calm baby's head is still. At full
      // strength it moves by up to 3 sideways and 5 degrees round.
      place(head, 3 * cry * Math.sin(30 * t), -74, 1, 5 * cry * Math.sin(9 * t));
      poseFace(t, cry, asleep);
    },
  };
}

function babyFace(head: Element) {
  // biome-ignore format: a table.
  ovals(head, [[0, 0, 25, 24], [-25, 3, 4.5], [25, 3, 4.5]], C.skin);
  line(head, 'M-1 -22 C-8 -32 6 -36 6 -28', C.hair, 3);
  // biome-ignore format: a table.
  ovals(head, [[-15, 8, 4.5, 3], [15, 8, 4.5, 3]], '#F26D8F', 0.35);
  const crying = el(head, 'g', { ...BARE, 'data-face': 'crying' });
  line(crying, 'M-13 -6 L-5 -2 L-13 2 M13 -6 L5 -2 L13 2', FEATURES, 2.2);
  const wail = ellipse(crying, [0, 11, 6.5, 0], '#4A2118');
  const tears = [-1, 1].map(side => ({
    side,
    drop: path(crying, 'M0 -5 Q6 3 0 4.5 Q-6 3 0 -5 Z', C.water),
  }));
  const smile = line(head, 'M-4.5 10 Q0 14 4.5 10', FEATURES, 2);
  const shut = line(head, 'M-13 -1 Q-9 3 -5 -1 M5 -1 Q9 3 13 -1', FEATURES, 2, {
    'data-face': 'asleep',
  });
  const open = el(head, 'g', { ...BARE, 'data-face': 'awake' });
  for (const x of [-9, 9]) circle(open, [x, -1, 3], FEATURES);

  return (t: number, cry: number, asleep: number) => {
    // The face is either the crying group or the smile with one pair of eyes, never a mixture. At
    // exactly 0.3 the baby smiles, and at 0.5 the eyes are still open.
    const isCrying = cry > 0.3;
    show(crying, isCrying);
    show(smile, !isCrying);
    show(shut, !isCrying && asleep > 0.5);
    show(open, !isCrying && asleep <= 0.5);
    // With `cry` at 1 the mouth's half height swings between 3.5 and 5.
    set(wail, 'ry', 2.5 + 2.5 * cry * (0.7 + 0.3 * Math.sin(12 * t)));
    for (const { side, drop } of tears) {
      // The right tear runs half a cycle ahead of the left, so they fall in turn. Each has faded
      // out when its phase jumps back to 0, which hides the jump.
      const phase = (1.4 * t + (side > 0 ? 0.5 : 0)) % 1;
      place(drop, side * (13 + 16 * phase), 6 + 16 * phase);
      opacity(drop, cry * (1 - phase));
    }
  };
}

/** It is held at its origin, the ball above. */
export function rattle(parent: Element) {
  const g = outlined(parent, 3);
  rect(g, [-4, -26, 8, 36, 4], C['wood-dark']);
  circle(g, [0, -38, 17], C.red);
  // biome-ignore format: a table.
  ovals(g, [[-8, -44, 3], [6, -47, 3], [0, -36, 3], [10, -35, 3], [-9, -31, 3]], C.yellow);
  return {
    g,
    pose(x: number, y: number, scale: number, rotation: number, visible: boolean) {
      place(g, x, y, scale, rotation);
      show(g, visible);
    },
  };
}

/**
 * `end` limits when notes are born, not when they vanish, so the last one may still be seen for
 * this long afterwards.
 */
const NOTE_LIFE_SEC = 1.6;

/** Music notes that leave a point from `start` to `end`. It empties the layer first. */
export function notes(
  layer: Element,
  t: number,
  from: Point,
  start: number,
  end: number,
  { big = false, color = C.purple }: { big?: boolean; color?: string } = {},
): void {
  const [step, across, up, size] = big ? [0.3, 150, 190, 1.7] : [0.45, 90, 150, 1];
  const births: number[] = [];
  // The hairs of slack keep a note that is due exactly at the end, or is exactly as old as it gets.
  for (let index = 0; start + index * step <= end + 1e-9; index++) {
    const born = start + index * step;
    // With small notes from 10 to 10.9, births fall at 10, 10.45 and 10.9. At 11.7 the first is
    // 1.7 old and dropped, and two remain.
    if (t - born >= -1e-9 && t - born <= NOTE_LIFE_SEC + 1e-9) births.push(born);
  }
  // One mark is asked for per birth, in the same order, which the `!` below relies on.
  marksOf(layer, births.length, musicNote).forEach((note, index) => {
    const born = births[index]!;
    const age = t - born;
    const share = age / NOTE_LIFE_SEC;
    // The birth time is part of the sway, so notes of the same age do not swing alike.
    const x = from[0] + 40 + across * share + 14 * Math.sin(9 * born + 5 * age);
    set(note, 'color', color);
    place(note, x, from[1] - 20 - up * share, size * (1 + 0.3 * share));
    opacity(note, 1 - share * share);
  });
}

/**
 * The shapes use `currentColor`, so the `color` set on the group reaches both the head and the
 * stem.
 */
function musicNote(layer: Element): SVGGElement {
  const g = outlined(layer, 2);
  ellipse(g, [0, 0, 10, 7.5], 'currentColor', { transform: 'rotate(-20)' });
  line(g, 'M8 -2 V-36 C10 -27 22 -27 19 -15', 'currentColor', 3.5);
  return g;
}
