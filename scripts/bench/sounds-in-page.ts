/*
 * Times four things that the sounds table does in the page: opening, reading its records alone, a
 * jump sideways and a change of order. Each round starts from the form for a new child and runs
 * them in this order, because the jump and the sorting work on the table that the first step
 * opened. The middle time of each goes back under its name.
 */
import { loadSoundData } from '../../src/data/assessment/sound-data.ts';
import { session } from '../../src/shell/session/session.ts';
import { drawn, find } from './roster-in-page.ts';

/** Milliseconds until the picture is drawn, the page opened from another each time. */
async function measureSounds(rounds: number) {
  const times = new Map<string, number[]>();
  const time = async (what: string, work: () => Promise<unknown>) => {
    const start = performance.now();
    await work();
    times.set(what, [...(times.get(what) ?? []), performance.now() - start]);
  };
  const rest = () => new Promise(resolve => setTimeout(resolve, 300));

  for (let round = 0; round < rounds; round += 1) {
    location.hash = '#/students/new';
    await drawn(() => find('child-form') !== null);
    await rest();
    await time('the table and the catch-up groups', () => {
      location.hash = '#/sounds';
      return drawn(() => find('sounds-table') !== null);
    });
    await rest();
    await time('  reading its records alone', () => loadSoundData(session.cohort!.cohort_id));
    await time('  a jump sideways', () => {
      find('sounds-table-wrap')!.scrollLeft = 8000;
      // Once the first child's cell has left the document, the table has redrawn for the new
      // scroll position.
      return drawn(() => document.querySelector('td[data-student=child-001]') === null);
    });
    await time('  another order', () => {
      const sort = find('sounds-sort') as HTMLSelectElement;
      sort.value = 'NEEDS_WORK';
      sort.dispatchEvent(new Event('change', { bubbles: true }));
      return drawn(() => find('sounds-group') === null);
    });
  }
  // An even count takes the upper of the two middle times: of four, index 2, the third smallest.
  const middle = (all: number[]) => all.toSorted((a, b) => a - b)[all.length >> 1];
  return Object.fromEntries([...times].map(([what, all]) => [what, middle(all)]));
}

Object.assign(globalThis, { measureSounds });
