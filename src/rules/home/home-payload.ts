import type { ThemePackId } from '../model/club-constants.ts';
import type { Track } from '../model/tracks.ts';
import type { PracticePayload } from './home-step.ts';

/** Sounds and words chosen for one child. */
export interface HomeFocus {
  sounds: string[];
  words: string[];
  alien_words: string[];
}

/** All that a class link or a child code says. */
export interface HomePayload extends PracticePayload {
  /** "C07"; empty in a class link, which names no child. */
  ref: string;
  tip: number;
  /** Minutes a day before the rest screen. */
  cap: number;
  /** Left out for Season A. */
  theme_pack?: ThemePackId;
  focus?: HomeFocus;
}

/** What a family's phone keeps for one track. */
export interface HomePlan {
  level: Track;
  kind: 'CHILD' | 'CLASS';
  /** The text that it was opened from. */
  raw: string;
  payload: HomePayload;
  saved_at: string;
  /** The weeks opened on this phone, the latest last. */
  weeks: number[];
}

export function hasProgress({ progress }: Pick<HomePayload, 'progress'>): boolean {
  return progress.some(level => level !== null);
}
