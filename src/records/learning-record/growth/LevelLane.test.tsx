/*
 * Mounts the whole growth chart in a real browser and compares drawn shapes, because the place of
 * a label and a line is known only after layout. Each case gives placements as date and level
 * pairs, from which the chart is built for a fixed today.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import type { PlacementLevel } from '../../../rules/model/club-constants.ts';
import { buildGrowthChart } from '../../../rules/records/growth/growth-chart.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild } from '../../../testing/club/club.ts';
import { mount } from '../../../testing/mount.tsx';
import { GrowthChart } from './GrowthChart.tsx';

const TODAY = '2026-03-07';

test.each<[string, ...[string, PlacementLevel][]]>([
  ['reads at the lowest level', ['2025-09-06', 'L0']],
  ['reads at the highest level', ['2025-09-06', 'L4']],
  ['read at the highest level before', ['2025-01-11', 'L4']],
  ['reaches the highest level soon', ['2025-09-06', 'L2'], ['2025-10-04', 'L4']],
  ['leaves the highest level soon', ['2025-09-06', 'L4'], ['2025-10-04', 'L3']],
])('no line crosses the name of the class level when the child %s', async (_, ...results) => {
  // The date also serves as the assessment id, so the dates within one case must differ.
  const assessments = results.map(([assessed_on, assigned_level]) =>
    aPlacement({ assessment_id: assessed_on, assessed_on, result: { assigned_level } }),
  );
  const student = aChild({ current_group: 'UGO_A2' });
  const source = { student, assessments, sessions: [], diagnostics: [], today: TODAY };
  const host = mount(
    <div style="width: 700px">
      <GrowthChart chart={buildGrowthChart(source)} childId="child-1" childName="Ada" />
    </div>,
  );
  const name = page.getByText('Fundamental 2');
  await expect.element(name).toBeVisible();
  const { x, y, width, height } = (name.element() as SVGTextElement).getBBox();
  const stairs = [
    ...host.querySelectorAll<SVGPathElement>('[data-lane=level] path[class*=stairs]'),
  ];
  // Walks along each staircase path in steps of one unit, the dashed part up to today included.
  const crossings = stairs.flatMap(line =>
    Array.from({ length: Math.ceil(line.getTotalLength()) }, (_, i) => line.getPointAtLength(i)),
  );
  // Without this, a selector that finds no path would give no points and the test would pass on
  // nothing.
  expect(crossings.length).toBeGreaterThan(100);
  // Points on the edge of the name's box don't count as crossing.
  const isOnName = (at: DOMPoint) => at.x > x && at.x < x + width && at.y > y && at.y < y + height;
  expect(crossings.filter(isOnName)).toEqual([]);
});
