/*
 * Mounts the routine for three sets of props and compares each part, flattened to one line, with
 * the expected text.
 */
import { expect, test } from 'vitest';
import { mount } from '../../testing/mount.tsx';
import { RoutineGlance, type RoutineGlanceProps } from './RoutineGlance.tsx';

const BREAK = 'Break|Not part of the three parts';

// With detail the blocks add up to their part, as 15 + 18 = 33 minutes, and the four parts to 150.
test.each<[RoutineGlanceProps, string[]]>([
  [
    {},
    [
      '60m|Phonics & Reading|Warm-up + Groups × 2',
      '30m|Storytelling|Picture book',
      '30m|Q&A and Games|Story questions + Class game',
    ],
  ],
  [
    { preset: 'extended_150', detail: true },
    [
      '70m|Phonics & Reading|Warm-up · 5 min|Groups × 2 · 65 min',
      '37m|Storytelling|Picture book · 37 min',
      '33m|Q&A and Games|Story questions · 15 min|Class game · 18 min',
      `10m|${BREAK}`,
    ],
  ],
  [
    { preset: 'week1_baseline' },
    ['0m|Phonics & Reading', '0m|Storytelling', '0m|Q&A and Games', `120m|${BREAK}`],
  ],
])('the routine of %j', (props, parts) => {
  // Each list item becomes its non-empty texts joined by a bar, so parts of 0 minutes end after
  // their name.
  const items = mount(<RoutineGlance {...props} />).querySelectorAll('ol > li');
  const linesOf = (item: Element) =>
    [...item.querySelectorAll('span, b, li')].map(line => line.textContent).filter(Boolean);
  expect([...items].map(item => linesOf(item).join('|'))).toEqual(parts);
});
