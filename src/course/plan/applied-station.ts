/*
 * Applies a block's settings to the group split screen and reports which of them could not be met.
 * The left panel loses tools and perhaps its alert, the right one gets its halves assigned, and
 * both are put back into a changed copy of the screen.
 */
import { withChanges } from '../../base/fields.ts';
import type { SplitStationContent, SplitStationScreen } from '../lesson/lesson-script.ts';
import type { SettingEffects } from './applied-lesson.ts';
import type { BlockContent } from './block-settings.ts';

/** The group split as a block wants it: its tools, its red alert and whom A3 teaches first. */
export function stationWithSettings(
  screen: SplitStationScreen,
  { tools_off = [], red_card, a3_first }: BlockContent,
): SettingEffects {
  const { left, right } = screen.big_screen_ui;
  const widgets = left.widgets.filter(({ type }) => !tools_off.includes(type));
  const isMissing = tools_off.some(tool => !left.widgets.some(({ type }) => type === tool));
  const isEmpty = widgets.length === 0;

  // Turning off every tool would leave an empty panel, so then all of them stay and tools_off is
  // reported as a fallback.
  const keepsTools = isEmpty || widgets.length === left.widgets.length;
  const { red_alert, ...panel } = keepsTools ? left : { ...left, widgets };
  // Only an explicit false hides the alert; a block that leaves red_card out keeps it.
  const showsAlert = red_alert !== undefined && red_card !== false;
  const isSameLeft = keepsTools && showsAlert === (red_alert !== undefined);
  const big_screen_ui = withChanges<SplitStationContent>(screen.big_screen_ui, {
    left: isSameLeft ? left : { ...panel, ...(showsAlert && { red_alert }) },
    right: a3_first ? withA3First(right, a3_first) : right,
  });
  // With tools a and b, turning off a and c still removes a, but reports tools_off because c is
  // not there.
  return {
    screen: withChanges(screen, { big_screen_ui }),
    fallbacks: isMissing || (isEmpty && tools_off.length > 0) ? ['tools_off'] : [],
  };
}

function withA3First(
  { INT, ADV }: SplitStationContent['right'],
  first: 'INT' | 'ADV',
): SplitStationContent['right'] {
  // The two levels swap roles: with ADV first, ADV starts TEACHER_LED and INT starts SELF_PACED.
  const halfOf = (level: 'INT' | 'ADV') => (level === first ? 'TEACHER_LED' : 'SELF_PACED');
  return {
    INT: withChanges(INT, { first_half: halfOf('INT') }),
    ADV: withChanges(ADV, { first_half: halfOf('ADV') }),
  };
}
