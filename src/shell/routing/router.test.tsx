/*
 * Moves the test window's real address and history to check how links are parsed and built, and
 * how moves, rewrites and replacements reach `router`. A changed address is followed only on
 * `hashchange`, after the call has returned, so the tests wait for it before they go on, except
 * where that gap is what they test. Each test ends with a return to `/`, from which the next one
 * starts.
 */
import { effect } from '@preact/signals';
import { afterEach, expect, test, vi } from 'vitest';
import {
  addressParams,
  href,
  openRoute,
  parseFragment,
  replaceRoute,
  rewriteAddress,
  router,
} from './router.ts';

async function arriveAt(path: string): Promise<void> {
  await expect.poll(() => router.path).toBe(path);
}

afterEach(async () => {
  openRoute('/');
  await arriveAt('/');
});

// Only the first question mark splits the address, so the last row keeps its second one inside the
// value of `x`, written back as `%3F`. Both `%20` and `+` are read as a space and written as `+`.
// A path without a slash gets none added.
test.each([
  ['', '/', ''],
  ['#/', '/', ''],
  ['#/students?', '/students', ''],
  ['#/?id=S1', '/', 'id=S1'],
  ['#students', 'students', ''],
  ['#/story?q=a%20b+c&x=1&x=2?', '/story', 'q=a+b+c&x=1&x=2%3F'],
])('the address %j opens %j', (fragment, path, query) => {
  const parsed = parseFragment(fragment);
  expect([parsed.path, parsed.query.toString()]).toEqual([path, query]);
});

test('a link has a question mark only when it has a query', () => {
  expect(href('/')).toBe('#/');
  expect(href('/week', {})).toBe('#/week');
  expect(href('/week', { week: 3, tab: undefined })).toBe('#/week?week=3');
  expect(
    href('/x', [
      ['a', '1 2'],
      ['a', '&'],
    ]),
  ).toBe('#/x?a=1+2&a=%26');
});

test('moving within a page is heard through the query, and opening the same address again, too', async () => {
  const paths = vi.fn();
  const queries = vi.fn();
  const stop = [
    effect(() => paths(router.path)),
    effect(() => queries(router.query.get('session'))),
  ];
  openRoute('/schedule', { session: 'A' });
  await arriveAt('/schedule');
  openRoute('/schedule', { session: 'B' });
  await expect.poll(() => queries).toHaveBeenLastCalledWith('B');
  queries.mockClear();
  // The address is this one already and no `hashchange` would come, so `openRoute` follows it at
  // once and nothing has to be awaited. The query is a new object, which counts as a change
  // although its text is equal.
  openRoute('/schedule', { session: 'B' });
  expect(queries.mock.calls).toEqual([['B']]);
  // Three moves to `/schedule` give one call, because a signal set to the same string does not run
  // its effects.
  expect(paths.mock.calls.flat()).toEqual(['/', '/schedule']);
  for (const end of stop) end();
});

test('a page can note its state in the address without moving', async () => {
  openRoute('/games');
  await arriveAt('/games');
  rewriteAddress('/games', { game: 'bingo' });
  expect(addressParams().get('game')).toBe('bingo');
  expect(router.query.get('game')).toBeNull();
});

test('a page that notes its state while it is being left does not stop the move', async () => {
  openRoute('/students', { deleted: 1 });
  await arriveAt('/students');
  openRoute('/week');
  // Not awaited on purpose: `location` is at `/week` already while the router still shows
  // `/students`, and this difference makes `rewriteAddress` do nothing.
  rewriteAddress('/students');
  await arriveAt('/week');
  expect(location.hash).toBe('#/week');
});

test('a replaced route leaves no step for the back button', async () => {
  openRoute('/students');
  await arriveAt('/students');
  openRoute('/queue');
  await arriveAt('/queue');
  replaceRoute('/assessment');
  await arriveAt('/assessment');
  // The entry of `/queue` has become `/assessment`, so one step back is `/students`.
  history.back();
  await arriveAt('/students');
});
