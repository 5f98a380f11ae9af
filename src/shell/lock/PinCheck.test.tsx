/*
 * Mounts the PIN check in a small host that removes it on Cancel, with an admin signed in, and
 * types into it with real key presses. The first test seeds the failure count to reach the wait
 * within two tries, then clears it; the second holds the check open so that Cancel can come first.
 * Both watch one shared callback mock, cleared before each test, and the throttle is reset after
 * each.
 */
import { useSignal } from '@preact/signals';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { resetPinThrottle, writePinThrottle } from '../session/pin-throttle.ts';
import { session } from '../session/session.ts';
import { PinCheck } from './PinCheck.tsx';

const accepted = vi.fn();

function Step() {
  const isOpen = useSignal(true);
  const close = () => {
    isOpen.value = false;
  };
  return isOpen.value && <PinCheck label="Enter your PIN" onAccepted={accepted} onCancel={close} />;
}

beforeEach(async () => {
  await signInAs('ADMIN');
  accepted.mockClear();
  mount(<Step />);
});

afterEach(() => {
  resetPinThrottle();
  vi.restoreAllMocks();
});

test('the fifth wrong PIN shows the wait, and the right one counts again when it is over', async () => {
  // With three failures already counted, the first wrong PIN makes four and leaves 1 try, and the
  // second makes five and starts the wait.
  writePinThrottle({ failures: 3, locked_until: null });
  await userEvent.keyboard('000000');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Wrong PIN. 1 try left.');
  await userEvent.keyboard('000000');
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent(/^Too many wrong PINs\. Try again in \d+ seconds\.$/);
  await expect.element(page.getByRole('button', { name: '5' })).toBeDisabled();

  resetPinThrottle();
  await expect.element(page.getByRole('button', { name: '5' })).toBeEnabled();
  expect(accepted).not.toHaveBeenCalled();
  await userEvent.keyboard(TEST_PIN);
  await expect.poll(() => accepted).toHaveBeenCalledOnce();
});

test('"Cancel" holds even when a right PIN is still being checked', async () => {
  let endCheck = () => {};
  const check = new Promise<{ ok: true }>(resolve => {
    endCheck = () => resolve({ ok: true });
  });
  // This check stays pending until endCheck runs, so Cancel is sure to land between the sixth
  // digit and the answer.
  vi.spyOn(session, 'verifyPin').mockReturnValue(check);
  await userEvent.keyboard(TEST_PIN);
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect.element(page.getByTestId('pin-check')).not.toBeInTheDocument();
  endCheck();
  // PinCheck began to await this promise earlier, so its continuation runs before this one, and
  // the expectation looks after the answer was handled.
  await check;
  expect(accepted).not.toHaveBeenCalled();
});
