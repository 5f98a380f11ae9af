import { type ColourName, shade } from '../../../rules/media/palette.ts';
import { line, lineColour, outlined, path, rect } from '../shapes.ts';
import { C, rounded, set } from '../stage.ts';
import { type Prop, prop } from './prop.ts';

/** Its top lies 126 above the ground; the stories use it as a table too. */
export function bench(parent: Element): Prop {
  const g = outlined(parent);
  const legs = 'M-110 -110 L-104 0 M110 -110 L104 0';
  line(g, legs, lineColour(shade(C.wood)), 9);
  line(g, legs, C.wood, 4);
  rect(g, [-130, -126, 260, 18, 4], C.wood);
  return prop(g);
}

/** `steam` is a phase, such as the time; without it nothing rises. */
export function pot(parent: Element): Prop<{ steam?: number | null }> {
  const g = outlined(parent);
  // Grey, as white steam is lost in the pale sky above the horizon.
  const vapour = line(g, '', lineColour(C['rain-cloud']), 4);
  path(g, 'M-80 -100 Q-90 0 0 0 Q90 0 80 -100 Z', C.iron);
  rect(g, [-92, -110, 184, 16, 8], C.iron);
  return prop(g, ({ steam = null }) => set(vapour, 'd', steam === null ? '' : steamPath(steam)));
}

function steamPath(phase: number): string {
  const columns = [-30, 0, 30].map((x, index) => {
    const sway = rounded(8 * Math.sin(6 * phase + index));
    return `M${x} -125 q${sway} -20 0 -40 q${-sway} -20 0 -40`;
  });
  return columns.join(' ');
}

/** Held at its origin. */
export function handFan(parent: Element, { color = 'straw' }: { color?: ColourName } = {}): Prop {
  const g = outlined(parent, 3.5);
  line(g, 'M0 0 L0 -40', lineColour(C['wood-dark']), 6);
  path(g, 'M0 -36 L-38 -80 Q0 -104 38 -80 Z', C[color]);
  line(g, 'M0 -36 L-14 -94 M0 -36 L14 -94', lineColour(C['wood-dark']), 2);
  return prop(g);
}

export function mat(parent: Element): Prop {
  const g = outlined(parent, 3.5);
  path(g, 'M-150 -60 H150 L180 0 H-180 Z', C.mat);
  const weave = 'M-90 -60 L-108 0 M-30 -60 L-36 0 M30 -60 L36 0 M90 -60 L108 0 M-165 -30 H165';
  line(g, weave, lineColour(shade(C.mat, 0.25)), 2);
  return prop(g);
}
