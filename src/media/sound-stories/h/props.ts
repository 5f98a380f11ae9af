import { ovals, ovalsPath } from '../../stage/scenery/merged-shapes.ts';
import { ellipse, line, lineColour, outlined, path, rect } from '../../stage/shapes.ts';
import { C, el, opacity, place, show } from '../../stage/stage.ts';

export interface SpecsLook {
  dirt?: number;
  fog?: number;
  show?: boolean;
}

// biome-ignore format: a table.
const DIRT = [[-20, -4, 3.2], [-12, 5, 2.4], [-17, 6, 1.8], [13, -5, 2.6], [20, 4, 3], [12, 6, 1.8]] as const;

const lenses = (r: number) =>
  ovalsPath([
    [-16, 0, r],
    [16, 0, r],
  ]);

/** A pair of glasses off the face, drawn about its bridge. */
export function specs(parent: Element) {
  const g = el(parent, 'g', { stroke: 'none', 'data-prop': 'specs' });
  path(g, lenses(13), C.glass);
  const spots = el(g, 'g');
  ovals(spots, DIRT, C.soil);
  const mist = path(g, lenses(11), C.white);
  const frame = `${lenses(13)} M-3 -2 Q0 -6 3 -2 M-29 -2 L-38 -8 M29 -2 L38 -8`;
  line(g, frame, lineColour('#5A4636'), 3.5);
  return {
    g,
    pose(x: number, y: number, k: number, look: SpecsLook = {}) {
      place(g, x, y, k);
      opacity(spots, look.dirt ?? 0);
      opacity(mist, 0.75 * (look.fog ?? 0));
      show(g, look.show ?? true);
    },
  };
}

/** It stands on its lower edge. */
export function openBook(parent: Element) {
  const g = outlined(parent, 3.5);
  rect(g, [-38, -4, 76, 4, 2], C.teal);
  // The cover shows round the pages, which would be lost against a pale sky.
  rect(g, [-38, -42, 76, 40, 2], C.teal, { stroke: 'none' });
  path(g, 'M0 -3 Q-18 -9 -36 -4 V-44 Q-18 -49 0 -43 Z', C.white);
  path(g, 'M0 -3 Q18 -9 36 -4 V-44 Q18 -49 0 -43 Z', '#F1F3F7');
  line(g, 'M-29 -32 H-7 M-29 -21 H-7 M7 -32 H29 M7 -21 H29', '#9AA0AE', 2);
  return { g, pose: (x: number, y: number, k: number, rot = 0) => place(g, x, y, k, rot) };
}

/** For a word card. */
export function hatPicture(group: Element): void {
  const g = outlined(group, 8);
  place(g, 260, 270);
  ellipse(g, [0, -28, 190, 30], C.straw);
  path(g, 'M-95 -30 C-100 -217 100 -217 95 -30 Z', C.straw);
  path(g, 'M-91 -80 Q0 -68 91 -80 L95 -50 Q0 -36 -95 -50 Z', C.red, { 'stroke-width': 6 });
}
