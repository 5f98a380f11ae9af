import { between, DEGREE, distance, type Point } from '../point.ts';

/** The four lines of an exercise book, in the units of the strokes. */
export const GUIDE_LINES = { top: 0, mid: 30, base: 60, bottom: 90 } as const;

export interface LetterStroke {
  readonly letter: string;
  /** How far to the right the next letter starts. */
  readonly width: number;
  /** One path for each movement of the pen, in writing order: M, then L, Q and C, all absolute. */
  readonly strokes: readonly string[];
  readonly needs_review: true;
}

export interface StrokePath {
  readonly start: Point;
  /** Of each segment the control points, then its end. */
  readonly segments: readonly (readonly Point[])[];
}

const TOKEN = /[MLQC]|-?\d+(?:\.\d+)?/g;
const POINTS_OF: Readonly<Record<string, number>> = { L: 1, Q: 2, C: 3 };
const CURVE_STEPS = 24;

export function parseStrokePath(d: string): StrokePath | null {
  if (!/^[\s,]*$/.test(d.replace(TOKEN, ''))) return null;
  const tokens = [...(d.match(TOKEN) ?? [])];
  const take = (count: number): Point[] | null => {
    const points = Array.from({ length: count }, (): Point => {
      return [Number(tokens.shift()), Number(tokens.shift())];
    });
    return count === 0 || points.flat().some(Number.isNaN) ? null : points;
  };
  const start = tokens.shift() === 'M' ? take(1)?.[0] : undefined;
  const segments: Point[][] = [];
  while (tokens.length > 0) {
    const points = take(POINTS_OF[tokens.shift()!] ?? 0);
    if (!points) return null;
    segments.push(points);
  }
  return start && segments.length > 0 ? { start, segments } : null;
}

export function strokeLength(d: string): number {
  const { start, segments } = strokePathOf(d);
  let pen = start;
  let length = 0;
  for (const points of segments) {
    const curve = [pen, ...points];
    const steps = points.length === 1 ? 1 : CURVE_STEPS;
    for (let step = 1; step <= steps; step++) {
      const next = pointOnCurve(curve, step / steps);
      length += distance(pen, next);
      pen = next;
    }
  }
  return length;
}

/** Where the pen is set down and which way it goes: 0 degrees is to the right, 90 down. */
export function strokeStart(d: string): { x: number; y: number; angle: number } {
  const { start, segments } = strokePathOf(d);
  const [x, y] = start;
  const [toX, toY] = segments.flat().find(point => distance(start, point) > 0) ?? [x + 1, y];
  return { x, y, angle: Math.round(Math.atan2(toY - y, toX - x) / DEGREE) };
}

function strokePathOf(d: string): StrokePath {
  const path = parseStrokePath(d);
  if (!path) throw new RangeError(`not a stroke path: ${d}`);
  return path;
}

function pointOnCurve(points: readonly Point[], share: number): Point {
  if (points.length === 1) return points[0]!;
  return pointOnCurve(
    points.slice(1).map((point, index) => between(points[index]!, point, share)),
    share,
  );
}
