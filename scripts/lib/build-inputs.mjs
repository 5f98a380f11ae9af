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

/**
 * The settings and sources that a build of the folder would see, as texts to compare with earlier ones. Sources count
 * by their names, sizes and dates; `byContent` also knows those of a folder that a USB stick or a ZIP file has brought,
 * which round the dates, but reads every file.
 */
export function buildInputs(folder, environment, byContent = false) {
  const files = SETTINGS_FILES.map(name => join(folder, name)).filter(path => existsSync(path));
  const variables = Object.entries(environment).filter(([name]) => name.startsWith('VITE_'));
  const settings = [variables.sort(), files.map(path => readFileSync(path, 'utf8'))];
  const sources = SOURCES.flatMap(source => {
    try {
      const files = JSON.stringify(filesBelow(join(folder, source), byContent));
      return `${source} ${digest(files)}`;
    } catch {
      // No build could use a source that can't be read, and the build before can still run.
      return [];
    }
  });
  return [JSON.stringify(settings), ...sources];
}

/** Dates count as marks of a version only: a copied file keeps its own, and the laptop's clock may be wrong. */
function filesBelow(path, byContent) {
  const stat = statSync(path);
  if (!stat.isDirectory()) {
    return byContent ? digest(readFileSync(path)) : [stat.size, stat.mtimeMs];
  }
  return readdirSync(path)
    .sort()
    .map(name => [name, filesBelow(join(path, name), byContent)]);
}

function digest(data) {
  return createHash('sha256').update(data).digest('hex');
}
