import { openRoute, type QueryInit } from '../shell/routing/router.ts';

/** Opens a route and waits for the move, after which alone the application draws the page. */
export async function arriveAt(path: string, query?: QueryInit): Promise<void> {
  const before = location.href;
  openRoute(path, query);
  const { href } = location;
  if (href === before) return;
  await new Promise<void>(resolve => {
    const look = ({ newURL }: HashChangeEvent) => {
      if (newURL !== href) return;
      removeEventListener('hashchange', look);
      resolve();
    };
    addEventListener('hashchange', look);
  });
}
