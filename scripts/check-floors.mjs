// Fails when a file imports from a floor above its own, lies on no floor, or imports in a circle.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path/posix';

/** The folders of src/, the ground first. */
const FLOORS = `
  base worker
  rules/model rules/course rules/assessment rules/media rules/stories rules/lessons rules/home
  rules/club rules/planning rules/screen rules/sync rules/devices rules/records rules/print
  rules/dashboard
  content store data ui shell
  media stories lessons assessment records print planning sync devices screen home club settings
  routes.ts main.tsx`
  .trim()
  .split(/\s+/);

/** These records hold fields whose types belong to the course. */
const HOLDS_COURSE_TYPES = ['rules/model/class-session.ts', 'rules/model/club-config.ts'];

/**
 * The calendar says which lesson a week would have. Clubs miss weeks and repeat lessons, so whatever
 * names a class's lesson asks `rules/club/classes/`.
 */
const CALENDAR =
  /\b(lessonSlot|wholeClassSlot|sessionLessonSlot|sessionWholeSlot|trackSlots|calendarLessonRef|buildLessonSet|lessonForWeek|lessonForTrack|lessonSetForWeek|seasonForWeek)\b/;
const CALENDAR_READERS = [
  'rules/course/',
  'rules/club/classes/',
  // Tells the seasons of a class apart.
  'rules/club/overview/season-strip.ts',
  // The lessons map.
  'rules/planning/curriculum/',
  // The mission cards of any week but the coming one go by its season, the big assessments by weeks alone.
  'print/missions/',
  // A template belongs to no session: its examples are the week's.
  'rules/planning/builder/plan-day.ts',
  // Stand in until the sessions are read, and when they can't be.
  'data/course/level-slots.ts',
  'stories/this-week.ts',
];

const IMPORT =
  /^(?:import|export)\s+(type\s)?[^;'"]*?from\s+['"](\.[^'"]+)['"]|import\(['"](\.[^'"]+)['"]\)/gm;

const source = new URL('../src/', import.meta.url);
const floorOf = path => FLOORS.findIndex(floor => path === floor || path.startsWith(`${floor}/`));

const textOf = path => readFileSync(new URL(path, source), 'utf8');

function calendarProblemsOf(path) {
  if (CALENDAR_READERS.some(reader => path.startsWith(reader))) return [];
  const [name] = CALENDAR.exec(textOf(path)) ?? [];
  return name ? [`src/${path} asks the calendar (${name}) instead of rules/club/classes/`] : [];
}

function importsOf(path) {
  return [...textOf(path).matchAll(IMPORT)].map(([, isType, from, loaded]) => ({
    target: join(dirname(path), from ?? loaded),
    isType: isType !== undefined,
    isLazy: loaded !== undefined,
  }));
}

function floorProblemsOf([path, imports]) {
  if (floorOf(path) < 0) return [`src/${path} lies on no floor`];
  return imports.flatMap(({ target, isType }) => {
    const isField =
      isType && HOLDS_COURSE_TYPES.includes(path) && target.startsWith('rules/course/');
    const isAbove = floorOf(target) > floorOf(path) || floorOf(target) < 0;
    return isAbove && !isField ? `src/${path} imports src/${target}` : [];
  });
}

/** In a circle one module runs before what it imports. Types and `import()` can't cause that. */
function circlesIn(importsByPath) {
  const seen = new Set();
  const walk = (path, way) => {
    if (way.includes(path)) {
      return [`a circle: ${[...way.slice(way.indexOf(path)), path].join(' → ')}`];
    }
    if (seen.has(path)) return [];
    seen.add(path);
    return (importsByPath.get(path) ?? [])
      .filter(({ isType, isLazy }) => !isType && !isLazy)
      .flatMap(({ target }) => walk(target, [...way, path]));
  };
  return [...importsByPath.keys()].flatMap(path => walk(path, []));
}

const importsByPath = new Map(
  readdirSync(source, { recursive: true })
    .map(path => path.replaceAll('\\', '/'))
    .filter(path => /(?<!\.test)\.tsx?$/.test(path) && !path.startsWith('testing/'))
    .map(path => [path, importsOf(path)]),
);
const problems = [
  ...[...importsByPath].flatMap(floorProblemsOf),
  ...circlesIn(importsByPath),
  ...[...importsByPath.keys()].flatMap(calendarProblemsOf),
];
for (const problem of problems) console.error(problem);
if (problems.length > 0) {
  console.error(
    'Imports run one way, to the same floor or one below, and only a few files read the calendar. See ARCHITECTURE.md, "Floors".',
  );
  process.exit(1);
}
