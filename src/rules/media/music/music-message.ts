import { isFields, isOneOf, isText } from '../../../base/fields.ts';

export const MUSIC_CHANNEL = 'qv-music';

/** All that another window needs to tell where a track is, without being told again. */
export interface TrackClock {
  /** When position 0 was, in epoch milliseconds. */
  readonly start: number;
  /** The length in seconds. */
  readonly dur: number;
  readonly loop: boolean;
}

export type MusicNews =
  /** The sender plays this track or, without `pos`, is about to. */
  | { readonly t: 'PLAY'; readonly id: string; readonly pos?: TrackClock }
  /** The sender's track has stopped, and so shall any other. */
  | { readonly t: 'STOP' }
  /** A new window asks what plays. */
  | { readonly t: 'ASK' }
  | { readonly t: 'SEEK'; readonly id: string; readonly at: number };

export type MusicChannelMessage = MusicNews & { readonly from: string };

export function parseMusicChannelMessage(
  data: unknown,
  knownIds: readonly string[],
): MusicChannelMessage | null {
  if (!isFields(data) || !isText(data.from)) return null;
  const { t, from, id, at } = data;
  if (t === 'STOP' || t === 'ASK') return { t, from };
  if (!isOneOf(knownIds, id)) return null;
  if (t === 'PLAY') {
    const pos = parseClock(data.pos);
    return pos ? { t, from, id, pos } : { t, from, id };
  }
  return t === 'SEEK' && isNumber(at) ? { t, from, id, at: Math.max(0, at) } : null;
}

/** The position in seconds at a clock time. */
export function trackTimeAt({ start, dur, loop }: TrackClock, nowMs: number): number {
  const elapsed = Math.max(0, (nowMs - start) / 1000);
  return loop ? elapsed % dur : Math.min(elapsed, dur);
}

function parseClock(value: unknown): TrackClock | null {
  if (!isFields(value)) return null;
  const { start, dur, loop } = value;
  const isSound = isNumber(start) && isNumber(dur) && dur > 0 && typeof loop === 'boolean';
  return isSound ? { start, dur, loop } : null;
}

function isNumber(value: unknown): value is number {
  return Number.isFinite(value);
}
