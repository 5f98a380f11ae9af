import { clamp } from '../../base/clamp.ts';

const CAP_MIN = 10;
const CAP_MAX = 20;
const CAP_DEFAULT = 15;

/** The most minutes that a child practises in a day at home. */
export function clampDailyCap(value: unknown): number {
  if (typeof value !== 'number' || !Number.isFinite(value)) return CAP_DEFAULT;
  return clamp(Math.round(value), CAP_MIN, CAP_MAX);
}

export function homeDailyCap(device: { readonly home_daily_cap_min?: number }): number {
  return clampDailyCap(device.home_daily_cap_min);
}
