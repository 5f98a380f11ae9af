/*
 * Draws short effects whose look follows from the arguments of the call, mainly a time or a
 * strength. Puffs reuse their circles from frame to frame, while the other effects empty the group
 * and draw anew. Puffs and rings turn their age into a share of their life from 0 to 1, which
 * drives size and fading, and are left out beyond it. Zigzags and motion lines share a helper that
 * turns distances along and across a direction into points.
 */
import { clamp } from '../../base/clamp.ts';
import { DEGREE, type Point } from '../../rules/media/point.ts';
import { back, seg } from '../../rules/media/timing.ts';
import { marksOf } from './marks.ts';
import { circle, line } from './shapes.ts';
import { INK, opacity, place, rounded, STYLE, set, text, UI } from './stage.ts';

// An effect owns its group. It replaces all that the group shows in every frame, so any time can follow.

export interface Puffs {
  from: Point;
  /** How far a puff travels in its life. */
  dir: Point;
  /** When the first and the last puff leave. */
  t0: number;
  t1: number;
  /**
   * The time between two puffs. It must be above 0, or the loop over the births would not end.
   */
  every?: number;
  life?: number;
  size?: number;
}

export function airPuffs(group: Element, t: number, puffs: Puffs): void {
  const { from, dir, t0, t1, every = 0.12, life = 0.9, size = 14 } = puffs;
  const births: number[] = [];
  // The hair of slack keeps the puff that is due exactly at t1.
  for (let index = 0; t0 + index * every <= t1 + 1e-9; index++) {
    const born = t0 + index * every;
    const p = (t - born) / life;
    // Only living puffs are kept. With t0 = 0 and the defaults, at t = 1 the first puff has p =
    // 1.11 and is dropped, while the one born at 0.12 has 0.98 and stays.
    if (p >= 0 && p <= 1) births.push(born);
  }
  marksOf(group, births.length, makePuff).forEach((puff, index) => {
    const born = births[index]!;
    const p = (t - born) / life;
    set(puff, 'cx', rounded(from[0] + dir[0] * p));
    // The sine depends on the birth alone, so a puff keeps its own drift, up to 18 up or down, in
    // every frame without a random number.
    set(puff, 'cy', rounded(from[1] + dir[1] * p + 18 * p * Math.sin(37 * born)));
    set(puff, 'r', rounded(size * (0.6 + p)));
    opacity(puff, 1 - p * p);
  });
}

/**
 * Sets only what stays the same through a puff's life. It is a module function because marksOf
 * rebuilds the group when it is given a different maker.
 */
function makePuff(group: Element) {
  const stroke = STYLE.soft ? '#B9D3EA' : INK;
  return circle(group, [0, 0, 0], '#FFFFFF', { stroke, 'stroke-width': 3 });
}

export interface Buzz {
  on: boolean;
  /** The middle of the zigzag. */
  at: Point;
  len?: number;
  /**
   * The number of strokes, at least 1 because it divides the length.
   */
  zig?: number;
  amp?: number;
  angle?: number;
}

export function buzzLine(group: Element, t: number, buzz: Buzz): void {
  const { on, at, len = 80, zig = 7, amp = 12, angle = 0 } = buzz;
  group.replaceChildren();
  if (!on) return;
  // The height flickers with time between 0.6 and 1 times amp, so 7.2 to 12 by default.
  const height = amp * (0.8 + 0.2 * Math.sin(40 * t));
  const points = Array.from({ length: zig + 1 }, (_, index) => {
    // Both ends stay on the axis and the points between alternate: 7 strokes have 8 points, 6 of
    // them off the axis.
    const across = index === 0 || index === zig ? 0 : index % 2 === 0 ? -height : height;
    const [x, y] = offset(at, angle, (index / zig - 0.5) * len, across);
    return `${x.toFixed(1)} ${y.toFixed(1)}`;
  });
  const d = `M${points.join(' L')}`;
  // The wider dark line goes first and leaves a rim of 2.5 on both sides of the bright one.
  line(group, d, INK, 11);
  line(group, d, UI.mark, 6);
}

export interface Hit {
  at: Point;
  when: number;
}

export function impactRings(
  group: Element,
  t: number,
  events: readonly Hit[],
  { life = 0.45, size = 70 } = {},
): void {
  group.replaceChildren();
  for (const { at, when } of events) {
    const p = (t - when) / life;
    if (p < 0 || p > 1) continue;
    // The radius starts at a quarter of the size, so the default ring grows from 17.5 to 70.
    const ring = [...at, size * (0.25 + 0.75 * p)] as const;
    const opacity = 1 - p;
    circle(group, ring, 'none', {
      stroke: INK,
      'stroke-width': 10 * opacity + 2,
      'stroke-opacity': opacity,
    });
    circle(group, ring, 'none', {
      stroke: UI.mark,
      'stroke-width': 6 * opacity + 1,
      'stroke-opacity': opacity,
    });
  }
}

/** Lines that start side by side at a point. The angle is in degrees: 0 to the right, 90 down. */
export function motionLines(
  group: Element,
  at: Point,
  angle: number,
  strength = 1,
  { n = 3, len = 34, gap = 16 } = {},
): void {
  group.replaceChildren();
  // Tested after the group is emptied, so a strength near 0 also removes the lines of the frame
  // before.
  if (strength <= 0.02) return;
  for (let index = 0; index < n; index++) {
    // Centres the lines on the point: three with a gap of 16 lie at -16, 0 and 16.
    const across = (index - (n - 1) / 2) * gap;
    const ends = [0, len * strength].map(forward => offset(at, angle, forward, across).join(' '));
    line(group, `M${ends.join(' L')}`, INK, 5, { 'stroke-opacity': strength });
  }
}

export function popLetters(
  group: Element,
  t: number,
  events: readonly (Hit & { rot?: number })[],
  letter: string,
  { life = 1.2, size = 170, color = UI.text as string } = {},
): void {
  group.replaceChildren();
  for (const { at, when, rot } of events) {
    const age = t - when;
    if (age < 0 || age > life) continue;
    // Grows over the first 0.35 and shrinks over the last 0.3, which is from 0.9 to 1.2 with the
    // default life.
    const k = back(clamp(age / 0.35)) * (1 - seg(age, life - 0.3, life));
    place(text(group, letter, { y: 0.24 * size, 'font-size': size, fill: color }), ...at, k, rot);
  }
}

/**
 * Since y points down, positive across lies to the right of the direction of travel. From (0, 0)
 * at 90 degrees, forward 10 and across 5 give (-5, 10).
 */
function offset([x, y]: Point, degrees: number, forward: number, across: number): Point {
  const cos = Math.cos(degrees * DEGREE);
  const sin = Math.sin(degrees * DEGREE);
  return [x + forward * cos - across * sin, y + forward * sin + across * cos];
}
