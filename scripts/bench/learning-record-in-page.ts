/*
 * Measures the pages of one child with a long history inside a large club. startWith notes the
 * time and acts; timeUntil waits for an element and counts from that same moment, so the
 * milestones of one opening include those before them. The smallest time for a name is kept over
 * the rounds. measureRecord is put on globalThis, where a script outside the page can call it.
 */
import { localDate } from '../../src/base/dates.ts';
import { getStore } from '../../src/store/store.ts';
import { addChildOfTwoYears, LONG_TIME_CHILD } from '../../src/testing/two-years.ts';
import { drawn, find, setUpClub } from './roster-in-page.ts';

/** The fastest of several openings, each from another page; milliseconds until the picture is drawn. */
async function measureRecord(children: number, rounds: number) {
  await setUpClub({ children });
  await addChildOfTwoYears(getStore(), localDate());
  const best: Record<string, number> = {};
  let start = 0;
  const startWith = (action: () => unknown) => {
    start = performance.now();
    action();
  };
  const timeUntil = async (name: string, testid: string) => {
    await drawn(() => find(testid) !== null);
    // A name not seen yet counts as Infinity: 120, 95 and 110 ms leave 95.
    best[name] = Math.min(best[name] ?? Infinity, performance.now() - start);
  };
  const chip = (kind: string) => find(`record-chip-${kind}`) as HTMLElement;

  for (let round = 0; round < rounds; round += 1) {
    location.hash = '#/students/new';
    await drawn(() => find('child-form') !== null);
    await new Promise(resolve => setTimeout(resolve, 500));

    startWith(() => location.assign(`#/student/record?id=${LONG_TIME_CHILD}`));
    await timeUntil('named', 'record-head');
    await timeUntil('told', 'growth-timeline');
    await timeUntil('complete', 'growth-sounds-note');

    chip('WAVE').click();
    // The open records must be gone first, or the wait after the press on ALL would end at once.
    await drawn(() => find('record-open') === null);
    startWith(() => chip('ALL').click());
    await timeUntil('filtered', 'record-open');

    startWith(() => location.assign(`#/vrnh?student=${LONG_TIME_CHILD}`));
    await timeUntil('forms', 'timepoint-INITIAL');
  }
  return best;
}

Object.assign(globalThis, { measureRecord });
