/*
 * Both dashboard charts are mounted with small hand-made figures, and the drawn SVG is read back
 * as plain attribute strings. Each test checks the spoken label first, then the shapes, so the
 * words and the picture are held to the same numbers. The expected coordinates are exact, so a
 * change to a chart's margins or size constants has to be matched here.
 */
import { expect, test } from 'vitest';
import { mount } from '../../../testing/mount.tsx';
import { DashAttendanceChart } from './DashAttendanceChart.tsx';
import { DashLevelsChart } from './DashLevelsChart.tsx';

const NOBODY = { L0: 0, L1: 0, L2: 0, L3: 0, L4: 0, total: 0 };

const attributes = (host: Element, selector: string, ...names: string[]) =>
  [...host.querySelectorAll(selector)].map(one =>
    names.map(name => one.getAttribute(name)).join(' '),
  );
/**
 * A null `present` makes the bar the next session, which is a different case from 0, where a
 * session was held and nobody came.
 */
const bar = (label: string, present: number | null, roll: number) => ({
  ...({ class_session_id: label, week_number: 1, session_date: '', day_kind: 'SAT' } as const),
  label,
  present,
  roll,
  next: present === null,
});

test('attendance is drawn to the scale of the largest roll, and told in full', () => {
  const bars = [bar('Sat 7 Mar', 10, 20), bar('Sat 14 Mar', 0, 30), bar('Sat 21 Mar', null, 40)];
  const host = mount(<DashAttendanceChart bars={bars} gap={null} />);
  expect(attributes(host, 'svg', 'aria-label')).toEqual([
    'Children here at each session: Sat 7 Mar 10 of 20, Sat 14 Mar 0 of 30, Sat 21 Mar next session.',
  ]);
  // The largest roll, 40, takes the full 120 units above the baseline at 138, so 10 children give
  // 30 and y 108. The null bar draws no rect, while the 0 bar draws one of height 0.
  expect(attributes(host, 'rect', 'x', 'y', 'height')).toEqual(['38 108 30', '102 138 0']);
  expect(attributes(host, 'g line', 'y1')).toEqual(['78', '48', '18']);
  expect([...host.querySelectorAll('g text:first-of-type')].map(one => one.textContent)).toEqual([
    '10',
    '0',
    'next',
  ]);
});

test('levels lie side by side; one too narrow for its number is still told', () => {
  const levels = { start: NOBODY, now: { ...NOBODY, L1: 1, L3: 39, total: 40 } };
  const host = mount(<DashLevelsChart levels={levels} startLabel="Week 1" bigAssessment={null} />);
  expect(attributes(host, 'svg', 'aria-label')).toEqual([
    'Reading levels, whole club. Week 1: nobody placed. Now: L1 · Letters 1, L3 · Paragraph 39.',
  ]);
  // One child of 40 takes 420 / 40 = 10.5 units, under the 16 that a number needs, so its segment
  // stays without text. The next starts at 70 + 10.5.
  expect(attributes(host, 'rect', 'x', 'width')).toEqual(['70 10.5', '80.5 409.5']);
  expect([...host.querySelectorAll('g[data-level]')].map(one => one.textContent)).toEqual([
    '',
    '39',
  ]);
});
