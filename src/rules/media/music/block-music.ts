import type { EffectId, TrackId } from './music-tracks.ts';

/** What the music key of the big screen plays: first the effect, if any, then the track. */
export interface BlockMusic {
  readonly lead: EffectId | null;
  readonly music: TrackId;
}

/** How long a music notice stays on the big screen. */
export const MUSIC_HINT_MS = 2000;

const CALM_VIEWS: readonly string[] = ['BREAK', 'P7', 'P5', 'QUIET', 'CUSTOM'];

export function musicForBlock(
  view: string,
  { atStart, isLast }: { atStart: boolean; isLast: boolean },
): BlockMusic | null {
  if (atStart) return { lead: null, music: 'theme' };
  if (isLast) return { lead: 'sfx-badge', music: 'goodbye' };
  if (view === 'QA') return { lead: null, music: 'thinking' };
  return CALM_VIEWS.includes(view) ? { lead: null, music: 'calm' } : null;
}

/** Why the music key plays nothing. */
export function musicNotice(music: BlockMusic | null, isOn: boolean): string | null {
  if (!isOn) return 'Music is off';
  return music ? null : 'No music on this screen';
}

export function jingleForMove(move: {
  forward: boolean;
  firstStory: boolean;
  transitions: boolean;
}): TrackId | null {
  if (!move.forward) return null;
  if (move.firstStory) return 'story-intro';
  return move.transitions ? 'transition' : null;
}

/** The effect for a changed class score; a target of 0 is none. */
export function scoreSound(before: number, after: number, target: number): EffectId | null {
  if (after > before) return target > 0 && after >= target ? 'sfx-cheer' : 'sfx-right';
  return after < before ? 'sfx-soft' : null;
}
