/*
 * Measures the schedule builder of a large club that has been taught. After filling the store, a
 * round leaves for another page, opens the latest session, changes its plan and switches to all
 * classes and back. The times are gathered by name, and the middle one of each list is returned.
 * The steps depend on their order, since a press needs the page that the step before it left.
 */
import { getStore } from '../../src/store/store.ts';
import { teachClub } from '../../src/testing/taught-club.ts';
import { drawn, find, setUpClub } from './roster-in-page.ts';

/** Milliseconds until the picture is drawn; the builder is opened from another page. */
async function measurePlanner(rounds: number) {
  await setUpClub({});
  await teachClub(getStore());
  const sessions = await getStore().classSessions.list();
  // Takes the session with the latest date, and the later one in the list when dates are equal. An
  // empty list would make reduce throw.
  const next = sessions.reduce((a, b) => (a.session_date > b.session_date ? a : b));

  const times = new Map<string, number[]>();
  const time = async (what: string, act: () => void, isDone: () => boolean) => {
    const start = performance.now();
    act();
    await drawn(isDone);
    times.set(what, [...(times.get(what) ?? []), performance.now() - start]);
  };
  const press = (testid: string) => () => (find(testid) as HTMLElement).click();
  const shows = (testid: string) => () => find(testid) !== null;

  for (let round = 0; round < rounds; round += 1) {
    location.hash = '#/students/new';
    await drawn(shows('child-form'));
    await new Promise(resolve => setTimeout(resolve, 300));
    const open = () => {
      location.hash = `#/schedule?session=${next.class_session_id}`;
    };
    await time('opening', open, shows('class-plan'));
    // Even rounds press row-more and odd ones row-less, so the plan does not grow from round to
    // round.
    await time(
      'a change, until it is stored',
      press(round % 2 ? 'row-less' : 'row-more'),
      () => find('plan-save-state')!.getAttribute('data-state') === 'saved',
    );
    await time('all classes', press('plan-class-all'), shows('all-classes'));
    await time('one class', press('plan-class'), shows('class-plan'));
  }
  // Five times give index 2; eight give index 4, the upper of the two in the middle.
  const middle = (all: number[]) => all.toSorted((a, b) => a - b)[all.length >> 1];
  return Object.fromEntries([...times].map(([what, all]) => [what, middle(all)]));
}

Object.assign(globalThis, { measurePlanner });
