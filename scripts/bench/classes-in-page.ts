/*
 * Times the classes overview in the running application, from all classes to one class, to one
 * session and back. setUpTaughtClub fills the store and has to run before measureClasses. The
 * steps of a round build on each other, since each click needs an element that the step before has
 * drawn. Times gather under their labels, and the middle one of each is returned.
 */
import { loadClub } from '../../src/data/load-club.ts';
import { postScreenMessage } from '../../src/shell/windows/screen-channel.ts';
import { getStore } from '../../src/store/store.ts';
import type { ClubSize } from '../../src/testing/full-club.ts';
import { teachClub } from '../../src/testing/taught-club.ts';
import { drawn, find, setUpClub } from './roster-in-page.ts';

/**
 * Read by the measurement of the records alone; a change here alters that figure and not what the
 * page loads.
 */
const TABLES = [
  'classSessions',
  'students',
  'teams',
  'assessments',
  'diagnostics',
  'nextStepPlans',
  'liveObservations',
  'quizAttempts',
] as const;

async function setUpTaughtClub(size: Partial<ClubSize> = {}): Promise<void> {
  await setUpClub(size);
  await teachClub(getStore());
}

/** Milliseconds until the picture is drawn; the overview is opened from another page. */
async function measureClasses(rounds: number) {
  const times = new Map<string, number[]>();
  const time = async (what: string, work: () => Promise<unknown>) => {
    const start = performance.now();
    await work();
    times.set(what, [...(times.get(what) ?? []), performance.now() - start]);
  };
  // The awaited element must not be on the page before the click, or the wait would end at once.
  const press = (what: string, selector: string, testid: string) =>
    time(what, () => {
      document.querySelector<HTMLElement>(selector)!.click();
      return drawn(() => find(testid) !== null);
    });

  for (let round = 0; round < rounds; round += 1) {
    location.hash = '#/students/new';
    await drawn(() => find('child-form') !== null);
    await new Promise(resolve => setTimeout(resolve, 300));
    await time('all classes, with their sounds', () => {
      location.hash = '#/classes?class=ALL';
      return drawn(() => find('class-sounds') !== null);
    });
    // A second reading by itself, after the page is drawn: a figure to compare with, not a slice
    // cut from the time above.
    await time('  of which reading the records', () => loadClub('club-1', TABLES));
    await press('one class', '[data-testid=class-tab]', 'class-overview');
    await press('a done session', '[data-testid=attendance-col]', 'class-session');

    // Taken from the session that is open, so that the change below touches what the page shows.
    const sessionId = find('class-session')!.getAttribute('data-key')!;
    const session = (await getStore().classSessions.get(sessionId))!;
    // Written before the clock starts. The number makes the name new in each round: in round 1 the
    // page must go from another label to "Round 1", so an old label cannot end the wait.
    await getStore().classSessions.put({ ...session, session_name: `Round ${round}` });
    await time('a change from another window', () => {
      // The store has already changed; this message stands for the other window that tells of it.
      postScreenMessage({ kind: 'timeline', class_session_id: sessionId });
      return drawn(() => find('class-session-label')!.textContent.endsWith(`Round ${round}`));
    });
    await press('back to all classes', '[data-testid=class-tab-all]', 'class-sounds');
  }
  const middle = (all: number[]) => all.toSorted((a, b) => a - b)[all.length >> 1];
  return Object.fromEntries([...times].map(([what, all]) => [what, middle(all)]));
}

Object.assign(globalThis, { setUpTaughtClub, measureClasses });
