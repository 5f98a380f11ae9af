import type { LessonPhonics } from '../../course/weekly/lesson-skills.ts';
import type { TrapPlan } from '../../course/words/trap-drills.ts';
import type { MascotId } from '../../media/mascots/mascot-def.ts';
import type { QuizItem } from './quiz-items.ts';

/** All that the lesson screen shows of one week of the phonics course. */
export interface LessonRecord extends LessonPhonics {
  readonly title: string;
  readonly host: MascotId;
  readonly warmup: LessonWarmup;
  readonly song: LessonSong;
  readonly mini_story: MiniStory;
  /** The week's story of the library; the screen offers it only once it is approved. */
  readonly story_id?: string;
  readonly quiz_bank: readonly QuizItem[];
  readonly closing: LessonClosing;
  readonly traps?: TrapPlan;
  readonly enyi_task: EnyiTask;
}

export interface LessonWarmup {
  readonly contrast_pack_ids: readonly string[];
  readonly mouth_theatre: readonly MouthCue[];
}

export interface MouthCue {
  /** The adult says and acts it; the class copies. */
  readonly say: string;
  /** How the mouth makes it. */
  readonly tip: string;
}

export interface LessonSong {
  readonly title: string;
  readonly bpm: number;
  readonly lines: readonly SongLine[];
  readonly needs_review: true;
}

export interface SongLine {
  readonly text: string;
  readonly action: string;
  readonly beats: number;
}

export interface MiniStory {
  readonly panels: readonly StoryPanel[];
  /** The words in it that the class can sound out with the week's sounds. */
  readonly target_words: readonly string[];
  readonly needs_review: true;
}

export interface StoryPanel {
  readonly text_en: string;
  /** A page of book art, such as `g1w1-p1`. */
  readonly picture: string;
  readonly igbo_words?: readonly IgboGloss[];
}

export interface IgboGloss {
  readonly igbo: string;
  readonly en: string;
}

export interface LessonClosing {
  readonly en: string;
  readonly igbo: string;
  readonly needs_review: true;
}

/** What the Advanced readers do with the mini story. */
export interface EnyiTask {
  readonly why: string;
  /** As `normaliseWord` gives them. A word is marked wherever it stands, so none is in both lists. */
  readonly nouns: readonly string[];
  readonly verbs: readonly string[];
  readonly needs_review: true;
}
