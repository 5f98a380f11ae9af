import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import type { SoundButtonWord } from '../words/sound-buttons.ts';

/*
 * A lesson script is the whole plan of one club lesson: what the big screen shows, what each adult
 * does and says, what the children do, the two little books and the story questions. Scripts are
 * built-in content; `check-lesson.ts` holds their rules.
 */

export interface LessonScript {
  readonly lesson_id: LessonId;
  readonly theme: { readonly en: string; readonly ig: string };
  /** The adults' note on this lesson's hard sounds. */
  readonly red_alert: string;
  readonly tracks: Readonly<Record<Track, TrackTarget>>;
  /** One cue for each of the seven changes of a lesson. */
  readonly checkpoints: readonly Checkpoint[];
  /** `P1` to `P7`, in order. */
  readonly screens: readonly LessonScreen[];
  readonly minibooks: { readonly B1: LittleBook; readonly B2: LittleBook };
  readonly tiered_qa: TieredQuestions;
  readonly needs_review: true;
}

/** What a track works on. */
export interface TrackTarget {
  /** A label of the phonics stage, such as the sound group taught. */
  readonly jolly_group?: string;
  /** The lesson's new sounds; left out when there are none. */
  readonly phonemes?: readonly string[];
  readonly focus: string;
}

export interface Checkpoint {
  readonly chime: CheckpointChime;
  readonly banner: string;
}

export const CHECKPOINT_CHIMES = ['TRANSITION', 'SOFT_PING', 'ROTATION', 'CELEBRATION'] as const;
export type CheckpointChime = (typeof CHECKPOINT_CHIMES)[number];

export const SCREEN_IDS = ['P1', 'P2', 'P3', 'P4', 'P5', 'P6', 'P7'] as const;
export type ScreenId = (typeof SCREEN_IDS)[number];

export const SCREEN_LAYOUTS = {
  P1: 'WHOLE_CLASS',
  P2: 'WHOLE_CLASS',
  P3: 'SPLIT_STATION',
  P4: 'SPLIT_STATION',
  P5: 'BUDDY_ENGINE',
  P6: 'GAME_AND_FOLD',
  P7: 'GAME_AND_FOLD',
} as const satisfies Record<ScreenId, string>;
export type ScreenLayout = (typeof SCREEN_LAYOUTS)[ScreenId];

/** The adults of a lesson, by the labels of their seats. */
export const SCRIPT_ADULTS = ['A1', 'A2', 'A3'] as const;
export type ScriptAdult = (typeof SCRIPT_ADULTS)[number];

export const STUDENT_ACTION_KEYS = ['ALL', 'B1', 'B2', 'INT', 'ADV'] as const;
export type StudentActionKey = (typeof STUDENT_ACTION_KEYS)[number];

/** What people do while a screen is up. */
interface ScreenActions {
  readonly teacher_actions: Readonly<Record<ScriptAdult, string>>;
  /** The short form of the actions, at most 15 words each. */
  readonly teacher_cues?: Readonly<Record<ScriptAdult, string>>;
  /** What each adult has to bring, in the words of the action. */
  readonly things?: Readonly<Partial<Record<ScriptAdult, readonly string[]>>>;
  readonly student_actions: Readonly<Partial<Record<StudentActionKey, string>>>;
}

export interface WholeClassScreen extends ScreenActions {
  readonly screen_id: 'P1' | 'P2';
  readonly layout_mode: 'WHOLE_CLASS';
  readonly big_screen_ui: WholeClassContent;
}

export interface SplitStationScreen extends ScreenActions {
  readonly screen_id: 'P3' | 'P4';
  readonly layout_mode: 'SPLIT_STATION';
  readonly big_screen_ui: SplitStationContent;
}

export interface BuddyScreen extends ScreenActions {
  readonly screen_id: 'P5';
  readonly layout_mode: 'BUDDY_ENGINE';
  readonly big_screen_ui: BuddyContent;
}

export interface GameScreen extends ScreenActions {
  readonly screen_id: 'P6';
  readonly layout_mode: 'GAME_AND_FOLD';
  readonly big_screen_ui: GameContent;
}

export interface FoldScreen extends ScreenActions {
  readonly screen_id: 'P7';
  readonly layout_mode: 'GAME_AND_FOLD';
  readonly big_screen_ui: FoldContent;
}

export type LessonScreen =
  WholeClassScreen | SplitStationScreen | BuddyScreen | GameScreen | FoldScreen;

interface ScreenById {
  readonly P1: WholeClassScreen;
  readonly P2: WholeClassScreen;
  readonly P3: SplitStationScreen;
  readonly P4: SplitStationScreen;
  readonly P5: BuddyScreen;
  readonly P6: GameScreen;
  readonly P7: FoldScreen;
}

/** Flashcards, a picture-book story or both. */
export interface WholeClassContent {
  /** A sound id shows that sound's card, any other text a word card. */
  readonly flashcards: readonly string[];
  readonly story?: PictureStory;
}

export interface PictureStory {
  readonly title: string;
  readonly pages: readonly StoryPage[];
  /** The last word of a page, which the children say. */
  readonly completion?: { readonly word: string; readonly page: number };
}

export interface StoryPage {
  readonly text: string;
  readonly picture: PicturePlaceholder;
  readonly glosses?: readonly Gloss[];
}

/** An English word of a page with its Igbo. */
export interface Gloss {
  readonly word: string;
  readonly ig: string;
}

export interface PicturePlaceholder {
  readonly placeholder_id: string;
  /** One sentence that says what the picture shows. */
  readonly brief: string;
  /** Address of a picture that does not come from the picture table, such as a library book's. */
  readonly src?: string;
}

/** One Fundamental group at the big screen, the upper tracks at their tables. */
export interface SplitStationContent {
  readonly left: GroupPanel;
  readonly right: { readonly INT: StationCard; readonly ADV: StationCard };
}

export interface GroupPanel {
  readonly track: 'B1' | 'B2';
  /** The short line of the lesson's red alert. */
  readonly red_alert?: string;
  readonly widgets: readonly GroupWidget[];
  /** The board adds no dictation of its own to a lesson without any. */
  readonly no_dictation?: true;
}

export interface StationCard {
  /** A mission card (`#1A`), a bookmark or the name of a task. */
  readonly card_id: string;
  readonly instruction: string;
  /** A3 sits with one table at a time, so the two tables differ. */
  readonly first_half: 'TEACHER_LED' | 'SELF_PACED';
}

export const WIDGET_TYPES = [
  'SOUND_BUTTONS',
  'ARM_TAP',
  'MASK_DICTATION',
  'MINIMAL_PAIRS',
  'TRICKY_WORDS',
  'SENTENCES',
  'WORD_CHAIN',
] as const;
export type WidgetType = (typeof WIDGET_TYPES)[number];

export type GroupWidget =
  | {
      readonly type: 'SOUND_BUTTONS' | 'MASK_DICTATION' | 'WORD_CHAIN';
      readonly words: readonly SoundButtonWord[];
    }
  | { readonly type: 'ARM_TAP'; readonly words: readonly ArmTapWord[] }
  | { readonly type: 'MINIMAL_PAIRS'; readonly pairs: readonly SoundPair[] }
  | { readonly type: 'TRICKY_WORDS'; readonly words: readonly string[] }
  | {
      readonly type: 'SENTENCES';
      readonly lines: readonly string[];
      readonly hide_buttons: boolean;
    };

/** A word tapped down the arm, one sound a point. */
export interface ArmTapWord {
  readonly word: string;
  readonly phonemes: readonly string[];
  readonly picture?: PicturePlaceholder;
}

export interface SoundPair {
  readonly left: string;
  readonly right: string;
}

/** What each Fundamental track reads with its buddy. */
export interface BuddyContent {
  readonly reading: { readonly B1: string; readonly B2: string };
}

export interface GameContent {
  readonly part: 'GAME';
  readonly game_id: string;
  readonly tiers: Readonly<Record<GameTier, readonly string[]>> & {
    /** Only when the advanced readers are at another lesson than the intermediate ones. */
    readonly ADV?: readonly string[];
  };
  /** The made-up words among the tiers; only `REAL_OR_ALIEN` has them. */
  readonly alien_words?: readonly string[];
}

export const GAME_TIERS = ['B1', 'B2', 'INT_ADV'] as const;
export type GameTier = (typeof GAME_TIERS)[number];

export interface FoldContent {
  readonly part: 'FOLD';
  readonly reminder: string;
}

/** Folded from one sheet into eight pages. */
export interface LittleBook {
  readonly title: string;
  readonly warmup: readonly string[];
  readonly pages: readonly string[];
  /** One for each page; null for a page without a picture. */
  readonly pictures?: readonly (string | null)[];
}

/** The three layers that every lesson has. */
export const QA_LAYER_IDS = ['LITERAL', 'INFERENCE', 'MORAL'] as const;
export const SEQUENCE_LAYER = 'SEQUENCE';
export const SEQUENCE_LABEL = 'What Happened';
export type QaLayerId = (typeof QA_LAYER_IDS)[number];
export type StoryLayerId = QaLayerId | typeof SEQUENCE_LAYER;

/** The questions after the story; they stand on the big screen, so they name no level. */
export interface TieredQuestions {
  readonly story_title: string;
  readonly moral: string;
  readonly tiers: Readonly<Record<QaLayerId, StoryQuestion>> & {
    readonly SEQUENCE?: StoryQuestion;
  };
  readonly needs_review: true;
}

export interface StoryQuestion {
  readonly question: string;
  /** Only the first layer shows an answer. */
  readonly answer?: string;
  /** What the adult listens for. */
  readonly listen_for?: string;
  readonly igbo_hint?: readonly Gloss[];
}

/** Scripts take copies of these; a lesson may have banners of its own. */
export const SCREEN_CHANGE_CUES: readonly Checkpoint[] = [
  { chime: 'TRANSITION', banner: 'Time to move: into your groups.' },
  { chime: 'SOFT_PING', banner: 'Halfway: A3 changes table.' },
  { chime: 'ROTATION', banner: 'Children stay. A1 and A2 change groups.' },
  { chime: 'SOFT_PING', banner: 'Halfway: A3 changes table.' },
  { chime: 'TRANSITION', banner: 'Reading buddies.' },
  { chime: 'SOFT_PING', banner: 'Buddies: swap who reads.' },
  { chime: 'CELEBRATION', banner: 'Game time, then fold your little book.' },
];

export function screenOf<Id extends ScreenId>(
  script: Pick<LessonScript, 'screens'>,
  id: Id,
): ScreenById[Id] | undefined {
  return script.screens.find((screen): screen is ScreenById[Id] => screen.screen_id === id);
}

/** What the big screen shows a class in its group round. */
export function stationWidgets(script: Pick<LessonScript, 'screens'>, track: Track): GroupWidget[] {
  return script.screens.flatMap(screen =>
    screen.layout_mode === 'SPLIT_STATION' && screen.big_screen_ui.left.track === track
      ? screen.big_screen_ui.left.widgets
      : [],
  );
}
