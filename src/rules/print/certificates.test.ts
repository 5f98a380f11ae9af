/*
 * Checks the certificates built for a run: the lines by track, the number of blanks, the footer,
 * and how names are printed. The helper build fills in an empty run, so each test gives just what
 * it is about.
 */
import { expect, test } from 'vitest';
import { aChild } from '../../testing/club/club.ts';
import { buildCertificates, CERTIFICATE_TEXT, type CertificateRun } from './certificates.ts';

const build = (run: Partial<CertificateRun>) =>
  buildCertificates({
    children: [],
    everyone: run.children ?? [],
    clubName: '',
    date: '',
    blankCount: 0,
    ...run,
  });

test('the lines follow the child’s track; without one, and on blanks, they fit anybody', () => {
  const children = [aChild({ display_name: ' Ada ', current_group: 'ODUM_B' }), aChild()];
  const { INT, NONE } = CERTIFICATE_TEXT.lines;
  expect(build({ children, blankCount: 1 })).toMatchObject([
    { name: 'Ada', lines: INT },
    { lines: NONE },
    { key: 'blank-1', name: '', lines: NONE },
  ]);
});

// Fractions are rounded down, the result is held between 0 and 20, and anything that is no number
// counts as none.
test.each([
  [2.7, 2],
  [25, 20],
  [-1, 0],
  [null, 0],
  [Number.NaN, 0],
])('%s typed gives %i blanks', (blankCount, count) => {
  expect(build({ blankCount })).toHaveLength(count);
});

test.each([
  [' Readers ', '7 Mar 2026', 'Readers · 7 Mar 2026'],
  ['  ', '7 Mar 2026', '7 Mar 2026'],
  ['', '', ''],
])('“%s” and “%s” head the certificate as “%s”', (clubName, date, footer) => {
  expect(build({ clubName, date, blankCount: 1 })[0]?.footer).toBe(footer);
});

test('remarks beside a name are not on the sheet; two of one name have their codes', () => {
  const children = ['Chidi F1', 'Chidi (slow)', 'Ada'].map((display_name, i) =>
    aChild({ student_id: display_name, display_name, learner_code: `ZLM-00${i}` }),
  );
  // Club and date are empty here, so the footer holds the code alone, and Ada, whose name is
  // unique, has none.
  expect(build({ children }).map(({ name, footer }) => [name, footer])).toEqual([
    ['Chidi', 'ZLM-000'],
    ['Chidi', 'ZLM-001'],
    ['Ada', ''],
  ]);
});
