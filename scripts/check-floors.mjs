// Fails when a file imports from a floor above its own, or lies on no floor.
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

const IMPORT =
  /^(?:import|export)\s+(type\s)?[^;'"]*?from\s+['"](\.[^'"]+)['"]|import\(['"](\.[^'"]+)['"]\)/gm;

const source = new URL('../src/', import.meta.url);
const floorOf = path => FLOORS.findIndex(floor => path === floor || path.startsWith(`${floor}/`));

function problemsOf(path) {
  if (floorOf(path) < 0) return [`src/${path} lies on no floor`];
  return [...readFileSync(new URL(path, source), 'utf8').matchAll(IMPORT)].flatMap(
    ([, isType, from, loaded]) => {
      const target = join(dirname(path), from ?? loaded);
      const isField =
        isType && HOLDS_COURSE_TYPES.includes(path) && target.startsWith('rules/course/');
      const isAbove = floorOf(target) > floorOf(path) || floorOf(target) < 0;
      return isAbove && !isField ? `src/${path} imports src/${target}` : [];
    },
  );
}

const problems = readdirSync(source, { recursive: true })
  .map(path => path.replaceAll('\\', '/'))
  .filter(path => /(?<!\.test)\.tsx?$/.test(path) && !path.startsWith('testing/'))
  .flatMap(problemsOf);
for (const problem of problems) console.error(problem);
if (problems.length > 0) {
  console.error('A file imports only from its own floor or below. See ARCHITECTURE.md, "Floors".');
  process.exit(1);
}
