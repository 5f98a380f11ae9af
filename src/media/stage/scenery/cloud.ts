/*
 * Builds a cloud from three layers: a flat shade, a gradient body over it and white highlights on
 * top. Shade and body get their outline from the same helper, so they keep one shape and differ
 * only by an offset. After that the group is only moved, scaled and faded as a whole.
 */
import { verticalGradient } from '../definitions.ts';
import { path } from '../shapes.ts';
import { el, opacity, place } from '../stage.ts';
import { BACKDROP_THEMES, type ThemeName } from './backdrop-themes.ts';
import { ovals, ovalsPath } from './merged-shapes.ts';

// biome-ignore format: a table.
const BILLOWS = [[-72, -6, 30], [-36, -30, 40], [14, -46, 52], [62, -24, 38], [94, -4, 26]] as const;
// biome-ignore format: a table.
const HIGHLIGHTS = [[2, -74, 24, 12], [-48, -50, 15, 8], [62, -46, 13, 7]] as const;

export function backdropCloud(parent: Element, theme: ThemeName = 'day') {
  const { cloud, cloudShade } = BACKDROP_THEMES[theme];
  const g = el(parent, 'g');
  path(g, outlineAt(7, 11), cloudShade);
  path(g, outlineAt(0, 0), verticalGradient(g, -96, 26, cloud));
  ovals(g, HIGHLIGHTS, '#FFFFFF', 0.85);
  return {
    g,
    pose(pose: { x: number; y: number; k?: number; opacity?: number }) {
      place(g, pose.x, pose.y, pose.k);
      // A pose without an opacity makes the cloud opaque again, so an earlier fade does not
      // linger.
      opacity(g, pose.opacity ?? 1);
    },
  };
}

function outlineAt(dx: number, dy: number): string {
  // The flat base runs clockwise like the billows joined to it, so their overlaps stay filled. At
  // offset 0 it reaches from y -18 to 24.
  const base = `M${dx - 79} ${dy - 18} h178 a21 21 0 0 1 0 42 h-178 a21 21 0 0 1 0 -42 Z`;
  return `${base} ${ovalsPath(BILLOWS.map(([x, y, r]) => [x + dx, y + dy, r]))}`;
}
