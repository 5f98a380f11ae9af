import type { HomeProgressLevel } from '../assessment/skill/skill-enums.ts';
import type { HomePackId } from '../course/cards/home-packs.ts';
import type { MissionCard } from '../course/cards/mission-cards.ts';
import type { LessonScript } from '../course/lesson/lesson-script.ts';
import type { SoundButtonWord } from '../course/words/sound-buttons.ts';
import type { LessonId } from '../model/lesson-ids.ts';
import type { Track } from '../model/tracks.ts';

/** The plan that a family gets from the club. */
export interface PracticePayload {
  pack: HomePackId;
  track: Track;
  lesson: LessonId;
  week: number;
  /** The daily goal. */
  minutes: number;
  first_name: string;
  tip?: number;
  /** Sounds and words chosen for this child. */
  focus?: { sounds?: string[]; words?: string[]; alien_words?: string[] };
  issued_on: string;
  /** The child's levels in the order of `HOME_PROGRESS_SKILLS`; null for one not checked. */
  progress: readonly (HomeProgressLevel | null)[];
}

/** The lesson material of the plan's theme pack. */
export interface PracticeContent {
  lessons: readonly LessonScript[];
  cards: readonly MissionCard[];
  /** The made-up words of the plan's lesson and track, as `ALIEN_WORDS` writes them. */
  aliens: readonly string[];
  /** Every made-up word there is, in lower case. */
  known_aliens: ReadonlySet<string>;
}

export interface PageToken {
  before: string;
  text: string;
  word: SoundButtonWord | null;
  after: string;
}

export type HomeStep =
  | { kind: 'SOUND'; phoneme: string }
  | { kind: 'WORD'; word: SoundButtonWord; alien: boolean }
  | { kind: 'PAGE'; page: number; of: number; tokens: PageToken[]; picture?: string }
  | { kind: 'TEXT'; text: string; size: 'line' | 'word' }
  | { kind: 'QUESTION'; question: string; answer: string | null };

/** One plan on one day; every step of it follows from these. */
export interface Practice {
  plan: PracticePayload;
  content: PracticeContent;
  lesson: LessonScript | undefined;
  /** Moves the word lists on from day to day. */
  day: number;
}

export interface GateContent {
  title?: string;
  steps: HomeStep[];
}
