/*
 * Checks that `OnDemand` contains a failure within the part concerned, whether its code can't be
 * loaded or throws while it is drawn.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { mount } from '../../testing/mount.tsx';
import { OnDemand } from './OnDemand.tsx';

afterEach(() => vi.restoreAllMocks());

test('a part that does not load and one that breaks leave their neighbour standing', async () => {
  // Both failures are logged on purpose; the mock keeps them out of the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const Broken = () => {
    throw new Error('Broken');
  };
  const host = mount(
    <>
      <OnDemand load={() => Promise.reject(new Error('Offline'))} failed="No charts. ">
        {() => 'Charts. '}
      </OnDemand>
      <OnDemand load={async () => Broken} failed="No music. ">
        {Part => <Part />}
      </OnDemand>
      <OnDemand load={async () => 'Mascots.'}>{words => words}</OnDemand>
    </>,
  );
  // Polled, because each part arrives only after its promise settles.
  await expect.poll(() => host.textContent).toBe('No charts. No music. Mascots.');
});
