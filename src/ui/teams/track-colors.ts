import type { Track } from '../../rules/model/tracks.ts';

export type TrackOrMentor = Track | 'MENTOR';

/** The strong colour of a track: borders, rings and text on its tint. */
export const TRACK_EDGES: Readonly<Record<TrackOrMentor, string>> = {
  B1: 'var(--b1-edge)',
  B2: 'var(--b2-edge)',
  INT: 'var(--int-edge)',
  ADV: 'var(--adv-edge)',
  MENTOR: 'var(--mentor-edge)',
};

/** The pale ground of a track. */
export const TRACK_TINTS: Readonly<Record<TrackOrMentor, string>> = {
  B1: 'var(--b1-tint)',
  B2: 'var(--b2-tint)',
  INT: 'var(--int-tint)',
  ADV: 'var(--adv-tint)',
  MENTOR: 'var(--mentor-tint)',
};

/** Style text that gives an element, and all in it, the colours of a track. */
export function bandStyle(track: Track): string {
  const color = `--${track.toLowerCase()}`;
  return [
    `--band: var(${color}-band)`,
    `--band-fg: var(${color}-band-fg)`,
    `--edge: var(${color}-edge)`,
    `--tint: var(${color}-tint)`,
    `--fill: var(${color})`,
  ].join('; ');
}
