import { batch, signal } from '@preact/signals';

/** What a link's query can be made of; a record's `undefined` values are left out. */
export type QueryInit =
  Record<string, string | number | undefined> | [string, string][] | URLSearchParams;

/** Splits an address's fragment into its path and its query. */
export function parseFragment(fragment: string): { path: string; query: URLSearchParams } {
  const text = fragment.startsWith('#') ? fragment.slice(1) : fragment;
  const mark = text.indexOf('?');
  const path = mark < 0 ? text : text.slice(0, mark);
  return { path: path || '/', query: new URLSearchParams(mark < 0 ? '' : text.slice(mark + 1)) };
}

/** The address of the page in sight. After "Back" or a link, `location` is ahead of it for a moment. */
let shownHash = location.hash;
const first = parseFragment(shownHash);
const path = signal(first.path);
const query = signal(first.query);

/**
 * Where this window is. Read inside a component, both redraw it: `path` when its text changes,
 * `query` on every move, also to an equal query.
 */
export const router = {
  get path(): string {
    return path.value;
  },
  get query(): URLSearchParams {
    return query.value;
  },
  /** For code that has rewritten the address without a move. */
  set query(next: URLSearchParams) {
    query.value = next;
  },
};

let leavePage = () => {};

/** Has the old page looked at once more: as soon as `router` changes, the new one is drawn. */
export function beforeEachMove(look: () => void): void {
  leavePage = look;
}

function followAddress(): void {
  leavePage();
  shownHash = location.hash;
  const now = parseFragment(shownHash);
  batch(() => {
    path.value = now.path;
    query.value = now.query;
  });
}

window.addEventListener('hashchange', followAddress);

/** The link to a route: `href('/student', { id })` gives `#/student?id=…`. */
export function href(path: string, query?: QueryInit): string {
  const text = query === undefined ? '' : encodeQuery(query);
  return text ? `#${path}?${text}` : `#${path}`;
}

function encodeQuery(query: QueryInit): string {
  if (query instanceof URLSearchParams || Array.isArray(query)) {
    return new URLSearchParams(query).toString();
  }
  const params = new URLSearchParams();
  for (const [name, value] of Object.entries(query)) {
    if (value !== undefined) params.append(name, String(value));
  }
  return params.toString();
}

/** Goes to a route with a new history entry; when it is already shown, its screen reads the query again. */
export function openRoute(path: string, query?: QueryInit): void {
  const target = href(path, query);
  if (location.hash === target) followAddress();
  else location.hash = target;
}

/** Goes to a route in place of the present history entry. */
export function replaceRoute(path: string, query?: QueryInit): void {
  const target = href(path, query);
  if (location.hash === target) followAddress();
  else location.replace(target);
}

/**
 * Gives the question whether this window is still where it is now. Slow work asks it before it opens or
 * prints a page: an adult who has gone elsewhere meanwhile stays there.
 */
export function markPlace(): () => boolean {
  const here = query.peek();
  return () => query.peek() === here;
}

/** The parameters in the address bar, which `rewriteAddress` may have changed since the last move. */
export function addressParams(): URLSearchParams {
  return parseFragment(location.hash).query;
}

/** Changes the visible address without a move: no screen is redrawn, `router` keeps what it had. */
export function rewriteAddress(path: string, query?: QueryInit): void {
  // A page that is being left must not write over the address of the next one: the window would stay.
  if (location.hash !== shownHash) return;
  history.replaceState(history.state, '', href(path, query));
  shownHash = location.hash;
}
