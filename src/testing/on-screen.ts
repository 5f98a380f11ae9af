import { expect } from 'vitest';
import { page } from 'vitest/browser';

/** Presses the button of exactly this name. */
export const press = (name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).click();

/** Waits until the element holds the text. */
export const says = (testid: string, text: string | RegExp) =>
  expect.element(page.getByTestId(testid)).toHaveTextContent(text);

/** Waits until there is no such element. */
export const lacks = (testid: string) =>
  expect.element(page.getByTestId(testid)).not.toBeInTheDocument();

/** The text of every such element, as it is now. */
export const texts = (testid: string) =>
  page
    .getByTestId(testid)
    .elements()
    .map(element => element.textContent);

/** Lets signals reach the page, but no timer run and no frame be drawn. */
export async function microtasks(): Promise<void> {
  for (let turn = 0; turn < 5; turn++) await Promise.resolve();
}
