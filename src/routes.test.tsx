/*
 * Holds the route table against the permissions, the navigation and the layouts, then loads the
 * code of every lazy page.
 */
import { expect, test } from 'vitest';
import { ROUTES } from './routes.ts';
import { layoutOf } from './shell/frame/layout.ts';
import { navTableFor } from './shell/routing/nav-table.ts';
import {
  isLazyPage,
  loadedPage,
  loadPage,
  notFoundPage,
  pageForPath,
  provideRoutes,
} from './shell/routing/pages.ts';
import { PUBLIC_ROUTES, ROUTE_PERMISSIONS } from './shell/session/permissions.ts';

// Has to come before the tests, as `pageForPath` looks addresses up in the table given here.
provideRoutes(ROUTES);

test('permissions and navigation speak of pages that exist, and each page has its place there', () => {
  const navigation = navTableFor(true, true).flatMap(group =>
    group.tabs.flatMap(tab => tab.items.flatMap(item => [item.path, ...item.owns])),
  );
  for (const path of [...ROUTE_PERMISSIONS.keys(), ...PUBLIC_ROUTES, ...navigation]) {
    expect(ROUTES.has(path), path).toBe(true);
  }
  expect(navigation).toHaveLength(new Set(navigation).size);
  // A page shown within a frame must be listed in the navigation; one with the layout `none` may
  // be missing there.
  const framed = [...ROUTES.keys()].filter(path => layoutOf(path, true) !== 'none');
  expect(framed.filter(path => !navigation.includes(path))).toEqual([]);
  expect([...PUBLIC_ROUTES].filter(path => ROUTE_PERMISSIONS.has(path))).toEqual([]);
});

// Addresses match exactly, in case and slashes. `constructor` would be found on a plain object.
test.each(['students', '/Students', '/students/', '/prototype/dbc', 'constructor', ''])(
  'the address %j is not a page',
  path => {
    expect(pageForPath(path)).toBe(notFoundPage);
  },
);

/**
 * Redirects drop out, as they have no code to load.
 */
const lazyPages = [...ROUTES].flatMap(([path, page]) => (isLazyPage(page) ? [{ path, page }] : []));

// One test each: every page has the whole time-out, and a failure names its address.
test.each(lazyPages)('the code of $path loads', async ({ page }) => {
  await loadPage(page);
  expect(loadedPage(page)).toBeTypeOf('function');
});
