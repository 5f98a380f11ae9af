/*
 * Holds the route rules of `layout.ts` to tables of example paths, without drawing a page.
 */
import { expect, test } from 'vitest';
import { hasBackgroundShapes, isCompact, layoutOf } from './layout.ts';

// `/home-hub` covers the slash in the family check: a bare prefix test for `/home` would give it
// `none`.
test.each([
  ['/students', 'side', 'side'],
  ['/assess', 'side', 'focus'],
  ['/paper', 'focus', 'focus'],
  ['/probe', 'none', 'none'],
  ['/books', 'none', 'none'],
  ['/screen/club', 'none', 'none'],
  ['/home/play', 'none', 'none'],
  ['/home-hub', 'side', 'side'],
])('%s is laid out as %s on a wide screen, as %s on a narrow one', (path, wide, narrow) => {
  expect([layoutOf(path, true), layoutOf(path, false)]).toEqual([wide, narrow]);
});

test('stories, families and the projector keep the full type; print pages have no shapes behind them', () => {
  expect(['/students', '/print/cards', '/story', '/home', '/screen/club'].map(isCompact)).toEqual([
    true,
    true,
    false,
    false,
    false,
  ]);
  // `/schedule` and `/assess` are compact too; a plain background and a focus route rule them out.
  expect(['/students', '/print/cards', '/schedule', '/assess'].map(hasBackgroundShapes)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});
