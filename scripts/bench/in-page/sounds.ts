/*
 * Measures the page with the table of sounds: its opening, a sideways scroll and a change of
 * order. The reading of the records is also timed by itself, to set beside the opening. An action
 * on the page ends when the document shows its effect.
 */
import { localDate } from '../../../src/base/dates.ts';
import { loadSoundData } from '../../../src/data/assessment/sound-data.ts';
import { countedWeeks } from '../../../src/rules/course/calendar/club-cycles.ts';
import { weekNumberOf } from '../../../src/rules/model/club-weeks.ts';
import { aClub } from '../../../src/testing/club/club.ts';
import { drawn, find, open, pause, setUpClub, shows } from '../harness/application.ts';
import { ROUNDS, Stopwatch } from '../harness/stopwatch.ts';

export async function measure() {
  await setUpClub();
  const { config, start_date } = aClub();
  const firstWeek = countedWeeks(config, weekNumberOf(localDate(), start_date))?.from;
  const watch = new Stopwatch();
  for (let round = 0; round < ROUNDS; round += 1) {
    await open(watch, '/sounds', shows('sounds-table'));
    watch.lap('the table of sounds and the catch-up groups', 'screen');
    await pause(300);
    await watch.time('reading its records alone', () => loadSoundData('club-1', firstWeek));
    // Done when the cells of child-001 have left the document, so this relies on the table
    // removing columns that are out of sight.
    await watch.time('a jump sideways', () => {
      find('sounds-table-wrap')!.scrollLeft = 8000;
      return drawn(() => document.querySelector('td[data-student=child-001]') === null);
    });
    await watch.time('another order', () => {
      const sort = find('sounds-sort') as HTMLSelectElement;
      sort.value = 'NEEDS_WORK';
      // Setting a value from script fires no event, so the change is announced by hand.
      sort.dispatchEvent(new Event('change', { bubbles: true }));
      return drawn(() => find('sounds-group') === null);
    });
  }
  return watch.figures();
}
