/*
 * Times the assessment page of the latest session and then its three tabs. Each round opens the
 * page, waits for the first card and then for the rest, reads the same records without drawing
 * them, and sets a filter. One stopwatch runs through the rounds and gives the middle time of each
 * step.
 */
import { loadAssessmentHubData } from '../../../src/data/assessment/queue-data.ts';
import { getStore } from '../../../src/store/store.ts';
import { drawn, open, setUpClub, shows } from '../harness/application.ts';
import { ROUNDS, Stopwatch } from '../harness/stopwatch.ts';

const TABS = [
  ['Placement', '/assessment/placement', 'recent-placement'],
  ['Big assessment', '/assessment/big', 'big-assessment-card'],
  ['Skill check', '/assessment/skill', 'recent-skill-check'],
] as const;

export async function measure() {
  await setUpClub();
  const sessions = await getStore().classSessions.list();
  // Of two sessions on the same date, the later one in the list wins.
  const last = sessions.reduce((a, b) => (a.session_date > b.session_date ? a : b));
  const watch = new Stopwatch();
  for (let round = 0; round < ROUNDS; round += 1) {
    await open(watch, `/assessment?session=${last.class_session_id}`, shows('assess-card'));
    watch.lap('To assess, the cards in sight', 'screen');
    // This starts the watch again, so the figure is the time after the first card and not the time
    // since the page was opened.
    await watch.time('then, step by step, all the others', () => drawn(isComplete));
    await watch.time('reading its records alone', () => loadAssessmentHubData(last.cohort_id));
    await watch.time('a filter on it', () => {
      document.querySelector<HTMLElement>('[data-filter=SKILL]')!.click();
      // The filter has worked once no placement card is left on the page.
      return drawn(() => document.querySelector('[data-kind=PLACEMENT]') === null);
    });
    for (const [tab, path, testid] of TABS) {
      await open(watch, path, shows(testid));
      watch.lap(tab, 'screen');
    }
  }
  return watch.figures();
}

/**
 * The column heads say how many cards are due, and the page is complete when as many are drawn.
 * Heads of 12, 30 and 8 call for 50 cards.
 */
function isComplete(): boolean {
  const counts = [...document.querySelectorAll('[data-testid=assess-col-count]')];
  const due = counts.reduce((sum, count) => sum + Number.parseInt(count.textContent, 10), 0);
  return document.querySelectorAll('[data-testid=assess-card]').length === due;
}
