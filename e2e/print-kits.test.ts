/*
 * Prints the club's cards, scripts, mini books and certificates and checks the resulting sheets:
 * their number, paper size and text, and that nothing is cut off. `expectWhole` does this on real
 * print output, while `cutWords` and `coveredNumbers` run in the page and are used where printing
 * each variant would be slow. Much of it opens on a device without a club, through
 * `openBeforeSetup`; certificates and the big-screen list need one with children in it.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openPage, press, pressLink, startClub } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { addChild, makeClass } from './support/children.ts';
import { createSession, hasCounts, mark } from './support/club-day.ts';
import { host } from './support/own-host.ts';
import { cutWords, printOut, sheetsOf } from './support/paper.ts';

/** Each pack with a week in which it is taught. */
const PACKS = [
  ['A', 1],
  ['B', 13],
  ['C', 25],
] as const;

/**
 * Each call takes a new device, so no club or stored choice is there. The app is loaded first, and
 * the print page is opened within it.
 */
async function openBeforeSetup(path: string): Promise<Page> {
  const page = await (await newDevice()).newPage();
  await page.goto(host.address);
  await openPage(page, path);
  return page;
}

/**
 * Each sheet has to match both paper and words, so a stray blank sheet or a card running over onto
 * another fails here, even if nothing is cut.
 */
async function expectWhole(page: Page, count: number, paper: string, words: RegExp) {
  const { sheets, cut } = await printOut(page);
  expect(cut).toEqual([]);
  expect(sheets).toEqual(Array(count).fill({ paper, text: expect.stringMatching(words) }));
}

/** Runs in the page: the book pages whose last line runs into the page number. */
function coveredNumbers(): string[] {
  return [...document.querySelectorAll('[data-testid="lb-page"]')].flatMap(panel => {
    const number = panel.lastElementChild?.getBoundingClientRect();
    const lastLine = [...panel.querySelectorAll('p')].at(-1)?.getBoundingClientRect();
    // Page 1 is left out, as are panels without a paragraph or a last element to measure.
    if (!number || !lastLine || panel.getAttribute('data-page') === '1') return [];
    // Both directions count, because a panel turned upside down has its number above the last line
    // on the screen. A line ending at 100 with the number starting at 100 is still clear.
    const isClear = lastLine.bottom <= number.top || lastLine.top >= number.bottom;
    return isClear
      ? []
      : `${panel.parentElement?.ariaLabel}, page ${panel.getAttribute('data-page')}`;
  });
}

test.each(PACKS)('mission and script cards of Season %s print whole', async (letter, week) => {
  const page = await openBeforeSetup(`/print/club-cards?week=${week}`);
  await page.getByRole('button', { name: 'Print 45 pages' }).waitFor();
  await page.getByLabel('Extra cards (for those').check();
  await page.getByLabel('Quick cards (all 42').check();
  // Matches how a sheet may begin. The outer brackets are group 1, so `\2` repeats the lowercase
  // words just before it: "sun sun ·" matches, "sun hat ·" does not.
  const starts = `^(· Card #\\w+ · S${letter}-|S${letter}-|Extra card|My reading|Reading buddy|Word colours|([a-z ]+) ?\\2 ·)`;
  // The two boxes above bring the 45 pages to 54.
  await expectWhole(page, 54, 'A4 portrait', new RegExp(starts));

  await openPage(page, `/print/club-script?week=${week}&length=180&lesson=L04`);
  await page.getByTestId('script-card').first().waitFor();
  await expectWhole(
    page,
    3,
    'A4 portrait',
    new RegExp(`^A[123] .* S${letter}-.* off the big screen.$`),
  );
  // One lesson was printed above. The twelve in the list are measured on the page, and the label
  // counts from 1 where the index counts from 0.
  for (let lesson = 0; lesson < 12; lesson += 1) {
    await page.getByTestId('script-lesson').selectOption({ index: lesson });
    expect(await page.evaluate(cutWords), `lesson ${lesson + 1}`).toEqual([]);
  }
});

/** Browsers print the date, the page's title and its address around a sheet, unless told otherwise. */
async function expectNoBrowserLines(page: Page) {
  await page.locator('.print-page').first().waitFor();
  // With header and footer on, Chromium adds its default lines, among them the address. The page's
  // own sheet size is used, so its print layout decides whether they find room.
  const pdf = await page.pdf({ preferCSSPageSize: true, displayHeaderFooter: true });
  const texts = (await sheetsOf(pdf)).map(sheet => sheet.text);
  expect(texts.join()).not.toContain('http');
  return texts;
}

test("the browser's own lines stay off the cards that children hold", async () => {
  const page = await openBeforeSetup('/print/club-cards?card=INT-10A');
  const texts = await expectNoBrowserLines(page);
  expect(texts).toEqual(Array(2).fill(expect.stringMatching(/^· Card #10A/)));
  // The card was asked for by a code with INT in it, and that level must not show on what a child
  // holds.
  expect(texts.join()).not.toContain('INT');
  await openPage(page, '/print/cards');
  await page.getByText('Obi has a big red bag.').waitFor();
  await expectNoBrowserLines(page);
});

test.each(PACKS)('the mini books of Season %s print whole', async letter => {
  const page = await openBeforeSetup(`/print/mini-books?pack=SEASON_${letter}`);
  // A picture takes its room here also where it has not loaded yet.
  await page.addStyleTag({ content: ':has(> [data-picture]) { display: block !important }' });
  for (const level of ['1', '2']) {
    await pressLink(page, `Fundamental ${level}`);
    await page.getByRole('article', { name: `S${letter}-F${level}-L01` }).waitFor();
    // Changing level must first bring the list back to one book. Without this wait the twelve
    // sheets of the level before could satisfy the check for the twelfth.
    await page.getByTestId('lb-sheet').nth(1).waitFor({ state: 'detached' });
    await press(page, 'Choose all 12');
    await page.getByTestId('lb-sheet').nth(11).waitFor();
    expect(await page.evaluate(cutWords), `Fundamental ${level}`).toEqual([]);
    expect(await page.evaluate(coveredNumbers), `Fundamental ${level}`).toEqual([]);
  }
  // Drawings are slow to print, and every sheet is of one size.
  if (letter === 'A') await expectWhole(page, 12, 'A4 landscape', /Warm-up words/);
});

// Works out from the layout where each panel ends up after folding, without printing.
test('a mini book, slit in the middle and folded, has its pages in order and upright', async () => {
  const page = await openBeforeSetup('/print/mini-books');
  await page.locator('[data-picture] img').first().waitFor();
  const panels = await page.getByTestId('lb-page').evaluateAll(all =>
    all.map(panel => {
      const box = panel.getBoundingClientRect();
      const sheet = panel.parentElement!.getBoundingClientRect();
      // Half a panel's height is the tolerance: a top panel starts near the sheet's upper edge, a
      // bottom one a full panel lower.
      const isTop = box.top < sheet.top + box.height / 2;
      const column = Math.round((box.left - sheet.left) / box.width);
      // A half turn makes `d` -1. An untransformed panel gives the identity matrix, where it is 1.
      const isTurned = new DOMMatrix(getComputedStyle(panel).transform).d < 0;
      // Folded the long way, the top row hangs behind the bottom row: upside down, right to left.
      return {
        page: Number(panel.dataset.page),
        place: isTop ? 7 - column : column,
        isUpright: isTurned === isTop,
      };
    }),
  );
  const ring = [...panels].sort((a, b) => a.place - b.place);
  // The bottom row has places 0 to 3 from left to right, the top row 4 to 7 from right to left.
  // The cover is at place 3, bottom right, page 2 right above it at 4, page 5 top left at 7, and
  // page 6 below that at 0.
  const fromCover = [...ring.slice(3), ...ring.slice(0, 3)];
  expect(fromCover.map(panel => panel.page)).toEqual([1, 2, 3, 4, 5, 6, 7, 8]);
  expect(ring.filter(panel => !panel.isUpright)).toEqual([]);
});

test('an adult prints certificates, a catch-up card, a book and a card of another season', async () => {
  const page = await startClub(await newDevice(), host.address);
  await addChild(page, 'Ọnyedịkachukwu Chukwuemeka Nwachukwu');
  await openPage(page, '/print/certificates');
  await page
    .getByLabel('Club name')
    .fill('Saturday Morning Readers of the Umuahia Community Library');
  await page.getByLabel('Blank certificates').fill('2');
  // One child and two blanks make three certificates, two to a sheet, so the second sheet is half
  // full.
  await page.getByText('3 certificates on 2 sheets of A4.').waitFor();
  await expectWhole(page, 2, 'A4 portrait', /^Saturday Morning .* Teacher:$/);
  await expectNoBrowserLines(page);

  await openPage(page, '/print/catch-up?sounds=b,g&week=11');
  await page.getByTestId('cu-sheet').waitFor();
  // The `{2}` asks for the whole card twice on the one sheet.
  await expectWhole(page, 1, 'A4 portrait', /^(Catch-up group b · g .*No scores\. ?){2}$/);

  await openPage(page, '/mini-books?pack=SEASON_B&level=B2');
  await page.getByRole('link', { name: 'SB-F2-L05' }).click();
  await pressLink(page, 'Print this book');
  await page.getByRole('article', { name: 'SB-F2-L05' }).waitFor();
  // The link from a single book must bring that book alone, not the whole season.
  expect(await page.getByTestId('lb-sheet').count()).toBe(1);

  await openPage(page, '/club/cards?week=14');
  await page.getByTestId('mission-level').selectOption('Advanced');
  await pressLink(page, '#B03');
  await page.getByRole('heading', { name: 'Advanced · Card #B03 · SB-ADV-L03' }).waitFor();
  expect(await page.getByTestId('mission-row').count()).toBe(9);
  await pressLink(page, 'Print this card');
  await page.getByText('Printing card ADV-B03.').waitFor();
  await expectWhole(page, 2, 'A4 portrait', /Card #B03/);
  await pressLink(page, 'Back to mission cards');
  await page.getByRole('link', { name: '#B01' }).waitFor();
});

test('a child marked present is printed so, although browsers leave out backgrounds', async () => {
  const page = await startClub(await newDevice(), host.address);
  await addChild(page, 'Ada');
  await createSession(page);
  await mark(page, 'Ada', 'Present');
  await hasCounts(page, '1 present');
  // Print styles have to be active before the computed style is read.
  await page.emulateMedia({ media: 'print' });
  const present = page.getByRole('button', { name: 'Present', pressed: true });
  // With `exact` the browser keeps the background colour that marks the pressed button, which it
  // may otherwise drop to save ink.
  expect(await present.evaluate(button => getComputedStyle(button).printColorAdjust)).toBe('exact');
});

test('the list on the big screen is printed smaller, not cut', async () => {
  const page = await startClub(await newDevice(), host.address);
  for (const name of ['Ada', 'Chukwuemeka']) await addChild(page, name);
  // Puts one child in a class and leaves the other out, so the part for children without a group
  // is on the page as well.
  await makeClass(page, 'Sunrise', ['Ada']);
  await openPage(page, '/screen/groups');
  await page.getByText('Not in a group yet').waitFor();
  // The name is looked for on the first sheet, so a list that ran over onto a second one would
  // fail.
  const [sheet] = await sheetsOf(await page.pdf({ format: 'A4' }));
  expect(sheet!.text).toContain('Chukwuemeka');
});
