// What is done between two pictures: each step is a function of the page.

// By keyboard, so that each picture also shows where the keyboard is afterwards.
export const enter = find => page => find(page).first().press('Enter');
/**
 * Exact, so that "Reject" does not also find "Reject this story".
 */
export const press = name => enter(page => page.getByRole('button', { name, exact: true }));
export const pressId = testid => enter(page => page.getByTestId(testid));
export const choose = name => page =>
  page.getByRole('radio', { name, exact: true }).first().press('Space');
export const tick = page => page.getByRole('checkbox').first().press('Space');
export const type = (label, text) => page => page.getByLabel(label, { exact: true }).fill(text);
/**
 * Found by the number in its attribute, which need not be its place on the page.
 */
export const item = index => page => page.locator(`button[data-index="${index}"]`).click();
export const allRight = async page => {
  for (const button of await page.getByRole('button', { name: '✓ Right', disabled: false }).all()) {
    await button.press('Enter');
  }
};
/**
 * The clock counts in milliseconds: `later(20)` moves it on by 20000 without waiting.
 */
export const later = seconds => page => page.clock.fastForward(seconds * 1000);
export const shown = testid => page => page.getByTestId(testid).waitFor();
/**
 * The digits go to whatever has the focus, so the wait for the empty counter comes first; the
 * counter need not be visible.
 */
export const pin = async page => {
  await page.getByText('0 of 6 digits entered').waitFor({ state: 'attached' });
  await page.keyboard.type('135790');
};
export const fillShelf = page => page.evaluate(() => globalThis.fillShelf());
/**
 * The inner function runs in the page and can't see `template`, so it is handed over as an
 * argument.
 */
export const runToday = template => page =>
  page.evaluate(async chosen => {
    await globalThis.startRunOf('session-2026-12-19', chosen);
    dispatchEvent(new Event('focus'));
  }, template);
