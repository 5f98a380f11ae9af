import { clamp } from '../../../base/clamp.ts';
import { shortLevelName } from '../../model/levels.ts';
import type { GrowthAxis, TierBand } from './growth-chart.ts';

/** Room for the rows' names, in pixels like every length here. */
export const GUTTER = 84;
const RIGHT_MARGIN = 12;
const LEAST_WIDTH = 240;
const WIDTH_UNTIL_MEASURED = 640;

export interface ChartScale {
  width: number;
  /** Where a week position lies across a lane. */
  at: (x: number) => number;
}

export function chartScale({ today_x }: GrowthAxis, measuredWidth: number | null): ChartScale {
  const width = Math.max(LEAST_WIDTH, measuredWidth ?? WIDTH_UNTIL_MEASURED);
  const perWeek = (width - GUTTER - RIGHT_MARGIN) / Math.max(today_x, 1);
  return { width, at: x => GUTTER + x * perWeek };
}

/** As large as the closest two sessions allow. */
export function dotRadius(places: readonly number[]): number {
  const gaps = places.slice(1).map((place, i) => place - places[i]!);
  return clamp(0.36 * Math.min(...gaps), 1.8, 4.6);
}

/** The longest name that fits into a band. */
export function bandLabel({ tier, label }: Pick<TierBand, 'tier' | 'label'>, width: number) {
  if (tier === 'MENTOR') return width >= 84 ? label : null;
  if (width >= 112) return label;
  return width >= 28 ? shortLevelName(tier) : null;
}

/** Which of these ascending places get a label, so that none runs into the next; the newest win. */
export function labelsWithRoom(places: readonly number[], labelWidth: number): boolean[] {
  let next = Number.POSITIVE_INFINITY;
  const hasRoom = [...places].reverse().map(place => {
    if (next - place < labelWidth) return false;
    next = place;
    return true;
  });
  return hasRoom.reverse();
}
