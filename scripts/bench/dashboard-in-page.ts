/*
 * Times the dashboard of a filled club, from leaving another page until it is drawn, and then a
 * few actions on it. setUpTaughtClub has to run first, since the actions need a family to contact
 * and a child among the to-dos. Each round undoes its mark, so that the next one finds the same
 * work. The middle time for each label is returned.
 */
import { loadDashboardData } from '../../src/data/club/dashboard-data.ts';
import { getStore } from '../../src/store/store.ts';
import type { ClubSize } from '../../src/testing/full-club.ts';
import { teachClub } from '../../src/testing/taught-club.ts';
import { drawn, find, setUpClub } from './roster-in-page.ts';

async function setUpTaughtClub(size: Partial<ClubSize> = {}): Promise<void> {
  // The child form is opened before the store is filled.
  location.hash = '#/students/new';
  await setUpClub(size);
  await teachClub(getStore());
}

const isThere = (testid: string) => () => find(testid) !== null;
/**
 * The tile shows "…" until its value has come; the charts and the strip must be there too.
 */
const isComplete = () =>
  find('dash-class-secure')?.textContent !== '…' &&
  ['dash-levels-chart', 'dash-music', 'dash-strip-animals'].every(find);

/** Milliseconds until the picture is drawn; the dashboard is opened from another page. */
async function measureDashboard(rounds: number) {
  const times = new Map<string, number[]>();
  // Without a start given, the clock begins at the call, before work runs. A start that is given
  // lets two figures share one beginning.
  const time = async (what: string, work: () => Promise<unknown>, start = performance.now()) => {
    await work();
    times.set(what, [...(times.get(what) ?? []), performance.now() - start]);
  };
  const press = (testid: string, isDone: () => boolean) => {
    (find(testid) as HTMLElement).click();
    return drawn(isDone);
  };

  for (let round = 0; round < rounds; round += 1) {
    location.hash = '#/students/new';
    await drawn(isThere('child-form'));
    await new Promise(resolve => setTimeout(resolve, 300));
    const start = performance.now();
    location.hash = '#/dashboard';
    await time('strip, tiles, classes and to-dos', () => drawn(isThere('dashboard')), start);
    // Counted from the same start as the line above: 200 ms and then 500 ms mean that the rest
    // took 300 ms more, not 500.
    await time('complete, with sounds and charts', () => drawn(isComplete), start);
    await time('reading the records alone', () => loadDashboardData({ cohort_id: 'club-1' }));
    await time('marking a family', () => press('dash-contact-mark', isThere('dash-contacted')));
    // Outside the clock; without it the mark would stay and the wait in the next round could end
    // at once.
    await press('dash-contact-undo', () => !find('dash-contacted'));
    await time("a child's drawer", () => press('dash-todo-child', isThere('pupil-drawer')));
  }
  const middle = (all: number[]) => all.toSorted((a, b) => a - b)[all.length >> 1];
  return Object.fromEntries([...times].map(([what, all]) => [what, middle(all)]));
}

Object.assign(globalThis, { setUpTaughtClub, measureDashboard });
