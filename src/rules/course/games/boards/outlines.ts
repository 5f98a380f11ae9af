/** The outline of a form as SVG path data, grown by some units on every side. */
export type Outline = (grow: number) => string;

type Point = readonly [x: number, y: number];

export function circle(x: number, y: number, r: number): Outline {
  return oval(x, y, r, r);
}

export function oval(x: number, y: number, rx: number, ry: number): Outline {
  return grow => halfArcs(x, y, rx + grow, ry + grow, 1);
}

/** A circle with a hole of radius `hole`. */
export function hoop(x: number, y: number, r: number, hole: number): Outline {
  return grow =>
    halfArcs(x, y, r + grow, r + grow, 1) + halfArcs(x, y, hole - grow, hole - grow, 0);
}

export function block(x: number, y: number, w: number, h: number, corner = 0): Outline {
  return grow => {
    const r = corner + grow;
    const [across, down] = [w - 2 * corner, h - 2 * corner];
    const turn = `a${r} ${r} 0 0 1 `;
    return (
      `M${x + corner} ${y - grow}h${across}${turn}${r} ${r}v${down}${turn}${-r} ${r}` +
      `h${-across}${turn}${-r} ${-r}v${-down}${turn}${r} ${-r}Z`
    );
  };
}

/** What is left of a circle when a second one, to its upper right, has been cut away. */
export function crescent(x: number, y: number, r: number, away: number, cut: number): Outline {
  return grow => {
    const [outer, inner] = [r + grow, cut - grow];
    // The two tips lie on the line where both circles cross, at right angles to their middles.
    const along = (away * away + outer * outer - inner * inner) / (2 * away);
    const aside = Math.sqrt(outer * outer - along * along);
    const tip = (side: number) =>
      at(x + (along + side * aside) * Math.SQRT1_2, y + (side * aside - along) * Math.SQRT1_2);
    return `M${tip(-1)}A${outer} ${outer} 0 1 0 ${tip(1)}A${inner} ${inner} 0 ${along > away ? 1 : 0} 1 ${tip(-1)}Z`;
  };
}

/** Straight sides between the points, which are given clockwise; grown, its corners are round. */
export function corners(...points: readonly Point[]): Outline {
  return grow => {
    const turns = points.map((point, i) => {
      const before = points.at(i - 1)!;
      const after = points[(i + 1) % points.length]!;
      return cornerTurn(outwards(before, point), point, outwards(point, after), grow);
    });
    return `M${turns.join('L')}Z`;
  };
}

function cornerTurn([ax, ay]: Point, [x, y]: Point, [bx, by]: Point, grow: number): string {
  if (grow === 0) return at(x, y);
  const turnsInwards = ax * by - ay * bx < 0;
  if (turnsInwards) {
    const reach = grow / (1 + ax * bx + ay * by);
    return at(x + (ax + bx) * reach, y + (ay + by) * reach);
  }
  const start = at(x + ax * grow, y + ay * grow);
  return `${start}A${grow} ${grow} 0 0 1 ${at(x + bx * grow, y + by * grow)}`;
}

function outwards([x1, y1]: Point, [x2, y2]: Point): Point {
  const length = Math.hypot(x2 - x1, y2 - y1);
  return [(y2 - y1) / length, (x1 - x2) / length];
}

function halfArcs(x: number, y: number, rx: number, ry: number, sweep: 0 | 1): string {
  const half = `a${rx} ${ry} 0 1 ${sweep} `;
  return `M${x - rx} ${y}${half}${2 * rx} 0${half}${-2 * rx} 0Z`;
}

function at(x: number, y: number): string {
  return `${Number(x.toFixed(1))} ${Number(y.toFixed(1))}`;
}
