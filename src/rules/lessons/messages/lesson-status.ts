import {
  type ClassGameStatus,
  parseGameStatus,
} from '../../course/games/class-games/game-status.ts';
import { LESSON_MODULES, type LessonModule } from '../../course/plan/fixed-pacings.ts';
import { isLessonUnit, type LessonUnit } from '../../course/weekly/lesson-units.ts';
import type { QuizPrompt } from '../../course/words/trap-state.ts';
import { STORY_STAGES, type StoryStage } from '../../stories/reading/story-stages.ts';
import { SONG_STATUSES, type SongStatus } from '../clocks/song-clock.ts';
import {
  INITIAL_STATIONS,
  STATION_CLOCKS,
  STATION_COUNT,
  STATION_MINUTES,
  type StationsState,
} from '../clocks/station-clock.ts';
import {
  GRAMMAR_TAGS,
  type GrammarTag,
  LEVEL_TIERS,
  type LevelTier,
} from '../levels/level-tiers.ts';
import { BLEND_STAGES, type BlendStage } from '../sound-box-state.ts';
import {
  EXIT_TREE_LEAVES,
  LESSON_SCREEN_TEAMS,
  type LessonTeam,
  QUIZ_FEEDBACKS,
  type QuizFeedback,
  RITUAL_OVERLAYS,
  type RitualOverlay,
  STEP_KINDS,
  type StepKind,
} from './lesson-terms.ts';
import {
  flag,
  listOf,
  nullable,
  oneOf,
  optional,
  passing,
  type Reader,
  shaped,
  text,
  UNSOUND,
  whole,
} from './readers.ts';

/** All that the controls know of the lesson screen. */
export interface LessonStatus {
  readonly scene: LessonModule;
  readonly step: number;
  readonly steps: number;
  readonly step_kind: StepKind;
  /** The screen follows the session's timeline. */
  readonly follow: boolean;
  readonly dark: boolean;
  readonly team: LessonTeam;
  readonly song: SongStatus;
  readonly feedback: QuizFeedback | null;
  readonly unit: LessonUnit | null;
  readonly quiz_item_ids: readonly string[];
  readonly show_scaffolds: boolean;
  readonly focus: boolean;
  /** The stage of the story: preview, view or review. */
  readonly pvr: StoryStage | null;
  readonly elkonin_blend: BlendStage | null;
  readonly game: ClassGameStatus | null;
  readonly class_stars: number;
  readonly focused_tier: LevelTier | null;
  /** The page of the Advanced story, and how many it has. */
  readonly t4_page: number;
  readonly t4_pages: number;
  readonly grammar_tag: GrammarTag | null;
  /** The word under the read-along pointer, and how many it can read on this step. */
  readonly active_word: number | null;
  readonly words: number;
  readonly write: WritingStatus | null;
  readonly overlay: RitualOverlay | null;
  readonly eye_rest: boolean;
  /** Lit seconds since the last eye rest. */
  readonly screen_sec: number;
  readonly stations: StationsStatus;
  readonly exit_leaves: number;
  readonly trap_quiz: QuizPrompt | null;
  /** The word that the class is to hear, and that the screen does not tell. */
  readonly say?: string | undefined;
}

export interface WritingStatus {
  readonly graphemes: readonly string[];
  readonly stopped: boolean;
}

export type StationsStatus = Pick<StationsState, 'rotation' | 'clock' | 'minutes'>;

/** For fields that an older screen does not send: missing or null, they read as `absent`. */
function orElse<Value>(absent: Value, read: Reader<Value>): Reader<Value> {
  return value => read(value ?? absent);
}

function orNull<Value>(read: Reader<Value>): Reader<Value | null> {
  return orElse(null, nullable(read));
}

/** As `orElse`, but null is unsound. */
function ifMissing<Value>(absent: Value, read: Reader<Value>): Reader<Value> {
  return value => read(value === undefined ? absent : value);
}

const stations = shaped<StationsStatus>({
  rotation: whole(0, STATION_COUNT - 1),
  clock: oneOf(STATION_CLOCKS),
  minutes: whole(STATION_MINUTES.min, STATION_MINUTES.max),
});

const readStatus = shaped<LessonStatus>({
  scene: oneOf(LESSON_MODULES),
  step: whole(),
  steps: whole(),
  step_kind: oneOf(STEP_KINDS),
  follow: flag,
  dark: flag,
  team: oneOf(LESSON_SCREEN_TEAMS),
  song: oneOf(SONG_STATUSES),
  feedback: nullable(oneOf(QUIZ_FEEDBACKS)),
  unit: nullable(passing(isLessonUnit)),
  quiz_item_ids: listOf(text),
  show_scaffolds: ifMissing(true, flag),
  focus: orElse(false, flag),
  pvr: orNull(oneOf(STORY_STAGES)),
  elkonin_blend: orNull(oneOf(BLEND_STAGES)),
  game: orNull<ClassGameStatus>(game => parseGameStatus(game) ?? UNSOUND),
  class_stars: ifMissing(0, whole()),
  focused_tier: orNull(oneOf(LEVEL_TIERS)),
  t4_page: orElse(0, whole()),
  t4_pages: orElse(0, whole()),
  grammar_tag: orNull(oneOf(GRAMMAR_TAGS)),
  active_word: orNull(whole()),
  words: orElse(0, whole()),
  write: orNull(shaped<WritingStatus>({ graphemes: listOf(text, 1), stopped: flag })),
  overlay: orNull(oneOf(RITUAL_OVERLAYS)),
  eye_rest: orElse(false, flag),
  screen_sec: orElse(0, whole()),
  stations: orElse<StationsStatus>(INITIAL_STATIONS, stations),
  exit_leaves: orElse(0, whole(0, EXIT_TREE_LEAVES)),
  trap_quiz: orNull(shaped<QuizPrompt>({ word: text, hand: oneOf(['LEFT', 'RIGHT']) })),
  say: optional(text),
});

/** A clean copy of a status from another window or device; null when anything about it is off. */
export function parseLessonStatus(value: unknown): LessonStatus | null {
  const status = readStatus(value);
  return status !== UNSOUND && isInRange(status) ? status : null;
}

function isInRange({ step, steps, t4_page, t4_pages, active_word, words }: LessonStatus): boolean {
  const isOnAWord = active_word === null || active_word < words;
  return step < steps && t4_page < Math.max(1, t4_pages) && isOnAWord;
}
