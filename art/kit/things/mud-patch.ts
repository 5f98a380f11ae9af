// Black in line: an outlined patch is taken for a pond, a cloud or a biscuit.

import { fluff, join, oval, putForm } from '../form.ts';
import { times } from '../geometry.ts';
import { darker, lighter } from '../paint.ts';
import { type Drawing, motif, put, scatter, solid } from '../pen.ts';

/** Thick mud on the ground, about its middle. */
export function mudPatch(rx = 120, ry = 30): Drawing {
  const count = Math.round((rx * ry) / 2400) + 2;
  const lump = (i: number) => {
    const r = 0.8 * Math.sqrt((i + 0.5) / count);
    return putForm('M-20 4Q0-16 20 4Q0-4-20 4Z', {
      at: [rx * r * Math.cos(i * 2.4), ry * r * Math.sin(i * 2.4)],
    });
  };
  const edge = join(
    fluff(0, 0, rx * 0.9, ry * 0.8, 9, 0.2),
    oval(-rx * 0.72, ry * 0.5, rx * 0.3, ry * 0.36),
    oval(rx * 0.74, -ry * 0.46, rx * 0.28, ry * 0.34),
    oval(rx * 0.3, ry * 0.76, rx * 0.3, ry * 0.36),
    oval(rx * 0.9, ry * 0.8, 14, 6),
    oval(-rx * 0.9, -ry * 0.7, 12, 5),
  );
  return [solid(edge, darker('mud', 0.12)), motif(lighter('mud', 0.2), times(count, lump).flat())];
}

const SPLAT = solid(
  join(
    'M-6-12C2-16 6-10 12-14C24-24 32-16 22-6C18 0 28 4 22 11C16 16 10 10 7 16C6 34-8 32-6 16C-10 10-20 18-25 8C-28 0-18-2-20-9C-20-18-12-10-6-12Z',
    oval(30, -22, 4),
    oval(-26, 24, 3.4),
  ),
  darker('mud', 0.4),
);

/** A splash of mud at each of "x y x y …". */
export const mudSplats = (places: string, k = 0.6): Drawing => scatter(put(SPLAT, { k }), places);
