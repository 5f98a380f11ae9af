/*
 * Runs the download loop on hooks that live in memory, with no network and no real waiting.
 * `aLine` queues the answers of the first tries and logs each request and wait in order. Tests
 * flip its flags, or replace a hook, to cancel or to lose the connection at a chosen moment.
 */
import { describe, expect, it } from 'vitest';
import { type Bytes, utf8Bytes } from '../../base/bytes.ts';
import type { ListedFile } from '../../base/listed-file.ts';
import { sha256Hex } from '../../base/sha256.ts';
import { type DownloadHooks, downloadFiles } from './download-files.ts';

/**
 * Five bytes long, so that "whol" is too short, "wholes" too long, and "whale" has the right
 * length and fails only the hash.
 */
const WHOLE = utf8Bytes('whole');
const sha256 = await sha256Hex(WHOLE);
const FILES = ['a', 'b', 'c'].map(file => ({ file, bytes: WHOLE.length, sha256 }));

/** `answers` are what the first tries bring; every later one brings the whole file. */
function aLine(answers: (Bytes | Error)[] = []) {
  // The hooks read these flags at each call, so a change takes effect in the middle of a download.
  const line = { log: [] as string[], isOnline: true, isStopped: false };
  const hooks: Required<DownloadHooks<ListedFile, string>> = {
    async fetchFile({ file }, attempt) {
      line.log.push(`${file}${attempt}`);
      // The queue is shared by all files and used up in order of request, not per file.
      const answer = answers.shift() ?? WHOLE;
      if (answer instanceof Error) throw answer;
      return answer;
    },
    save: async ({ file }) => `saved ${file}`,
    failed: (_entry, error) => error,
    stopped: () => line.isStopped,
    onProgress: () => {},
    isOnline: () => line.isOnline,
    sleep: async ms => void line.log.push(`wait ${ms}`),
  };
  return { line, hooks };
}

describe('downloadFiles', () => {
  it('reports each file before and after it', async () => {
    const seen: string[] = [];
    const result = await downloadFiles(FILES.slice(0, 2), {
      ...aLine().hooks,
      // No entry means that the file is finished, by which time `done` already counts it.
      onProgress: (done, total, entry) => seen.push(`${done}/${total} ${entry?.file ?? '-'}`),
    });
    expect(result).toEqual({ outcomes: ['saved a', 'saved b'], end: 'DONE' });
    expect(seen).toEqual(['0/2 a', '1/2 -', '1/2 b', '2/2 -']);
  });

  it.each([
    [utf8Bytes('whol'), 'The file is cut short (4 bytes, the list says 5).'],
    [utf8Bytes('wholes'), 'The file is the wrong size (6 bytes, the list says 5).'],
    [utf8Bytes('whale'), 'The file is damaged: its SHA-256 check does not match the list.'],
    [new Error('HTTP 503'), 'Could not download it (HTTP 503).'],
  ])('gives a file up after four tries and goes on (%#)', async (answer, sentence) => {
    // The text comes from the last try, so "first" does not appear in it.
    const { line, hooks } = aLine([new Error('first'), answer, answer, answer]);
    const { outcomes } = await downloadFiles(FILES.slice(0, 2), hooks);
    expect(outcomes).toEqual([`${sentence} Tried 4 times.`, 'saved b']);
    // No wait follows the fourth try, and the next file counts its attempts from 0 again.
    expect(line.log.join()).toBe('a0,wait 1000,a1,wait 3000,a2,wait 9000,a3,b0');
  });

  it('takes a file that arrives whole on a later try', async () => {
    const { line, hooks } = aLine([new Error('reset')]);
    expect((await downloadFiles(FILES.slice(0, 1), hooks)).outcomes).toEqual(['saved a']);
    expect(line.log.join()).toBe('a0,wait 1000,a1');
  });

  it('finishes the file under way when it is cancelled', async () => {
    const { line, hooks } = aLine();
    hooks.onProgress = (_done, _total, entry) => {
      // Set just before b is fetched. Stopping is looked at between files, so b is still saved and
      // c is never asked for.
      line.isStopped ||= entry?.file === 'b';
    };
    const result = await downloadFiles(FILES, hooks);
    expect(result).toEqual({ outcomes: ['saved a', 'saved b'], end: 'STOPPED' });
  });

  it('does not try again when the connection went during a wait', async () => {
    // The first answer goes to a and the error to b, whose wait then takes the connection down.
    // There is no second try, and b gets no outcome.
    const { line, hooks } = aLine([WHOLE, new Error('reset')]);
    hooks.sleep = async () => {
      line.isOnline = false;
    };
    expect(await downloadFiles(FILES, hooks)).toEqual({ outcomes: ['saved a'], end: 'OFFLINE' });
    expect(line.log.join()).toBe('a0,b0');
  });

  it('ends at once when a request fails because the connection went', async () => {
    const { line, hooks } = aLine([new Error('Failed to fetch')]);
    hooks.onProgress = () => {
      // Already offline when the request fails, so the error counts as a lost connection and not
      // as a first failed try: no wait is logged.
      line.isOnline = false;
    };
    expect(await downloadFiles(FILES, hooks)).toEqual({ outcomes: [], end: 'OFFLINE' });
    expect(line.log.join()).toBe('a0');
  });

  it('ends when a file cannot be saved', async () => {
    const { hooks } = aLine();
    // What was saved before the failure stays in the outcomes, and c is not tried.
    hooks.save = ({ file }) => (file === 'a' ? Promise.resolve(file) : Promise.reject('full'));
    expect(await downloadFiles(FILES, hooks)).toEqual({
      outcomes: ['a'],
      end: 'STORAGE',
      storageError: 'Could not save it on this device (full).',
    });
  });
});
