/*
 * Follows the erasing variant of the panel through warning, cancel, second yes and a failed load,
 * with a demo PIN and a loader put in place of the real ones.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { services } from '../background/services.ts';
import { SampleDataPanel } from './SampleDataPanel.tsx';

// Vitest moves this above the imports, so the panel sees a PIN; with an empty one it would render
// nothing.
vi.mock('../build-settings.ts', () => ({ DEMO_PIN: '123456' }));
afterEach(() => {
  services.loadSampleData = undefined;
});

const button = (name: string) => page.getByRole('button', { name });

test('a device with data is erased for the sample club only after a second yes', async () => {
  // The load has to fail here, because a success would reload the page the test runs in.
  const load = vi.fn().mockRejectedValue(new Error('no room'));
  services.loadSampleData = async () => load;
  mount(<SampleDataPanel replace />);
  await button('Load sample data').click();
  await expect.element(page.getByTestId('sample-data-warning')).toBeVisible();
  await button('Cancel').click();
  await button('Load sample data').click();
  expect(load).not.toHaveBeenCalled();
  await button('Erase and load sample data').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('could not be loaded');
  await expect.element(button('Erase and load sample data')).toBeEnabled();
  expect(load.mock.calls[0]?.[0]).toBe('123456');
});
