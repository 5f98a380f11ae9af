// Fails when a file imports from a floor above its own: helpers, models, store, records in and out,
// components, shell, screens, routes. Types may be shared among helpers and models.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';

const source = fileURLToPath(new URL('../src', import.meta.url));

const FLOORS = [
  ['routes and boot', /^(routes\.ts|main\.tsx)$/, 8],
  ['tests', /^testing\//, 9],
  ['helpers', /^base\//, 1],
  [
    'models',
    /^(content|course\/(?!data\/)|assessment\/engine|club\/rules|records\/rules|screen\/rules)/,
    2,
  ],
  ['models', /^stories\/[^/]+\.ts$/, 2],
  ['store', /^store\//, 3],
  ['records in and out', /^[^/]+\/data\//, 4],
  ['components', /^ui\//, 5],
  ['shell', /^shell\//, 6],
  ['screens', /./, 7],
];

const floorOf = path => FLOORS.find(([, pattern]) => pattern.test(path));

function filesIn(folder) {
  return readdirSync(folder, { withFileTypes: true }).flatMap(entry =>
    entry.isDirectory() ? filesIn(join(folder, entry.name)) : [join(folder, entry.name)],
  );
}

const IMPORT =
  /^(?:import|export)\s+(type\s)?[^;'"]*?from\s+['"](\.[^'"]+)['"]|import\(['"](\.[^'"]+)['"]\)/gm;
const problems = [];
for (const file of filesIn(source)) {
  const path = relative(source, file).replaceAll('\\', '/');
  if (!/\.tsx?$/.test(path) || /\.test\.tsx?$/.test(path) || path.startsWith('testing/')) continue;
  const [, , floor] = floorOf(path);
  for (const [, isType, from, loaded] of readFileSync(file, 'utf8').matchAll(IMPORT)) {
    const target = relative(source, join(dirname(file), from ?? loaded)).replaceAll('\\', '/');
    const [name, , targetFloor] = floorOf(target);
    const sharedType = isType && targetFloor <= 2;
    if (targetFloor > floor && !sharedType)
      problems.push(`src/${path} imports ${target} (${name})`);
  }
}
for (const problem of problems) console.error(problem);
if (problems.length > 0) {
  console.error('A file imports only from its own floor or below. See ARCHITECTURE.md, "Floors".');
  process.exit(1);
}
