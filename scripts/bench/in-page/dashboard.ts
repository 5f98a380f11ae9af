/*
 * Times the dashboard twice in each round: first with the store unlocked anew, then with the store
 * as that visit left it. After that come the bare reading of its records, the marking of a family
 * and the opening of a child's drawer. A round leaves no mark behind, so the next one can begin
 * with the same steps.
 */
import { loadDashboardData } from '../../../src/data/club/dashboard-data.ts';
import { getStore } from '../../../src/store/store.ts';
import { teachClub } from '../../../src/testing/club/taught-club.ts';
import { drawn, find, open, press, setUpClub, shows } from '../harness/application.ts';
import { ROUNDS, Stopwatch } from '../harness/stopwatch.ts';
import { unlockAnew } from '../harness/unlock-anew.ts';

/**
 * The dashboard is unfinished while this tile still reads "…" or one of the three later parts is
 * missing.
 */
const isComplete = () =>
  find('dash-class-secure')?.textContent !== '…' &&
  ['dash-levels-chart', 'dash-music', 'dash-strip-animals'].every(find);

export async function measure() {
  await setUpClub();
  await teachClub(getStore());
  const watch = new Stopwatch();
  for (let round = 0; round < ROUNDS; round += 1) {
    // The unlocking runs before the watch starts, so its own time is left out and just the page
    // that follows is measured.
    await open(watch, '/dashboard', isComplete, () => unlockAnew(getStore()));
    watch.lap('the dashboard right after the PIN', 'screen');
    await open(watch, '/dashboard', shows('dashboard'));
    watch.lap('strip, tiles, classes and to-dos');
    await drawn(isComplete);
    // No new start lies between the two laps, so both count from the opening: parts ready at 100
    // ms and 250 ms give 100 and 250, not 100 and 150.
    watch.lap('the dashboard, with sounds and charts', 'screen');
    await watch.time('reading the records alone', () =>
      loadDashboardData({ cohort_id: 'club-1' }, false),
    );
    await watch.time('marking a family', () => press('dash-contact-mark', shows('dash-contacted')));
    // Takes the mark back, untimed, so that the next round has a family to mark.
    await press('dash-contact-undo', () => !find('dash-contacted'));
    await watch.time("a child's drawer", () => press('dash-todo-child', shows('pupil-drawer')));
  }
  return watch.figures();
}
