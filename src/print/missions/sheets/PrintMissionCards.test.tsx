/*
 * Checks the print page for mission cards in the browser: one card by its key, the wording on the
 * children's paper, and the way pages fall on sheets printed on both sides.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { router } from '../../../shell/routing/router.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { PrintMissionCards } from './PrintMissionCards.tsx';

// The query has a card and no week, so the pack has to follow from the key alone. Two pages are
// expected: front and back.
test.each(['INT-2A', 'INT-B02'])('card %s is printed whatever pack the week has', async card => {
  await signInAs('TEACHER');
  router.query = new URLSearchParams({ card });
  mount(<PrintMissionCards />);
  await expect.element(page.getByTestId('print-one-card')).toHaveTextContent(`card ${card}.`);
  expect(page.getByTestId('mission-page').elements()).toHaveLength(2);
});

test('no paper for the children names a level', async () => {
  await signInAs('TEACHER');
  router.query = new URLSearchParams();
  mount(<PrintMissionCards />);
  // This waits until the sheets are drawn. The lists below are read once, without a retry, and
  // would be empty too early.
  await expect.element(page.getByTestId('sheet-page').first()).toHaveTextContent(/^ *S[ABC]-L06/);
  const papers = [
    ...page.getByTestId('mission-page').elements(),
    ...page.getByTestId('sheet-page').elements(),
  ];
  // Looks for a level inside a code, between two hyphens. Comparing the papers themselves with an
  // empty list shows the offending ones when it fails.
  expect(papers.filter(({ textContent }) => /-(INT|ADV)-/.test(textContent))).toEqual([]);
});

test('printed on both sides, cards have their answers on the back and bookmarks no sheet', async () => {
  await signInAs('TEACHER');
  router.query = new URLSearchParams();
  mount(<PrintMissionCards />);
  await page.getByRole('checkbox', { name: 'Extra cards' }).click();
  await expect.element(page.getByRole('button', { name: 'Print 47 pages' })).toBeVisible();
  const pages = [...document.querySelectorAll<HTMLElement>('.print-page')];
  // Pairs the pages as a printer does: 0 with 1, 2 with 3. With 47 pages the last front is page 46
  // and has no back, which gives “strip-page + ” with nothing after it.
  const papers = pages.flatMap((front, at) => (at % 2 === 0 ? [[front, pages[at + 1]]] : []));
  const kinds = papers.map(sides =>
    sides.map(side => side?.ariaLabel?.match(/(front|back)$/)?.[0] ?? side?.dataset.testid),
  );
  expect(new Set(kinds.map(sides => sides.join(' + ')))).toEqual(
    new Set([
      'front + back',
      'sheet-page + sheet-page',
      'strip-page + strip-page',
      'strip-page + ',
    ]),
  );
});
