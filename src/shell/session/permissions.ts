import type { Permission } from './roles.ts';
import { session } from './session.ts';

/** The paths that need each permission; any other path is open to every signed-in adult. */
const PATHS_BY_PERMISSION: Partial<Record<Permission, readonly string[]>> = {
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
};

export const ROUTE_PERMISSIONS: ReadonlyMap<string, Permission> = new Map(
  Object.entries(PATHS_BY_PERMISSION).flatMap(([permission, paths]) =>
    paths.map((path): [string, Permission] => [path, permission as Permission]),
  ),
);

/** Shown even while the device is locked or not set up: help, guides, blank print kits, the family view. */
export const PUBLIC_ROUTES: ReadonlySet<string> = new Set([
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
]);

export function routePermission(path: string): Permission | null {
  return ROUTE_PERMISSIONS.get(path) ?? null;
}

/** Whether the signed-in adult may open a path; links that fail this are better left out. */
export function mayOpenPath(path: string): boolean {
  const permission = routePermission(path);
  return permission === null || session.can(permission);
}
