/*
 * Times the summary report, the records of one child and the making of spreadsheet files. The club
 * is taught and the child of two years added before the first round, since the records page is
 * opened for that child. Each round then visits the three pages in turn and makes both kinds of
 * file on the last.
 */
import { localDate } from '../../../src/base/dates.ts';
import { getStore } from '../../../src/store/store.ts';
import { teachClub } from '../../../src/testing/club/taught-club.ts';
import { addChildOfTwoYears, LONG_TIME_CHILD } from '../../../src/testing/club/two-years.ts';
import { open, press, setUpClub, shows } from '../harness/application.ts';
import { ROUNDS, Stopwatch } from '../harness/stopwatch.ts';

export async function measure() {
  await setUpClub();
  await teachClub(getStore());
  await addChildOfTwoYears(getStore(), localDate());
  const watch = new Stopwatch();
  for (let round = 0; round < ROUNDS; round += 1) {
    await open(watch, '/report', shows('report'));
    watch.lap('the summary report', 'screen');
    await open(watch, `/student/records?id=${LONG_TIME_CHILD}`, shows('child-records'));
    watch.lap("one child's records", 'screen');
    await open(watch, '/export/csv', shows('csv-make'));
    watch.lap('the spreadsheet page', 'screen');
    await watch.time('its five files', () => press('csv-make', shows('csv-ready')));
    // Both exports end with the same sign, so the page has to return to its buttons first.
    // Otherwise the second wait could end on the sign of the first.
    await press('csv-again', shows('csv-make'));
    await watch.time('the cohort file', () => press('csv-make-cohort', shows('csv-ready')));
  }
  return watch.figures();
}
