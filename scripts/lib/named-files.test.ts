/*
 * Searches the text of each .mjs file under scripts for paths that begin with src, art or scripts,
 * and expects a file at each of them below the project's root. The text is not parsed, so a path
 * in a comment counts too.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';

const ROOT = fileURLToPath(new URL('../..', import.meta.url));
const NAMED_FILE = /(?<![\w.-])(?:src|art|scripts)\/[\w./-]+\.(?:tsx?|mjs|html|qvb)\b/g;

// No compiler reads the scripts that start these files.
test('every file that a script names by its path is there', () => {
  const scripts = readdirSync(`${ROOT}scripts`, { recursive: true, encoding: 'utf8' });
  // Each entry reads `script: path`, so a failure shows who names the lost file.
  const missing = scripts
    .filter(name => name.endsWith('.mjs'))
    .flatMap(name =>
      (readFileSync(`${ROOT}scripts/${name}`, 'utf8').match(NAMED_FILE) ?? [])
        .filter(file => !existsSync(ROOT + file))
        .map(file => `${name}: ${file}`),
    );
  expect(missing).toEqual([]);
});
