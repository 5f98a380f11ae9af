import { withChanges } from '../../../base/fields.ts';
import {
  type ClassGameState,
  firstOpenRound,
} from '../../course/games/class-games/class-game-play.ts';
import type { LessonModule } from '../../course/plan/fixed-pacings.ts';
import type { TrapState } from '../../course/words/trap-state.ts';
import type { WritingRun } from '../../media/writing/writing-run.ts';
import type { EyeRest, ScreenTimeCount } from '../clocks/screen-time.ts';
import { type SongPlayback, STOPPED_SONG } from '../clocks/song-clock.ts';
import { INITIAL_STATIONS, type StationsState } from '../clocks/station-clock.ts';
import type { GrammarTag, LevelTier } from '../levels/level-tiers.ts';
import type { LessonTeam, QuizFeedback, RitualOverlay } from '../messages/lesson-terms.ts';
import { DEFAULT_QUIZ_SET, type QuizSet } from '../records/quiz-sets.ts';
import type { SoundBoxState } from '../sound-box-state.ts';

/** What the lesson screen shows. It lives in that window only and is never stored or sent. */
export interface LessonScreenState extends ScreenTimeCount {
  readonly scene: LessonModule;
  readonly step: number;
  /** False from when an adult takes over until the timeline's next part. */
  readonly follow: boolean;
  /** The part of the timeline that was last followed, or in which the adult took over. */
  readonly part: number | null;
  readonly dark: boolean;
  readonly team: LessonTeam;
  readonly song: SongPlayback;
  /** This, `trap` and `write` are there exactly on their own kind of step. */
  readonly elkonin: SoundBoxState | null;
  readonly quiz: QuizSet;
  readonly feedback: QuizFeedback | null;
  /** Null means the lesson's own story. */
  readonly story_id: string | null;
  /** The dots and hearts under words. */
  readonly show_scaffolds: boolean;
  readonly focus: boolean;
  /** Null means the quiz. */
  readonly game: ClassGameState | null;
  readonly class_stars: number;
  readonly trap: TrapState | null;
  /** The level column that is shown big. */
  readonly focused_tier: LevelTier | null;
  /** The page of the Advanced story. */
  readonly t4_page: number;
  readonly grammar_tag: GrammarTag | null;
  /** The word under the read-along pointer. */
  readonly active_word: number | null;
  readonly write: WritingRun | null;
  readonly overlay: RitualOverlay | null;
  readonly eye_rest: EyeRest | null;
  readonly stations: StationsState;
  /** The `stepKey` of every step shown so far; the exit tree grows by them. */
  readonly visited: readonly string[];
  /** The leaves that adults added to the exit tree. */
  readonly leaf_bonus: number;
}

/** Not yet fitted to any content: a screen starts with `initialLessonState`. */
export function blankLessonState(team: LessonTeam, focus: boolean): LessonScreenState {
  return {
    scene: 'MOD_WARMUP',
    step: 0,
    follow: true,
    part: null,
    dark: false,
    team,
    song: STOPPED_SONG,
    elkonin: null,
    quiz: DEFAULT_QUIZ_SET,
    feedback: null,
    story_id: null,
    show_scaffolds: true,
    focus,
    game: null,
    class_stars: 0,
    trap: null,
    focused_tier: null,
    t4_page: 0,
    grammar_tag: null,
    active_word: null,
    write: null,
    overlay: null,
    eye_rest: null,
    screen_sec: 0,
    screen_since_ms: null,
    stations: INITIAL_STATIONS,
    visited: [],
    leaf_bonus: 0,
  };
}

export function goToStep(state: LessonScreenState, step: number): LessonScreenState {
  return withChanges(state, { step, song: STOPPED_SONG, feedback: null, active_word: null });
}

/** Hands-on time begins dark, and a game goes on where the class left it. */
export function enterScene(state: LessonScreenState, scene: LessonModule): LessonScreenState {
  const step = scene === 'MOD_GAME_QUIZ' && state.game ? firstOpenRound(state.game) : 0;
  return withChanges(goToStep(state, step), {
    scene,
    dark: scene === 'MOD_UTILITY',
    focused_tier: null,
    t4_page: 0,
    grammar_tag: null,
  });
}

export function stepKey(scene: LessonModule, step: number): string {
  return `${scene}:${step}`;
}
