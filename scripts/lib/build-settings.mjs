import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const FILES = ['.env', '.env.local', '.env.production', '.env.production.local'];

/** Every setting that a build of the folder would see, as a text to compare with an earlier one. */
export function buildSettings(folder, environment) {
  const files = FILES.map(name => join(folder, name)).filter(path => existsSync(path));
  const variables = Object.entries(environment).filter(([name]) => name.startsWith('VITE_'));
  return JSON.stringify([variables.sort(), files.map(path => readFileSync(path, 'utf8'))]);
}
