/*
 * Renders the sheet from made-up forms and reads back the text of what a selector matches, so the
 * tests hold to data attributes and not to styles. One test takes a draft, the other a finished
 * form with two revisions.
 */
import { expect, test } from 'vitest';
import { aVrnhForm } from '../../../testing/assessment/vrnh-forms.ts';
import { mount } from '../../../testing/mount.tsx';
import { FormSheet } from './FormSheet.tsx';

function textsOf(...[fields]: Parameters<typeof aVrnhForm>) {
  const sheet = mount(<FormSheet form={aVrnhForm(fields)} />);
  return (selector: string) => [...sheet.querySelectorAll(selector)].map(one => one.textContent);
}

// Age 8 and the initial assessment come from the form that `aVrnhForm` makes by default. The four
// observations are those of sections 2 to 5, since section 6 gets lines only once something was
// written there.
test('a draft says so, leaves its boxes empty and has room to write in sections 2 to 5', () => {
  const texts = textsOf({ assessed_on: '' });
  expect(texts('[data-testid=vrnh-print-draft]')).toEqual(['DRAFT']);
  expect(texts('[data-item="2"], [data-item="3"]')).toEqual([
    '2. Age ( 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13 )',
    '3. Date of Assessment ',
  ]);
  expect(texts('[data-circled]')).toEqual(['8', 'Initial assessment']);
  expect(texts('[data-checked=true], footer')).toEqual([]);
  expect(texts('[data-observation]')).toHaveLength(4);
});

// Age 14 is joined to the printed ages and circled. The first reason gains a full stop and the
// second keeps its one.
test('a finished form has its ticks, an age beyond the paper’s and why it was changed', () => {
  const revision = { revised_at: '2026-03-07T12:00:00.000Z', revised_by: 'Obi' };
  const texts = textsOf({
    status: 'FINAL',
    answers: { 2: '14', 8: 'Needs significant help' },
    observations: { 6: 'Shy' },
    revisions: [
      { ...revision, reason: 'Wrong age' },
      { ...revision, reason: 'The tick was wrong.' },
    ],
  });
  expect(texts('[data-testid=vrnh-print-draft]')).toEqual([]);
  expect(texts('[data-item="2"]')[0]).toMatch(/ 12, 13, 14 \)$/);
  expect(texts('[data-circled]')[0]).toBe('14');
  expect(texts('[data-checked=true]')).toEqual(['Needs significant help']);
  expect(texts('[data-observation="6"]')[0]).toContain('Shy');
  expect(texts('footer')).toEqual([
    'Changed after finishing: 7 Mar 2026, Obi: Wrong age. 7 Mar 2026, Obi: The tick was wrong.',
  ]);
});
