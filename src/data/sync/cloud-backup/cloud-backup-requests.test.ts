/*
 * Runs the backup requests against a local server that is started anew for every test. Left alone,
 * the server stores and returns files; a test that sets `server.answer` decides the reply itself,
 * to play a fault, a login page or a broken line. `server.requests` shows what really went out.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  cloudBackupErrorText,
  MAX_CLOUD_BACKUP_BYTES,
  requireCloudValue,
} from '../../../rules/sync/backup/cloud-answers.ts';
import { type BackupServer, startBackupServer } from '../../../testing/sync/backup-server.ts';
import {
  deleteCloudBackup,
  downloadCloudBackup,
  listCloudBackups,
  putCloudBackup,
} from './cloud-backup-requests.ts';

const TOKEN = 't'.repeat(43);
const NAME = '20260307-140509.qvb';
/**
 * Enough of a bundle to pass for a whole one. It is plain ASCII, so its length in characters is
 * also its size in bytes.
 */
const SEALED = '{"format":"quorvel-bundle","v":2}';
const NO_CONNECTION = { ok: false, reason: 'NETWORK', detail: null };

let server: BackupServer;

beforeEach(async () => {
  server = await startBackupServer();
});

// Returns the promise, so the next test waits until the server is closed.
afterEach(() => {
  vi.restoreAllMocks();
  return server.close();
});

/**
 * These helpers read `server` when they are called, since it is replaced before every test.
 */
const upload = (file = new Blob([SEALED])) => putCloudBackup(server.base, TOKEN, NAME, file);
const list = (token = TOKEN) => listCloudBackups(server.base, token);
const download = () => downloadCloudBackup(server.base, TOKEN, NAME);
const remove = () => deleteCloudBackup(server.base, TOKEN, NAME);

function answerWith(status: number, body = ''): void {
  server.answer = response => response.writeHead(status).end(body);
}

test('a backup is stored, listed for its token alone, given back unchanged and deleted', async () => {
  expect(await upload()).toMatchObject({ ok: true, value: { name: NAME, bytes: SEALED.length } });
  expect(server.requests[0]?.headers['content-type']).toBe('application/octet-stream');
  expect(await list()).toMatchObject({ value: [{ name: NAME, bytes: SEALED.length }] });
  expect(await list('u'.repeat(43))).toEqual({ ok: true, value: [] });
  expect(await download()).toEqual({ ok: true, value: SEALED });
  expect(await remove()).toEqual({ ok: true, value: true });
  expect(await download()).toEqual({ ok: false, reason: 'SERVER', detail: 'No such backup' });
});

// Even 200 is a failure here, as an upload needs 201 and a deletion 204. The detail is the trimmed
// `error` text, or the body itself when that text is blank, cut to 200 characters.
test.each([
  [200, '', 'SERVER', null],
  [401, 'no', 'TOKEN', 'no'],
  [403, '', 'ORIGIN', null],
  [413, '{"error":" 10 MB used "}', 'FULL', '10 MB used'],
  [429, '{"error":" "}', 'RATE', '{"error":" "}'],
  [500, ` ${'x'.repeat(300)}`, 'SERVER', 'x'.repeat(200)],
])('status %i fails an upload and a deletion', async (status, body, reason, detail) => {
  answerWith(status, body);
  expect(await upload()).toEqual({ ok: false, reason, detail });
  expect(await remove()).toEqual({ ok: false, reason, detail });
});

test('only a full space and a server fault pass on the server’s words', () => {
  expect(cloudBackupErrorText('FULL', '10 MB used')).toMatch(/try again\. \(10 MB used\)$/);
  expect(cloudBackupErrorText('TOKEN', 'no')).toBe(cloudBackupErrorText('TOKEN'));
});

// The sizes lie just outside the two ends of the allowed range.
test.each([0, MAX_CLOUD_BACKUP_BYTES + 1])('a file of %i bytes is never sent', async size => {
  expect(await upload(new Blob([new Uint8Array(size)]))).toMatchObject({ reason: 'TOO_BIG' });
  expect(server.requests).toEqual([]);
});

test('a list shows its sound entries, the newest first', async () => {
  const entry = (name: string, at: string) => ({ name, bytes: 1, at });
  // Order goes by the moment, not the text: 09:30+01:00 is 08:30Z, the same moment as the third
  // entry, so the higher name comes first. The first entry has the oldest name but the latest
  // time.
  const sound = [
    entry('20150101-000000.qvb', '2026-03-08T09:00:00Z'),
    entry('20260307-100001.qvb', '2026-03-08T09:30:00+01:00'),
    entry('20260307-100000.qvb', '2026-03-08T08:30:00Z'),
  ];
  const bad = [
    null,
    entry('../x.qvb', '2026-03-08'),
    entry(NAME, 'soon'),
    { ...sound[0], bytes: -1 },
  ];
  // The sound entries are sent in reverse behind the bad ones, so keeping the server's order would
  // fail.
  answerWith(200, JSON.stringify({ backups: [...bad, ...[...sound].reverse()] }));
  expect(requireCloudValue(await list())).toEqual(sound);
  answerWith(200, '<html>Log in to the Wi-Fi</html>');
  expect(await list()).toEqual({ ok: false, reason: 'SERVER', detail: 'unreadable list' });
});

test('a line that is cut, before the answer or in the middle of a file, is no connection', async () => {
  server.answer = response => response.destroy();
  expect(await upload()).toEqual(NO_CONNECTION);
  server.answer = response => {
    // Announces 1000 bytes and cuts the line after four: the status arrives, but reading the body
    // fails.
    response.writeHead(200, { 'Content-Length': 1000 }).write('half', () => response.destroy());
  };
  expect(await download()).toEqual(NO_CONNECTION);
});

test.each(['<html>Log in to the Wi-Fi</html>', SEALED.slice(0, -1), ''])(
  'what is no whole backup does not pass for one: %s',
  async body => {
    answerWith(200, body);
    expect(await download()).toEqual({ ok: false, reason: 'SERVER', detail: 'unreadable backup' });
  },
);

test('a server that never answers is given up after two minutes', async () => {
  // Stands in for the real timer. The server aborts it when the request arrives, so the test need
  // not wait two minutes.
  const limit = new AbortController();
  const timeout = vi.spyOn(AbortSignal, 'timeout').mockReturnValue(limit.signal);
  server.answer = () => limit.abort();
  expect(await list()).toEqual(NO_CONNECTION);
  expect(timeout).toHaveBeenCalledWith(120_000);
});
