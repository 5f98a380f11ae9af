/*
 * Checks which pairs of results `placedTwice` reports and how it words them. Most tests go through
 * `texts`, which puts one child and the results held here into a local state, and the sent ones
 * into a results bundle. `first` and `again` build on the same fixture defaults, so a test changes
 * only the fields that its case turns on.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild } from '../../../testing/club/club.ts';
import { aBundle, aState } from '../../../testing/sync/states.ts';
import { placedTwice } from './placed-twice.ts';

const first = aPlacement({ result: { assigned_level: 'L2' } });
/**
 * The id and device are set apart from those of `first`: a known id would be skipped. No level is
 * given, and the first test needs the fixture's own to differ from L2.
 */
const again = (fields: Parameters<typeof aPlacement>[0] = {}) =>
  aPlacement({ assessment_id: 'again', device_id: 'phone', ...fields });
const texts = (
  here: readonly ReturnType<typeof aPlacement>[],
  ...sent: readonly ReturnType<typeof aPlacement>[]
) =>
  placedTwice({
    local: aState({ students: [aChild({ display_name: 'Ada' })], assessments: [...here] }),
    bundle: aBundle({ assessments: [...sent] }, 'RESULTS_SUMMARY'),
  });

test('a child whom two adults placed on one day with different levels is named once', () => {
  expect(texts([first], again())).toEqual([
    expect.stringMatching(
      /^Ada was placed on two devices on Sat 17 Jan 2026, with different levels/,
    ),
  ]);
  // The bundle's record is held here under its id already, so hearing of it again asks nothing.
  expect(texts([first, again()], again())).toEqual([]);
});

test.each([
  ['the same level', { assigned_level: 'L2' }],
  ['another level', { assigned_level: 'L1' }],
] as const)(
  'a paper sheet that was typed in on two devices is named once, with %s',
  (_, result) => {
    const sheet = { ...first, source: 'PAPER' as const };
    // Typed in on the Monday, with the date left as it was.
    const typed = again({ source: 'PAPER', assessed_on: '2026-01-19', result });
    // The day in the text is that of the incoming record, not that of the sheet held here.
    expect(texts([sheet], typed)).toEqual([
      expect.stringMatching(
        /^The paper sheet of Ada for Mon 19 Jan 2026 may have been typed in on/,
      ),
    ]);
    // On one day, L2 against L1 would also pass as two contradicting placements. Exactly one
    // notice shows that the sheet's text replaces the other.
    expect(texts([sheet], { ...typed, assessed_on: sheet.assessed_on })).toHaveLength(1);
    expect(texts([sheet], { ...typed, form_id: 'FORM_B', assessed_on: '2026-01-24' })).toEqual([]);
  },
);

test('once one of the two is taken out, no device asks for the other', () => {
  const sheet = { ...first, source: 'PAPER' as const };
  const typed = again({ source: 'PAPER' });
  const takenOut = { ...typed, status: 'ABANDONED', corrected_at: typed.entered_at } as const;
  expect(texts([sheet, takenOut], typed)).toEqual([]);
  // Here the removal arrives together with the other copy: it must rule out `typed`, which is
  // still held as a valid result, or `sheet` would find a partner.
  expect(texts([typed], sheet, takenOut)).toEqual([]);
});

test('many such children are named in one sentence', () => {
  const students = ['Ada', 'Obi'].map(name => aChild({ student_id: name, display_name: name }));
  const placed = (device_id: string, assigned_level: 'L1' | 'L2') =>
    students.map(({ student_id }) => {
      const assessment_id = `${student_id}-${device_id}`;
      return aPlacement({ assessment_id, student_id, device_id, result: { assigned_level } });
    });
  const notices = placedTwice({
    local: aState({ students, assessments: placed('laptop', 'L1') }),
    bundle: aBundle({ assessments: placed('phone', 'L2') }, 'RESULTS_SUMMARY'),
  });
  expect(notices).toEqual([expect.stringMatching(/^Ada and Obi were placed on two devices/)]);
});

// Each row changes `again` in one respect, and each change breaks one condition that a reported
// pair must meet.
test.each([
  ['has the same level', again({ result: { assigned_level: 'L2' } })],
  ['is of another day', again({ assessed_on: '2026-01-24' })],
  ['is the same adult’s second try', again({ device_id: first.device_id })],
  ['was stopped', again({ status: 'ABANDONED' })],
  ['is of another child', again({ student_id: 'child-2' })],
])('nothing is said of a second placement that %s', (_, sent) => {
  expect(texts([first], sent)).toEqual([]);
});
