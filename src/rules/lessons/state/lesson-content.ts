import type { ClassGameContent } from '../../course/games/class-games/game-content.ts';
import type { Phoneme } from '../../course/words/phonemes.ts';
import type { TrapCatalogue } from '../../course/words/trap-drills.ts';
import type { ContrastPack, PhonicsLexicon } from '../../course/words/week-words.ts';
import type { LetterStroke } from '../../media/writing/stroke-path.ts';
import type { TierTexts } from '../levels/level-texts.ts';
import type { LessonRecord } from '../records/lesson-record.ts';
import type { TimelinePosition } from './timeline-position.ts';

/** What the lesson screen's rules are given beside the state. */
export interface LessonContext {
  readonly content: LessonContent;
  /** Null when no timeline runs. */
  readonly timeline: TimelinePosition | null;
  readonly now_ms: number;
}

/** What there is to show. The screen makes it anew when the team or the story changes. */
export interface LessonContent extends ClassGameContent {
  /** The lesson that the shown team takes this week. */
  readonly pack: LessonRecord | null;
  /** The lesson whose song the warm-up sings. */
  readonly warmup_pack: LessonRecord | null;
  readonly catalog: PhonicsLexicon;
  /** Only ever an approved story. */
  readonly story: StoryFacts | null;
  /** Without them the lesson has no drills. */
  readonly traps?: {
    readonly catalog: TrapCatalogue;
    readonly contrast_packs: readonly ContrastPack[];
  };
  /** Without it the lesson shows no writing. */
  readonly writing?: {
    readonly phonemes: readonly Pick<Phoneme, 'id' | 'grapheme'>[];
    readonly letters: readonly LetterStroke[];
  };
  /** How many pages the Advanced story has. */
  readonly t4_pages?: number;
  readonly tier_texts?: TierTexts;
}

export interface StoryFacts {
  readonly story_id: string;
  readonly pages: number;
  readonly questions: number;
  readonly page_texts: readonly string[];
}
