/*
 * Holds the labels and the drawings of the class logos. Each drawing is a list of SVG paths built
 * by small helpers that pair the path data with a fill. The order within a list matters: a white
 * shape covers what comes before it, and details drawn as open lines must follow the shape they
 * lie on.
 */
import type { TeamLogoIcon } from '../../rules/model/team.ts';

export interface LogoPath {
  /**
   * `LogoBadge` also uses this string as the key of the path element, so the paths of one icon
   * must differ.
   */
  readonly d: string;
  readonly fill: 'white' | 'ink' | 'none';
}

/**
 * The label may differ from the key, as `turtle` reads Tortoise; the key is what a class's logo
 * carries.
 */
export const LOGO_ICON_LABELS: Readonly<Record<TeamLogoIcon, string>> = {
  sun: 'Sun',
  star: 'Star',
  moon: 'Moon',
  cloud: 'Cloud',
  palm: 'Palm tree',
  leaf: 'Leaf',
  flower: 'Flower',
  book: 'Book',
  drum: 'Drum',
  bird: 'Bird',
  fish: 'Fish',
  turtle: 'Tortoise',
  butterfly: 'Butterfly',
  boat: 'Boat',
  kite: 'Kite',
  pot: 'Pot',
};

/** The class logos on a 48 by 48 grid, back to front, to be outlined 3 wide in ink. */
export const TEAM_LOGO_PATHS: Readonly<Record<TeamLogoIcon, readonly LogoPath[]>> = {
  sun: [
    open(
      'M24 3v7M24 38v7M3 24h7M38 24h7M9.2 9.2l4.9 4.9M33.9 33.9l4.9 4.9M38.8 9.2l-4.9 4.9M14.1 33.9l-4.9 4.9',
    ),
    white(disc(24, 24, 9)),
  ],
  star: [white('M24 3l6.5 13.6 15 2-10.9 10.4 2.7 14.9L24 36.7l-13.3 7.2 2.7-14.9L2.5 18.6l15-2Z')],
  moon: [white('M29 4A20.5 20.5 0 1 0 44 32 17 17 0 0 1 29 4Z')],
  cloud: [white('M13 39a9.5 9.5 0 0 1-1.5-18.9 13 13 0 0 1 25-1.6A10.5 10.5 0 0 1 36 39Z')],
  palm: [
    open('M9 45h30'),
    open('M21 45c0-10 1-17 4-25'),
    white('M25 19C21 6 10 3 3 11c9-1 15 2 22 8ZM25 19C28 6 38 2 45 9c-9 0-14 4-20 10Z'),
    white('M25 19C14 14 5 19 5 31c5-7 11-10 20-12ZM25 19c11-4 18 2 18 13-4-7-9-11-18-13Z'),
  ],
  leaf: [
    white('M9 40C2 18 17 5 43 5c1 26-13 41-34 35Z'),
    open('M4 45l26-27M19 29.5V19M19 29.5h10'),
  ],
  flower: [
    open('M24 26v20M24 42c-8 1-12-3-13-9 8 0 12 3 13 9ZM24 42c8 1 12-3 13-9-8 0-12 3-13 9Z'),
    ...[0, 1, 2, 3, 4].map(turn => {
      // Five petals, 72 degrees apart, around the point 24, 16. Taking off 90 degrees puts the
      // first at the top, as y grows downwards: turn 0 has its centre at 24, 7.5. Neighbouring
      // centres lie about 10 apart and the radius is 6, so the petals overlap.
      const angle = ((turn * 72 - 90) * Math.PI) / 180;
      return white(disc(24 + 8.5 * Math.cos(angle), 16 + 8.5 * Math.sin(angle), 6));
    }),
    { d: disc(24, 16, 4.5), fill: 'ink' },
  ],
  book: [
    white('M24 12C18 7 10 6 3 8v30c7-2 15-1 21 4 6-5 14-6 21-4V8c-7-2-15-1-21 4Z'),
    open('M24 12v30M9 17c3 0 6 .5 9 2M9 26c3 0 6 .5 9 2M39 17c-3 0-6 .5-9 2M39 26c-3 0-6 .5-9 2'),
  ],
  drum: [
    white('M8 9C7 22 14 27 19 31L14 45H34L29 31C34 27 41 22 40 9Z'),
    white('M8 8a16 5 0 1 0 32 0a16 5 0 1 0-32 0Z'),
    open('M15 13L20 30M24 14V30M33 13L28 30'),
  ],
  bird: [
    white('M3 15l8-3C13 4 27 3 29 15l16-5c0 17-8 26-20 26C14 36 9 28 10 18Z'),
    open('M20 21c1 7 8 8 14 4M21 36v9M28 36v9'),
    { d: disc(18, 14, 1.8), fill: 'ink' },
  ],
  fish: [
    white('M32 24L46 11V37Z'),
    white('M2 24C10 5 28 5 37 24 28 43 10 43 2 24Z'),
    open('M21 12c4 7 4 17 0 24'),
    { d: disc(12, 21, 2), fill: 'ink' },
  ],
  turtle: [
    open('M8 32v8h7v-8M23 32v8h7v-8'),
    white(disc(42, 20, 4)),
    white('M2 33C4 4 32 4 35 27L39.5 23.5 42.5 24.5C41 30 38 33 34 33Z'),
    open('M13 32l-2-8 7.5-6 7.5 6-2 8M11 24l-6-1M26 24l7-1M18.5 18v-6M42.5 19.5h.1'),
  ],
  butterfly: [
    white('M24 24C18 4 3 4 4 15c1 8 10 12 20 9ZM24 24C30 4 45 4 44 15c-1 8-10 12-20 9Z'),
    white('M24 24C10 24 6 34 12 40c6 4 11-4 12-16ZM24 24c14 0 18 10 12 16-6 4-11-4-12-16Z'),
    open('M24 16v22M24 16c-1-6-3-9-6-11M24 16c1-6 3-9 6-11'),
  ],
  boat: [
    open('M24 3v29'),
    white('M24 4c10 4 15 13 16 23H24Z'),
    white('M4 32h40c-2 6-5 8-10 9H14c-5-1-8-3-10-9Z'),
    open('M3 45c4-3 7-3 10.5 0s7 3 10.5 0 7-3 10.5 0 7 3 10.5 0'),
  ],
  kite: [
    open('M18 34c-6 2-2 6-7 8s-3-2-7 3'),
    white('M42 4L16 9 18 35 41 28Z'),
    open('M42 4L18 35M16 9l25 19'),
  ],
  pot: [
    white('M14 14C-2 20-1 45 24 45S50 20 34 14Z'),
    white('M8 4h32l-5 10H13Z'),
    open('M6 29h36'),
  ],
};

/**
 * The table above calls these helpers while the module loads. That works because function
 * declarations are hoisted; as `const` arrow functions they would not be ready yet.
 */
function white(d: string): LogoPath {
  return { d, fill: 'white' };
}

function open(d: string): LogoPath {
  return { d, fill: 'none' };
}

/**
 * A circle as path data, from its leftmost point and back in two half arcs, because a single arc
 * that ends where it starts draws nothing. `disc(24, 24, 9)` starts at 15, 24, goes 18 to the
 * right, then 18 back.
 */
function disc(x: number, y: number, r: number): string {
  // Rounding to two places trims the long fractions from the petals' sines and cosines, and
  // `Number` drops trailing zeros.
  const left = Number((x - r).toFixed(2));
  return `M${left} ${Number(y.toFixed(2))}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`;
}
