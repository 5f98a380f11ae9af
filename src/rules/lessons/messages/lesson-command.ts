/*
 * Defines the commands for the lesson screen and reads them from values of unknown origin. The
 * union says what a command may hold, and the table of readers below repeats it for run time, one
 * entry for each `type`, so a new command or field has to be added to both. Reading checks a value
 * only against fixed lists and simple limits. Whether a step, item or word exists in the lesson
 * now on show is left to the command handlers, which know the state.
 */
import { CLASS_GAME_IDS, type ClassGameId } from '../../course/games/class-games/class-game-ids.ts';
import {
  MIND_MAP_ZONES,
  type MindMapZone,
  NOTE_MAX_CHARS,
} from '../../course/games/class-games/game-notes.ts';
import { LESSON_MODULES, type LessonModule } from '../../course/plan/fixed-pacings.ts';
import type { TrapAction } from '../../course/words/trap-state.ts';
import { WRITE_ACTIONS, type WriteAction } from '../../media/writing/writing-run.ts';
import { STORY_STAGES, type StoryStage } from '../../stories/reading/story-stages.ts';
import { STATION_CLOCK_ACTIONS, type StationClockAction } from '../clocks/station-clock.ts';
import {
  GRAMMAR_TAGS,
  type GrammarTag,
  LEVEL_TIERS,
  type LevelTier,
} from '../levels/level-tiers.ts';
import type { SoundBoxAction } from '../sound-boxes.ts';
import {
  LESSON_SCREEN_TEAMS,
  type LessonTeam,
  QUIZ_FEEDBACKS,
  type QuizFeedback,
  RITUAL_OVERLAYS,
  type RitualOverlay,
} from './lesson-terms.ts';
import {
  byType,
  flag,
  listOf,
  nullable,
  oneOf,
  optional,
  text,
  UNSOUND,
  whole,
} from './readers.ts';

/**
 * The type below and the reader of TIMELINE both come from this list, so they cannot drift apart.
 * `as const` keeps the single names; without it the type would be any string.
 */
const TIMELINE_ACTIONS = ['START', 'PAUSE', 'RESUME', 'SKIP', 'EXTEND_5', 'EXTEND_1'] as const;
export type TimelineAction = (typeof TIMELINE_ACTIONS)[number];

/**
 * Moves go one place at a time, forward or back; a longer jump needs a command with an index, such
 * as GOTO or WORD_AT.
 */
type Delta = 1 | -1;

/** What an adult asks of the lesson screen. Without its `on` or `play`, a command toggles. */
export type LessonCommand =
  | { type: 'SCENE'; scene: LessonModule }
  | { type: 'FOLLOW' }
  | { type: 'STEP'; delta: Delta }
  | { type: 'GOTO'; step: number }
  | { type: 'TEAM'; team: LessonTeam }
  | { type: 'STORY'; story_id: string }
  /** Without a stage: the next one. */
  | { type: 'PVR'; stage?: StoryStage }
  | { type: 'TIMELINE'; action: TimelineAction }
  | { type: 'DARK'; on?: boolean }
  | { type: 'WAKE' }
  | { type: 'EYE_REST'; on?: boolean }
  /** Without an overlay: the next one. Null closes the call. */
  | { type: 'RITUAL'; overlay?: RitualOverlay | null }
  | { type: 'FOCUS'; on?: boolean }
  | { type: 'SCAFFOLDS'; on?: boolean }
  | { type: 'SONG'; play?: boolean }
  | { type: 'ELKONIN'; action: SoundBoxAction }
  | { type: 'TRAP'; action: TrapAction }
  | { type: 'WRITE'; action: WriteAction }
  | { type: 'STATIONS'; action: 'SHOW' | StationClockAction }
  | { type: 'LEAF'; delta: Delta }
  | { type: 'TIER'; tier: LevelTier | null }
  | { type: 'T4_PAGE'; delta: Delta }
  | { type: 'GRAMMAR'; tag: GrammarTag | null }
  | { type: 'WORD'; delta: Delta }
  | { type: 'WORD_AT'; index: number | null }
  | { type: 'QUIZ_SET'; quiz_item_ids: readonly string[] }
  | { type: 'QUIZ_SHOW'; index: number }
  | { type: 'QUIZ_REDRAW' }
  | { type: 'FEEDBACK'; feedback: QuizFeedback }
  /** Null is the quiz. */
  | { type: 'GAME'; game: ClassGameId | null }
  | { type: 'GAME_CYCLE' }
  | { type: 'GAME_NEXT' }
  | { type: 'GAME_RESTART' }
  /** Without an index: the cell under the cursor. */
  | { type: 'GAME_PICK'; index?: number }
  | { type: 'GAME_CURSOR'; delta: Delta }
  | { type: 'GAME_NOTE'; text: string; zone?: MindMapZone }
  | { type: 'GAME_UNNOTE' }
  | { type: 'STAR'; delta: Delta };

/**
 * Shared by the commands that step. Other numbers, 0 and 2 among them, are not in the list.
 */
const delta = oneOf([1, -1]);
/**
 * A missing value has to stay different from false: false switches off, while a missing one
 * toggles.
 */
const on = optional(flag);

/**
 * For `place` and `take` the box may be left out, as the keyboard does when it sends them;
 * `select` and `move` have to name theirs.
 */
const soundBoxAction = byType<SoundBoxAction>({
  select: { box: whole() },
  place: { box: optional(whole()) },
  take: { box: optional(whole()) },
  move: { from: whole(), to: whole() },
  reset: {},
  reveal: {},
  blend: {},
});

/**
 * `rand` has to lie in [0, 1): 0 passes and 1 does not. NaN fails both comparisons, and a number
 * written as a string fails the type check.
 */
const trapAction = byType<TrapAction>({
  go: {},
  reset: {},
  pick: { index: whole() },
  quiz: { rand: rand => (typeof rand === 'number' && rand >= 0 && rand < 1 ? rand : UNSOUND) },
});

/**
 * The limit itself still passes, and so does an empty note. `length` counts UTF-16 units, so most
 * emoji use up two or more.
 */
const noteText = (note: unknown) =>
  typeof note === 'string' && note.length <= NOTE_MAX_CHARS ? note : UNSOUND;

/**
 * The wrappers keep three cases of RITUAL apart: no overlay asks for the next one, null closes the
 * call, and a name opens that one. A field that is only `nullable`, such as the tier, has to be
 * sent even when it is null. A list for QUIZ_SET needs at least one id. GOTO with step 99 can pass
 * here in a lesson of 5 steps; its handler then leaves the state alone.
 */
const readCommand = byType<LessonCommand>({
  SCENE: { scene: oneOf(LESSON_MODULES) },
  FOLLOW: {},
  STEP: { delta },
  GOTO: { step: whole() },
  TEAM: { team: oneOf(LESSON_SCREEN_TEAMS) },
  STORY: { story_id: text },
  PVR: { stage: optional(oneOf(STORY_STAGES)) },
  TIMELINE: { action: oneOf(TIMELINE_ACTIONS) },
  DARK: { on },
  WAKE: {},
  EYE_REST: { on },
  RITUAL: { overlay: optional(nullable(oneOf(RITUAL_OVERLAYS))) },
  FOCUS: { on },
  SCAFFOLDS: { on },
  SONG: { play: on },
  ELKONIN: { action: soundBoxAction },
  TRAP: { action: trapAction },
  WRITE: { action: oneOf(WRITE_ACTIONS) },
  STATIONS: { action: oneOf(['SHOW', ...STATION_CLOCK_ACTIONS]) },
  LEAF: { delta },
  TIER: { tier: nullable(oneOf(LEVEL_TIERS)) },
  T4_PAGE: { delta },
  GRAMMAR: { tag: nullable(oneOf(GRAMMAR_TAGS)) },
  WORD: { delta },
  WORD_AT: { index: nullable(whole()) },
  QUIZ_SET: { quiz_item_ids: listOf(text, 1) },
  QUIZ_SHOW: { index: whole() },
  QUIZ_REDRAW: {},
  FEEDBACK: { feedback: oneOf(QUIZ_FEEDBACKS) },
  GAME: { game: nullable(oneOf(CLASS_GAME_IDS)) },
  GAME_CYCLE: {},
  GAME_NEXT: {},
  GAME_RESTART: {},
  GAME_PICK: { index: optional(whole()) },
  GAME_CURSOR: { delta },
  GAME_NOTE: { text: noteText, zone: optional(oneOf(MIND_MAP_ZONES)) },
  GAME_UNNOTE: {},
  STAR: { delta },
});

/** A clean copy of a command from another window or a phone; null when anything about it is off. */
export function parseLessonCommand(value: unknown): LessonCommand | null {
  // `UNSOUND` is a mark of its own because null is a proper value inside some commands. Only here,
  // for the command as a whole, does it become null, so callers need a single check.
  const command = readCommand(value);
  return command === UNSOUND ? null : command;
}
