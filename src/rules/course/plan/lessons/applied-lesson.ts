/*
 * Applies a plan's blocks to a lesson script and reports what the settings did.
 * `applyBlockSettings` takes one block through a fixed order: clean the content, let the module
 * for the block type work on the screen, lay the staff notes over it, put the screen into the
 * lesson and, with two adults, merge A3's work into A2's. `applyPlanToLesson` runs this for each
 * block that counts, gathers one screen from each and merges the adults once at the end. Unchanged
 * screens keep their identity, which shows whether a copy of the lesson is needed.
 */
import {
  type LessonScreen,
  type LessonScript,
  QA_LAYER_IDS,
  type ScreenId,
  type ScriptAdult,
  screenOf,
} from '../../lesson/lesson-script.ts';
import { DEFAULT_QA_SETTINGS, type QaSettings } from '../../story/story-questions.ts';
import {
  BLOCK_CATALOGUE,
  type BlockView,
  LEFT_GROUP_SCREENS,
} from '../block-types/block-catalogue.ts';
import {
  BLOCK_SETTING_DEFAULTS,
  type BlockContent,
  normaliseBlockContent,
  normalisePromptAdd,
  normaliseStaffNotes,
  type YesNoSetting,
} from '../block-types/block-settings.ts';
import { type CardText, customCardText, quietCardText } from '../block-types/custom-cards.ts';
import { buddyNotes, foldNotes } from '../block-types/setting-notes.ts';
import { leftGroupOf, type PlanBlock } from '../lesson-plan.ts';
import { NO_A3_MARKER } from '../staff-note-texts.ts';
import { gameWithSettings } from './applied-game.ts';
import { stationWithSettings } from './applied-station.ts';
import { storyWithSettings } from './applied-story.ts';
import { warmUpWithSettings } from './applied-warm-up.ts';
import type { AppliedBlock, SettingEffects, SettingsContext } from './setting-effects.ts';

/*
 * The week's lesson as a plan wants it. Lesson scripts are shared content: a changed lesson is a copy
 * in which only the changed screens are new.
 */

const PAIRS_WITHOUT_A3 =
  'INT and ADV work in pairs the whole time: look over at them now and then; a red cap means go and help.';

/** The lesson screen that a block shows; null for one without. */
export function screenOfBlock(block: Pick<PlanBlock, 'block_type' | 'content'>): ScreenId | null {
  // The split is the one block type whose screen depends on its content, so the catalogue alone
  // can't answer for it.
  if (block.block_type !== 'station_split') return BLOCK_CATALOGUE[block.block_type].screen;
  return LEFT_GROUP_SCREENS[leftGroupOf(block)];
}

/** Without a block the view counts as a plain one of its kind. */
export function applyBlockSettings(
  lesson: LessonScript,
  block: PlanBlock | null,
  context: SettingsContext,
  view: BlockView,
): AppliedBlock {
  const shown: ShownBlock | null = block ?? blockOfView(view);
  // Content that normalising gives nothing for counts as no settings, and then the defaults hold.
  const content = (shown && normaliseBlockContent(shown.block_type, shown.content)) ?? {};
  // `??` and not `||`: an explicit `false` has to win over a default of `true`.
  const isOn = (key: YesNoSetting) => content[key] ?? BLOCK_SETTING_DEFAULTS[key];
  const hasTwoAdults = context.staff_mode === '2_ADULTS';

  const screenId = shown && screenOfBlock(shown);
  const screen = screenId && screenOf(lesson, screenId);
  // The effects are worked out even without a screen, since some block types only give notes or a
  // signal.
  const effects = shown ? effectsOf(shown, screen, content, context) : {};
  // Last, because another game brings words of its own for the adults.
  const noted = screen && withStaffNotes(effects.screen ?? screen, shown?.staff_notes);
  const changed = withScreen(lesson, screen, noted);
  // The merge for two adults comes after the staff notes, so A2 takes over what a note gave A3,
  // and a note for A2 stays in front of it.
  return {
    lesson: hasTwoAdults ? twoAdultLesson(changed) : changed,
    ...(effects.signal && { signal: effects.signal }),
    qa: shown?.block_type === 'tiered_qa' ? qaSettings(content) : DEFAULT_QA_SETTINGS,
    buddy: {
      returnee_catchup: isOn('returnee_catchup'),
      quiet_corner: isOn('quiet_corner') && !hasTwoAdults,
    },
    fold: { guide: isOn('fold_guide'), read_to_three: isOn('read_to_three') },
    notes: effects.notes ?? [],
    fallbacks: effects.fallbacks ?? [],
    custom: cardOf(shown, content),
    review_cards: effects.review_cards ?? [],
    added: [...(effects.added ?? []), ...(normalisePromptAdd(shown?.prompt_add ?? []) ?? [])],
  };
}

/** The whole lesson under a plan: of two blocks on one screen the first counts. */
export function applyPlanToLesson(
  lesson: LessonScript,
  blocks: readonly PlanBlock[],
  context: SettingsContext,
): LessonScript {
  const taken = new Map<ScreenId, LessonScreen>();
  for (const block of blocks) {
    const id = screenOfBlock(block);
    // A disabled block is skipped before it can claim its screen, which leaves the screen free for
    // a later block.
    if (!block.enabled || !id || taken.has(id)) continue;
    // Each block starts from the original lesson, and only its own screen is kept. Three adults
    // are assumed here because the merge below has to reach the screens without a block as well.
    const applied = applyBlockSettings(lesson, block, { ...context, staff_mode: '3_ADULTS' }, id);
    const screen = screenOf(applied.lesson, id);
    if (screen) taken.set(id, screen);
  }
  const screens = lesson.screens.map(screen => taken.get(screen.screen_id) ?? screen);
  const isSame = screens.every((screen, i) => screen === lesson.screens[i]);
  const planned = isSame ? lesson : { ...lesson, screens };
  return context.staff_mode === '2_ADULTS' ? twoAdultLesson(planned) : planned;
}

/** Without A3, A2 takes on what A3 would do. */
export function twoAdultLesson(lesson: LessonScript): LessonScript {
  return {
    ...lesson,
    screens: lesson.screens.map(screen => {
      const { A1, A2, A3 } = screen.teacher_actions;
      // Nothing to hand over: either A3 has no task here or the screen is merged already. This
      // makes a repeated call harmless.
      if (A3 === '') return screen;
      const extra = screen.layout_mode === 'SPLIT_STATION' ? PAIRS_WITHOUT_A3 : A3;
      // A typed note may lack its full stop.
      const own = /[\p{L}\p{N}]\)?$/u.test(A2) ? `${A2}.` : A2;
      const { things = {} } = screen;
      return {
        ...screen,
        teacher_actions: { A1, A2: `${own}${NO_A3_MARKER}${extra}`, A3: '' },
        things: { ...things, A2: [...(things.A2 ?? []), ...(things.A3 ?? [])] },
      };
    }),
  };
}

/** What the settings read of a plan's block. */
type ShownBlock = Pick<PlanBlock, 'block_type' | 'content' | 'staff_notes' | 'prompt_add'>;

/**
 * Lets a view without a block still show something: P1 as a warm-up, which can bring review
 * sounds, and QUIET with the text of its card. Other views get null, and so the lesson without
 * effects.
 */
function blockOfView(view: BlockView): ShownBlock | null {
  if (view === 'P1') return { block_type: 'silent_signal' };
  return view === 'QUIET' ? { block_type: 'one_to_one_tests' } : null;
}

function effectsOf(
  { block_type }: ShownBlock,
  screen: LessonScreen | null | undefined,
  content: BlockContent,
  context: SettingsContext,
): SettingEffects {
  // The modules for the split, the story and the game each expect one kind of screen; a missing or
  // different screen gives no effects. The warm-up copes with a missing screen itself.
  switch (block_type) {
    case 'silent_signal':
      return warmUpWithSettings(screen, content, context);
    case 'station_split':
      return screen?.layout_mode === 'SPLIT_STATION'
        ? stationWithSettings(screen, content, context.lesson_id)
        : {};
    case 'storytelling':
      return screen?.layout_mode === 'WHOLE_CLASS'
        ? storyWithSettings(screen, content, context)
        : {};
    case 'learning_game':
      return screen?.screen_id === 'P6' ? gameWithSettings(screen, content, context) : {};
    case 'buddy_reading':
      return { notes: buddyNotes(content, context) };
    case 'fold_and_bookbank':
      return { notes: foldNotes(content, context) };
    default:
      return {};
  }
}

function qaSettings({ qa_off = [], qa_igbo = true }: BlockContent): QaSettings {
  // Settings list the layers that are off, whereas the result needs a yes or no for each layer:
  // one that isn't listed is on.
  const layers = QA_LAYER_IDS.map(layer => [layer, !qa_off.includes(layer)]);
  return { layers: Object.fromEntries(layers) as QaSettings['layers'], text: {}, igbo: qa_igbo };
}

function cardOf(block: ShownBlock | null, content: BlockContent): CardText | null {
  if (block?.block_type === 'custom_card') return customCardText(content);
  return block?.block_type === 'one_to_one_tests' ? quietCardText(content) : null;
}

/** A note replaces what its adult would do on the screen. */
function withStaffNotes(screen: LessonScreen, notes: PlanBlock['staff_notes']): LessonScreen {
  const { T1, T2, T3 } = normaliseStaffNotes(notes ?? {}) ?? {};
  // Returning the same object lets `withScreen` see that nothing changed.
  if (!T1 && !T2 && !T3) return screen;
  const { A1, A2, A3 } = screen.teacher_actions;
  // Adults without a note keep the text of the screen, so a note for one never blanks another's.
  const teacher_actions: Record<ScriptAdult, string> = { A1: T1 ?? A1, A2: T2 ?? A2, A3: T3 ?? A3 };
  return { ...screen, teacher_actions };
}

function withScreen(
  lesson: LessonScript,
  from: LessonScreen | null | undefined,
  to: LessonScreen | null | undefined,
): LessonScript {
  // Covers a block without a screen as well as a screen that came back unchanged.
  if (!to || to === from) return lesson;
  return { ...lesson, screens: lesson.screens.map(screen => (screen === from ? to : screen)) };
}
