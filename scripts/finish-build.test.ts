/*
 * Runs the finishing script as a process of its own on a small made-up build in a temporary
 * folder. The script's exit code, the list in its version.json and the files left on the disk then
 * show what it kept.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { expect, onTestFinished, test } from 'vitest';

const finishBuild = fileURLToPath(new URL('finish-build.mjs', import.meta.url));

test('a version copied over an older one leaves out the sounds that only that one had', () => {
  const folder = mkdtempSync(join(tmpdir(), 'lumbrel-build-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  // In the order of their addresses, as the script sorts its list; `toEqual` below compares the
  // order too.
  const kept = ['audio/music/calm.opus', 'icons/icon-192.png', 'index.html'];
  const old = 'audio/tts/pack-00.bin';
  for (const name of [...kept, old]) {
    mkdirSync(dirname(join(folder, name)), { recursive: true });
    writeFileSync(join(folder, name), name);
  }

  const { status, stderr } = spawnSync(process.execPath, [finishBuild, folder]);
  expect(status, String(stderr)).toBe(0);
  const { files } = JSON.parse(readFileSync(join(folder, 'version.json'), 'utf8'));
  expect(files.map(({ url }: { url: string }) => url)).toEqual(kept);
  expect(existsSync(join(folder, old))).toBe(false);
});
