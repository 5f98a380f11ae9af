import { BOOK_BANK, READING_BUDDIES } from '../build-settings.ts';

/** `side`: navigation beside the page; `focus`: one task, navigation tucked away; `none`: the page alone. */
export type Layout = 'none' | 'focus' | 'side';

/** Drawn outside the frame, and so without lock screen, setup or permission. */
const CHROMELESS_ROUTES = new Set(['/screen/club-preview', '/screen/phone-demo', '/cards']);

/** Routes that no navigation leads to. */
export const HIDDEN_ROUTES: ReadonlySet<string> = new Set([
  '/prototype/dbc',
  '/probe',
  '/cards',
  ...(BOOK_BANK ? [] : ['/books']),
  ...(READING_BUDDIES ? [] : ['/buddies']),
]);

/** One task at a time: running and typing in assessments, notes on a phone. */
export const FOCUS_ROUTES: ReadonlySet<string> = new Set([
  '/assess',
  '/assess/wave',
  '/student/assess',
  '/paper',
  '/paper/wave',
  '/irr/score',
  '/irr/run',
  '/teacher/live-log',
  '/teacher/queue',
  '/teacher/sync',
]);

/** Used tap after tap while the children are there. */
const CLUB_MORNING_ROUTES = new Set([
  '/sessions',
  '/sessions/new',
  '/session',
  '/checkin',
  '/week',
  '/phone/checkin',
  '/class',
  '/lesson',
  '/story',
  '/huddle',
  '/vrnh/form',
  '/remote',
  '/phone/remote',
]);

/** Focus routes that have room for the rail on a wide screen. */
export const WIDE_SIDE_ROUTES: ReadonlySet<string> = new Set([
  '/teacher/live-log',
  '/teacher/queue',
  '/teacher/sync',
  '/assess',
  '/assess/wave',
  '/student/assess',
]);

/** Pages that scroll inside themselves on a wide screen. */
export const FULL_HEIGHT_ROUTES: ReadonlySet<string> = new Set([
  '/schedule',
  '/schedule/templates',
  '/',
  '/dashboard',
  '/classes',
]);

const PLAIN_BACKGROUND_ROUTES = new Set(['/schedule', '/schedule/templates', '/remote']);
const PRINT_PAGES = new Set(['/vrnh/print', '/student/card', '/club/cards', '/guide']);

export const isChromeless = (path: string): boolean => CHROMELESS_ROUTES.has(path);
export const isFamilyRoute = (path: string): boolean =>
  path === '/home' || path.startsWith('/home/');
/** Here nothing may come, go or reload under the finger: the next tap would mark another child or word. */
export const isHandsOnPage = (path: string): boolean =>
  FOCUS_ROUTES.has(path) || CLUB_MORNING_ROUTES.has(path) || isFamilyRoute(path);
export const isBigScreenRoute = (path: string): boolean => path.startsWith('/screen/');
const isPrintPage = (path: string): boolean => path.startsWith('/print/') || PRINT_PAGES.has(path);

/** How a signed-in adult's window is laid out. */
export function layoutOf(path: string, wide: boolean): Layout {
  if (isBigScreenRoute(path) || isFamilyRoute(path) || HIDDEN_ROUTES.has(path)) return 'none';
  if (wide && WIDE_SIDE_ROUTES.has(path)) return 'side';
  return FOCUS_ROUTES.has(path) ? 'focus' : 'side';
}

/** Pages of dense lists take the smaller type; stories, projector and families never do. */
export function isCompact(path: string): boolean {
  return !(
    isBigScreenRoute(path) ||
    isFamilyRoute(path) ||
    HIDDEN_ROUTES.has(path) ||
    path === '/story'
  );
}

/** Whether the decorative shapes lie behind a page that is shown. */
export function hasBackgroundShapes(path: string): boolean {
  return (
    isCompact(path) &&
    !FOCUS_ROUTES.has(path) &&
    !isPrintPage(path) &&
    !PLAIN_BACKGROUND_ROUTES.has(path)
  );
}
