import { withChanges, withField } from '../../../../base/fields.ts';
import type { SplitStationContent, SplitStationScreen } from '../../lesson/lesson-script.ts';
import type { BlockContent } from '../block-types/block-settings.ts';
import type { SettingEffects } from './setting-effects.ts';

/** The group split as a block wants it: its tools, its red alert and whom A3 teaches first. */
export function stationWithSettings(
  screen: SplitStationScreen,
  { tools_off = [], red_card, a3_first }: BlockContent,
): SettingEffects {
  const { left, right } = screen.big_screen_ui;
  const widgets = left.widgets.filter(({ type }) => !tools_off.includes(type));
  const isMissing = tools_off.some(tool => !left.widgets.some(({ type }) => type === tool));
  const isEmpty = tools_off.length > 0 && widgets.length === 0;
  const isWhole = isEmpty || widgets.length === left.widgets.length;

  const panel = isWhole ? left : { ...left, widgets };
  const hidesAlert = red_card === false && left.red_alert !== undefined;
  const big_screen_ui = withChanges<SplitStationContent>(screen.big_screen_ui, {
    left: hidesAlert ? withField(panel, 'red_alert', undefined) : panel,
    right: a3_first ? withA3First(right, a3_first) : right,
  });
  return {
    screen: withChanges(screen, { big_screen_ui }),
    fallbacks: isMissing || isEmpty ? ['tools_off'] : [],
  };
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
