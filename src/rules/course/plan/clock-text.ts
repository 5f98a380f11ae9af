import { twoDigits } from '../../../base/figure-text.ts';

const MINUTES_PER_DAY = 1440;

/** Minutes after midnight of a time such as `9:05`; null when it is none. */
export function parseClock(text: string): number | null {
  const match = /^([01]?\d|2[0-3]):([0-5]\d)$/.exec(text.trim());
  return match && Number(match[1]) * 60 + Number(match[2]);
}

/** `09:05`, with seconds when a bell rings between two minutes; past midnight it starts again. */
export function minutesToClock(minutes: number): string {
  const seconds = Math.round(minutes * 60);
  const ofDay =
    ((seconds % (MINUTES_PER_DAY * 60)) + MINUTES_PER_DAY * 60) % (MINUTES_PER_DAY * 60);
  const parts = [Math.floor(ofDay / 3600), Math.floor(ofDay / 60) % 60, ofDay % 60];
  return (parts[2] === 0 ? parts.slice(0, 2) : parts).map(twoDigits).join(':');
}

/** The time some minutes after another; a start that can't be read counts as midnight. */
export function clockAt(startClock: string, minutes: number): string {
  return minutesToClock((parseClock(startClock) ?? 0) + minutes);
}
