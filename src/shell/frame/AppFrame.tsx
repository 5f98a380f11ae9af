/*
 * Puts the navigation, the top bar and the main area around whatever page is passed in. Route,
 * session and window width decide the layout; the role's navigation and the route then give the
 * place, from which the title, the tabs and the views are drawn. Effects carry the results outside
 * the component: the rail's width and the header's height as properties of the root element, and
 * the page's name as the document's title. The Menu button and the drawer share one signal, and a
 * change of route closes it.
 */
import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks';
import { Button } from '../../ui/buttons/Button.tsx';
import { classNames } from '../../ui/class-names.ts';
import { itemHref, itemNote, navForTeacher, tabHref } from '../routing/nav-links.ts';
import { groupTitle, locateNav, NAV_GROUPS, type NavPlace } from '../routing/nav-table.ts';
import { router } from '../routing/router.ts';
import { session } from '../session/session.ts';
import styles from './AppFrame.module.css';
import { FULL_HEIGHT_ROUTES, isBigScreenRoute, layoutOf } from './layout.ts';
import { NavDrawer } from './NavDrawer.tsx';
import { NavRail } from './NavRail.tsx';
import { arriveAtPage } from './page-arrival.ts';
import { TabBar } from './TabBar.tsx';
import { TopBar } from './TopBar.tsx';
import { topBarState } from './top-bar-state.ts';
import { isWideWindow } from './wide-window.ts';

const root = document.documentElement;

/** The frame around the pages: rail or drawer, top bar, rows of tabs, and the page in its main area. */
export function AppFrame({ children }: { children: ComponentChildren }) {
  const { path, query } = router;
  const isSignedIn = session.status === 'unlocked' && session.teacher !== null;
  const isWide = isWideWindow();
  // Nobody signed in means no rail, no drawer and no top bar, whatever the route asks for.
  const layout = isSignedIn ? layoutOf(path, isWide) : 'none';
  const hasRail = layout === 'side' && isWide;
  // A 'side' page in a narrow window gets the drawer, and so does a page of another layout at any
  // width, unless that layout is 'none'.
  const hasDrawer = layout !== 'none' && !hasRail;
  const hasTopBar = isSignedIn && !isBigScreenRoute(path);

  const nav = isSignedIn ? navForTeacher() : [];
  const place = locateNav(path, nav);
  // A page outside this role's navigation has no place, so no tabs are drawn for it. The second
  // search, without the role's list, can still find its group for the title.
  const group = (place ?? (isSignedIn ? locateNav(path) : null))?.group;
  const title = group ? groupTitle(group) : null;
  // An item lends its label only to its exact path. A page further down, located under the same
  // item, is named after the group.
  const pageName = place?.item.path === path ? place.item.label : title;

  const isOpen = useSignal(false);
  const header = useRef<HTMLElement>(null);
  const main = useRef<HTMLElement>(null);
  const closeDrawer = () => {
    isOpen.value = false;
  };

  // Besides a new route, a change of `hasDrawer` closes it too: a window made wide with the menu
  // open and then narrow again starts with it closed.
  useLayoutEffect(closeDrawer, [path, query, hasDrawer]);
  useLayoutEffect(() => {
    if (!hasRail) return;
    root.style.setProperty('--rail-w', '80px');
    return () => root.style.removeProperty('--rail-w');
  }, [hasRail]);
  // `hasTopBar` is listed because the header element comes and goes with it, and the observer has
  // to follow the element that is there now.
  useLayoutEffect(() => followHeight(header.current, layout === 'side'), [layout, hasTopBar]);
  useEffect(() => {
    document.title = pageName ? `${pageName} · Zembri Lumbrel` : 'Zembri Lumbrel';
  }, [pageName]);
  // On a slow device, an effect would come after a page has gone to a place of its own, and undo it.
  useLayoutEffect(() => arriveAtPage(main.current), [path, session.status]);

  return (
    <>
      {hasTopBar ? (
        <header
          ref={header}
          class={classNames('frame', styles.header, layout === 'side' && styles.fixed)}
        >
          <button type="button" class={styles.skip} onClick={() => main.current?.focus()}>
            Skip to the page
          </button>
          <TopBar
            title={title}
            hasStart={layout === 'side'}
            menu={
              hasDrawer && (
                <Button
                  variant="quiet"
                  icon="menu"
                  aria-controls="app-nav"
                  aria-expanded={isOpen.value}
                  onClick={() => {
                    isOpen.value = !isOpen.value;
                  }}
                >
                  Menu
                </Button>
              )
            }
          />
          {hasRail && place && <SectionTabs place={place} />}
          <PageControls />
        </header>
      ) : (
        <div class={styles.strip} aria-hidden="true" />
      )}
      {hasRail && <NavRail nav={nav} current={place?.group.id} />}
      {hasDrawer && (
        <NavDrawer nav={nav} current={place?.item.id} isOpen={isOpen.value} onClose={closeDrawer} />
      )}
      <main
        ref={main}
        tabIndex={-1}
        // Read out on arrival, when the page itself may still be loading.
        aria-label={pageName ?? undefined}
        class={classNames(
          styles.main,
          hasRail && FULL_HEIGHT_ROUTES.has(path) && styles.fullHeight,
          isSignedIn && isBigScreenRoute(path) && styles.bare,
        )}
      >
        {hasRail && place && <SectionViews place={place} />}
        {children}
      </main>
    </>
  );
}

/** The tabs beside the shown one. A group with one tab has no row, whoever is signed in. */
function SectionTabs({ place: { group, tab } }: { place: NavPlace }) {
  // Counted in the whole table, not in `group.tabs`, which holds the tabs from the role's
  // navigation. With three tabs in the table and one for this role, the row still appears, with
  // that one tab.
  const tabCount = NAV_GROUPS.find(({ id }) => id === group.id)?.tabs.length ?? 0;
  if (tabCount < 2) return null;
  return (
    <div class={styles.tabs}>
      <TabBar
        entries={group.tabs.map(({ id, label, items }) => ({
          id,
          label,
          href: tabHref({ id, label, items }),
        }))}
        current={tab.id}
        label="Section tabs"
        testid="subtabs"
      />
    </div>
  );
}

/** Drawn apart, so that only this row follows what the page's controls show. */
function PageControls() {
  // Without a row there is no wrapper either, so the header gains no height.
  return topBarState.row ? <div class={styles.controls}>{topBarState.row}</div> : null;
}

function SectionViews({ place: { tab, item } }: { place: NavPlace }) {
  // Here the role's own items count, unlike in the row of tabs: a lead teacher with two views gets
  // the row, a teacher with one of them does not.
  if (tab.items.length < 2) return null;
  return (
    <div class={styles.views}>
      <TabBar
        entries={tab.items.map(entry => ({
          id: entry.id,
          label: entry.label,
          href: itemHref(entry),
          note: itemNote(entry),
        }))}
        current={item.id}
        label="Section views"
        testid="segments"
      />
    </div>
  );
}

/** Keeps `--shell-top` at the height that the fixed header covers; pages place their sticky parts by it. */
function followHeight(header: HTMLElement | null, isFixed: boolean): (() => void) | undefined {
  // A header that isn't fixed covers nothing, so the property stays unset and there is nothing to
  // clean up.
  if (!header || !isFixed) return;
  const measure = () => root.style.setProperty('--shell-top', `${header.offsetHeight}px`);
  // Called from a layout effect, this sets the height before the browser paints; the observer
  // reports only later.
  measure();
  // The header grows and shrinks without a new layout, for example when a page adds its controls
  // or a line wraps.
  const observer = new ResizeObserver(measure);
  observer.observe(header);
  return () => {
    // Disconnected first, so that no later measurement can set the property again after it was
    // removed.
    observer.disconnect();
    root.style.removeProperty('--shell-top');
  };
}
