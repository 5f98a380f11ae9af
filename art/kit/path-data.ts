/*
 * Writes a form as compact SVG path data. Runs are first turned to one direction, then each curve
 * gets the shortest command that still fits it, and a closed oval becomes a single arc. The pen
 * position kept in whole grid units ties the steps together, so it must match where SVG leaves its
 * own pen after each command.
 */
import { between, DEGREE, type Point } from '../../src/rules/media/point.ts';
import type { Form } from './form.ts';

/** Points are written as whole numbers on a grid this much finer than the page. */
export const FINE = 1.25;

/** A form as SVG path data: its first point, and the rest in steps from there, so that copies read alike. */
export function pathData(runs: Form): { x: number; y: number; steps: string } {
  const turned = runs.map(({ points, closed }) => ({
    // Closed runs all turn the same way, or their overlaps would be holes.
    points: closed && areaOf(points) < 0 ? [...points].reverse() : points,
    closed,
  }));
  const [x, y] = turned[0]!.points[0]!.map(snap) as [number, number];
  let [penX, penY] = [x, y];
  let steps = '';
  let last = '';

  // Steps are taken from the rounded pen, not from the exact point before, so rounding errors
  // don't add up: x at 0.5, 1 and 1.5 gives steps 1, 0 and 1. All points of one command count from
  // the same pen, which moves afterwards.
  function write(command: string, ...given: Point[]) {
    let numbers = '';
    for (const p of given) {
      if (command !== 'v') numbers += spaced(snap(p[0]) - penX);
      if (command !== 'h') numbers += spaced(snap(p[1]) - penY);
    }
    // A repeated letter is left out, but not for `m`, since further numbers after it would be read
    // as lines.
    steps += command === last && command !== 'm' ? numbers : command + numbers.trimStart();
    last = command;
    penX = snap(given.at(-1)![0]);
    penY = snap(given.at(-1)![1]);
  }

  for (const [index, { points, closed }] of turned.entries()) {
    if (index > 0) write('m', points[0]!);
    const round = closed && arcRound(points);
    if (round) {
      [steps, last] = [`${steps}${round}z`, 'z'];
      continue;
    }
    const [startX, startY] = [penX, penY];
    for (let i = 1; i < points.length; i += 3) {
      const [from, a, b, to] = [points[i - 1]!, points[i]!, points[i + 1]!, points[i + 2]!];
      // A quadratic curve stored as a cubic has its handles two thirds of the way to the control
      // point, so 1.5 times a handle finds it again. It is one only if both ends agree.
      const control = between(from, a, 1.5);
      if (isNear(from, a) && isNear(b, to))
        write(snap(to[1]) === penY ? 'h' : snap(to[0]) === penX ? 'v' : 'l', to);
      else if (isNear(control, between(to, b, 1.5))) write('q', control, to);
      else if ((last === 'c' || last === 's') && isNear(a, between(points[i - 2]!, from, 2)))
        write('s', b, to);
      else write('c', a, b, to);
    }
    // Closing takes the pen back to the start of the run, and the next `m` counts from there.
    if (closed) [steps, last, penX, penY] = [`${steps}z`, 'z', startX, startY];
  }
  return { x, y, steps };
}

/** An oval as one arc that ends a step before its start: a third of the bytes of its curves. */
function arcRound(points: readonly Point[]): string | undefined {
  // Four curves have 13 points and two have 7, as in the circles behind `oval`.
  if (points.length !== 13 && points.length !== 7) return;
  const [isLarge, start, handle] = [points.length === 13, points[0]!, points[1]!];
  const middle = between(start, points[isLarge ? 6 : 3]!, 0.5);
  const reach = isLarge ? 0.55 : 4 / 3;
  const [ux, uy] = [start[0] - middle[0], start[1] - middle[1]];
  // Dividing the first handle by its known reach gives the other half axis.
  const [vx, vy] = [(handle[0] - start[0]) / reach, (handle[1] - start[1]) / reach];
  const [rx, ry] = [Math.hypot(ux, uy), Math.hypot(vx, vy)];
  const isOval =
    Math.abs(ux * vx + uy * vy) < 0.01 * rx * ry &&
    (isLarge
      ? isNear(points[3]!, [middle[0] + vx, middle[1] + vy]) &&
        isNear(points[9]!, [middle[0] - vx, middle[1] - vy])
      : isNear(points[2]!, [middle[0] - ux + reach * vx, middle[1] - uy + reach * vy]) &&
        isNear(points[4]!, [middle[0] - ux - reach * vx, middle[1] - uy - reach * vy]));
  if (!isOval) return;
  const turn = Math.abs(rx - ry) < 0.5 ? 0 : Math.round(Math.atan2(uy, ux) / DEGREE) % 180;
  const sweep = ux * vy - uy * vx > 0 ? 1 : 0;
  // An arc that ends where it starts draws nothing, so it stops about one grid unit short and `z`
  // closes the gap.
  const back = [-Math.round(vx / ry), -Math.round(vy / ry)];
  return `a${snap(rx)}${spaced(snap(ry))}${spaced(turn)} 1 ${sweep}${back.map(spaced).join('')}`;
}

const snap = (value: number) => Math.round(value * FINE);
const spaced = (value: number) => (value < 0 ? `${value}` : ` ${value}`);
const isNear = (p: Point, q: Point) => Math.abs(p[0] - q[0]) < 0.5 && Math.abs(p[1] - q[1]) < 0.5;

/**
 * Just the sign is used, so the sum is not halved.
 */
function areaOf(points: readonly Point[]): number {
  let sum = 0;
  let before = points.at(-1)!;
  for (const point of points) {
    sum += point[0] * before[1] - point[1] * before[0];
    before = point;
  }
  return sum;
}
