/*
 * Draws a bar low on a page taller than the window, raises a save failure, then takes it back. The
 * note must come and go with the failure while the button keeps its place on the screen.
 */
import { expect, onTestFinished, test } from 'vitest';
import { page } from 'vitest/browser';
import { showSaveFailure } from '../../../shell/frame/save-failures.ts';
import { mount } from '../../../testing/mount.tsx';
import { PartBar } from './PartBar.tsx';

test('work that waits to be saved is told beside the items, and moves no button', async () => {
  mount(
    <div style="height: 150vh">
      <div style="height: 140vh" />
      <PartBar actions={<button type="button">Words done</button>} />
    </div>,
  );
  const done = page.getByRole('button', { name: 'Words done' });
  const topOfButton = () => done.element().getBoundingClientRect().top;
  const top = topOfButton();
  const note = page.getByTestId('unsaved-elsewhere');
  expect(note.elements()).toEqual([]);

  const hide = showSaveFailure({ text: 'Could not save the check-in.', tryAgain: () => {} });
  // The failure is state shared beyond this test, so it is also cleared when an expectation fails
  // before the call below.
  onTestFinished(hide);
  await expect.element(note).toBeVisible();
  expect(topOfButton()).toBe(top);
  hide();
  await expect.element(note).not.toBeInTheDocument();
  expect(topOfButton()).toBe(top);
});
