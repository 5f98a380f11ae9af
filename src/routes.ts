import { NotReadyPage } from './shell/routing/NotReadyPage.tsx';
import {
  GuardrailsRedirect,
  KitsRedirect,
  PlanRedirect,
  PrepRedirect,
  QueueRedirect,
  SyllabusRedirect,
  VoiceRedirect,
} from './shell/routing/old-routes.tsx';
import { lazy, type RouteEntry, type RouteTable } from './shell/routing/pages.ts';

/*
 * Every address of the application and the page it shows. A page is a chunk of its own, loaded when it
 * is first shown: `'/students': lazy(() => import('./club/roster/RosterPage.tsx'))`. Paths that share a
 * page share one entry, so that it loads once. `NotReadyPage` keeps the place of a page still to come.
 */

const dashboard = lazy(() => import('./club/dashboard/Dashboard.tsx'));
const sessions = lazy(() => import('./club/sessions/SessionsPage.tsx'));
const planner = NotReadyPage;
const teacherPhone = NotReadyPage;
const settings = lazy(() => import('./settings/Settings.tsx'));
const family = NotReadyPage;

const PAGES: Record<string, RouteEntry> = {
  '/': dashboard,
  '/dashboard': dashboard,

  // Teach
  '/sessions': sessions,
  '/sessions/new': sessions,
  '/session': sessions,
  '/checkin': sessions,
  '/week': lazy(() => import('./club/attendance/WeekAttendancePage.tsx')),
  '/class': NotReadyPage,
  '/lesson': NotReadyPage,
  '/schedule': planner,
  '/schedule/templates': planner,
  '/class/plan': PlanRedirect,
  '/prep': PrepRedirect,
  '/huddle': lazy(() => import('./club/review/Huddle.tsx')),
  '/curriculum': NotReadyPage,
  '/syllabus': SyllabusRedirect,
  '/club/cards': NotReadyPage,
  '/print/club-script': NotReadyPage,
  '/print/club-cards': NotReadyPage,
  '/print/certificates': NotReadyPage,
  '/blocks': NotReadyPage,
  '/stories': NotReadyPage,
  '/story': lazy(() => import('./stories/player/StoryPlayer.tsx')),
  '/story/review': lazy(() => import('./stories/review/StoryReviewPage.tsx')),
  '/mini-books': NotReadyPage,
  '/songs': NotReadyPage,
  '/games': NotReadyPage,
  '/buddies': NotReadyPage,

  // Classes
  '/classes': NotReadyPage,
  '/groups': lazy(() => import('./club/classes/Groups.tsx')),

  // Students
  '/students': lazy(() => import('./club/roster/RosterPage.tsx')),
  '/students/new': lazy(() => import('./club/child/AddChildPage.tsx')),
  '/student': lazy(() => import('./club/child/StudentProfile.tsx')),
  '/student/assess': lazy(() => import('./assessment/hub/skill-check/SkillCheckPage.tsx')),
  '/student/record': lazy(() => import('./club/child/StudentRecord.tsx')),
  '/student/records': NotReadyPage,
  '/student/card': NotReadyPage,
  '/vrnh': NotReadyPage,
  '/vrnh/form': NotReadyPage,
  '/vrnh/print': NotReadyPage,
  '/vrnh/compare': NotReadyPage,
  '/sounds': NotReadyPage,
  '/print/catch-up': NotReadyPage,

  // Assessment
  '/assessment': NotReadyPage,
  '/queue': QueueRedirect,
  '/assess': lazy(() => import('./assessment/runs/placement/PlacementRunPage.tsx')),
  '/assess/wave': lazy(() => import('./assessment/runs/big/WaveAssessment.tsx')),
  '/paper/wave': lazy(() => import('./assessment/runs/paper/WavePaperEntry.tsx')),
  '/assessment/placement': NotReadyPage,
  '/paper': lazy(() => import('./assessment/runs/paper/PaperEntry.tsx')),
  '/print/sheet': NotReadyPage,
  '/assessment/big': NotReadyPage,
  '/waves': lazy(() => import('./assessment/runs/summary/WaveSummary.tsx')),
  '/print/wave-sheet': NotReadyPage,
  '/assessment/skill': NotReadyPage,

  // Book bank and home practice
  '/books': NotReadyPage,
  '/home-hub': NotReadyPage,
  '/home-hub/fallback': VoiceRedirect,
  '/club/voice': VoiceRedirect,
  '/home-hub/guardrails': GuardrailsRedirect,

  // Print kits
  '/print/cards': NotReadyPage,
  '/print-kits': KitsRedirect,
  '/print/wave-cards': NotReadyPage,
  '/print/skill-cards': NotReadyPage,
  '/print/mini-books': NotReadyPage,

  // Phone
  '/phone/checkin': lazy(() => import('./club/check-in/PhoneCheckIn.tsx')),
  '/teacher/live-log': teacherPhone,
  '/teacher/queue': teacherPhone,
  '/teacher/sync': teacherPhone,
  '/remote': NotReadyPage,
  '/phone/scan': NotReadyPage,
  '/phone/remote': NotReadyPage,

  // Guide
  '/guide/ene': NotReadyPage,
  '/guide/routine': NotReadyPage,
  '/guide/skill-check': NotReadyPage,
  '/guide/mentor': NotReadyPage,
  '/guide/teaching': NotReadyPage,
  '/guide': NotReadyPage,
  '/help': NotReadyPage,
  '/irr/score': NotReadyPage,
  '/irr': NotReadyPage,
  '/irr/run': NotReadyPage,

  // Data
  '/export': NotReadyPage,
  '/export/csv': NotReadyPage,
  '/report': NotReadyPage,
  '/import': NotReadyPage,
  '/cloud': NotReadyPage,
  '/data/backup': NotReadyPage,

  // Settings
  '/settings': settings,
  '/settings/cohort': settings,
  '/settings/teachers': settings,
  '/settings/offline': settings,
  '/settings/recordings': settings,
  '/settings/audit': settings,

  // Outside the navigation
  '/screen/club': NotReadyPage,
  '/screen/lesson': NotReadyPage,
  '/screen/timer': NotReadyPage,
  '/screen/groups': NotReadyPage,
  '/screen/story': NotReadyPage,
  '/screen/club-preview': NotReadyPage,
  '/screen/phone-demo': NotReadyPage,
  '/cards': NotReadyPage,
  '/probe': NotReadyPage,
  '/home': family,
  '/home/play': family,
  '/home/parent': family,
  '/home/book': family,
};

export const ROUTES: RouteTable = new Map(Object.entries(PAGES));
