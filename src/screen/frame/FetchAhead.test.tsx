/*
 * Mounts `FetchAhead` with one part that loads and one that rejects, waits for the alert, then
 * mounts the loaded part.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { lazyPart } from '../../ui/lazy-part.tsx';
import { FetchAhead } from './FetchAhead.tsx';

afterEach(() => vi.restoreAllMocks());

test('a part that has come is drawn without a wait, and one that fails is said before it is needed', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const Board = lazyPart(async () => () => <p>The board</p>, { waiting: 'Loading…' });
  const Game = lazyPart(() => Promise.reject(new Error('No line.')));

  mount(<FetchAhead parts={[Board, Game]} />);
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Part of this screen could not be loaded. Close the app and open it again.');
  // Read at once, without a retry: if the part still had to wait, its "Loading…" would stand here.
  expect(mount(<Board />).textContent).toBe('The board');
});
