/*
 * Times the learning record of a child with two years of entries, and then the partner forms of
 * the same child. The record is timed in three stages as its parts appear, and its filter is tried
 * before the forms are opened.
 */
import { localDate } from '../../../src/base/dates.ts';
import { getStore } from '../../../src/store/store.ts';
import { addChildOfTwoYears, LONG_TIME_CHILD } from '../../../src/testing/club/two-years.ts';
import { drawn, find, open, press, setUpClub, shows } from '../harness/application.ts';
import { ROUNDS, Stopwatch } from '../harness/stopwatch.ts';

export async function measure() {
  await setUpClub();
  await addChildOfTwoYears(getStore(), localDate());
  const watch = new Stopwatch();
  for (let round = 0; round < ROUNDS; round += 1) {
    await open(watch, `/student/record?id=${LONG_TIME_CHILD}`, shows('record-head'));
    watch.lap("the child's name");
    // The watch runs on from the opening, so each of these laps includes the ones before it.
    await drawn(shows('growth-timeline'));
    watch.lap('timeline and chart');
    await drawn(shows('growth-sounds-note'));
    watch.lap('a learning record, with its sounds', 'screen');

    // The filter first takes the open entry away, untimed. Without this the next wait would find
    // it there and end at once.
    await press('record-chip-NOTE', () => !find('record-open'));
    await watch.time('all entries back', () => press('record-chip-ALL', shows('record-open')));
    await open(watch, `/vrnh?student=${LONG_TIME_CHILD}`, shows('timepoint-INITIAL'));
    watch.lap("a child's partner forms", 'screen');
  }
  return watch.figures();
}
