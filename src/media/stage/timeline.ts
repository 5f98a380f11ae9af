import { riseFall, seg } from '../../rules/media/timing.ts';

export interface Timeline {
  readonly length: number;
  readonly cues: readonly { readonly name: string; readonly at: number; readonly dur: number }[];
}

let timeline: Timeline = { length: 0, cues: [] };

export function setTimeline(next: Timeline): void {
  timeline = next;
}

export function timelineLength(): number {
  return timeline.length;
}

export function cue(name: string): { at: number; dur: number; end: number } {
  const found = timeline.cues.find(each => each.name === name);
  if (!found) throw new Error(`no cue named "${name}"`);
  return { at: found.at, dur: found.dur, end: found.at + found.dur };
}

export function during(t: number, name: string, pad = 0): boolean {
  const { at, end } = cue(name);
  return t >= at - pad && t <= end + pad;
}

export function progress(t: number, name: string): number {
  const { at, end } = cue(name);
  return seg(t, at, end);
}

/** Rises before the cue, is 1 while it sounds, and falls after it. */
export function around(t: number, name: string, before = 0.3, after = 0.3): number {
  const { at, end } = cue(name);
  return riseFall(t, at - before, at, end, end + after);
}

/** One value in the first part of a cue and another in the rest: a mouth that changes within a sound. */
export function glide<const A, const B>(t: number, name: string, a: A, b: B, split = 0.5) {
  if (!during(t, name)) return null;
  return progress(t, name) < split ? a : b;
}

/** The mouth of someone who speaks a line: it opens and shuts while the cue lasts. */
export function talking(t: number, name: string): 'a' | null {
  return during(t, name) && Math.sin(14 * t) > 0 ? 'a' : null;
}
