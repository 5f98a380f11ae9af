/*
 * Holds the adult's navigation as a fixed tree of groups, tabs and items, and finds the place of a
 * path in it. Small builders fill in the nodes, `navTableFor` takes out what the build settings
 * leave out, and the result is kept as `NAV_GROUPS`. From there `navForTeacher` narrows the table
 * by permission and `itemHref` turns its items into links, while `locateNav` searches it for a
 * path. The order of the entries matters twice: the first match wins in a search, and a group
 * opens at its first tab.
 */
import { BOOK_BANK, READING_BUDDIES } from '../build-settings.ts';

/** An item that leads to a class session takes it from the session anchors. */
export interface NavNeed {
  /**
   * The name of the query parameter that carries the session's id: with the id S1, `itemTarget`
   * and `href` turn the item of `/huddle` into `#/huddle?session=S1`.
   */
  param: 'session';
  /** Leads to its page also when there is no session yet. */
  optional?: boolean;
  /** The next open session instead of the current one. */
  anchor?: 'next';
}

export interface NavItem {
  id: string;
  label: string;
  /**
   * Written without a query, because `itemTarget` adds that part and `locateNav` compares the
   * whole string.
   */
  path: string;
  /** Further pages that are reached from this one. */
  owns: readonly string[];
  /**
   * When this is left out, the link carries no query. When it is there without `optional`, the
   * item counts as blocked while its anchor is null, and `itemTarget` leads to `/sessions`
   * instead.
   */
  needs?: NavNeed;
}

/**
 * A tab has no address of its own: `tabHref` takes the first item that is not blocked and not in
 * `FOCUS_ROUTES`, then the first that is not blocked, then simply the first. `navForTeacher` drops
 * a tab that has no permitted item left.
 */
export interface NavTab {
  id: string;
  label: string;
  items: readonly NavItem[];
}

/**
 * The link of a group comes from its first tab alone, even if a later tab has a page that is
 * easier to open. Moving another tab to the front therefore changes where the group leads.
 */
export interface NavGroup {
  id: string;
  label: string;
  /** Shown in the top bar in place of the label. */
  title?: string;
  place: 'top' | 'bottom';
  tabs: readonly NavTab[];
}

/**
 * What an entry may leave out; `item` fills the gap.
 */
type More = Partial<Pick<NavItem, 'owns' | 'needs'>>;

/**
 * `owns` becomes an empty list when it is not given, so that `locateNav` can call `includes`
 * without a check. `needs` gets no key at all in that case, since spreading `undefined` adds
 * nothing: `item('irr-score', 'Scoring practice', '/irr/score')` has just an id, a label, a path
 * and `owns: []`.
 */
const item = (
  id: string,
  label: string,
  path: string,
  { owns = [], needs }: More = {},
): NavItem => ({
  id,
  label,
  path,
  owns,
  ...(needs && { needs }),
});

/** A tab with one page that has the same name. */
const page = (id: string, label: string, path: string, more?: More): NavTab => ({
  id,
  label,
  items: [item(id, label, path, more)],
});

/**
 * For a tab whose id or label differs from that of its item, or that holds several items, as
 * `scoring-practice` does.
 */
const tab = (id: string, label: string, ...items: NavItem[]): NavTab => ({ id, label, items });

/**
 * Owned paths are matched as whole strings, so each is written out: `/student` does not cover
 * `/student/card`. A path entered twice would be found only at its earlier place. The ids `books`
 * and `buddies` are also what `navTableFor` filters on; renamed only here, those parts would stay
 * in a build that leaves them out.
 */
const NAV_TABLE: readonly NavGroup[] = [
  {
    id: 'dashboard',
    label: 'Dashboard',
    place: 'top',
    tabs: [page('dashboard', 'Dashboard', '/dashboard', { owns: ['/'] })],
  },
  {
    id: 'prep',
    label: 'Teach',
    place: 'top',
    tabs: [
      page('sessions', 'Sessions', '/sessions', {
        owns: ['/sessions/new', '/session', '/checkin', '/week', '/class', '/lesson'],
      }),
      page('schedule-builder', 'Schedule Builder', '/schedule', {
        owns: ['/class/plan', '/prep', '/schedule/templates'],
        needs: { param: 'session', optional: true, anchor: 'next' },
      }),
      page('session-review', 'Session review', '/huddle', {
        needs: { param: 'session', optional: true },
      }),
      page('session-map', 'Lessons', '/curriculum', {
        owns: [
          '/syllabus',
          '/club/cards',
          '/print/club-cards',
          '/print/club-script',
          '/print/certificates',
        ],
      }),
      page('blocks', 'Blocks', '/blocks'),
      page('stories', 'Stories', '/stories', { owns: ['/story', '/story/review'] }),
      page('mini-books', 'Mini books', '/mini-books'),
      page('songs', 'Songs', '/songs'),
      page('games', 'Games', '/games'),
      page('buddies', 'Reading buddies', '/buddies', { needs: { param: 'session' } }),
    ],
  },
  {
    id: 'classes',
    label: 'Classes',
    place: 'top',
    tabs: [page('classes', 'Overview', '/classes'), page('teams', 'Edit classes', '/groups')],
  },
  {
    id: 'students',
    label: 'Students',
    place: 'top',
    tabs: [
      tab(
        'roster',
        'All children',
        item('children', 'All children', '/students', {
          owns: [
            '/students/new',
            '/student',
            '/student/assess',
            '/student/record',
            '/student/records',
            '/student/card',
            '/vrnh',
            '/vrnh/form',
            '/vrnh/print',
            '/vrnh/compare',
          ],
        }),
      ),
      page('sounds', 'Sounds', '/sounds', { owns: ['/print/catch-up'] }),
    ],
  },
  {
    id: 'assessment',
    label: 'Assessment',
    place: 'top',
    tabs: [
      page('to-assess', 'To assess', '/assessment', {
        owns: ['/queue', '/assess', '/assess/wave', '/paper/wave'],
      }),
      page('placement', 'Placement', '/assessment/placement', { owns: ['/paper', '/print/sheet'] }),
      page('big', 'Big assessment', '/assessment/big', { owns: ['/waves', '/print/wave-sheet'] }),
      page('skill', 'Skill check', '/assessment/skill'),
    ],
  },
  {
    id: 'books',
    label: 'Book bank',
    place: 'top',
    tabs: [page('books', 'Book bank', '/books')],
  },
  {
    id: 'home',
    label: 'Home Practice',
    title: 'Home Practice Hub',
    place: 'top',
    tabs: [
      page('home-practice', 'Home Practice', '/home-hub', {
        owns: ['/home-hub/fallback', '/club/voice', '/home-hub/guardrails'],
      }),
    ],
  },
  {
    id: 'print',
    label: 'Print kits',
    place: 'top',
    tabs: [
      tab(
        'print-placement',
        'Placement',
        item('print-placement', 'Placement cards', '/print/cards', { owns: ['/print-kits'] }),
      ),
      tab(
        'print-big',
        'Big assessment',
        item('print-big', 'Big assessment cards', '/print/wave-cards'),
      ),
      tab(
        'print-skill',
        'Skill check',
        item('print-skill', 'Skill check cards', '/print/skill-cards'),
      ),
      tab('print-mini', 'Mini books', item('print-mini', 'Print mini books', '/print/mini-books')),
    ],
  },
  {
    id: 'phone',
    label: 'Phone',
    place: 'bottom',
    tabs: [
      page('phone-checkin', 'Check-in', '/phone/checkin'),
      page('class-notes', 'Class notes', '/teacher/live-log', {
        owns: ['/teacher/queue', '/teacher/sync', '/remote'],
      }),
      page('phone-scan', 'Scan', '/phone/scan', { owns: ['/phone/remote'] }),
    ],
  },
  {
    id: 'guide',
    label: 'Guide',
    place: 'bottom',
    tabs: [
      page('ene', 'ENE vs. RP', '/guide/ene'),
      page('routine', '60-30-30 routine', '/guide/routine'),
      page('skill-check', 'Skill check SOP', '/guide/skill-check'),
      page('mentor', 'MENTOR handbook', '/guide/mentor'),
      page('teaching', 'Teaching moves', '/guide/teaching'),
      page('volunteer-guide', 'Print 1-page SOP', '/guide'),
      page('help', 'Help', '/help'),
      tab(
        'scoring-practice',
        'Scoring practice',
        item('irr-score', 'Scoring practice', '/irr/score'),
        item('irr-lead', 'Run a practice', '/irr', { owns: ['/irr/run'] }),
      ),
    ],
  },
  {
    id: 'data',
    label: 'Data',
    place: 'bottom',
    tabs: [
      page('export', 'Export', '/export', { owns: ['/export/csv', '/report'] }),
      page('import', 'Import', '/import', { owns: ['/cloud'] }),
      page('backup', 'Backup', '/data/backup'),
    ],
  },
  {
    id: 'settings',
    label: 'Settings',
    place: 'bottom',
    tabs: [
      page('general', 'General', '/settings'),
      page('cohort', 'Club', '/settings/cohort'),
      page('teachers', 'Teachers', '/settings/teachers'),
      page('offline', 'Offline & storage', '/settings/offline'),
      page('recordings', 'Recordings', '/settings/recordings'),
      page('audit', 'Audit log', '/settings/audit'),
    ],
  },
];

/** The navigation with or without its two parts that a build can leave out. */
export function navTableFor(bookBank: boolean, buddies: boolean): readonly NavGroup[] {
  // The book bank is a whole group, but the buddies are one tab within `prep`, so the second step
  // copies each group with a filtered list of tabs and leaves `NAV_TABLE` as it is.
  // `navTableFor(false, false)` gives 11 of the 12 groups, with 9 instead of 10 tabs in `prep`.
  return NAV_TABLE.filter(group => bookBank || group.id !== 'books').map(group =>
    buddies ? group : { ...group, tabs: group.tabs.filter(({ id }) => id !== 'buddies') },
  );
}

/**
 * Worked out once, when the module loads. Permissions are not applied here, because they depend on
 * who is signed in; `navForTeacher` asks for them at each call.
 */
export const NAV_GROUPS: readonly NavGroup[] = navTableFor(BOOK_BANK, READING_BUDDIES);

/** Where a path stands in the navigation. */
export interface NavPlace {
  group: NavGroup;
  tab: NavTab;
  /**
   * Can be the owner of the path rather than its own page: for `/student/card` it is the item of
   * `/students`.
   */
  item: NavItem;
}

/**
 * Goes through the table in order and stops at the first item that has the path or owns it:
 * `/irr/run` gives the group `guide`, the tab `scoring-practice` and the second of its items. A
 * path that no item names gives null, and so does a known one with a query still attached. The
 * default table is not narrowed by permission, so a result does not say that the adult may open
 * the page.
 */
export function locateNav(path: string, table: readonly NavGroup[] = NAV_GROUPS): NavPlace | null {
  for (const group of table) {
    for (const tab of group.tabs) {
      // The item's path is renamed to `own`, as it would otherwise hide the path that is being
      // looked for.
      const item = tab.items.find(({ path: own, owns }) => own === path || owns.includes(path));
      if (item) return { group, tab, item };
    }
  }
  return null;
}

/**
 * Only `home` has a title of its own, “Home Practice Hub” for the label “Home Practice”; the other
 * groups fall back to their label.
 */
export const groupTitle = (group: NavGroup): string => group.title ?? group.label;
