/*
 * Checks two races in `PageLoader` between drawing a page and the arrival of its code, using lazy
 * entries whose loading the tests control.
 */
import { signal } from '@preact/signals';
import type { ComponentType } from 'preact';
import { useLayoutEffect } from 'preact/hooks';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { PageLoader } from './PageLoader.tsx';
import { type LazyPage, lazy, loadPage } from './pages.ts';

const Hello = () => <p>Hello</p>;

test('a page is shown whose code arrives between the first drawing and its effect', async () => {
  const entry = lazy(async () => Hello);
  function LoadsEarly() {
    // A layout effect runs before the loader's own `useEffect`, so the load has already begun
    // there. The loader must still redraw, though its first drawing found no code.
    useLayoutEffect(() => void loadPage(entry), []);
    return <PageLoader page={entry} />;
  }
  mount(<LoadsEarly />);
  await expect.element(page.getByText('Hello')).toBeVisible();
});

test('a page that failed to load goes on saying so when the page left before it arrives', async () => {
  let arrive: ((Page: ComponentType) => void) | undefined;
  const slow = lazy(
    () =>
      new Promise(resolve => {
        arrive = resolve;
      }),
  );
  const shown = signal<LazyPage>(slow);
  const Shown = () => <PageLoader page={shown.value} />;
  const host = mount(<Shown />);
  // Until loading has begun, `arrive` is undefined and the late call below would do nothing.
  await expect.poll(() => arrive).toBeDefined();
  shown.value = lazy(() => Promise.reject(new Error('No network')));
  await expect.element(page.getByRole('alert')).toBeVisible();
  arrive?.(Hello);
  // One frame gives a wrongly accepted late arrival time to replace the alert.
  await new Promise(requestAnimationFrame);
  expect(host).toHaveTextContent('This page could not be loaded.');
});
