import { shade } from '../../../rules/media/palette.ts';
import { circle, ellipse, groundShadow, line, outlined, path, rect } from '../../stage/shapes.ts';
import { C, el, place, rounded, STYLE, set } from '../../stage/stage.ts';

/** As high as the pot's: a lid that is posed like a pot sits on it. */
const RIM_Y = -110;

export function lid(parent: Element) {
  const g = outlined(parent);
  const dome = el(g, 'g');
  circle(dome, [0, RIM_Y - 26, 9], C.wood);
  path(dome, `M-86 ${RIM_Y} Q0 ${RIM_Y - 40} 86 ${RIM_Y} Z`, C.iron);
  if (STYLE.soft) {
    line(dome, `M-52 ${RIM_Y - 8} Q-30 ${RIM_Y - 15} -8 ${RIM_Y - 15}`, C.white, 3.5, {
      'stroke-opacity': 0.35,
    });
    // A light rim, or lid and pot would be one shape until it hops.
    line(dome, `M-86 ${RIM_Y - 1} H86`, C['cloud-dark'], 4);
  }
  return {
    g,
    pose(x: number, y: number, k: number, lift = 0, tilt = 0) {
      place(g, x, y, k);
      set(dome, 'transform', `translate(0 ${-lift}) rotate(${tilt} 0 ${RIM_Y})`);
    },
  };
}

/** The middle one burns only in a big fire. */
// biome-ignore format: a table.
const FLAMES = [{ x: -35, height: 40, from: 0 }, { x: 35, height: 44, from: 0 }, { x: 0, height: 52, from: 1.1 }];

export function hearth(parent: Element) {
  const g = outlined(parent, 3);
  groundShadow(g, [0, 3, 112, 9]);
  const stone = (x: number) => {
    path(g, `M${x - 26} 0 C${x - 30} -64 ${x + 30} -64 ${x + 26} 0 Z`, C.stone);
    const side = `M${x + 26} 0 H${x + 12} Q${x + 20} -26 ${x + 8} -46 Q${x + 28} -36 ${x + 26} 0 Z`;
    path(g, side, C['stone-dark'], { stroke: 'none', 'fill-opacity': 0.55 });
  };
  // The middle stone stands at the back, or it would hide the flame of a big fire.
  stone(0);
  const outer = path(g, '', C.fire);
  const inner = path(g, '', C.flame, { stroke: 'none' });
  for (const x of [-70, 70]) stone(x);
  const logs = el(g, 'g');
  line(logs, 'M-90 2 L60 -14', shade(C['wood-dark'], 0.15), 9);
  line(logs, 'M-60 -12 L90 2', C['wood-dark'], 9);

  return {
    g,
    logs,
    /** `flame` is 0.8 for a small fire, and from 1.1 a big one. */
    pose(x: number, y: number, k: number, t = 0, flame = 1) {
      place(g, x, y, k);
      const half = 16 * Math.min(1.3, 0.6 + 0.4 * flame);
      const burning = FLAMES.filter(each => flame >= each.from);
      const tongues = (wide: number, high: number) =>
        burning.map(each => {
          const sway = 6 * Math.sin(9 * t + each.x) * Math.min(1, flame);
          return tongue(each.x, wide * half, high * each.height * flame, high * sway);
        });
      set(outer, 'd', tongues(1, 1).join(' '));
      set(inner, 'd', tongues(0.5, 0.6).join(' '));
    },
  };
}

function tongue(x: number, half: number, height: number, sway: number): string {
  const belly = rounded(-4 - 0.5 * height);
  const left = `M${rounded(x - half)} -4 Q${rounded(x - 1.1 * half)} ${belly}`;
  const right = `Q${rounded(x + 1.1 * half)} ${belly} ${rounded(x + half)} -4 Z`;
  return `${left} ${rounded(x + sway)} ${rounded(-4 - height)} ${right}`;
}

/** Drawn about its middle. */
export function firewood(parent: Element) {
  const g = outlined(parent, 3);
  line(g, 'M-14 -4 l15 -14', C['wood-dark'], 6);
  // The edge tells the sticks of a pile apart.
  const edge = STYLE.soft ? { stroke: shade(C['wood-dark'], 0.3), 'stroke-width': 1.5 } : {};
  rect(g, [-60, -7, 120, 14, 7], C['wood-dark'], edge);
  ellipse(g, [53, 0, 4, 4.6], C.straw, { stroke: 'none' });
  return { g, pose: (x: number, y: number, k: number, rot = 0) => place(g, x, y, k, rot) };
}

/** It hangs from the point where it is held. */
export function stirringSpoon(parent: Element) {
  const g = outlined(parent, 3);
  rect(g, [-4, -8, 8, 92, 4], C.wood);
  ellipse(g, [0, 84, 10, 14], C.wood);
  ellipse(g, [0, 85, 6, 9], shade(C.wood), { stroke: 'none' });
  return { g, pose: (x: number, y: number, k: number, rot = 0) => place(g, x, y, k, rot) };
}
