/*
 * Holds the table of tracks and what hangs on it: the id types, the lookup, the clip path and the
 * time label. The types follow the table, so a new row widens `TrackId`, and a new row of kind
 * `SFX` widens `EffectId` too. The path is built from the id alone, without a look at the table.
 */
import { minutesSecondsText } from '../../../base/figure-text.ts';

export const MUSIC_TRACKS = [
  { id: 'theme', kind: 'SONG', seconds: 86.41, label: 'Come and Read' },
  { id: 'goodbye', kind: 'SONG', seconds: 51.08, label: 'See You Again' },
  { id: 'calm', kind: 'LOOP', seconds: 181.69, label: 'Calm music, no singing' },
  { id: 'thinking', kind: 'LOOP', seconds: 11.42, label: 'Thinking music' },
  { id: 'transition', kind: 'SONG', seconds: 4.51, label: 'Block change tune' },
  { id: 'story-intro', kind: 'SONG', seconds: 5.81, label: 'Story time tune' },
  { id: 'sfx-right', kind: 'SFX', seconds: 1.19, label: 'Right' },
  { id: 'sfx-soft', kind: 'SFX', seconds: 1.19, label: 'Try again' },
  { id: 'sfx-cheer', kind: 'SFX', seconds: 1.36, label: 'Cheer' },
  { id: 'sfx-badge', kind: 'SFX', seconds: 3.81, label: 'Well done' },
  { id: 'sfx-call', kind: 'SFX', seconds: 2.09, label: 'Call' },
  { id: 'sfx-hush', kind: 'SFX', seconds: 7.58, label: 'Quiet signal' },
] as const;

/** A song plays once, a loop until it is stopped, an effect over whatever else plays. */
export type MusicTrack = (typeof MUSIC_TRACKS)[number];
export type TrackId = MusicTrack['id'];
export type EffectId = Extract<MusicTrack, { kind: 'SFX' }>['id'];

export const DASHBOARD_TRACKS: readonly TrackId[] = ['theme', 'goodbye', 'calm'];

/**
 * Takes any string, so an id that no row has gives undefined.
 */
export function musicTrack(id: string): MusicTrack | undefined {
  return MUSIC_TRACKS.find(track => track.id === id);
}

export function musicTrackPath(id: string): string {
  return `audio/music/${id}.opus`;
}

/** A jingle that still plays stops when the adult steps on. */
export function isJingle(id: string): boolean {
  return id === 'theme' || id === 'transition' || id === 'story-intro';
}

/**
 * Fractions are dropped, so 86.41 goes on as 86; NaN, infinity and negative numbers count as 0.
 */
export function formatTrackTime(seconds: number): string {
  return minutesSecondsText(Number.isFinite(seconds) && seconds > 0 ? Math.floor(seconds) : 0);
}
