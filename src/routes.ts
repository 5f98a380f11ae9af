/*
 * Ties each address to a route entry of one of two kinds. Most are lazy: the function given to
 * `lazy` holds a dynamic import, which runs only when it is called. The others are components from
 * `old-routes.tsx`, imported outright and so loaded together with this table. `PAGES` is written
 * as an object for the sake of type checking, and `ROUTES` is the map made from it that is handed
 * on. Addresses hold no parameters: an id travels in the query, as `VrnhPrint` reads it.
 */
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
import type { PagePath } from './shell/session/permissions.ts';

/*
 * Every address of the application and the page it shows. A page is a chunk of its own, loaded when it
 * is first shown: `'/students': lazy(() => import('./club/roster/RosterPage.tsx'))`. Paths that share a
 * page share one entry, so that it loads once.
 */

const dashboard = lazy(() => import('./club/dashboard/Dashboard.tsx'));
/**
 * One entry for four addresses, from the list of sessions to `/checkin`. The entry carries no
 * address, so what sets `/sessions/new` apart from `/session` is not decided in this table.
 */
const sessions = lazy(() => import('./club/sessions/SessionsPage.tsx'));
/**
 * Serves `/schedule` and `/schedule/templates`. The import path has to stay a literal string: the
 * bundler finds the chunk by it, and TypeScript checks that the module exists.
 */
const planner = lazy(() => import('./planning/builder/LessonPlanner.tsx'));
/**
 * Serves the three `/teacher/` addresses. `/teacher/queue` has nothing to do with `/queue`, which
 * has a redirect for its entry: addresses are compared whole, never by their last part.
 */
const teacherPhone = lazy(() => import('./devices/teacher/TeacherPhone.tsx'));
/**
 * Serves the six addresses that begin with `/settings`. A further one needs its own line in
 * `PAGES` with this same constant; `/settings` does not stand for the addresses below it.
 */
const settings = lazy(() => import('./settings/Settings.tsx'));
/**
 * Serves `/home` and the three addresses below it. `/home-hub` is a page of its own, although its
 * address begins alike.
 */
const family = lazy(() => import('./home/HomeApp.tsx'));

/**
 * `Record<PagePath, …>` makes the compiler refuse a table that lacks a known path or has an
 * unknown one, so a new page is added to `PagePath` and here together. Renaming an address also
 * touches the places that open it: `/vrnh/form` is named in `unsaved-work.ts` and in `VrnhPrint`.
 * The order of the lines decides nothing, as each address is looked up by its whole text. A page
 * shown within a frame needs a place in the navigation too, or the test in `routes.test.tsx`
 * fails.
 */
const PAGES: Record<PagePath, RouteEntry> = {
  '/': dashboard,
  '/dashboard': dashboard,

  // Teach
  '/sessions': sessions,
  '/sessions/new': sessions,
  '/session': sessions,
  '/checkin': sessions,
  '/week': lazy(() => import('./club/attendance/WeekAttendancePage.tsx')),
  '/class': lazy(() => import('./club/run/ClassTimeline.tsx')),
  '/lesson': lazy(() => import('./planning/companion/LessonCompanion.tsx')),
  '/schedule': planner,
  '/schedule/templates': planner,
  '/class/plan': PlanRedirect,
  '/prep': PrepRedirect,
  '/huddle': lazy(() => import('./club/review/Huddle.tsx')),
  '/curriculum': lazy(() => import('./planning/curriculum/Curriculum.tsx')),
  '/syllabus': SyllabusRedirect,
  '/club/cards': lazy(() => import('./print/missions/list/MissionCards.tsx')),
  '/print/club-script': lazy(() => import('./print/script-cards/PrintClubScript.tsx')),
  '/print/club-cards': lazy(() => import('./print/missions/sheets/PrintMissionCards.tsx')),
  '/print/certificates': lazy(() => import('./print/certificates/PrintCertificates.tsx')),
  '/blocks': lazy(() => import('./planning/blocks/Blocks.tsx')),
  '/stories': lazy(() => import('./stories/shelf/Stories.tsx')),
  '/story': lazy(() => import('./stories/player/StoryPlayer.tsx')),
  '/story/review': lazy(() => import('./stories/review/StoryReviewPage.tsx')),
  '/mini-books': lazy(() => import('./print/mini-books/MiniBooks.tsx')),
  '/songs': lazy(() => import('./media/songs/page/SongsPage.tsx')),
  '/games': lazy(() => import('./planning/games/Games.tsx')),
  '/buddies': lazy(() => import('./club/buddies/BuddyPairs.tsx')),

  // Classes
  '/classes': lazy(() => import('./club/overview/Classes.tsx')),
  '/groups': lazy(() => import('./club/classes/Groups.tsx')),

  // Students
  '/students': lazy(() => import('./club/roster/RosterPage.tsx')),
  '/students/new': lazy(() => import('./club/child/AddChildPage.tsx')),
  '/student': lazy(() => import('./club/child/StudentProfile.tsx')),
  '/student/assess': lazy(() => import('./assessment/hub/skill-check/SkillCheckPage.tsx')),
  '/student/record': lazy(() => import('./records/learning-record/StudentRecord.tsx')),
  '/student/records': lazy(() => import('./records/child-records/ChildRecords.tsx')),
  '/student/card': lazy(() => import('./home/card/FamilyCard.tsx')),
  '/vrnh': lazy(() => import('./records/vrnh/child/VrnhStudent.tsx')),
  '/vrnh/form': lazy(() => import('./records/vrnh/form/VrnhForm.tsx')),
  '/vrnh/print': lazy(() => import('./records/vrnh/print/VrnhPrint.tsx')),
  '/vrnh/compare': lazy(() => import('./records/vrnh/compare/VrnhCompare.tsx')),
  '/sounds': lazy(() => import('./assessment/hub/sounds/SoundsMatrix.tsx')),
  '/print/catch-up': lazy(() => import('./print/catch-up/PrintCatchUp.tsx')),

  // Assessment
  '/assessment': lazy(() => import('./assessment/hub/board/ToAssess.tsx')),
  '/queue': QueueRedirect,
  '/assess': lazy(() => import('./assessment/runs/placement/PlacementRunPage.tsx')),
  '/assess/wave': lazy(() => import('./assessment/runs/big/WaveAssessment.tsx')),
  '/paper/wave': lazy(() => import('./assessment/runs/paper/big/WavePaperEntry.tsx')),
  '/assessment/placement': lazy(() => import('./assessment/hub/placement-tab/PlacementTab.tsx')),
  '/paper': lazy(() => import('./assessment/runs/paper/placement/PaperEntry.tsx')),
  '/print/sheet': lazy(() => import('./assessment/hub/sheets/RecordSheetsPage.tsx')),
  '/assessment/big': lazy(() => import('./assessment/hub/big-tab/BigTab.tsx')),
  '/waves': lazy(() => import('./assessment/runs/summary/WaveSummary.tsx')),
  '/print/wave-sheet': lazy(() => import('./assessment/hub/sheets/PrintWaveSheets.tsx')),
  '/assessment/skill': lazy(() => import('./assessment/hub/skill-tab/SkillTab.tsx')),

  // Book bank and home practice
  '/books': lazy(() => import('./stories/bank/BookBank.tsx')),
  '/home-hub': lazy(() => import('./home/hub/HomePractice.tsx')),
  '/home-hub/fallback': VoiceRedirect,
  '/club/voice': VoiceRedirect,
  '/home-hub/guardrails': GuardrailsRedirect,

  // Print kits
  '/print/cards': lazy(() => import('./assessment/hub/sheets/PlacementCardsPage.tsx')),
  '/print-kits': KitsRedirect,
  '/print/wave-cards': lazy(() => import('./assessment/hub/sheets/PrintWaveCards.tsx')),
  '/print/skill-cards': lazy(() => import('./assessment/hub/sheets/PrintSkillCards.tsx')),
  '/print/mini-books': lazy(() => import('./print/mini-books/PrintMiniBooks.tsx')),

  // Phone
  '/phone/checkin': lazy(() => import('./club/check-in/PhoneCheckIn.tsx')),
  '/teacher/live-log': teacherPhone,
  '/teacher/queue': teacherPhone,
  '/teacher/sync': teacherPhone,
  '/remote': lazy(() => import('./devices/remote/PhoneRemote.tsx')),
  '/phone/scan': lazy(() => import('./devices/scan/PhoneScan.tsx')),
  '/phone/remote': lazy(() => import('./devices/remote/club/NativeRemote.tsx')),

  // Guide
  '/guide/ene': lazy(() => import('./settings/guides/GuideEne.tsx')),
  '/guide/routine': lazy(() => import('./settings/guides/GuideRoutine.tsx')),
  '/guide/skill-check': lazy(() => import('./assessment/hub/skill-guide/GuideSkillCheck.tsx')),
  '/guide/mentor': lazy(() => import('./settings/guides/GuideMentor.tsx')),
  '/guide/teaching': lazy(() => import('./settings/guides/GuideTeaching.tsx')),
  '/guide': lazy(() => import('./settings/guides/VolunteerGuidePage.tsx')),
  '/help': lazy(() => import('./settings/guides/Help.tsx')),
  '/irr/score': lazy(() => import('./assessment/hub/practice/IrrScore.tsx')),
  '/irr': lazy(() => import('./assessment/hub/practice/IrrHome.tsx')),
  '/irr/run': lazy(() => import('./assessment/hub/practice/IrrRunPage.tsx')),

  // Data
  '/export': lazy(() => import('./sync/send/Export.tsx')),
  '/export/csv': lazy(() => import('./records/csv-export/CsvExport.tsx')),
  '/report': lazy(() => import('./records/report/Report.tsx')),
  '/import': lazy(() => import('./sync/import/ImportRoster.tsx')),
  '/cloud': lazy(() => import('./sync/cloud/CloudGet.tsx')),
  '/data/backup': lazy(() => import('./sync/backup/BackupPage.tsx')),

  // Settings
  '/settings': settings,
  '/settings/cohort': settings,
  '/settings/teachers': settings,
  '/settings/offline': settings,
  '/settings/recordings': settings,
  '/settings/audit': settings,

  // Outside the navigation
  '/screen/club': lazy(() => import('./screen/club/ScreenClub.tsx')),
  '/screen/lesson': lazy(() => import('./screen/lesson/LessonScreen.tsx')),
  '/screen/timer': lazy(() => import('./screen/timer/TimerScreen.tsx')),
  '/screen/groups': lazy(() => import('./screen/groups/GroupsScreen.tsx')),
  '/screen/story': lazy(() => import('./screen/story/StoryScreen.tsx')),
  '/screen/club-preview': lazy(() => import('./screen/preview/ClubPreview.tsx')),
  '/screen/phone-demo': lazy(() => import('./devices/remote/club/PhoneDemo.tsx')),
  '/cards': lazy(() => import('./assessment/hub/cards/CardScreen.tsx')),
  '/probe': lazy(() => import('./devices/probe/Probe.tsx')),
  '/home': family,
  '/home/play': family,
  '/home/parent': family,
  '/home/book': family,
};

/**
 * A map knows only the keys put into it, whereas an object also answers to inherited names:
 * `constructor` would find something there and pass for a page. `Object.entries` also widens the
 * keys to plain strings, so any text from the address bar can be looked up. Paths that share a
 * constant in `PAGES` still share the same entry here.
 */
export const ROUTES: RouteTable = new Map(Object.entries(PAGES));
