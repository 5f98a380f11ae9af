/*
 * Covers the home practice pages, for the teacher and for a family. The family visit is one
 * sitting: each picture carries on from the practice step the last one reached.
 */
import { enter, pressId, shown } from './steps.mjs';
import { ALL, FILLED, LITTLE, visit } from './visit.mjs';

const practiseUntil = selector => async page => {
  // count() looks once without waiting. If the selector already matches, nothing is pressed;
  // otherwise home-next must lead to it, as the loop has no limit of its own.
  while (!(await page.locator(selector).count())) await pressId('home-next')(page);
};
const answerSum = async page => {
  // The spread copies the dataset into a plain object that can leave the browser. Its values are
  // strings, which the multiplication converts: "3" and "4" give "12".
  const { a, b } = await page.getByTestId('gate-question').evaluate(sum => ({ ...sum.dataset }));
  await page.getByTestId('gate-answer').fill(String(a * b));
  await page.keyboard.press('Enter');
};

export const HOME_VISITS = [
  visit(ALL, '/home-hub', ['home-hub']),
  visit(LITTLE, '/home-hub', [
    'home-hub-open',
    pressId('hp-qr-toggle'),
    enter(page => page.locator('summary')),
  ]),
  visit(FILLED, '/student/card?id=child-002', ['family-card']),
];

/** A device that opens a family's page is locked. */
export const FAMILY_VISITS = [
  visit(LITTLE, '/home?k=00G0G08M', ['family-entry']),
  visit(
    LITTLE,
    '/home?c=QVH1:01RSG73F050281N:Ada',
    ['family-sound', shown('home-sound')],
    ['family-word', pressId('home-install-dismiss'), practiseUntil('[data-kind=WORD]')],
    ['family-page', practiseUntil('[data-kind=PAGE]')],
    ['family-done', practiseUntil('[data-testid=home-all-done]')],
    ['family-gate', pressId('home-parent-gate')],
    ['family-parent', answerSum, shown('home-parent')],
    ['family-book', pressId('home-last-book'), shown('home-page')],
  ),
];
