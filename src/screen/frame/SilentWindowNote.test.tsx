import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { SilentWindowNote } from './SilentWindowNote.tsx';
import { swallowKey } from './screen-keys.ts';

afterEach(() => vi.restoreAllMocks());

test('the note goes with the first key, also one that the screen keeps to itself', async () => {
  const activation = { hasBeenActive: false, isActive: false };
  vi.spyOn(navigator, 'userActivation', 'get').mockReturnValue(activation);
  vi.spyOn(BaseAudioContext.prototype, 'state', 'get').mockReturnValue('suspended');
  addEventListener('keydown', swallowKey, true);
  onTestFinished(() => removeEventListener('keydown', swallowKey, true));
  mount(<SilentWindowNote />);
  await expect.element(page.getByTestId('screen-silent')).toBeVisible();

  activation.hasBeenActive = true;
  await userEvent.keyboard('{ArrowRight}');
  await expect.element(page.getByTestId('screen-silent')).not.toBeInTheDocument();
});
