/*
 * Drives the pad on its own, with a stand-alone onComplete, through taps and real key presses. The
 * tests read its state from the "n of 6 digits entered" text, which also tells when the pad has
 * been emptied after a check.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { tapQuickly } from '../../testing/second-click.ts';
import { PinPad } from './PinPad.tsx';

const key = (name: string) => page.getByRole('button', { name, exact: true });
const typed = (count: number) => page.getByText(`${count} of 6 digits entered`);

test('six taps hand over the PIN, and the pad is empty again after the check', async () => {
  let finish = () => {};
  // The promise stays pending until finish is called, which holds the pad in its checking state
  // for the steps in between.
  const onComplete = vi.fn(() => new Promise<void>(resolve => (finish = resolve)));
  mount(<PinPad label="Enter your PIN" onComplete={onComplete} />);
  // The five taps give 11293, Delete leaves 1129, then 4 and 5 complete 112945. The doubled 1
  // shows that two quick taps on one key both count.
  tapQuickly(...[...'11293'].map(key));
  await key('Delete').click();
  await key('4').click();
  await expect.element(typed(5)).toBeInTheDocument();
  await key('5').click();

  await expect.element(page.getByText('Checking…')).toBeVisible();
  await expect.element(key('1')).toBeDisabled();
  await userEvent.keyboard('7');
  finish();
  await expect.element(typed(0)).toBeInTheDocument();
  expect(onComplete.mock.calls).toEqual([['112945']]);
});

test('the keyboard types from anywhere on the page, except while it types into a field', async () => {
  mount(
    <>
      <input aria-label="Note" />
      <PinPad label="Enter your PIN" onComplete={async () => {}} />
    </>,
  );
  // The 3 is held down and its repeats are ignored, so 123 is typed and Backspace leaves 12.
  await userEvent.keyboard('12{3>4/}{Backspace}');
  await expect.element(typed(2)).toBeInTheDocument();
  await page.getByLabelText('Note').fill('45');
  await userEvent.keyboard('6');
  await expect.element(typed(2)).toBeInTheDocument();
  await key('Clear').click();
  await expect.element(typed(0)).toBeInTheDocument();
  await key('7').click();
  // The tapped 7 still has the focus: Enter presses it once more, and the repeats add nothing, so
  // the count is 2.
  await userEvent.keyboard('{Enter>4/}');
  await expect.element(typed(2)).toBeInTheDocument();
});

test('a switched-off pad takes no digit', async () => {
  mount(<PinPad label="Enter your PIN" disabled onComplete={async () => {}} />);
  await userEvent.keyboard('123');
  await expect.element(typed(0)).toBeInTheDocument();
});
