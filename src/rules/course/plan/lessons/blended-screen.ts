import { type SlotKey, TRACKS } from '../../../model/tracks.ts';
import type { CardTrack } from '../../cards/mission-cards.ts';
import { textsForAnyWords, wordsOfClass } from '../../games/club-game/game-words.ts';
import {
  type GameContent,
  type LessonScreen,
  type LessonScript,
  SCRIPT_ADULTS,
  type ScriptAdult,
  screenOf,
} from '../../lesson/lesson-script.ts';
import { isShowDay } from '../../lesson/lesson-stages.ts';
import { type HalfwayText, textForTables } from './table-texts.ts';

/** Whose lesson each adult follows on a screen. */
export interface AdultSlots extends Readonly<Record<ScriptAdult, SlotKey>> {
  /** The two older tables, in the order in which A3 goes to them. */
  readonly tables?: readonly [CardTrack, CardTrack] | undefined;
}

type VersionOf<Screen> = (slot: SlotKey) => Screen;

/** One screen for classes at different lessons: each finds its own part on it. */
export function blendScreen(
  screen: LessonScreen,
  lessons: Readonly<Record<SlotKey, LessonScript>>,
  lead: SlotKey,
  adults: AdultSlots,
): LessonScreen {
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
      const versionOf = versionIn(base);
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
      if (base.screen_id === 'P7') return { ...base, ...withBooksOf(lessons, lead, actions) };
      const versionOf = versionIn(base);
      const big_screen_ui = blendGames(base.big_screen_ui, slot => versionOf(slot).big_screen_ui);
      const blended = { ...base, ...actions, big_screen_ui };
      // The show's texts are about the families.
      const isShow = isShowDay(lessons[lead].lesson_id);
      if (isShow || hasWordsOf(base.big_screen_ui, big_screen_ui)) return blended;
      return { ...blended, ...textsForAnyWords(big_screen_ui.game_id, blended) };
    }
    default:
      return { ...base, ...actions };
  }
}

/** In a group round the children of each level have a task of their own. */
function tasksOfTracks(versionOf: VersionOf<LessonScreen>): LessonScreen['student_actions'] {
  const tasks = TRACKS.map(track => [track, versionOf(track).student_actions[track]] as const);
  return Object.fromEntries(tasks.filter(([, task]) => task !== undefined));
}

function adultActions(
  versionOf: VersionOf<LessonScreen>,
  adults: AdultSlots,
): Pick<LessonScreen, 'teacher_actions' | 'teacher_cues' | 'things'> {
  const versions = SCRIPT_ADULTS.map(adult => [adult, versionOf(adults[adult])] as const);
  const ofEach = (textOf: (screen: LessonScreen, adult: ScriptAdult) => string) =>
    Object.fromEntries(versions.map(([adult, screen]) => [adult, textOf(screen, adult)])) as Record<
      ScriptAdult,
      string
    >;
  const hasCues = versions.some(([, screen]) => screen.teacher_cues);
  const actionOf = (screen: LessonScreen, adult: ScriptAdult) => screen.teacher_actions[adult];
  const cueOf = (screen: LessonScreen, adult: ScriptAdult) => screen.teacher_cues?.[adult] ?? '';
  const atTables = (textOf: typeof actionOf, halfway: HalfwayText) => {
    const [first, next] = adults.tables ?? [];
    if (!first || !next || versionOf(first) === versionOf(next)) return {};
    const toldAt = (table: CardTrack) => ({ table, text: textOf(versionOf(table), 'A3') });
    return { A3: textForTables(toldAt(first), toldAt(next), halfway) };
  };
  return {
    teacher_actions: { ...ofEach(actionOf), ...atTables(actionOf, 'Halfway through, ') },
    ...(hasCues && { teacher_cues: { ...ofEach(cueOf), ...atTables(cueOf, 'Halfway: ') } }),
    things: Object.fromEntries(
      versions.map(([adult, { things }]) => [adult, things?.[adult] ?? []]),
    ),
  };
}

/**
 * The lead's tasks name its own little books, and some say more about them than holds for those of other lessons. On
 * the day of the show A2 has more to hand out.
 */
function withBooksOf(
  lessons: Readonly<Record<SlotKey, LessonScript>>,
  lead: SlotKey,
  { teacher_actions, teacher_cues, ...others }: ReturnType<typeof adultActions>,
): ReturnType<typeof adultActions> {
  const own = lessons[lead].minibooks;
  const [B1, B2] = [lessons.B1.minibooks.B1, lessons.B2.minibooks.B2];
  const isShow = isShowDay(lessons[lead].lesson_id);
  const mended = (text: string, usual: string) => {
    const named = [own.B1, own.B2].filter(({ title }) => text.includes(`“${title}”`));
    if (named.every(book => book === B1 || book === B2)) return text;
    return isShow ? text.replace(own.B1.title, B1.title).replace(own.B2.title, B2.title) : usual;
  };
  const action = `Bring scissors, give “${B1.title}” to the circle group and “${B2.title}” to the square group, and at step 4 cut each sheet to the dot.`;
  const cue = `Hand out “${B1.title}” and “${B2.title}”, and cut to the dot.`;
  return {
    ...others,
    teacher_actions: { ...teacher_actions, A2: mended(teacher_actions.A2, action) },
    ...(teacher_cues && { teacher_cues: { ...teacher_cues, A2: mended(teacher_cues.A2, cue) } }),
  };
}

/** Whether the texts of the lead's game, which name its words, still fit the blended one. */
function hasWordsOf({ tiers: own }: GameContent, { tiers }: GameContent): boolean {
  const { B1, B2, INT_ADV, ADV = INT_ADV } = tiers;
  const words = [...B1, ...B2, ...INT_ADV, ...ADV];
  const known = new Set([own.B1, own.B2, own.INT_ADV, own.ADV ?? []].flat());
  return words.every(word => known.has(word));
}

/** Each class plays with the words of its own lesson; the advanced readers get their own list. */
function blendGames(lead: GameContent, gameOf: (slot: SlotKey) => GameContent): GameContent {
  const B1 = gameOf('B1');
  const B2 = gameOf('B2');
  const INT = gameOf('INT');
  const ADV = gameOf('ADV');
  const games = [lead, gameOf('WHOLE'), B1, B2, INT, ADV];
  const aliens = [...new Set(games.flatMap(({ alien_words = [] }) => alien_words))];
  const { part, game_id } = lead;
  const tiers = {
    B1: wordsOfClass(game_id, B1.tiers.B1, lead.tiers.B1, aliens),
    B2: wordsOfClass(game_id, B2.tiers.B2, lead.tiers.B2, aliens),
    INT_ADV: wordsOfClass(game_id, INT.tiers.INT_ADV, lead.tiers.INT_ADV, aliens),
    ADV: wordsOfClass(game_id, ADV.tiers.INT_ADV, lead.tiers.INT_ADV, aliens),
  };
  if (game_id !== 'REAL_OR_ALIEN') return { part, game_id, tiers };
  const words = new Set(Object.values(tiers).flat());
  const alien_words = aliens.filter(word => words.has(word));
  return { part, game_id, tiers, ...(alien_words.length > 0 && { alien_words }) };
}
