import type { ComponentType } from 'preact';
import { NotFoundPage } from './NotFoundPage.tsx';

/** A page whose code is loaded when it is first shown. */
export interface LazyPage {
  lazy: () => Promise<ComponentType>;
}

export type RouteEntry = ComponentType | LazyPage;
export type RouteTable = ReadonlyMap<string, RouteEntry>;

/** A page's file exports its page and nothing else. */
type PageModule = Record<string, ComponentType>;

/** `lazy(() => import('./club/roster/RosterPage.tsx'))` makes a page a chunk of its own. */
export function lazy(load: () => Promise<PageModule | ComponentType>): LazyPage {
  return {
    lazy: async () => {
      const loaded = await load();
      if (typeof loaded === 'function') return loaded;
      const [page, ...others] = Object.values(loaded);
      if (!page || others.length > 0) throw new Error('A page file exports one component');
      return page;
    },
  };
}

export function isLazyPage(entry: RouteEntry): entry is LazyPage {
  return typeof entry === 'object' && 'lazy' in entry;
}

let routes: RouteTable = new Map();

/** Set by the boot, because the shell may import no screen. */
export function provideRoutes(table: RouteTable): void {
  routes = table;
}

/** What a path shows; the not-found page unless the table has an exact match. */
export function pageForPath(path: string): RouteEntry {
  return routes.get(path) ?? NotFoundPage;
}

/** Pages loaded so far. A failed load is not kept, so that the next visit tries again. */
const loadedPages = new Map<LazyPage, ComponentType>();

export function loadedPage(entry: RouteEntry): ComponentType | null {
  return isLazyPage(entry) ? (loadedPages.get(entry) ?? null) : entry;
}

export async function loadPage(entry: LazyPage): Promise<void> {
  loadedPages.set(entry, await entry.lazy());
}

/** Pages that must open without a pause, or when the line is gone before the offline copy is complete. */
const EARLY_PAGES = ['/assess', '/week', '/students/new', '/guide', '/print/cards', '/print/sheet'];

/** Loads them while nothing else is to do. */
export function loadEarlyPages(): void {
  for (const path of EARLY_PAGES) {
    const entry = pageForPath(path);
    // Should it fail, the page loader tries again and says so.
    if (isLazyPage(entry) && !loadedPage(entry)) void loadPage(entry).catch(() => undefined);
  }
}
