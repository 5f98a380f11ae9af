import { riseFall, seg } from '../../rules/media/timing.ts';

export interface Timeline {
  readonly length: number;
  readonly cues: readonly { readonly name: string; readonly at: number; readonly dur: number }[];
}

interface CueSpan {
  readonly at: number;
  readonly dur: number;
  readonly end: number;
}

let timeline: Timeline = { length: 0, cues: [] };
/** A frame asks for dozens of cues. */
const spans = new Map<string, CueSpan>();

export function setTimeline(next: Timeline): void {
  if (next === timeline) return;
  timeline = next;
  spans.clear();
  for (const { name, at, dur } of next.cues) {
    if (!spans.has(name)) spans.set(name, { at, dur, end: at + dur });
  }
}

export function timelineLength(): number {
  return timeline.length;
}

export function cue(name: string): CueSpan {
  const span = spans.get(name);
  if (!span) throw new Error(`no cue named "${name}"`);
  return span;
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
