import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';

const SETTINGS_FILES = ['.env', '.env.local', '.env.production', '.env.production.local'];
const SOURCES = [
  'src',
  'art',
  'public',
  'index.html',
  'vite.config.ts',
  'package.json',
  'package-lock.json',
  'scripts',
];

/** The settings and sources that a build of the folder would see, as texts to compare with earlier ones. */
export function buildInputs(folder, environment) {
  const files = SETTINGS_FILES.map(name => join(folder, name)).filter(path => existsSync(path));
  const variables = Object.entries(environment).filter(([name]) => name.startsWith('VITE_'));
  const settings = [variables.sort(), files.map(path => readFileSync(path, 'utf8'))];
  const sources = SOURCES.flatMap(source => {
    try {
      const files = JSON.stringify(filesBelow(join(folder, source)));
      return `${source} ${createHash('sha256').update(files).digest('hex')}`;
    } catch {
      // No build could use a source that can't be read, and the build before can still run.
      return [];
    }
  });
  return [JSON.stringify(settings), ...sources];
}

/** Dates count as marks of a version only: a copied file keeps its own, and the laptop's clock may be wrong. */
function filesBelow(path) {
  const stat = statSync(path);
  if (!stat.isDirectory()) return [stat.size, stat.mtimeMs];
  return readdirSync(path)
    .sort()
    .map(name => [name, filesBelow(join(path, name))]);
}
