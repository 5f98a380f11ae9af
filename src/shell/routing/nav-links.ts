import { sessionLabelText } from '../../rules/model/session-label.ts';
import { FOCUS_ROUTES } from '../frame/layout.ts';
import { mayOpenPath } from '../session/permissions.ts';
import { type Anchors, sessionAnchors } from '../session-anchors.ts';
import { NAV_GROUPS, type NavGroup, type NavItem, type NavTab } from './nav-table.ts';
import { href } from './router.ts';

/** The navigation of the signed-in adult: only the pages that the adult's roles may open. */
export function navForTeacher(): readonly NavGroup[] {
  return NAV_GROUPS.map(group => ({
    ...group,
    tabs: group.tabs
      .map(tab => ({ ...tab, items: tab.items.filter(item => mayOpenPath(item.path)) }))
      .filter(tab => tab.items.length > 0),
  })).filter(group => group.tabs.length > 0);
}

const anchorOf = ({ needs }: NavItem, anchors: Anchors): string | null =>
  needs?.anchor === 'next' ? anchors.next : anchors.current;

const isBlocked = (item: NavItem, anchors: Anchors): boolean =>
  item.needs !== undefined && !item.needs.optional && anchorOf(item, anchors) === null;

/** Where an item leads; without the session that it needs, to the list of sessions. */
export function itemTarget(
  item: NavItem,
  anchors: Anchors,
): { path: string; query: Record<string, string> } {
  const sessionId = anchorOf(item, anchors);
  if (isBlocked(item, anchors)) return { path: '/sessions', query: {} };
  if (!item.needs || sessionId === null) return { path: item.path, query: {} };
  return { path: item.path, query: { [item.needs.param]: sessionId } };
}

export function itemHref(item: NavItem): string {
  const { path, query } = itemTarget(item, sessionAnchors.anchors);
  return href(path, query);
}

/** Which session the item leads to, in words. */
export function itemNote(item: NavItem): string | null {
  if (!item.needs) return null;
  const session = item.needs.anchor === 'next' ? sessionAnchors.next : sessionAnchors.current;
  if (session) return sessionLabelText(session);
  return item.needs.optional ? null : 'No session yet';
}

export const tabHref = (tab: NavTab): string => firstUsableHref(tab.items);
export const groupHref = (group: NavGroup): string => firstUsableHref(group.tabs[0]?.items ?? []);

/** Prefers a page with the navigation beside it to one that takes the whole window for a task. */
function firstUsableHref(items: readonly NavItem[]): string {
  const usable = items.filter(item => !isBlocked(item, sessionAnchors.anchors));
  const item = usable.find(({ path }) => !FOCUS_ROUTES.has(path)) ?? usable[0] ?? items[0];
  return item ? itemHref(item) : href('/');
}
