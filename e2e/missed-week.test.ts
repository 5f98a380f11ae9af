/*
 * Checks which lesson comes next when Saturdays are skipped, planned ahead or taught from paper.
 * The lesson follows what was really held, not the calendar: a session counts once it has run on
 * the projector, or once a child was marked present and it was ended. `startTeaching` brings the
 * club to the point where lesson 2 has been shown, and both tests go on from there. The planner,
 * the teacher's page and the projector are compared with each other.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { goTo, openPage, press, pressLink } from './support/adult.ts';
import { addChild, makeClass } from './support/children.ts';
import { createSession, endSession, hasCounts, mark } from './support/club-day.ts';
import { showsBlock } from './support/remote.ts';
import { startClubAt, weeksLater } from './support/saturdays.ts';

/**
 * It leaves the page on the Schedule Builder, so callers have to go elsewhere themselves before
 * their next step.
 */
async function plannersLesson(page: Page): Promise<string> {
  await goTo(page, 'Teach', 'Schedule Builder');
  return page.getByTestId('row-lesson').first().inputValue();
}

/** Ada's class has had its first lesson, on the club's second Saturday. */
async function startTeaching(): Promise<Page> {
  const page = await startClubAt();
  await addChild(page, 'Ada');
  await makeClass(page, 'Sunrise', ['Ada']);
  await weeksLater(page, 1);
  await createSession(page);
  expect(await plannersLesson(page)).toBe('SA-F1-L02');
  // Showing block 1 on the projector is all that happens in this session, with no attendance and
  // no formal end. That is enough for lesson 3 to come next.
  await (await opened(page, 'Run the session ↗')).close();
  return page;
}

async function opened(page: Page, button: string): Promise<Page> {
  // The wait for the popup is set up together with the press, so a window that opens quickly isn't
  // missed.
  const [screen] = await Promise.all([page.waitForEvent('popup'), press(page, button)]);
  await showsBlock(screen, 1);
  return screen;
}

/** The teacher's page and the projector both show the class that lesson. */
async function runThirdLesson(page: Page): Promise<Page> {
  await goTo(page, 'Teach', 'Sessions');
  await pressLink(page, 'Run the session');
  const screen = await opened(page, 'Open on big screen');
  await page.getByTestId('timeline-next-block').click();
  await showsBlock(screen, 2);
  await page.getByTestId('prompt-facts').getByText('SA-F1-L03').waitFor();
  await screen.getByTestId('live-block').press('Enter');
  await screen.getByTestId('club-menu-now').getByText('Ada’s Red Mat').waitFor();
  return screen;
}

test('after a week without a club every window goes on with the next lesson, and that day counts', async () => {
  const page = await startTeaching();
  // Two weeks on, one Saturday has been left out. Counted by the calendar it would be lesson 4;
  // lesson 3 is expected.
  await weeksLater(page, 2);
  await createSession(page);
  await goTo(page, 'Dashboard');
  await page.getByTestId('dash-class-lesson').getByText('SA-F1-L03').waitFor();
  await (await runThirdLesson(page)).close();

  await page.getByRole('button', { name: 'Go here: block 4' }).press('Enter');
  await page.locator('[data-testid="club-prompts"][data-view="P2"]').waitFor();
  const told = await page.getByTestId('prompt-A1').textContent();
  await page.getByTestId('prompt-script').first().click();
  const card = await page.getByLabel('Script card SA-F1-L03 A1').textContent();
  await openPage(page, '/buddies');
  await page.getByTestId('buddy-session').filter({ hasText: '(SA-F1-L03)' }).waitFor();
  await openPage(page, '/sessions');
  expect(await plannersLesson(page)).toBe('SA-F1-L03');
  const note = await page.getByTestId('row-book-note').textContent();
  // The title is taken from the planner's note with its quotation marks. The same title has to be
  // in the teacher's prompt and on the script card, so all three must have picked the same lesson.
  const book = /“.+”/.exec(note ?? '')?.[0];
  expect(told).toContain(book);
  expect(card).toContain(book);

  await weeksLater(page, 1);
  await createSession(page);
  expect(await plannersLesson(page)).toBe('SA-F1-L04');

  // Taught from paper, without the big screen.
  await goTo(page, 'Teach', 'Sessions');
  await mark(page, 'Ada', 'Present');
  await hasCounts(page, '1 present');
  await endSession(page);
  await openPage(page, '/huddle');
  await page.getByRole('main').getByText('SA-F1-L04').first().waitFor();
  await weeksLater(page, 1);
  await createSession(page);
  // Attendance and the ended session were enough for lesson 4 to count, although no projector was
  // opened.
  expect(await plannersLesson(page)).toBe('SA-F1-L05');
});

test('the lesson of a planned Saturday on which nobody came is on the projector a week later', async () => {
  const page = await startTeaching();
  // Both are planned in the same week.
  for (const [weeks, date] of [
    [1, '2027-01-23'],
    [2, '2027-01-30'],
  ] as const) {
    await createSession(page, date);
    await goTo(page, 'Teach', 'Schedule Builder');
    const picker = page.getByTestId('plan-session');
    // The week has to be chosen again for each session: one press for the first date, two for the
    // second.
    for (let i = 0; i < weeks; i += 1) await press(page, 'Next week');
    // The button is found by its day: `2027-01-23` gives "23 Jan".
    await picker.getByRole('button', { name: new RegExp(`\\b${date.slice(-2)} Jan`) }).click();
    // A change of one minute makes the plan differ, so that it is stored for this date.
    await press(page, 'One minute more for Warm-up');
    await page.getByText('✓ Saved on this device.').waitFor();
  }
  expect(await page.getByTestId('row-lesson').first().inputValue()).toBe('SA-F1-L04');

  await weeksLater(page, 2);
  // The second Saturday was planned with lesson 4. As nobody came to the first, it now has to show
  // lesson 3, in the planner and on the projector alike.
  expect(await plannersLesson(page)).toBe('SA-F1-L03');
  await runThirdLesson(page);
});
