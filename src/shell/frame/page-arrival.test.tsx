import { signal, useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { arriveAt } from '../../testing/arrive.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { openRoute, router } from '../routing/router.ts';
import { AppFrame } from './AppFrame.tsx';
import { picksOfPage, rememberPagePositions } from './page-arrival.ts';

// Needed before any page is mounted: until it has set the entry key, `picksOfPage` makes a new
// signal at every call.
rememberPagePositions();

/** Its records come a moment after the page, and the line above them later still. */
function LongList() {
  const height = useSignal('0');
  const hasLine = useSignal(false);
  const shown = useMemo(() => picksOfPage('shown', () => signal('All classes')), []);
  useEffect(() => {
    const timers = [
      setTimeout(() => {
        height.value = '5000px';
      }, 50),
      setTimeout(() => {
        // Comes about 100 ms after the list is long enough, within the 400 ms in which the arrival
        // goes on scrolling. A single scroll could end 70 px off.
        hasLine.value = true;
      }, 150),
    ];
    return () => timers.forEach(clearTimeout);
  }, []);
  return (
    <>
      {hasLine.value && <p style={{ height: '70px' }}>8 books to review</p>}
      <button
        type="button"
        onClick={() => {
          shown.value = 'Sunrise';
        }}
      >
        {shown.value}
      </button>
      <div style={{ height: height.value }}>The list</div>
    </>
  );
}

/** Goes to the part that its link has named, as soon as it is drawn. */
function PageWithLinkedPart() {
  const part = useRef<HTMLHeadingElement>(null);
  useLayoutEffect(() => {
    queueMicrotask(() => part.current?.scrollIntoView());
  }, []);
  return (
    <>
      <div style={{ height: '2000px' }}>The first part</div>
      <h2 ref={part}>Big assessment weeks</h2>
      <div style={{ height: '2000px' }}>The last part</div>
    </>
  );
}

const isList = () => router.path === '/help' || router.path === '/classes';

function Pages() {
  const other = router.path === '/settings' ? <PageWithLinkedPart /> : <p>One story</p>;
  return <AppFrame>{isList() ? <LongList /> : other}</AppFrame>;
}

// 1366 px is above the 75rem of a wide window (1200 px at 16 px per rem), so the offset is kept as
// `inMain`; at 390 px it is kept as `top`.
test.each([
  ['/help', 390, () => document.documentElement],
  // On a wide screen this page scrolls inside its frame.
  ['/classes', 1366, () => document.querySelector('main') as HTMLElement],
] as const)(
  'going back to %s, %i px wide, finds the list as it was left',
  async (path, width, scroller) => {
    await page.viewport(width, 700);
    await signInAs('TEACHER');
    await arriveAt('/report');
    mount(<Pages />);
    openRoute(path);
    const line = page.getByText('8 books to review');
    // This line is drawn after the list has grown to 5000 px, so an offset of 3000 can be reached.
    await expect.element(line).toBeInTheDocument();
    await page.getByRole('button', { name: 'All classes' }).click();
    scroller().scrollTop = 3000;
    openRoute('/story/review');
    await expect.element(page.getByText('One story')).toBeVisible();
    expect(scroller().scrollTop).toBe(0);
    history.back();
    await expect.element(line).toBeInTheDocument();
    await expect.poll(() => scroller().scrollTop).toBe(3000);
    await expect.element(page.getByRole('button', { name: 'Sunrise' })).toBeInTheDocument();
  },
);

test('a page stays at the part that its link has named', async () => {
  await page.viewport(390, 700);
  await signInAs('ADMIN');
  await arriveAt('/report');
  mount(<Pages />);
  await expect.element(page.getByText('One story')).toBeVisible();
  openRoute('/settings');
  const part = page.getByRole('heading', { name: 'Big assessment weeks' });
  await expect.element(part).toBeInViewport();
  // The frame's own arrival has come by then.
  await expect.poll(() => document.title).toContain('General');
  // A new entry has no stored position, so the arrival aims at 0, counts as there at once and
  // stops after one try.
  await expect.element(part).toBeInViewport();
});
