/*
 * Cuts a lesson script down to what one class needs and combines the sheets of several classes
 * into one shared warm-up. `classLessonSheet` takes from each screen the part that belongs to a
 * track, and `lessonSetSheets` repeats this for the tracks with a lesson. The warm-up functions
 * then work on those sheets: the lowest track supplies the base cards, and Fundamental classes on
 * another lesson add their sounds. A missing screen leads to an empty list or null, not to an
 * error.
 */
import type { ThemePackId } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { type ClubTier, lessonTrackOfTier } from '../../model/tiers.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';
import { lessonOutline } from '../calendar/course-outline.ts';
import type { LessonSet } from '../calendar/lesson-sets.ts';
import type { TrickyFamily } from '../words/lists/tricky-words.ts';
import {
  type GroupPanel,
  type LessonScript,
  type LittleBook,
  type ScriptAdult,
  type SplitStationScreen,
  type StationCard,
  screenOf,
  type TrackTarget,
} from './lesson-script.ts';
import { spiralFlashcards, type WarmUpSignal } from './warm-up-spiral.ts';

/** Everything that one class does in a lesson. */
export interface LessonSheet {
  readonly pack: ThemePackId;
  readonly level: Track;
  readonly lesson_id: LessonId;
  readonly target: TrackTarget;
  /**
   * This list and the next two come from the course outline, not from the script, and are empty
   * when the outline has none.
   */
  readonly sounds: readonly string[];
  readonly patterns: readonly string[];
  readonly tricky: readonly string[];
  /** What the big screen shows the class in its half of the group work. */
  readonly left: (Omit<GroupPanel, 'track'> & { readonly screen: 'P3' | 'P4' }) | null;
  /** The class's cards at its own table. */
  readonly missions: readonly (StationCard & { readonly screen: 'P3' | 'P4' })[];
  /**
   * Null for INT and ADV, as is `buddy_reading`, which is also null when the script has no P5.
   */
  readonly minibook: LittleBook | null;
  readonly buddy_reading: string | null;
  /**
   * `aliens` is a subset of `words`, so the two must not be added together.
   */
  readonly game: { readonly words: readonly string[]; readonly aliens: readonly string[] };
  /** What the adult of this class does in each half of the group work. */
  readonly prompts: readonly StationPrompt[];
  readonly student_actions: readonly {
    readonly screen: 'P3' | 'P4' | 'P5';
    readonly text: string;
  }[];
}

export interface StationPrompt {
  readonly screen: 'P3' | 'P4';
  readonly adult: ScriptAdult;
  readonly action: string;
  readonly cue?: string;
}

/**
 * These shape only the lowest class's cards; the sounds added for other classes are not affected
 * by them.
 */
export interface SpiralOptions {
  readonly signal?: WarmUpSignal | null;
  readonly families?: readonly TrickyFamily[] | null;
}

/** Mentors work from the sheet of the Advanced track. */
export function classLessonSheet(
  pack: ThemePackId,
  lesson: LessonScript,
  level: ClubTier,
): LessonSheet {
  const track = lessonTrackOfTier(level);
  const { sounds = [], patterns = [], tricky = [] } = lessonOutline(track, lesson.lesson_id);
  // P3 before P4 sets the order of missions and prompts. A screen that the script lacks drops out
  // of both.
  const stations = [screenOf(lesson, 'P3'), screenOf(lesson, 'P4')].filter(
    screen => screen !== undefined,
  );
  // As a constant condition on a constant, this also narrows the type of `track`, which lets
  // `minibooks[track]` and `right[track]` compile below.
  const isFundamental = track === 'B1' || track === 'B2';
  return {
    pack,
    level: track,
    lesson_id: lesson.lesson_id,
    target: lesson.tracks[track],
    sounds,
    patterns,
    tricky,
    left: stations.flatMap(screen => panelFor(screen, track) ?? []).at(-1) ?? null,
    missions: isFundamental
      ? []
      : stations.map(({ screen_id, big_screen_ui }) => ({
          screen: screen_id,
          ...big_screen_ui.right[track],
        })),
    minibook: isFundamental ? lesson.minibooks[track] : null,
    buddy_reading: isFundamental
      ? (screenOf(lesson, 'P5')?.big_screen_ui.reading[track] ?? null)
      : null,
    game: gameWords(lesson, track),
    prompts: stations.map(screen => promptFor(screen, track)),
    student_actions: (['P3', 'P4', 'P5'] as const).flatMap(screen => {
      // A screen without text for this track gives no entry, so the list can be shorter than
      // three.
      const text = screenOf(lesson, screen)?.student_actions[track];
      return text ? { screen, text } : [];
    }),
  };
}

/** The sheets of the tracks that have a lesson. */
export function lessonSetSheets({ pack, lessons }: LessonSet): LessonSheet[] {
  // The sheets come out in the order of `TRACKS`; a track with no lesson adds nothing.
  return TRACKS.flatMap(track => {
    const lesson = lessons[track];
    return lesson ? classLessonSheet(pack, lesson, track) : [];
  });
}

export function lessonFlashcards(lesson: Pick<LessonScript, 'screens'>): readonly string[] {
  return screenOf(lesson, 'P1')?.big_screen_ui.flashcards ?? [];
}

/** The shared warm-up: the lowest class's cards and the new sounds of classes elsewhere. */
export function spiralCardsForSheets(
  sheets: readonly LessonSheet[],
  flashcardsOf: (sheet: LessonSheet) => readonly string[],
  { signal, families }: SpiralOptions = {},
): string[] {
  const lowest = lowestSheet(sheets);
  if (!lowest) return [];
  const cards = spiralFlashcards(lowest.lesson_id, flashcardsOf(lowest), signal, families);
  // The base cards keep their order and the extra sounds follow, less those already on a card.
  // With B1 on L03 and B2 on L05, `y`, `x` and `ch` come after the cards of L03.
  return [...cards, ...extraSpiralSounds(sheets).filter(sound => !cards.includes(sound))];
}

export function lessonSetSpiralCards(
  set: LessonSet,
  options: SpiralOptions = {},
  flashcardsOf: (lesson: LessonScript) => readonly string[] = lessonFlashcards,
): string[] {
  return spiralCardsForSheets(
    lessonSetSheets(set),
    ({ level }) => {
      // A sheet does not carry its script, so the script is looked up again by track.
      const lesson = set.lessons[level];
      return lesson ? flashcardsOf(lesson) : [];
    },
    options,
  );
}

/** The Fundamental classes that are on another lesson than the lowest class. */
export function otherLessonTracks(
  sheets: readonly LessonSheet[],
): { track: 'B1' | 'B2'; sounds: readonly string[] }[] {
  const lowest = lowestSheet(sheets);
  return sheets.flatMap(({ level, lesson_id, pack, sounds }) => {
    // The same lesson id in another pack counts as another lesson. If `lowest` were undefined, the
    // first comparison would already be true, so `lowest.pack` is never read from undefined.
    const isElsewhere = lesson_id !== lowest?.lesson_id || pack !== lowest.pack;
    return isElsewhere && (level === 'B1' || level === 'B2') ? { track: level, sounds } : [];
  });
}

export function extraSpiralSounds(sheets: readonly LessonSheet[]): string[] {
  // A sound that B1 and B2 both bring is kept once, at its first place.
  return [...new Set(otherLessonTracks(sheets).flatMap(({ sounds }) => sounds))];
}

function lowestSheet(sheets: readonly LessonSheet[]): LessonSheet | undefined {
  // Lowest means first in `TRACKS`, not the earliest lesson. The copy is needed because `sort`
  // reorders in place and the caller owns the array.
  return [...sheets].sort((a, b) => TRACKS.indexOf(a.level) - TRACKS.indexOf(b.level))[0];
}

/**
 * Gives null when the panel belongs to the other group, and so for INT and ADV at all times. The
 * caller drops the nulls and keeps the last match, so P4 wins if both panels name the same track.
 */
function panelFor({ screen_id, big_screen_ui }: SplitStationScreen, track: Track) {
  const { track: owner, ...panel } = big_screen_ui.left;
  return owner === track ? { screen: screen_id, ...panel } : null;
}

function promptFor(screen: SplitStationScreen, track: Track): StationPrompt {
  const isAtScreen = screen.big_screen_ui.left.track === track;
  const isUpper = track === 'INT' || track === 'ADV';
  // If B2 owns the panel of P4 only, it gets A2 on P3 and A1 on P4, while INT and ADV get A3 on
  // both.
  const adult = isUpper ? 'A3' : isAtScreen ? 'A1' : 'A2';
  const cue = screen.teacher_cues?.[adult];
  const action = screen.teacher_actions[adult];
  // The `cue` key is left out when there is none, rather than set to undefined.
  return { screen: screen.screen_id, adult, action, ...(cue !== undefined && { cue }) };
}

function gameWords(lesson: LessonScript, track: Track): LessonSheet['game'] {
  const game = screenOf(lesson, 'P6')?.big_screen_ui;
  if (!game) return { words: [], aliens: [] };
  // INT and ADV read the same `INT_ADV` list here.
  const words = game.tiers[track === 'B1' || track === 'B2' ? track : 'INT_ADV'];
  // Without `alien_words` the test gives undefined for each word, so `aliens` is empty.
  return { words, aliens: words.filter(word => game.alien_words?.includes(word)) };
}
