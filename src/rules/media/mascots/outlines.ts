// Paths on the mascots' canvas: 200 by 200, symmetric about x = 100.

/** What each number of a command is: an x, the sweep flag of an arc, or something that stays. */
const ARGUMENTS: Readonly<Record<string, string>> = {
  M: 'x.',
  L: 'x.',
  T: 'x.',
  Q: 'x.x.',
  S: 'x.x.',
  C: 'x.x.x.',
  H: 'x',
  V: '.',
  A: '....sx.',
};

/** The mirror image of a path, so that a symmetric part is written once. */
export function mirrorPath(d: string): string {
  let command = 'M';
  let count = 0;
  // Separators are dropped, so "1.25-2" gives 1.25 and -2. The flags of an arc must be written
  // apart, as "01" would be read as one number.
  const tokens = (d.match(/[a-z]|-?(?:\d+\.?\d*|\.\d+)/gi) ?? []).map(token => {
    if (/[a-z]/i.test(token)) {
      [command, count] = [token, 0];
      return token;
    }
    const roles = ARGUMENTS[command.toUpperCase()] ?? '.';
    // The roles start over when numbers outlast them: in "M10 20 30 40" the 30 is an x again.
    const role = roles[count++ % roles.length];
    const value = Number(token);
    // A mirrored arc turns the other way.
    if (role === 's') return 1 - value;
    if (role !== 'x') return tenth(value);
    // Capitals give places on the canvas, small letters give steps: x 10 becomes 190, a step of 10
    // becomes -10.
    return tenth((command === command.toUpperCase() ? 200 : 0) - value);
  });
  return tokens.join(' ');
}

export function starPath(x: number, y: number, radius: number): string {
  const corners = ring(10, -90, (index, cos, sin) => {
    const r = index % 2 ? 0.45 * radius : radius;
    return [x + r * cos, y + r * sin];
  });
  return `M${corners.join(' L')} Z`;
}

export function scallopedRing(x: number, y: number, radius: number, count: number): string {
  const [first, ...rest] = ring(count, -90, (_, cos, sin) => [x + radius * cos, y + radius * sin]);
  // The sine gives half the distance between neighbours, the least radius that can join them; 15
  // percent more flattens the scallops. Radius 50 with 12 scallops gives 14.9.
  const r = tenth(radius * Math.sin(Math.PI / count) * 1.15);
  return `M${first} ${[...rest, first].map(to => `A${r} ${r} 0 0 1 ${to}`).join(' ')} Z`;
}

export function zigzagRing(
  [x, y, rx, ry]: readonly [x: number, y: number, rx: number, ry: number],
  teeth: number,
  depth: number,
): string {
  const corners = ring(2 * teeth, 0, (index, cos, sin) => {
    const inward = index % 2 ? depth : 0;
    return [x + (rx - inward) * cos, y + (ry - inward) * sin];
  });
  return `M${corners.join(' L')} Z`;
}

function ring(
  count: number,
  startDegrees: number,
  pointAt: (index: number, cos: number, sin: number) => number[],
): string[] {
  return Array.from({ length: count }, (_, index) => {
    // As y grows downwards, -90 degrees is the top.
    const angle = 2 * Math.PI * (startDegrees / 360 + index / count);
    return pointAt(index, Math.cos(angle), Math.sin(angle)).map(tenth).join(' ');
  });
}

function tenth(value: number): number {
  return Math.round(value * 10) / 10;
}
