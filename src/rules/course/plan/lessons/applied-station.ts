import { withChanges, withField } from '../../../../base/fields.ts';
import { SPLIT_TOOL_NAMES } from '../../board/split-tools.ts';
import {
  type GroupWidget,
  type LessonScript,
  type SplitStationContent,
  type SplitStationScreen,
  screenOf,
  type WidgetType,
} from '../../lesson/lesson-script.ts';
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
  return screen && stationWithSettings(screen, block.content ?? {}).screen;
}

/** The group split as a block wants it: its tools, its red alert and whom A3 teaches first. */
export function stationWithSettings(
  screen: SplitStationScreen,
  { tools_off = [], red_card, a3_first }: BlockContent,
): SettingEffects & { readonly screen: SplitStationScreen } {
  const { left, right } = screen.big_screen_ui;
  const widgets = left.widgets.filter(({ type }) => !tools_off.includes(type));
  const isMissing = tools_off.some(tool => !left.widgets.some(({ type }) => type === tool));
  const isEmpty = tools_off.length > 0 && widgets.length === 0;
  const isWhole = isEmpty || widgets.length === left.widgets.length;

  const shown = isWhole ? left : { ...left, widgets };
  const hasNoDictation = !isEmpty && tools_off.includes('MASK_DICTATION');
  const panel = hasNoDictation ? { ...shown, no_dictation: true as const } : shown;
  const hidesAlert = red_card === false && left.red_alert !== undefined;
  const big_screen_ui = withChanges<SplitStationContent>(screen.big_screen_ui, {
    left: hidesAlert ? withField(panel, 'red_alert', undefined) : panel,
    right: a3_first ? withA3First(right, a3_first) : right,
  });
  return {
    screen: withChanges(screen, { big_screen_ui }),
    fallbacks: isMissing || isEmpty ? ['tools_off'] : [],
    notes: isEmpty ? [] : toolsOffNote(left.widgets, tools_off),
  };
}

/** The lesson's own words for the adults still speak of them. The board itself adds words to build to most lessons. */
function toolsOffNote(widgets: readonly GroupWidget[], off: readonly WidgetType[]): string[] {
  const missed = off.filter(
    tool => tool === 'MASK_DICTATION' || widgets.some(({ type }) => type === tool),
  );
  const names = missed.map(tool => SPLIT_TOOL_NAMES[tool]).join(', ');
  return names ? [`Not on the big screen today: ${names}.`] : [];
}

function withA3First(
  right: SplitStationContent['right'],
  first: 'INT' | 'ADV',
): SplitStationContent['right'] {
  const halfOf = (level: 'INT' | 'ADV') => (level === first ? 'TEACHER_LED' : 'SELF_PACED');
  return withChanges(right, {
    INT: withChanges(right.INT, { first_half: halfOf('INT') }),
    ADV: withChanges(right.ADV, { first_half: halfOf('ADV') }),
  });
}
