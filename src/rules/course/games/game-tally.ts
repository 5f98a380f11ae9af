import { clamp } from '../../../base/clamp.ts';
import type { GameCue } from './class-games/game-cues.ts';

/* What the lesson's class games and the club's game board both keep: stars, finished rounds and a seed. */

export const CLASS_STAR_CHEER: GameCue = { igbo: 'Ọ dị mma!', en: 'Well done!' };

const MAX_STARS = 12;

export function addClassStars(stars: number, delta: number): number {
  return clamp(stars + delta, 0, MAX_STARS);
}

/** The list with the number in its place, once. */
export function withDone(done: readonly number[], finished: number): readonly number[] {
  return done.includes(finished) ? done : [...done, finished].sort((a, b) => a - b);
}

/** Any number as a seed that every device reads alike: whole, from 0 to 2147483647. */
export function gameSeed(seed: number): number {
  return Math.abs(Math.trunc(seed)) % 2 ** 31;
}
