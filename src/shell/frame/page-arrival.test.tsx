import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { openRoute, router } from '../routing/router.ts';
import { AppFrame } from './AppFrame.tsx';
import { rememberPagePositions } from './page-arrival.ts';

rememberPagePositions();

/** Its records come a moment after the page, and the line above them later still. */
function LongList() {
  const height = useSignal('0');
  const hasLine = useSignal(false);
  useEffect(() => {
    const timers = [
      setTimeout(() => {
        height.value = '5000px';
      }, 50),
      setTimeout(() => {
        hasLine.value = true;
      }, 150),
    ];
    return () => timers.forEach(clearTimeout);
  }, []);
  return (
    <>
      {hasLine.value && <p style={{ height: '70px' }}>8 books to review</p>}
      <div style={{ height: height.value }}>The list</div>
    </>
  );
}

const isList = () => router.path === '/help' || router.path === '/classes';
const Pages = () => <AppFrame>{isList() ? <LongList /> : <p>One story</p>}</AppFrame>;

test.each([
  ['/help', 390, () => document.documentElement],
  // On a wide screen this page scrolls inside its frame.
  ['/classes', 1366, () => document.querySelector('main') as HTMLElement],
] as const)(
  'going back to %s, %i px wide, finds the list where it was left',
  async (path, width, scroller) => {
    await page.viewport(width, 700);
    await signInAs('TEACHER');
    openRoute('/report');
    await expect.poll(() => router.path).toBe('/report');
    mount(<Pages />);
    openRoute(path);
    const line = page.getByText('8 books to review');
    await expect.element(line).toBeInTheDocument();
    scroller().scrollTop = 3000;
    openRoute('/story/review');
    await expect.element(page.getByText('One story')).toBeVisible();
    expect(scroller().scrollTop).toBe(0);
    history.back();
    await expect.element(line).toBeInTheDocument();
    await expect.poll(() => scroller().scrollTop).toBe(3000);
  },
);
