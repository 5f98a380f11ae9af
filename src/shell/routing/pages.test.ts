/*
 * Checks the order in which `loadEarlyPages` asks for pages, with routes that note each request.
 */
import { expect, test } from 'vitest';
import { lazy, loadEarlyPages, provideRoutes } from './pages.ts';

test('pages are loaded ahead one after the other, and no more once the line is gone', async () => {
  const asked: string[] = [];
  const paths = ['/sessions', '/class', '/assess', '/assessment', '/students'];
  const pageAt = (path: string) =>
    lazy(async () => {
      asked.push(path);
      // The failure makes `loadAhead` give false, which ends the round: the three later paths are
      // not asked for.
      if (path === '/class') throw new Error('No network');
      return () => null;
    });
  provideRoutes(new Map(paths.map(path => [path, pageAt(path)])));
  await loadEarlyPages();
  expect(asked).toEqual(['/sessions', '/class']);
});
