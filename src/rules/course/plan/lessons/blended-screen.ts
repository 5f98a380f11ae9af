/*
 * Builds one screen out of the versions that several lessons have of it. The leading slot's
 * version is the base, and the layout of that base decides which parts are exchanged: group tasks
 * and cards, little books or game words. What each adult does, says and brings is gathered first,
 * in the same way for all layouts. A lesson whose version is missing or laid out differently is
 * passed over in favour of the base.
 */
import { type SlotKey, TRACKS } from '../../../model/tracks.ts';
import { wordsOfClass } from '../../games/club-game/game-words.ts';
import {
  type GameContent,
  type LessonScreen,
  type LessonScript,
  SCRIPT_ADULTS,
  type ScriptAdult,
  screenOf,
} from '../../lesson/lesson-script.ts';

/** Whose lesson each adult follows on a screen. */
export type AdultSlots = Readonly<Record<ScriptAdult, SlotKey>>;

type VersionOf<Screen> = (slot: SlotKey) => Screen;

/** One screen for classes at different lessons: each finds its own part on it. */
export function blendScreen(
  screen: LessonScreen,
  lessons: Readonly<Record<SlotKey, LessonScript>>,
  lead: SlotKey,
  adults: AdultSlots,
): LessonScreen {
  // The layout check is what makes the cast hold: a version with another layout has no such parts
  // to read.
  const versionIn = <Screen extends LessonScreen>(standIn: Screen): VersionOf<Screen> => {
    return slot => {
      const own = screenOf(lessons[slot], standIn.screen_id);
      return own?.layout_mode === standIn.layout_mode ? (own as Screen) : standIn;
    };
  };
  const base = versionIn(screen)(lead);
  const actions = adultActions(versionIn(base), adults);
  switch (base.layout_mode) {
    case 'SPLIT_STATION': {
      // Made anew in each case because `base` has a narrower type here, so the versions have that
      // layout's fields.
      const versionOf = versionIn(base);
      // The left half shows one track, named by the base. If that is B2, the whole left half comes
      // from B2's lesson.
      const { big_screen_ui } = versionOf(base.big_screen_ui.left.track);
      const right = {
        INT: versionOf('INT').big_screen_ui.right.INT,
        ADV: versionOf('ADV').big_screen_ui.right.ADV,
      };
      const blended = { left: big_screen_ui.left, right };
      return {
        ...base,
        ...actions,
        student_actions: tasksOfTracks(versionOf),
        big_screen_ui: blended,
      };
    }
    case 'BUDDY_ENGINE': {
      const versionOf = versionIn(base);
      const reading = {
        B1: versionOf('B1').big_screen_ui.reading.B1,
        B2: versionOf('B2').big_screen_ui.reading.B2,
      };
      return { ...base, ...actions, big_screen_ui: { reading } };
    }
    case 'GAME_AND_FOLD': {
      // P7 shares this layout but has no game, so its big screen stays the base's.
      if (base.screen_id === 'P7') return { ...base, ...actions };
      const versionOf = versionIn(base);
      const big_screen_ui = blendGames(base.big_screen_ui, slot => versionOf(slot).big_screen_ui);
      return { ...base, ...actions, big_screen_ui };
    }
    default:
      return { ...base, ...actions };
  }
}

/** In a group round the children of each level have a task of their own. */
function tasksOfTracks(versionOf: VersionOf<LessonScreen>): LessonScreen['student_actions'] {
  const tasks = TRACKS.map(track => [track, versionOf(track).student_actions[track]] as const);
  // Tracks without a task are left out instead of being kept as undefined.
  return Object.fromEntries(tasks.filter(([, task]) => task !== undefined));
}

function adultActions(
  versionOf: VersionOf<LessonScreen>,
  adults: AdultSlots,
): Pick<LessonScreen, 'teacher_actions' | 'teacher_cues' | 'things'> {
  // Two adults may follow one slot; each still reads just the entry under their own name.
  const versions = SCRIPT_ADULTS.map(adult => [adult, versionOf(adults[adult])] as const);
  const ofEach = <Value>(pick: (screen: LessonScreen, adult: ScriptAdult) => Value) =>
    Object.fromEntries(versions.map(([adult, screen]) => [adult, pick(screen, adult)])) as Record<
      ScriptAdult,
      Value
    >;
  // Cues are left out if no version has them. If one has, adults without a cue get an empty text,
  // so that all keys are there.
  const hasCues = versions.some(([, screen]) => screen.teacher_cues);
  return {
    teacher_actions: ofEach((screen, adult) => screen.teacher_actions[adult]),
    ...(hasCues && { teacher_cues: ofEach((screen, adult) => screen.teacher_cues?.[adult] ?? '') }),
    things: ofEach((screen, adult) => screen.things?.[adult] ?? []),
  };
}

/** Each class plays with the words of its own lesson; the advanced readers get their own list. */
function blendGames(lead: GameContent, gameOf: (slot: SlotKey) => GameContent): GameContent {
  const B1 = gameOf('B1');
  const B2 = gameOf('B2');
  const INT = gameOf('INT');
  const ADV = gameOf('ADV');
  const games = [lead, gameOf('WHOLE'), B1, B2, INT, ADV];
  // Gathered from all the lessons, since a word made-up in one lesson must also be recognised in
  // another's list.
  const aliens = [...new Set(games.flatMap(({ alien_words = [] }) => alien_words))];
  const { part, game_id } = lead;
  // The leading list is handed over as the replacement for words that don't suit the game. ADV
  // reads its own lesson's INT_ADV list, as a lesson has one list for both.
  const tiers = {
    B1: wordsOfClass(game_id, B1.tiers.B1, lead.tiers.B1, aliens),
    B2: wordsOfClass(game_id, B2.tiers.B2, lead.tiers.B2, aliens),
    INT_ADV: wordsOfClass(game_id, INT.tiers.INT_ADV, lead.tiers.INT_ADV, aliens),
    ADV: wordsOfClass(game_id, ADV.tiers.INT_ADV, lead.tiers.INT_ADV, aliens),
  };
  if (game_id !== 'REAL_OR_ALIEN') return { part, game_id, tiers };
  const words = new Set(Object.values(tiers).flat());
  // With 'zop' and 'vub' listed but only 'zop' in a tier, ['zop'] remains.
  const alien_words = aliens.filter(word => words.has(word));
  return { part, game_id, tiers, ...(alien_words.length > 0 && { alien_words }) };
}
