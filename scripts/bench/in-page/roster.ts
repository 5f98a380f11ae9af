/*
 * Times the list of children in three steps: the first row, the details that arrive later, and a
 * search. The first two are counted from the opening of the page, while the search has a start of
 * its own.
 */
import { drawn, find, open, setUpClub, shows } from '../harness/application.ts';
import { ROUNDS, Stopwatch } from '../harness/stopwatch.ts';

const rowCount = () => document.querySelectorAll('[data-testid=roster-row]').length;

export async function measure() {
  await setUpClub();
  const watch = new Stopwatch();
  for (let round = 0; round < ROUNDS; round += 1) {
    await open(watch, '/students', shows('roster-row'));
    watch.lap('the children are listed');
    await drawn(() => find('roster-action') !== null && find('roster-home')?.textContent !== '');
    watch.lap('the roster, with next actions and home practice', 'screen');

    // The long list has to be there before the search. With fewer rows the wait for less than 450
    // would be over before the filter had done anything.
    await drawn(() => rowCount() > 450);
    await watch.time('a typed letter filters the list', () => {
      const search = find('roster-search') as HTMLInputElement;
      search.value = 'z';
      // Setting the value from a script raises no event, so the page has to be told of the letter
      // by hand.
      search.dispatchEvent(new Event('input', { bubbles: true }));
      return drawn(() => rowCount() < 450);
    });
  }
  return watch.figures();
}
