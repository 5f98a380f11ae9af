/*
 * Times the planner at the latest session of a taught club. Each round opens the plan, changes it
 * and waits until the page reports it as saved, then goes to the view of all classes and back to
 * one class. The changes stay in the store from round to round.
 */
import { getStore } from '../../../src/store/store.ts';
import { teachClub } from '../../../src/testing/club/taught-club.ts';
import { find, open, press, setUpClub, shows } from '../harness/application.ts';
import { ROUNDS, Stopwatch } from '../harness/stopwatch.ts';

const isSaved = () => find('plan-save-state')!.getAttribute('data-state') === 'saved';

export async function measure() {
  await setUpClub();
  await teachClub(getStore());
  const sessions = await getStore().classSessions.list();
  const next = sessions.reduce((a, b) => (a.session_date > b.session_date ? a : b));
  const watch = new Stopwatch();
  for (let round = 0; round < ROUNDS; round += 1) {
    await open(watch, `/schedule?session=${next.class_session_id}`, shows('class-plan'));
    watch.lap('the planner', 'screen');
    // Rounds 0, 2 and 4 press `row-more`, rounds 1 and 3 press `row-less`. The plan is therefore
    // not pushed the same way each time, and the rounds stay alike.
    const button = round % 2 ? 'row-less' : 'row-more';
    await watch.time('a change, until it is stored', () => press(button, isSaved));
    await watch.time('all classes', () => press('plan-class-all', shows('all-classes')));
    await watch.time('one class', () => press('plan-class', shows('class-plan')));
  }
  return watch.figures();
}
