/*
 * Turns the text that an author writes for one lesson into the full lesson script with its seven
 * screens. The lesson id comes from the red alert and picks the frame, the sounds and the picture
 * ids, so authors don't write these themselves. Small helpers then build the targets of each
 * track, the cards of the two upper tables and the actions of adults and children. Nothing is kept
 * between calls: the same arguments go through the same steps each time.
 */
import { isOneOf } from '../../base/fields.ts';
import { lessonOutline } from '../../rules/course/calendar/course-outline.ts';
import {
  freshCheckpoints,
  littleBookPictureIds,
  TAKE_HOME_REMINDER,
} from '../../rules/course/lesson/lesson-builders.ts';
import {
  type Checkpoint,
  type GameContent,
  type GameTier,
  type GroupWidget,
  type LessonScript,
  type LittleBook,
  type PictureStory,
  SCRIPT_ADULTS,
  type ScreenId,
  type ScriptAdult,
  STUDENT_ACTION_KEYS,
  type StationCard,
  type StudentActionKey,
  type TieredQuestions,
  type TrackTarget,
} from '../../rules/course/lesson/lesson-script.ts';
import type { RedAlert } from '../../rules/course/lesson/red-alert-lines.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { TRACKS, type Track } from '../../rules/model/tracks.ts';
import { LESSON_FRAMES } from './lesson-frames.ts';

/** What the author of a theme pack writes for one lesson. */
export interface LessonText {
  readonly theme: { readonly en: string; readonly ig: string };
  readonly focus: Readonly<Record<Track, string>>;
  readonly story: PictureStory;
  /**
   * The two fields left out are filled in by `seasonLesson`: the title is copied from `story`, so
   * the questions cannot name another story.
   */
  readonly questions: Omit<TieredQuestions, 'story_title' | 'needs_review'>;
  /**
   * B1 and B2 hold tools for the big screen, on P3 and P4 in turn. INT and ADV have a table card
   * on both of these screens.
   */
  readonly stations: {
    /** The tools at the big screen. */
    readonly B1: readonly GroupWidget[];
    readonly B2: readonly GroupWidget[];
    readonly INT: StationTask;
    readonly ADV: StationTask;
  };
  readonly game: Readonly<Record<GameTier, readonly string[]>>;
  readonly alien_words?: GameContent['alien_words'];
  /**
   * The pictures are left out because their ids follow from the art pack, the book and the lesson
   * number.
   */
  readonly books: Readonly<Record<'B1' | 'B2', Omit<LittleBook, 'pictures'>>>;
  readonly screens: Readonly<Record<ScreenId, ScreenParts>>;
  /** What the buddies read when it is not the day's little books. */
  readonly buddy_reading?: string;
  readonly reminder?: string;
  readonly checkpoints?: readonly Checkpoint[];
}

/**
 * One card serves both station screens: P3 shows the first step and P4 the second. With a single
 * step, both screens show the same line.
 */
export interface StationTask {
  readonly card_id: string;
  /** The line for the first half, and for the second where it differs. */
  readonly steps: readonly [first: string, second?: string];
}

/**
 * What each adult does, in full and as a cue, and what the children do. `{a cloth}` in an action marks what
 * the adult has to bring.
 */
export type ScreenParts = Readonly<Record<ScriptAdult, readonly [action: string, cue: string]>> &
  Readonly<Partial<Record<StudentActionKey, string>>>;

/**
 * The g flag is needed twice: `matchAll` throws without it, and `replace` would unwrap just the
 * first mark. An empty `{}` does not match and stays in the text.
 */
const MARKED_THING = /\{([^}]+)\}/g;

/** Joins a lesson's text with what follows from its number, its red alert and its books. */
export function seasonLesson(
  artPack: 'sa' | 'sb' | 'sc',
  alert: RedAlert,
  text: LessonText,
): LessonScript {
  // The alert decides which lesson this is. Passing the alert of another lesson would bring that
  // lesson's flashcards, game, sounds and picture ids along with it.
  const { lesson_id } = alert;
  const { flashcards, game_id } = LESSON_FRAMES[lesson_id];
  const { screens, stations, books, buddy_reading } = text;
  // For Season C's L07, the B1 book gives `sc-f1-l07` and the B2 book `sc-f2-l07`.
  const artFile = (book: 'f1' | 'f2') => `${artPack}-${book}-l${lesson_id.slice(1)}`;

  // The alert is split here: its `teacher` text goes to the lesson as a whole, its short `screen`
  // line to P3 and P4. At the tables the lead crosses over: INT starts with the teacher on P3 and
  // ADV on P4, so that the two groups never both start teacher-led.
  return {
    lesson_id,
    theme: text.theme,
    red_alert: alert.teacher,
    tracks: trackTargets(lesson_id, text.focus),
    checkpoints: text.checkpoints ?? freshCheckpoints(),
    screens: [
      {
        screen_id: 'P1',
        layout_mode: 'WHOLE_CLASS',
        big_screen_ui: { flashcards },
        ...actionsOf(screens.P1),
      },
      {
        screen_id: 'P2',
        layout_mode: 'WHOLE_CLASS',
        big_screen_ui: { flashcards: [], story: text.story },
        ...actionsOf(screens.P2),
      },
      {
        screen_id: 'P3',
        layout_mode: 'SPLIT_STATION',
        big_screen_ui: {
          left: { track: 'B1', red_alert: alert.screen, widgets: stations.B1 },
          right: {
            INT: stationCard(stations.INT, 0, 'TEACHER_LED'),
            ADV: stationCard(stations.ADV, 0, 'SELF_PACED'),
          },
        },
        ...actionsOf(screens.P3),
      },
      {
        screen_id: 'P4',
        layout_mode: 'SPLIT_STATION',
        big_screen_ui: {
          left: { track: 'B2', red_alert: alert.screen, widgets: stations.B2 },
          right: {
            INT: stationCard(stations.INT, 1, 'SELF_PACED'),
            ADV: stationCard(stations.ADV, 1, 'TEACHER_LED'),
          },
        },
        ...actionsOf(screens.P4),
      },
      {
        screen_id: 'P5',
        layout_mode: 'BUDDY_ENGINE',
        big_screen_ui: {
          reading: {
            B1: buddy_reading ?? books.B1.title,
            B2: buddy_reading ?? books.B2.title,
          },
        },
        ...actionsOf(screens.P5),
      },
      {
        screen_id: 'P6',
        layout_mode: 'GAME_AND_FOLD',
        big_screen_ui: {
          part: 'GAME',
          game_id,
          tiers: text.game,
          ...(text.alien_words && { alien_words: text.alien_words }),
        },
        ...actionsOf(screens.P6),
      },
      {
        screen_id: 'P7',
        layout_mode: 'GAME_AND_FOLD',
        big_screen_ui: { part: 'FOLD', reminder: text.reminder ?? TAKE_HOME_REMINDER },
        ...actionsOf(screens.P7),
      },
    ],
    minibooks: {
      B1: { ...books.B1, pictures: littleBookPictureIds(artFile('f1')) },
      B2: { ...books.B2, pictures: littleBookPictureIds(artFile('f2')) },
    },
    tiered_qa: { story_title: text.story.title, ...text.questions, needs_review: true },
    needs_review: true,
  };
}

/**
 * Joins three sources for each track: the label from the lesson's frame, the sounds from the
 * course outline and the author's focus.
 */
function trackTargets(
  lesson: LessonId,
  focus: Readonly<Record<Track, string>>,
): Record<Track, TrackTarget> {
  const target = (track: Track): TrackTarget => {
    const label = LESSON_FRAMES[lesson].labels[track];
    const { sounds = [] } = lessonOutline(track, lesson);
    // A missing label or an empty list of sounds leaves its key out altogether. Readers can
    // therefore test `phonemes` for presence to learn whether the track meets new sounds.
    return {
      ...(label && { jolly_group: label }),
      ...(sounds.length > 0 && { phonemes: sounds }),
      focus: focus[track],
    };
  };
  // `Object.fromEntries` forgets which keys it was given, hence the cast. It holds as long as
  // `TRACKS` lists every track.
  return Object.fromEntries(TRACKS.map(track => [track, target(track)])) as Record<
    Track,
    TrackTarget
  >;
}

/**
 * `half` picks the step, while `first_half` says how the group begins on that screen. The two are
 * independent, and `first_half` is passed on as it is. A missing second step falls back to the
 * first through the default in the parameter.
 */
function stationCard(
  { card_id, steps: [first, second = first] }: StationTask,
  half: 0 | 1,
  first_half: StationCard['first_half'],
): StationCard {
  return { card_id, instruction: half === 0 ? first : second, first_half };
}

/**
 * Splits one screen's parts into full actions, short cues, things to bring and children's actions.
 * An action "Lay out {a cloth}" for A2 comes out as "Lay out a cloth", and `things` gets `A2: ['a
 * cloth']`.
 */
function actionsOf(parts: ScreenParts) {
  // Part 0 is the action and part 1 the cue. The braces are taken off in both, but the words
  // inside them stay.
  const ofAdults = (part: 0 | 1) =>
    Object.fromEntries(
      SCRIPT_ADULTS.map(adult => [adult, parts[adult][part].replace(MARKED_THING, '$1')]),
    ) as Record<ScriptAdult, string>;
  // `flatMap` removes one level of arrays, so the double brackets leave an adult and list pair for
  // `Object.fromEntries`, and the empty array drops an adult who brings nothing.
  const things = SCRIPT_ADULTS.flatMap(adult => {
    // Things are collected from the action alone. A mark that stands just in a cue loses its
    // braces but never reaches the list.
    const marked = Array.from(parts[adult][0].matchAll(MARKED_THING), ([, thing = '']) => thing);
    return marked.length > 0 ? [[adult, marked]] : [];
  });
  // Adults and children share one object, so the children's lines are picked out by key. Their
  // text is passed on unchanged, braces included, so marks belong in the adults' actions.
  const children = Object.entries(parts).filter(([key]) => isOneOf(STUDENT_ACTION_KEYS, key));
  // `things` is left out when no adult has anything to bring, while `student_actions` is there
  // even when it is empty.
  return {
    teacher_actions: ofAdults(0),
    teacher_cues: ofAdults(1),
    ...(things.length > 0 && { things: Object.fromEntries(things) }),
    student_actions: Object.fromEntries(children) as Partial<Record<StudentActionKey, string>>,
  };
}
