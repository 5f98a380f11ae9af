/*
 * Fits a split screen to a block: it takes tools off the left panel, hides the red alert there and
 * sets which table on the right A3 teaches in the first half. `stationWithSettings` does the work
 * and also returns notes and fallbacks, while `stationOfBlock` first finds the screen for the left
 * group and keeps only the finished screen. Each step passes its object on untouched when it has
 * nothing to change, so a block without settings gets the same screen back.
 */
import { withChanges, withField } from '../../../../base/fields.ts';
import { isMergeLesson, type LessonId } from '../../../model/lesson-ids.ts';
import { SPLIT_TOOL_NAMES } from '../../board/split-tools.ts';
import { bringsNewSounds } from '../../calendar/course-outline.ts';
import {
  type GroupPanel,
  type GroupWidget,
  type LessonScript,
  type SplitStationContent,
  type SplitStationScreen,
  screenOf,
  type WidgetType,
} from '../../lesson/lesson-script.ts';
import { isShowDay } from '../../lesson/lesson-stages.ts';
import { LEFT_GROUP_SCREENS } from '../block-types/block-catalogue.ts';
import type { BlockContent } from '../block-types/block-settings.ts';
import { leftGroupOf, type PlanBlock } from '../lesson-plan.ts';
import type { SettingEffects } from './setting-effects.ts';

/** The lesson's screen for a group split, as the block wants it. */
export function stationOfBlock(
  lesson: LessonScript,
  block: Pick<PlanBlock, 'content'>,
): SplitStationScreen | undefined {
  const screen = screenOf(lesson, LEFT_GROUP_SCREENS[leftGroupOf(block)]);
  // The lesson id is left out because it only shapes the notes, which are dropped here.
  return screen && stationWithSettings(screen, block.content ?? {}).screen;
}

/** The group split as a block wants it: its tools, its red alert and whom A3 teaches first. */
export function stationWithSettings(
  screen: SplitStationScreen,
  { tools_off = [], red_card, a3_first }: BlockContent,
  lesson: LessonId | null = null,
): SettingEffects & { readonly screen: SplitStationScreen } {
  const { left, right } = screen.big_screen_ui;
  const widgets = left.widgets.filter(({ type }) => !tools_off.includes(type));
  // One missing tool is enough for a fallback, but the others in the list are still taken off.
  const isMissing = tools_off.some(tool => !hasWidget(left.widgets, tool));
  // A panel must not end up empty. With three widgets, all of them in `tools_off`, the three stay
  // and the setting is only reported.
  const isEmpty = tools_off.length > 0 && widgets.length === 0;
  const isWhole = isEmpty || widgets.length === left.widgets.length;

  const shown = isWhole ? left : { ...left, widgets };
  // Filtering isn't enough for this tool, since the board can add words to build by itself. The
  // flag is therefore set even when the panel has no such widget.
  const hasNoDictation = !isEmpty && tools_off.includes('MASK_DICTATION');
  const panel = hasNoDictation ? { ...shown, no_dictation: true as const } : shown;
  // Only an explicit `false` hides the alert; an unset `red_card` leaves it.
  const hidesAlert = red_card === false && left.red_alert !== undefined;
  const big_screen_ui = withChanges<SplitStationContent>(screen.big_screen_ui, {
    left: hidesAlert ? withField(panel, 'red_alert', undefined) : panel,
    right: a3_first ? withA3First(right, a3_first) : right,
  });
  return {
    screen: withChanges(screen, { big_screen_ui }),
    fallbacks: isMissing || isEmpty ? ['tools_off'] : [],
    notes: isEmpty ? [] : toolsOffNote(left, tools_off, lesson),
  };
}

/** The lesson's own words for the adults still speak of them. */
function toolsOffNote(
  { track, widgets }: GroupPanel,
  off: readonly WidgetType[],
  lesson: LessonId | null,
): string[] {
  // The pages of new sounds leave room for the sentences alone.
  const hasSoundPages = lesson !== null && bringsNewSounds(track, lesson);
  // To most lessons the board itself adds words to build. A review has its own, which stay.
  const addsWords = !isMergeLesson(lesson) && !isShowDay(lesson);
  // Names only what the class would otherwise have seen: ARM_TAP gives no note in a lesson with
  // sound pages, while MASK_DICTATION can give one without being a widget.
  const missed = off.filter(tool => {
    if (hasSoundPages) return tool === 'SENTENCES' && hasWidget(widgets, tool);
    return hasWidget(widgets, tool) || (tool === 'MASK_DICTATION' && addsWords);
  });
  const names = missed.map(tool => SPLIT_TOOL_NAMES[tool]).join(', ');
  return names ? [`Not on the big screen today: ${names}.`] : [];
}

const hasWidget = (widgets: readonly GroupWidget[], tool: WidgetType) =>
  widgets.some(({ type }) => type === tool);

function withA3First(
  right: SplitStationContent['right'],
  first: 'INT' | 'ADV',
): SplitStationContent['right'] {
  // Naming one table settles both, so A3 is never at two tables in the same half.
  const halfOf = (level: 'INT' | 'ADV') => (level === first ? 'TEACHER_LED' : 'SELF_PACED');
  return withChanges(right, {
    INT: withChanges(right.INT, { first_half: halfOf('INT') }),
    ADV: withChanges(right.ADV, { first_half: halfOf('ADV') }),
  });
}
