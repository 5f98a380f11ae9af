import type { Permission } from './roles.ts';
import { session } from './session.ts';

/*
 * Every path stands in one of these three lists. `routes.ts` has a page for each and for no other, so
 * that nobody can add a page without saying who may open it.
 */

const PATHS_BY_PERMISSION = {
  'settings.open': [
    '/settings',
    '/settings/cohort',
    '/settings/teachers',
    '/settings/offline',
    '/settings/recordings',
    '/settings/audit',
  ],
  'bundle.export': ['/data/backup', '/export'],
  'bundle.import_roster': ['/import'],
  'roster.view': [
    '/students',
    '/student',
    '/student/record',
    '/home-hub/guardrails',
    '/waves',
    '/sounds',
    '/classes',
    '/print/catch-up',
    '/groups',
    '/assessment',
    '/assessment/placement',
    '/assessment/big',
    '/assessment/skill',
    '/vrnh',
    '/vrnh/form',
    '/vrnh/print',
    '/vrnh/compare',
    '/screen/groups',
  ],
  'roster.edit': ['/students/new'],
  'assessment.run': [
    '/assess',
    '/assess/wave',
    '/student/assess',
    '/phone/scan',
    '/phone/remote',
    '/paper',
    '/paper/wave',
    '/irr/score',
    '/lesson',
    '/remote',
    '/teacher/live-log',
    '/teacher/queue',
    '/teacher/sync',
  ],
  'attendance.take': [
    '/home-hub',
    '/home-hub/fallback',
    '/sessions',
    '/sessions/new',
    '/session',
    '/checkin',
    '/phone/checkin',
    '/week',
    '/buddies',
  ],
  'huddle.view': ['/huddle'],
  'export.csv': ['/export/csv'],
  'stories.read': ['/stories', '/story', '/songs', '/mini-books', '/games', '/screen/story'],
  'stories.review': ['/story/review'],
  'timeline.edit': ['/schedule/templates'],
  'report.view': ['/report'],
  'student.export_records': ['/student/records'],
  'irr.lead': ['/irr', '/irr/run'],
  'family.card': ['/student/card'],
  'cloud.sync': ['/cloud'],
  'books.manage': ['/books'],
} as const satisfies Partial<Record<Permission, readonly string[]>>;

const PATHS_OF_EVERY_ADULT = [
  '/',
  '/dashboard',
  '/class',
  '/schedule',
  '/class/plan',
  '/prep',
  '/curriculum',
  '/syllabus',
  '/club/cards',
  '/print/certificates',
  '/blocks',
  '/queue',
  '/club/voice',
  '/print-kits',
  '/screen/club',
  '/screen/lesson',
  '/screen/timer',
  '/screen/club-preview',
  '/screen/phone-demo',
  '/probe',
] as const;

/** Shown even while the device is locked or not set up: help, guides, blank print kits, the family view. */
const PUBLIC_PATHS = [
  '/help',
  '/guide',
  '/guide/ene',
  '/guide/routine',
  '/guide/skill-check',
  '/guide/mentor',
  '/guide/teaching',
  '/print/cards',
  '/print/sheet',
  '/print/club-script',
  '/print/club-cards',
  '/print/wave-cards',
  '/print/wave-sheet',
  '/print/skill-cards',
  '/print/mini-books',
  '/cards',
  '/home',
  '/home/play',
  '/home/parent',
  '/home/book',
] as const;

export type PagePath =
  | (typeof PATHS_BY_PERMISSION)[keyof typeof PATHS_BY_PERMISSION][number]
  | (typeof PATHS_OF_EVERY_ADULT)[number]
  | (typeof PUBLIC_PATHS)[number];

export const ROUTE_PERMISSIONS: ReadonlyMap<string, Permission> = new Map(
  Object.entries(PATHS_BY_PERMISSION).flatMap(([permission, paths]) =>
    paths.map((path): [string, Permission] => [path, permission as Permission]),
  ),
);

export const PUBLIC_ROUTES: ReadonlySet<string> = new Set(PUBLIC_PATHS);

export function routePermission(path: string): Permission | null {
  return ROUTE_PERMISSIONS.get(path) ?? null;
}

/** Whether the signed-in adult may open a path; links that fail this are better left out. */
export function mayOpenPath(path: string): boolean {
  const permission = routePermission(path);
  return permission === null || session.can(permission);
}
