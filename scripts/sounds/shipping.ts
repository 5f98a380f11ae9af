import { existsSync, mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';

export const ROOT = fileURLToPath(new URL('../../', import.meta.url));
export const BUDGET_BYTES = 11_000_000;

const PUBLIC = `${ROOT}public/`;
const LISTS = `${ROOT}src/content/media/`;

/** All of one kind. Nothing is written before it is complete, so a failed run changes nothing. */
export interface Made {
  /** By path from `public/`. */
  readonly files: ReadonlyMap<string, Uint8Array>;
  /** A module of `src/content/media/` that belongs to these files. */
  readonly index?: { readonly name: string; readonly text: string };
}

export function replaceKind(folder: string, { files, index }: Made): void {
  for (const [path, bytes] of files) {
    mkdirSync(dirname(PUBLIC + path), { recursive: true });
    writeFileSync(PUBLIC + path, bytes);
  }
  for (const path of filesIn(folder)) if (!files.has(path)) rmSync(PUBLIC + path);
  if (index) writeFileSync(LISTS + index.name, index.text);
}

export function writeShippedFiles(): void {
  const rows = allFiles().map(path => `  '${path}',\n`);
  writeFileSync(
    `${LISTS}shipped-files.ts`,
    `// Written by \`npm run sounds\`; do not edit by hand.

/** Every file under \`public/audio/\` and \`public/motion/\`, by its path from \`public/\`, sorted. */
export const SHIPPED_FILES: readonly string[] = [
${rows.join('')}];
`,
  );
}

export function shippedBytes(folder?: string): number {
  const files = folder ? filesIn(folder) : allFiles();
  return files.reduce((sum, path) => sum + statSync(PUBLIC + path).size, 0);
}

function allFiles(): string[] {
  return ['audio/', 'motion/'].flatMap(filesIn).sort();
}

function filesIn(folder: string): string[] {
  if (!existsSync(PUBLIC + folder)) return [];
  return readdirSync(PUBLIC + folder, { recursive: true })
    .map(path => folder + String(path).replaceAll('\\', '/'))
    .filter(path => statSync(PUBLIC + path).isFile());
}
