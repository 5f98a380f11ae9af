/*
 * Works out where a song stands from its tempo, its lines and a stored playback, without a running
 * timer. A playback holds an offset and, while playing, the moment it started; `songPositionMs`
 * turns these into a position, which `songPosition` maps to the count-in, a line or the end.
 * `toggleSong` builds the next playback from the same position.
 */
import type { LessonSong } from '../records/lesson-record.ts';

export const SONG_STATUSES = ['STOPPED', 'PLAYING', 'PAUSED'] as const;
export type SongStatus = (typeof SONG_STATUSES)[number];

export interface SongPlayback {
  readonly status: SongStatus;
  /** Where the song was last paused. */
  readonly offset_ms: number;
  readonly started_at_ms: number | null;
}

export interface SongPosition {
  /** Null before the first line and after the last. */
  readonly line: number | null;
  readonly counting_in: boolean;
  readonly finished: boolean;
  readonly next_change_ms: number | null;
}

export type SongBeats = Pick<LessonSong, 'bpm' | 'lines'>;

export const STOPPED_SONG: SongPlayback = { status: 'STOPPED', offset_ms: 0, started_at_ms: null };

export const COUNT_IN_BEATS = 4;

export function beatsToMs({ bpm }: SongBeats, beats: number): number {
  return (beats * 60_000) / bpm;
}

export function songLengthMs(song: SongBeats): number {
  // The sum starts at the count-in: two lines of 4 beats make 12 beats, or 12,000 ms at 60 beats a
  // minute.
  const beats = song.lines.reduce((sum, line) => sum + line.beats, COUNT_IN_BEATS);
  return beatsToMs(song, beats);
}

export function songPositionMs(playback: SongPlayback, now_ms: number): number {
  const { status, offset_ms, started_at_ms } = playback;
  if (status !== 'PLAYING' || started_at_ms === null) return offset_ms;
  // A reading earlier than the start counts as no time passed.
  return offset_ms + Math.max(0, now_ms - started_at_ms);
}

export function songPosition(song: SongBeats, position_ms: number): SongPosition {
  let beats = COUNT_IN_BEATS;
  // Reads `beats` afresh at each call, so it gives the time to the end of whichever part has been
  // reached. A position exactly on a boundary has 0 left and belongs to the next part.
  const msLeft = () => beatsToMs(song, beats) - position_ms;
  if (msLeft() > 0) {
    return { line: null, counting_in: true, finished: false, next_change_ms: msLeft() };
  }
  for (const [line, sung] of song.lines.entries()) {
    beats += sung.beats;
    if (msLeft() > 0) {
      return { line, counting_in: false, finished: false, next_change_ms: msLeft() };
    }
  }
  return { line: null, counting_in: false, finished: true, next_change_ms: null };
}

/** Plays or pauses; without `play`, the other of the two. */
export function toggleSong(
  playback: SongPlayback,
  song: SongBeats,
  now_ms: number,
  play?: boolean,
): SongPlayback {
  const position = songPositionMs(playback, now_ms);
  const isOver = position >= songLengthMs(song);
  const isRunning = playback.status === 'PLAYING';
  const isHeard = isRunning && !isOver;
  // One press starts a song again, also in the moment before its end is noticed.
  if (play ?? !isHeard) {
    if (isHeard) return playback;
    return { status: 'PLAYING', offset_ms: isOver ? 0 : position, started_at_ms: now_ms };
  }
  // A song that has run past its end keeps that position when paused, so the next play finds it
  // over and starts from 0.
  return isRunning ? { status: 'PAUSED', offset_ms: position, started_at_ms: null } : playback;
}
