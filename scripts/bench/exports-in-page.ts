/*
 * Fills a club, then times the report, one child's records and the making of spreadsheets in the
 * running application. Unlike a middle value, the fastest round is kept for each name. The steps
 * of a round follow one another on the page, so their order counts.
 */
import { localDate } from '../../src/base/dates.ts';
import { getStore } from '../../src/store/store.ts';
import { teachClub } from '../../src/testing/taught-club.ts';
import { addChildOfTwoYears, LONG_TIME_CHILD } from '../../src/testing/two-years.ts';
import { drawn, find, setUpClub } from './roster-in-page.ts';

/** The fastest of several rounds; milliseconds until the picture is drawn. */
async function measureExports(children: number, rounds: number) {
  await setUpClub({ children });
  await teachClub(getStore());
  // Puts in the child whose records the "child" step opens.
  await addChildOfTwoYears(getStore(), localDate());
  const best: Record<string, number> = {};
  const time = async (name: string, action: () => unknown, testid: string) => {
    await new Promise(resolve => setTimeout(resolve, 300));
    const start = performance.now();
    action();
    await drawn(() => find(testid) !== null);
    // Starts from Infinity, so the first round counts: 80, 65 and 70 ms leave 65.
    best[name] = Math.min(best[name] ?? Infinity, performance.now() - start);
  };
  // Returns a function, so that nothing happens until time has started its clock.
  const open = (path: string) => () => location.assign(`#${path}`);
  const press = (testid: string) => () => (find(testid) as HTMLElement).click();

  for (let round = 0; round < rounds; round += 1) {
    await time('report', open('/report'), 'report');
    await time('child', open(`/student/records?id=${LONG_TIME_CHILD}`), 'child-records');
    await time('page', open('/export/csv'), 'csv-make');
    await time('five', press('csv-make'), 'csv-ready');
    // Brings back the page with the choices, which the cohort step needs for its button.
    await time('again', press('csv-again'), 'csv-make');
    await time('cohort', press('csv-make-cohort'), 'csv-ready');
  }
  return best;
}

Object.assign(globalThis, { measureExports });
