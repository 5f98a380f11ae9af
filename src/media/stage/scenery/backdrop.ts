import type { Point } from '../../../rules/media/point.ts';
import { wave } from '../../../rules/media/timing.ts';
import { aim, type Camera, closeIn } from '../camera.ts';
import { verticalGradient } from '../definitions.ts';
import { circle, line, rect } from '../shapes.ts';
import { el, rounded, set } from '../stage.ts';
import { BACKDROP_THEMES, type ThemeName } from './backdrop-themes.ts';
import { backdropCloud } from './cloud.ts';
import { drawFarHills, drawGround, drawNearHills } from './landscape.ts';

/** The speed is in stage units a second, to the right. */
export type CloudSpot = readonly [
  x: number,
  y: number,
  k: number,
  speed?: number,
  opacity?: number,
];

export interface BackdropOptions {
  theme?: ThemeName;
  horizon?: number;
  sun?: Point;
  clouds?: readonly CloudSpot[];
  birds?: boolean;
}

export interface Backdrop {
  /** Its first child is the sky: what goes right after that lies behind clouds and hills. */
  readonly g: SVGGElement;
  /** Without a camera the landscape stays as it was. */
  pose(t: number, camera?: Camera): Backdrop;
}

/** A cloud moves by a third of a projector's pixel at a time, and is not filled in anew between. */
const DRIFT_STEP = 0.25;

export function makeBackdrop(parent: Element, options: BackdropOptions = {}): Backdrop {
  const { theme = 'day', horizon = 588, sun, clouds = [], birds = false } = options;
  const colours = BACKDROP_THEMES[theme];
  const g = el(parent, 'g');
  rect(g, [-2000, -1000, 5280, 2800], verticalGradient(g, 0, horizon, colours.sky));

  // The farther a layer is, the less it follows the camera.
  const layers: { group: SVGGElement; depth: number }[] = [];
  const layer = (depth: number) => {
    const group = el(g, 'g');
    layers.push({ group, depth });
    return group;
  };
  const sky = layer(0.16);
  if (sun) drawSun(sky, sun);
  const drifting = clouds.map(([x, y, k, speed = 5, opacity]) => {
    const cloud = backdropCloud(sky, theme);
    const step_sec = DRIFT_STEP / Math.max(2, Math.abs(speed));
    return (t: number) => {
      const at = Math.round(t / step_sec) * step_sec;
      cloud.pose({ x: x + speed * at, y: y + 3 * wave(at, 0.09, x), k, opacity });
    };
  });
  const flying = birds ? line(sky, '', '#4A6D8C', 4) : null;
  drawFarHills(layer(0.36), horizon, colours);
  drawNearHills(layer(0.64), horizon, colours);
  drawGround(layer(1), horizon, colours);

  const backdrop: Backdrop = {
    g,
    pose(t, camera) {
      for (const drift of drifting) drift(t);
      if (flying) set(flying, 'd', `${birdPath(t, 0)} ${birdPath(t, 1)}`);
      if (camera) for (const { group, depth } of layers) aim(group, closeIn(camera, depth));
      return backdrop;
    },
  };
  return backdrop;
}

function drawSun(sky: Element, [x, y]: Point): void {
  circle(sky, [x, y, 112], '#FFF3B0', { 'fill-opacity': 0.22 });
  circle(sky, [x, y, 80], '#FFEE9A', { 'fill-opacity': 0.35 });
  circle(sky, [x, y, 52], verticalGradient(sky, y - 52, y + 52, ['#FFF08A', '#FFC93C']));
}

function birdPath(t: number, index: number): string {
  const x = 330 + 62 * index + 13 * t;
  const y = 195 + 26 * index + 7 * wave(t, 0.2, index);
  const flap = rounded(9 * wave(t, 1.3, 1.7 * index));
  return `M${rounded(x)} ${rounded(y)} m-17 ${-flap} q9 ${rounded(flap - 8)} 17 ${flap} q8 -8 17 ${-flap}`;
}
