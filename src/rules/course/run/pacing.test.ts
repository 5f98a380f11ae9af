/*
 * Checks how a list of plan blocks becomes a timed outline with back-to-back segments, prompts,
 * bells and views, and when it is refused. Ready-made sessions, some with changed blocks, supply
 * the input. The expected minutes follow from their block lengths, so a new length or order in a
 * preset shifts the numbers here too.
 */
import { expect, test } from 'vitest';
import { aBlock, aBlockType, withTypes } from '../../../testing/course/plans.ts';
import type { PlanBlock } from '../plan/lesson-plan.ts';
import { PRESET_IDS, presetBlocks, SESSION_PRESETS } from '../plan/session-presets.ts';
import { sessionTemplates } from '../plan/template-pacings.ts';
import {
  buildPacing,
  checkBlocks,
  type Pacing,
  pacingViews,
  presetPacing,
  runPacing,
  segmentIndexAt,
  snapshotPacing,
} from './pacing.ts';

const times = ({ segments }: Pacing) => segments.map(({ from_min, to_min }) => [from_min, to_min]);
const bells = ({ segments }: Pacing) =>
  segments.flatMap(({ club_bells = [] }) => club_bells.map(({ bell }) => bell));

function standardBlocks(change: (block: PlanBlock) => Partial<PlanBlock>): PlanBlock[] {
  return presetBlocks('club_standard_120').map(block => ({ ...block, ...change(block) }));
}

test.each(PRESET_IDS)('the ready-made session %s fills its time and keeps every limit', id => {
  const pacing = presetPacing(id);
  expect(pacing.minutes_total).toBe(SESSION_PRESETS[id].total_min);
  expect(checkBlocks(presetBlocks(id))).toEqual([]);
});

test('the short session shows the warm-up, both groups, the story, its questions and the game', () => {
  expect(pacingViews(presetPacing('compact_90'))).toEqual(['P1', 'P3', 'P4', 'P2', 'QA', 'P6']);
});

test('the first day asks for gaps, then for the phones; other days end with the review', () => {
  // The last of several test blocks starts at 60 and the part after it at 95. A huddle needs a
  // closing fold or game block, which this day lacks.
  expect(presetPacing('week1_baseline').events).toEqual([
    { at_min: 60, kind: 'BASELINE_GAP_CHECK' },
    { at_min: 95, kind: 'MERGE_PROMPT' },
  ]);
  expect(presetPacing('club_standard_120').events).toEqual([
    { at_min: 102, kind: 'HUDDLE_PROMPT' },
  ]);
});

test('when the first group split is off, the second one starts the groups', () => {
  // Blocks that are off are skipped before minutes and rounds are counted. The second split
  // therefore starts at 5 instead of 33, and as round 0 it gets the notes and bells of a first
  // round.
  const pacing = buildPacing(
    standardBlocks(({ instance_id }) => ({ enabled: instance_id !== 'station_split-1' })),
  )!;
  expect(times(pacing).slice(0, 3)).toEqual([
    [0, 5],
    [5, 32],
    [32, 62],
  ]);
  expect(bells(pacing).slice(0, 2)).toEqual(['station_split:START', 'station_split:HALF']);
  expect(pacing.segments[1]?.label_by_seat.T1).toMatch(/^Big screen: lead F2/);
});

test('a block of the club’s own type is led by its usual teacher', () => {
  const config = withTypes({}, [aBlockType({ who: 'T2' })]);
  const drumming = aBlock('typed', { type_id: 'bt-1', type_name: 'Drumming' });
  // Undefined keeps the default limits; the config after it is what makes T2 the leader.
  const pacing = buildPacing([drumming], '2_ADULTS', undefined, config);
  expect(pacing?.segments[0]?.label_by_seat).toEqual({
    T1: 'Help the children follow; get the next part ready',
    T2: 'Lead “Drumming”',
    T3: '',
  });
});

test('blocks are refused with every problem, those that are off included', () => {
  // 17.5 is not a whole number, so it is out of range whatever the limits are.
  const blocks = standardBlocks(({ block_type }) => ({
    enabled: false,
    ...(block_type === 'station_split' && { duration_min: 17.5, content: undefined }),
  }));
  expect(checkBlocks(blocks)).toEqual([
    { code: 'NONE_ENABLED' },
    { code: 'OUT_OF_RANGE', index: 1 },
    { code: 'NO_LEFT_GROUP', index: 1 },
    { code: 'OUT_OF_RANGE', index: 2 },
    { code: 'NO_LEFT_GROUP', index: 2 },
  ]);
  expect(buildPacing(blocks)).toBeNull();
  expect(checkBlocks([])).toEqual([{ code: 'NONE_ENABLED' }]);
});

test('a running session may have a warm-up longer than plans allow', () => {
  const blocks = standardBlocks(({ block_type }) =>
    block_type === 'silent_signal' ? { duration_min: 20 } : {},
  );
  expect(buildPacing(blocks)).toBeNull();
  // Only the warm-up grows, from 5 to 20 minutes: 120 + 15 = 135. A run accepts blocks of 1 to 90
  // minutes.
  expect(snapshotPacing({ blocks, staff_mode: '3_ADULTS' })?.minutes_total).toBe(135);
});

test('a run follows its own blocks, else its template; an unknown template has no pacing', () => {
  const templates = sessionTemplates();
  const own = {
    preset_id: null,
    staff_mode: '2_ADULTS',
    blocks: presetBlocks('camp_180'),
  } as const;
  const total = (run: Parameters<typeof runPacing>[1]) => runPacing(templates, run)?.minutes_total;
  expect(total({ template: 'CLUB_90', pacing: own })).toBe(180);
  // An empty list gives no pacing of its own, so the 90-minute template steps in.
  expect(total({ template: 'CLUB_90', pacing: { ...own, blocks: [] } })).toBe(90);
  // Templates are looked up in a Map, so the name of a built-in object property finds nothing.
  expect(total({ template: 'constructor' })).toBeUndefined();
});

test('a minute belongs to the part that starts at it; after the end the last part stays', () => {
  const pacing = presetPacing('club_standard_120');
  // A segment ends just before its to_min: 5 is already in part 1, 59.9 still in part 2. At 120
  // and 500 no segment ends later, which gives the last index, 5.
  expect([0, 5, 59.9, 60, 120, 500].map(minute => segmentIndexAt(pacing, minute))).toEqual([
    0, 1, 2, 3, 5, 5,
  ]);
});
