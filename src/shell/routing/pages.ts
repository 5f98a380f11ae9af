import type { ComponentType } from 'preact';
import { waitForIdle } from '../../base/wait-for-idle.ts';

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

export const notFoundPage = lazy(() => import('./NotFoundPage.tsx'));

let routes: RouteTable | (() => Promise<RouteTable>) = new Map();

/**
 * Set by the boot, because the shell may import no screen. The built table names every script of every
 * page, which the lock screen can do without: given as a function, it is loaded with the first page.
 */
export function provideRoutes(table: typeof routes): void {
  routes = table;
}

/** What a path shows; the not-found page unless the table has an exact match. */
export function pageForPath(path: string): RouteEntry {
  if (typeof routes === 'function') return pageBeforeTable(path, routes);
  return routes.get(path) ?? notFoundPage;
}

/** One entry a path, so that drawing again does not start the load again. */
const pagesBeforeTable = new Map<string, LazyPage>();

function pageBeforeTable(path: string, loadTable: () => Promise<RouteTable>): LazyPage {
  const entry = pagesBeforeTable.get(path) ?? {
    lazy: async () => {
      routes = await loadTable();
      const page = pageForPath(path);
      return isLazyPage(page) ? loadPage(page) : page;
    },
  };
  pagesBeforeTable.set(path, entry);
  return entry;
}

/** Pages loaded so far. A failed load is not kept, so that the next visit tries again. */
const loadedPages = new Map<LazyPage, ComponentType>();

export function loadedPage(entry: RouteEntry): ComponentType | null {
  return isLazyPage(entry) ? (loadedPages.get(entry) ?? null) : entry;
}

export async function loadPage(entry: LazyPage): Promise<ComponentType> {
  const page = await entry.lazy();
  loadedPages.set(entry, page);
  return page;
}

/** Pages that must open without a pause, or when the line is gone before the offline copy is complete. */
const EARLY_PAGES = [
  '/sessions',
  '/class',
  '/assess',
  '/assessment',
  '/students',
  '/students/new',
  '/week',
  '/classes',
  '/guide',
  '/print/cards',
  '/print/sheet',
];

const LONGEST_IDLE_WAIT_MS = 5000;

/**
 * One after the other, between taps: the page that an adult opens meanwhile comes first. Once the line is gone, the
 * others are left for later: older browsers never ask again for a script that they didn't get.
 */
export async function loadEarlyPages(): Promise<void> {
  for (const path of EARLY_PAGES) {
    await waitForIdle(LONGEST_IDLE_WAIT_MS);
    if (!(await loadAhead(path))) return;
  }
}

/** Whether the page is there. Should it fail, the page loader tries again and says so. */
export async function loadAhead(path: string): Promise<boolean> {
  const entry = pageForPath(path);
  if (!isLazyPage(entry) || loadedPage(entry)) return true;
  return loadPage(entry).then(
    () => true,
    () => false,
  );
}
