/*
 * Pins what the preset and template helpers return for fixed inputs. The block test builds a
 * preset and compares the ids and screen groups in running order. The others map a length, a
 * weekday or a club's setting to a preset or template name, and list the stored template names
 * with their minutes.
 */
import { expect, test } from 'vitest';
import { nearestPreset, presetBlocks } from './session-presets.ts';
import { bigscreenTemplateOf, templateForSession } from './session-templates.ts';
import { sessionTemplates } from './template-pacings.ts';

test('a ready-made session gives each group its turn at the big screen', () => {
  const blocks = presetBlocks('camp_180');
  expect(blocks.map(block => [block.instance_id, block.content?.left_group])).toEqual([
    ['silent_signal-1', undefined],
    ['station_split-1', 'B1'],
    ['station_split-2', 'B2'],
    ['break-1', undefined],
    ['storytelling-1', undefined],
    ['tiered_qa-1', undefined],
    ['learning_game-1', undefined],
  ]);
});

// 105 lies 15 minutes from both 90 and 120, and 135 lies 15 from both 120 and 150, so these rows
// pin that a tie goes to the shorter preset.
test.each([
  [0, 'compact_90'],
  [105, 'compact_90'],
  [135, 'club_standard_120'],
  [200, 'camp_180'],
])('%i minutes are nearest to %s', (minutes, preset) => {
  expect(nearestPreset(minutes)).toBe(preset);
});

test('week 1 tests the children even on a Friday; later Fridays are short', () => {
  expect(templateForSession({ week_number: 1, day_kind: 'FRI' })).toBe('CLUB_BASELINE');
  expect(templateForSession({ week_number: 2, day_kind: 'FRI' })).toBe('CLUB_90');
  expect(templateForSession({ week_number: 2, day_kind: 'SAT' })).toBe('CLUB_120');
});

test('every template that a stored run may name has its length', () => {
  const lengths = [...sessionTemplates()].map(
    ([template, { minutes_total }]) => `${template} ${minutes_total}`,
  );
  // The comparison depends on order as well as on names and minutes, so moving a template breaks
  // it too.
  expect(lengths).toEqual([
    'MODE_A 120',
    'MODE_B 120',
    'FRIDAY 120',
    'BIGSCREEN_90 90',
    'BIGSCREEN_60 60',
    'CLUB_120 120',
    'CLUB_90 90',
    'CLUB_150 150',
    'CLUB_180 180',
    'CLUB_BASELINE 120',
  ]);
});

test('a club that chose no big-screen lesson gets the 90-minute one', () => {
  expect(bigscreenTemplateOf(null)).toBe('BIGSCREEN_90');
  expect(bigscreenTemplateOf({ bigscreen_template: 'BIGSCREEN_60' })).toBe('BIGSCREEN_60');
});
