/*
 * Builds the printed sheet for one adult in one session from the lesson script, the pacing
 * template and the day's facts. The template's views set the order: each view with a lesson screen
 * is paired with its material once, and both the rows and the extra lines below them draw on those
 * pairs. The question round has no lesson screen and is built separately from its pacing segment.
 * A1, A2 and A3 share the same input but get different parts of it, so most helpers branch on the
 * adult and answer null or an empty list when a part does not concern that adult.
 */
import type { Seat } from '../../model/club-constants.ts';
import { type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import { shortLevelName } from '../../model/levels.ts';
import { quickCardLine } from '../board/quick-cards.ts';
import { TRICKY_NOTE, TRICKY_RULE } from '../board/tricky-hints.ts';
import { GRAMMAR_CARD_CUE, TENSES_SHORT_CUE } from '../cards/grammar-actions.ts';
import {
  type LessonScreen,
  type LessonScript,
  type ScriptAdult,
  screenOf,
  type TieredQuestions,
} from '../lesson/lesson-script.ts';
import type { RedAlert } from '../lesson/red-alert-lines.ts';
import { REVIEW_WEEK_NOTE } from '../lesson/review-words.ts';
import { type BlockView, isScreenId } from '../plan/block-types/block-catalogue.ts';
import { NO_A3_MARKER } from '../plan/staff-note-texts.ts';
import { EXPAND_TIP_SHORT, storyTips } from '../story/story-deck.ts';
import { QA_REMINDER, seatQaLines } from '../story/story-questions.ts';
import { wordChainLine } from '../words/word-chains.ts';
import { type Pacing, pacingViews, segmentForView } from './pacing.ts';
import { type MaterialFacts, type ScreenMaterial, screenMaterial } from './screen-material.ts';
import {
  ADULT_ROLES,
  ADULT_SEATS,
  firstSentence,
  VIEW_NAMES,
  viewMinutes,
} from './script-adults.ts';
import {
  BOTTLE_CAPS,
  bringList,
  thingsForCards,
  thingsOfTask,
  withoutRepeats,
} from './script-bring-list.ts';

/** One adult's printed sheet for a session: what to do, what to bring, and the day's extra lines. */
export interface AdultScript {
  readonly lesson_id: LessonId;
  readonly theme: string;
  readonly adult: ScriptAdult;
  readonly seat: Seat;
  readonly role: string;
  /** New volunteers get the full text. */
  readonly verbatim: boolean;
  /** Names the plan or template. */
  readonly version: string;
  readonly red_alert: string;
  readonly accent: RedAlert['accent'] | null;
  readonly model_only: string | null;
  readonly rows: readonly ScriptRow[];
  readonly reminder: string | null;
  readonly review: string | null;
  readonly dictation: string | null;
  readonly tricky: string | null;
  readonly talk: string | null;
  readonly grammar: string | null;
}

export interface ScriptRow {
  readonly screen_id: BlockView;
  readonly name: string;
  readonly minutes: string | null;
  readonly doing: string;
  /**
   * For the question round this holds the adult's question lines instead of things to carry.
   */
  readonly bring: readonly string[];
  readonly must: readonly MustDo[];
  readonly quick: readonly string[];
  readonly signal: readonly string[];
  readonly chain: readonly string[];
}

export const MUST_DO_LABELS = {
  SOUND_BUTTONS: 'Sound buttons: every child blends',
  CONNECTED_TEXT: 'Read connected sentences',
} as const;
export type MustDo = keyof typeof MUST_DO_LABELS;

export interface AdultScriptOptions
  extends Pick<MaterialFacts, 'phonemes' | 'families' | 'review' | 'cards' | 'tracks' | 'absent'> {
  readonly lesson_id: LessonId;
  readonly template: Pacing;
  readonly version: string;
  readonly alert?: RedAlert | null;
  /**
   * Null or missing falls back to the questions of the lesson itself.
   */
  readonly qa?: TieredQuestions | null;
  /** Of a session whose classes are at different lessons: all see the same cards in the warm-up. */
  readonly warm_up?: SharedWarmUp | null;
}

/**
 * Laid over the options as a whole, so the shared lesson_id replaces the session's own along with
 * the signal and warm-up facts.
 */
export interface SharedWarmUp extends Pick<MaterialFacts, 'signal' | 'warmup'> {
  readonly lesson_id: LessonId;
}

/** A lesson screen of the session with what the adults have at hand for it. */
interface ShownScreen {
  readonly screen: LessonScreen;
  readonly material: ScreenMaterial;
}

/**
 * Inclusive: lesson 4 still prints the full actions, lesson 5 is the first with shortened ones.
 */
const LAST_VERBATIM_LESSON = 4;

export function adultScript(
  lesson: LessonScript,
  adult: ScriptAdult,
  options: AdultScriptOptions,
): AdultScript {
  const { lesson_id, template, version, alert } = options;
  const verbatim = lessonNumber(lesson_id) <= LAST_VERBATIM_LESSON;
  const views = pacingViews(template);
  // Views that are no screen, or whose screen this lesson lacks, are dropped here. The review,
  // dictation, tricky and grammar lines read only this list, so they never mention a screen that
  // the session does not show.
  const shown = views.flatMap((view): ShownScreen[] => {
    const screen = isScreenId(view) ? screenOf(lesson, view) : undefined;
    if (!screen) return [];
    return [{ screen, material: screenMaterial(lesson, screen, factsFor(screen, options)) }];
  });
  const rows = views.flatMap(view => {
    // The question round must be caught before the lookup, because it is not looked up among the
    // lesson screens. A null row becomes an empty list, which flatMap removes, so the sheet has no
    // blank row.
    if (view === 'QA') return questionsRow(lesson, adult, options) ?? [];
    const found = shown.find(({ screen }) => screen.screen_id === view);
    return found ? screenRow(found, adult, verbatim, options) : [];
  });
  // Asked of the finished rows, not of the template, so the talk tip appears only if a row with
  // story tips is really on the sheet.
  const hasStoryTalk = rows.some(({ screen_id }) => storyTips(lesson, screen_id));
  return {
    lesson_id,
    theme: lesson.theme.en,
    adult,
    seat: ADULT_SEATS[adult],
    role: ADULT_ROLES[adult],
    verbatim,
    version,
    red_alert: alert?.screen ?? firstSentence(lesson.red_alert),
    accent: alert?.accent ?? null,
    model_only: alert?.model_only ?? null,
    rows,
    reminder: rows.some(({ screen_id }) => screen_id === 'QA') ? QA_REMINDER : null,
    review: reviewLine(shown, adult),
    dictation: dictationLine(shown, adult),
    tricky: trickyLine(shown, adult),
    talk: adult !== 'A3' && hasStoryTalk ? EXPAND_TIP_SHORT : null,
    grammar: adult === 'A3' ? grammarLine(shown) : null,
  };
}

function factsFor(screen: LessonScreen, options: AdultScriptOptions): MaterialFacts {
  // Only whole-class screens take the shared warm-up, since there all classes look at the same
  // cards. The later spread wins, and spreading a null or missing warm_up adds nothing, so a
  // session without one keeps its own facts.
  return screen.layout_mode === 'WHOLE_CLASS' ? { ...options, ...options.warm_up } : options;
}

function questionsRow(
  lesson: LessonScript,
  adult: ScriptAdult,
  { template, qa, absent }: AdultScriptOptions,
): ScriptRow | null {
  const segment = segmentForView(template, 'QA');
  const questions = qa ?? lesson.tiered_qa;
  // Both are needed: a segment for the wording of the job and questions to hand out. Without this
  // row the sheet also loses its closing reminder, which depends on a QA row being present.
  if (!segment || !questions) return null;
  return {
    ...emptyRow('QA', template),
    doing: segment.label_by_seat[ADULT_SEATS[adult]],
    bring: seatQaLines(questions, adult, absent),
  };
}

function screenRow(
  { screen, material }: ShownScreen,
  adult: ScriptAdult,
  verbatim: boolean,
  options: AdultScriptOptions,
): ScriptRow {
  const action = screen.teacher_actions[adult];
  const { quick, signal, chain } = material;
  const quickLines = quick?.lists.map(quickCardLine) ?? [];
  const offlineChains = chain?.lists.filter(({ where }) => where === 'OFFLINE') ?? [];
  const isHelper = adult === 'A2';
  const hasPaperCards = isHelper && quick?.lists.some(({ where }) => where === 'OFFLINE');
  const facts = factsFor(screen, options);
  const bringOf = (of: ScriptAdult) => bringList(screen, of, facts, material);
  // An empty A3 action means that nobody has that job on this screen, so A2 takes it over.
  const standsInForA3 = isHelper && screen.teacher_actions.A3 === '';
  const bringsCards = screen.layout_mode === 'SPLIT_STATION' && standsInForA3;
  // When A2 stands in at a split station, the list joins A2's own things, those of A3 and the
  // things for the cards. The same item can therefore turn up twice, which is why the list goes
  // through withoutRepeats before it is printed.
  const bring = [
    ...bringOf(adult),
    ...(bringsCards ? bringOf('A3') : []),
    ...(bringsCards || adult === 'A3' ? thingsForCards(screen, facts) : []),
    ...thingsOfTask(screen, adult, facts),
    ...(hasPaperCards ? ['Quick cards'] : []),
    ...(isHelper && offlineChains.length > 0 ? [BOTTLE_CAPS] : []),
  ];
  // The fields after the spread replace the blank defaults of emptyRow, so the spread has to come
  // first. A3 gets neither quick cards nor the signal note; the explanation of how to use the
  // quick cards goes to A2 alone, while A1 gets just the lines.
  return {
    ...emptyRow(screen.screen_id, options.template),
    doing: verbatim ? action : shortAction(action),
    bring: withoutRepeats(bring),
    must: adult === 'A1' ? mustDos(screen) : [],
    quick: adult === 'A3' ? [] : withHow(quickLines, (isHelper && quick?.how) || null),
    signal: adult !== 'A3' && signal?.note ? [signal.note] : [],
    chain: isHelper ? withHow(offlineChains.map(wordChainLine), chain?.how ?? null) : [],
  };
}

function emptyRow(view: BlockView, template: Pacing): ScriptRow {
  return {
    screen_id: view,
    name: VIEW_NAMES[view],
    minutes: viewMinutes(view, template),
    doing: '',
    bring: [],
    must: [],
    quick: [],
    signal: [],
    chain: [],
  };
}

function withHow(lines: readonly string[], how: string | null): readonly string[] {
  // The explanation is added only behind real lines, so an empty list stays empty and no
  // instruction stands without its cards.
  return lines.length > 0 && how ? [...lines, how] : lines;
}

/** With two adults, A2 keeps a sentence of both jobs. */
function shortAction(text: string): string {
  // Each side of the marker is cut to its first sentence and the marker is put back between them.
  // Cutting the whole text at once would lose the second job. A text without the marker is a
  // single piece and simply keeps its first sentence.
  return text.split(NO_A3_MARKER).map(firstSentence).join(NO_A3_MARKER);
}

function mustDos(screen: LessonScreen): MustDo[] {
  switch (screen.layout_mode) {
    case 'SPLIT_STATION': {
      // Only the left half of the big screen counts. The result has a fixed order, sound buttons
      // first, whatever the order of the widgets.
      const tools = screen.big_screen_ui.left.widgets.map(({ type }) => type);
      return [
        ...(tools.includes('SOUND_BUTTONS') ? (['SOUND_BUTTONS'] as const) : []),
        ...(tools.includes('SENTENCES') ? (['CONNECTED_TEXT'] as const) : []),
      ];
    }
    case 'WHOLE_CLASS':
      return screen.big_screen_ui.story ? ['CONNECTED_TEXT'] : [];
    case 'BUDDY_ENGINE':
      return ['CONNECTED_TEXT'];
    default:
      return [];
  }
}

function reviewLine(shown: readonly ShownScreen[], adult: ScriptAdult): string | null {
  if (adult === 'A3') return null;
  const place = adult === 'A1' ? 'SCREEN' : 'OFFLINE';
  // One entry per list, so a screen with lists for two tracks appears twice, each time with its
  // level name. A1 sees only the lists for the screen, A2 only the offline ones.
  const entries = shown.flatMap(({ screen, material }) =>
    (material.review?.lists ?? [])
      .filter(({ where }) => where === place)
      .map(
        ({ track, words }) => `${screen.screen_id} (${shortLevelName(track)}) ${words.join(', ')}`,
      ),
  );
  if (entries.length === 0) return null;
  const when = adult === 'A1' ? 'Dictate after the chain' : 'Offline corner, after the chain';
  return `${REVIEW_WEEK_NOTE} ${when}: ${entries.join('; ')}.`;
}

function dictationLine(shown: readonly ShownScreen[], adult: ScriptAdult): string | null {
  // A3 gets a fixed sentence if any screen has partner dictation, A1 gets the words screen by
  // screen, and A2 gets null.
  if (adult === 'A3') {
    const hasPartners = shown.some(({ material }) => material.partner);
    return hasPartners ? 'Cards end with partner dictation.' : null;
  }
  const entries = shown.flatMap(({ screen, material }) =>
    material.dictation ? `${screen.screen_id} ${material.dictation.words.join(', ')}` : [],
  );
  return adult === 'A1' && entries.length > 0
    ? `Dictation (M to show): ${entries.join('; ')}.`
    : null;
}

function trickyLine(shown: readonly ShownScreen[], adult: ScriptAdult): string | null {
  if (adult === 'A3')
    return shown.some(({ material }) => material.tricky_note) ? TRICKY_NOTE : null;
  // A1's line names the screens and gives the rule once for all of them, for example "Tricky words
  // (X, Y): " and then the rule.
  const screens = shown
    .filter(({ material }) => material.tricky)
    .map(({ screen }) => screen.screen_id);
  return adult === 'A1' && screens.length > 0
    ? `Tricky words (${screens.join(', ')}): ${TRICKY_RULE}`
    : null;
}

function grammarLine(shown: readonly ShownScreen[]): string | null {
  const cues = shown.flatMap(({ material }) => material.grammar ?? []);
  if (cues.length === 0) return null;
  // Looks for more than one cue on a single screen. Two screens with one cue each make two cues in
  // total but still get the short line.
  const hasTense = shown.some(({ material }) => (material.grammar?.length ?? 0) > 1);
  return hasTense ? `${GRAMMAR_CARD_CUE} ${TENSES_SHORT_CUE}` : GRAMMAR_CARD_CUE;
}
