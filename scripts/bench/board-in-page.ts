/*
 * Times the assessment pages inside the running application, by changing the address and waiting
 * until a given element is there. measureBoard goes through the same steps in each round, collects
 * the times under their labels and returns the middle one for each label. It is put on globalThis
 * so that it can be called from outside the module. The club must already be filled, with at least
 * one session.
 */
import { loadAssessmentHubData } from '../../src/data/assessment/queue-data.ts';
import { getStore } from '../../src/store/store.ts';
import { drawn, find } from './roster-in-page.ts';

/** Milliseconds until the picture is drawn, each page opened from another. */
async function measureBoard(rounds: number) {
  const sessions = await getStore().classSessions.list();
  // The latest session by date; reduce has no start value, so an empty list throws here.
  const last = sessions.reduce((a, b) => (a.session_date > b.session_date ? a : b));
  const times = new Map<string, number[]>();
  const time = async (what: string, work: () => Promise<unknown>) => {
    const start = performance.now();
    await work();
    times.set(what, [...(times.get(what) ?? []), performance.now() - start]);
  };
  const open = async (what: string, path: string, testid: string) => {
    // Leaves for the child form first, so that the awaited element cannot be left over from the
    // page before. The pause lets that page settle before the clock starts.
    location.hash = '#/students/new';
    await drawn(() => find('child-form') !== null);
    await new Promise(resolve => setTimeout(resolve, 300));
    await time(what, () => {
      location.hash = `#${path}`;
      return drawn(() => find(testid) !== null);
    });
  };

  for (let round = 0; round < rounds; round += 1) {
    await open(
      'To assess, the cards in sight',
      `/assessment?session=${last.class_session_id}`,
      'assess-card',
    );
    // The clock starts anew once the first cards are there, so this time comes on top of the one
    // before.
    await time('  then, step by step, all the others', () => drawn(isComplete));
    await time('  reading its records alone', () => loadAssessmentHubData(last.cohort_id));
    await time('  a filter on it', () => {
      document.querySelector<HTMLElement>('[data-filter=SKILL]')!.click();
      return drawn(() => document.querySelector('[data-kind=PLACEMENT]') === null);
    });
    await open('Placement', '/assessment/placement', 'recent-placement');
    await open('Big assessment', '/assessment/big', 'big-assessment-card');
    await open('Skill check', '/assessment/skill', 'recent-skill-check');
  }
  // With 5 rounds this takes index 2, the true middle; with 4 it also takes index 2, the upper of
  // the two middle ones.
  const middle = (all: number[]) => all.toSorted((a, b) => a - b)[all.length >> 1];
  return Object.fromEntries([...times].map(([what, all]) => [what, middle(all)]));
}

/**
 * Complete when the cards on the page match the sum of the column counts: counts of 3 and 2 need 5
 * cards. With neither counts nor cards it is true as well, so wait for the first cards before
 * asking.
 */
function isComplete(): boolean {
  const counts = [...document.querySelectorAll('[data-testid=assess-col-count]')];
  const due = counts.reduce((sum, count) => sum + Number.parseInt(count.textContent, 10), 0);
  return document.querySelectorAll('[data-testid=assess-card]').length === due;
}

Object.assign(globalThis, { measureBoard });
