import { expect, test } from 'vitest';
import { ROUTES } from './routes.ts';
import { NotFoundPage } from './shell/routing/NotFoundPage.tsx';
import { NAV_GROUPS, navTableFor } from './shell/routing/nav-table.ts';
import { isLazyPage, loadPage, pageForPath, provideRoutes } from './shell/routing/pages.ts';
import { PUBLIC_ROUTES, ROUTE_PERMISSIONS } from './shell/session/permissions.ts';

provideRoutes(ROUTES);

test('permissions, public pages and the navigation speak of pages that exist', () => {
  const navigation = navTableFor(true, true).flatMap(group =>
    group.tabs.flatMap(tab => tab.items.flatMap(item => [item.path, ...item.owns])),
  );
  for (const path of [...ROUTE_PERMISSIONS.keys(), ...PUBLIC_ROUTES, ...navigation]) {
    expect(ROUTES.has(path), path).toBe(true);
  }
  expect(navigation).toHaveLength(new Set(navigation).size);
  expect([...PUBLIC_ROUTES].filter(path => ROUTE_PERMISSIONS.has(path))).toEqual([]);
  expect([ROUTES.size, ROUTE_PERMISSIONS.size, PUBLIC_ROUTES.size]).toEqual([107, 67, 20]);
  expect(NAV_GROUPS).toHaveLength(11);
});

test.each(['students', '/Students', '/students/', '/prototype/dbc', 'constructor', ''])(
  'the address %j is not a page',
  path => {
    expect(pageForPath(path)).toBe(NotFoundPage);
  },
);

test('the code of every page loads', async () => {
  const lazy = new Set([...ROUTES.values()].filter(isLazyPage));
  await Promise.all([...lazy].map(loadPage));
});
