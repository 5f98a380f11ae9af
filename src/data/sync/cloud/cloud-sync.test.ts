/*
 * Plays whole backups and downloads between devices, with stores in memory and a `SyncServer`
 * object in place of the network. The laptop uploads its club, and the tests look at what the
 * server holds, what other devices get, and what the laptop still counts as not exported. Lines
 * are cut after a set number of requests, to show where the next run takes up the work.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { utf8Bytes } from '../../../base/bytes.ts';
import { encryptBundle } from '../../../rules/sync/bundle/sealed-bundle.ts';
import { deriveCohortHash } from '../../../rules/sync/cloud/cloud-names.ts';
import type { Store } from '../../../store/store.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { memoryStore } from '../../../testing/memory-store.ts';
import { aBundle } from '../../../testing/sync/states.ts';
import { merge } from '../../../testing/sync/stored-club.ts';
import { answer, cutLine, SYNC_CONFIG, SyncServer } from '../../../testing/sync/sync-server.ts';
import { BUNDLE_FACILITIES } from '../bundle-transfer.ts';
import { buildBundle, markBundleExported } from '../bundles.ts';
import type { CloudLine } from './cloud-line.ts';
import { downloadOtherDevices, type OtherDevices, saveSinceCursor } from './download-others.ts';
import { hasPendingUpload } from './stored-upload.ts';
import { type Uploaded, uploadFullBundle } from './upload-club.ts';

const CLUB = aClub();
const CODE = CLUB.transfer_secret;

let server: SyncServer;
let line: CloudLine;
let laptop: Store;
let uploads: Uploaded[];

beforeEach(async () => {
  server = new SyncServer();
  // Small enough that a sealed club takes several chunks, so that a transfer can be cut part-way.
  server.maxChunk = 200;
  line = { ...SYNC_CONFIG, request: server.fetch, sleep: async () => {} };
  uploads = [];
  laptop = (await memoryStore()).store;
  await laptop.cohorts.put(CLUB);
  await laptop.students.put(aChild({ student_id: 'ada', display_name: 'Adaeze' }));
});

/**
 * Each finished upload lands in `uploads`, with the byte it went on from.
 */
function backUp(force = false) {
  const onUploaded = async (upload: Uploaded) => void uploads.push(upload);
  return uploadFullBundle(line, CLUB, { force, onProgress: () => {}, onUploaded }, laptop);
}

/**
 * The cast leaves out the `WRONG_SECRET` result, so that tests can read `bundles` directly. A null
 * club stands for a device that does not have the club yet.
 */
const get = (store: Store, club: typeof CLUB | null = CLUB) =>
  downloadOtherDevices(line, CODE, club, () => {}, store) as Promise<OtherDevices>;

/**
 * Forgets earlier requests, lets the given number through and cuts the line for all that follow.
 * `Infinity` mends it.
 */
function cutAfter(requests: number): void {
  server.requests.length = 0;
  server.interfere = () => (server.requests.length > requests ? cutLine() : undefined);
}

/**
 * The folder comes from CODE even when `code` is another one, which puts a file that CODE can't
 * open where the download looks.
 */
async function holdSealed(device: string, code: string, cohort = CLUB) {
  const facilities = { ...BUNDLE_FACILITIES, iterations: 100_000 };
  const bundle = aBundle({ cohort });
  const bytes = utf8Bytes(await encryptBundle(bundle, code, facilities));
  return server.hold(await deriveCohortHash(CODE), device, bundle.created_at, bytes);
}

test('an upload reaches the other devices, not its own, and tells the server nothing', async () => {
  await backUp();
  expect(await laptop.unexportedCount()).toBe(0);
  expect((await get(laptop)).bundles).toEqual([]);
  // Another store has another device id, so the laptop's file counts as someone else's here.
  const { bundles } = await get((await memoryStore()).store, null);
  expect(bundles.map(({ bundle }) => bundle.students?.[0]?.display_name)).toEqual(['Adaeze']);
  const files = [...server.files.values()].map(({ bytes }) => new TextDecoder().decode(bytes));
  const seen = [...files, ...server.requests.map(({ url }) => url)].join();
  expect(seen).not.toMatch(new RegExp(`Adaeze|${CODE}`));
});

test('what is only in a file saved on this device is backed up, too', async () => {
  // Marks the rows as exported without any upload, so that mark alone can't decide whether a
  // backup is due.
  await markBundleExported(await buildBundle(CLUB, 'FULL', null, laptop), laptop);
  expect(await backUp()).toMatchObject({ type: 'DONE' });
  expect(await backUp()).toEqual({ type: 'NOTHING' });
});

test('what a phone has sent since the last upload is backed up, too', async () => {
  await backUp();
  const obi = aChild({ student_id: 'obi', learner_code: 'ZLM-002' });
  await merge(laptop, aBundle({ students: [obi] }));
  // Merged rows don't count as unexported, and yet the server lacks them.
  expect(await laptop.unexportedCount()).toBe(0);
  expect(await backUp()).toMatchObject({ type: 'DONE' });
  expect(await backUp()).toEqual({ type: 'NOTHING' });
});

test('an assessment under way causes no second upload, and is not "new"', async () => {
  await laptop.assessments.put(aPlacement({ student_id: 'ada', status: 'IN_PROGRESS' }));
  await backUp();
  expect(await backUp()).toEqual({ type: 'NOTHING' });
  expect(uploads).toHaveLength(1);
  // The unfinished assessment stays in this count after two backups, so a count above 0 does not
  // by itself mean a new upload.
  expect(await laptop.unexportedCount()).toBe(1);
  await backUp(true);
  expect(uploads).toHaveLength(2);
});

test('a cut upload goes on from its last byte, and what changed since follows it', async () => {
  const writes = vi.spyOn(laptop, 'setCloudState');
  // Two of the three requests carry 200 bytes each, hence the 400 further down.
  cutAfter(3);
  await expect(backUp()).rejects.toThrow('NETWORK');
  // Neither the club nor the child counts as exported while the file is incomplete.
  expect(await laptop.unexportedCount()).toBe(2);
  // The sealed file is written once; later writes that note the progress leave it out.
  expect(writes.mock.calls.filter(([, value]) => value && 'bytes' in Object(value))).toHaveLength(
    1,
  );

  // Added after the file was sealed, so finishing that file is not enough: a second one follows
  // from byte 0.
  await laptop.students.put(aChild({ student_id: 'obi' }));
  cutAfter(Infinity);
  await backUp();
  expect(uploads.map(({ resumedFrom }) => resumedFrom)).toEqual([400, 0]);
  expect([await laptop.unexportedCount(), await hasPendingUpload(laptop)]).toEqual([0, false]);
});

test('a file that the server will never take does not block later backups', async () => {
  // Just the PUTs are refused, so the requests before the upload still work.
  server.interfere = ({ method }) => (method === 'PUT' ? answer(409) : undefined);
  await expect(backUp()).rejects.toThrow('CONFLICT');
  // The refused file is gone, but its rows stay unexported and go into the next one.
  expect([await laptop.unexportedCount(), await hasPendingUpload(laptop)]).toEqual([2, false]);
});

test('an upload made under another transfer code is dropped', async () => {
  cutAfter(2);
  await expect(backUp()).rejects.toThrow('NETWORK');
  // Another code means another folder, where the started file has no place.
  await laptop.cohorts.put({ ...CLUB, transfer_secret: 'ZZZZ2222' });
  cutAfter(Infinity);
  await backUp();
  // A single entry shows that the old file was not finished first.
  expect(uploads).toMatchObject([{ resumedFrom: 0 }]);
  expect(server.requests.at(-1)?.url).toContain(await deriveCohortHash('ZZZZ2222'));
});

test('a cut download goes on from its last byte, a damaged one starts again', async () => {
  const { id } = await holdSealed('phone', CODE);
  const file = server.files.get(id)!;
  const whole = file.bytes;
  // The requests for chunk size and listing come first, so the third one is the first for the
  // file.
  const firstRange = () => server.requests[2]?.headers.get('Range');
  // Zeros of the right length pass every range check and fail at the checksum.
  file.bytes = new Uint8Array(whole.length);
  await expect(get(laptop)).rejects.toThrow('CHECKSUM');

  file.bytes = whole;
  // Chunk size, listing and two pieces of 200 bytes get through, so the next run starts at 400.
  cutAfter(4);
  await expect(get(laptop)).rejects.toThrow('NETWORK');
  // Starting at 0 shows that the pieces of the damaged file were thrown away.
  expect(firstRange()).toBe('bytes=0-199');
  cutAfter(Infinity);
  expect((await get(laptop)).bundles).toHaveLength(1);
  expect(firstRange()).toMatch(/^bytes=400-/);
  expect(await laptop.getCloudState('download-piece:0')).toBeNull();
});

test('junk and other clubs are skipped, and a file under another code stops the run', async () => {
  await server.hold(await deriveCohortHash(CODE), 'junk', '', Uint8Array.of(0xff, 0));
  // It opens with the same code, but its club id differs from this device's.
  await holdSealed('stranger', CODE, aClub({ cohort_id: 'club-2' }));
  expect(await get(laptop)).toMatchObject({ bundles: [], skipped: 2 });
  await holdSealed('phone', 'ZZZZ2222');
  expect(await get(laptop)).toEqual({ type: 'WRONG_SECRET' });
});

test('the cursor holds once it is saved, for that server and a device with the club', async () => {
  await holdSealed('phone', CODE);
  await get(laptop);
  const again = await get(laptop);
  // The same file comes again, because a download does not save its cursor by itself.
  expect(again.bundles).toHaveLength(1);
  await saveSinceCursor(again.cursor, laptop);
  expect((await get(laptop)).bundles).toHaveLength(0);
  expect((await get(laptop, null)).bundles).toHaveLength(1);
  // A cursor is tied to its server, so the listing starts from the beginning here.
  line = { ...line, server: 'https://moved.test' };
  expect((await get(laptop)).bundles).toHaveLength(1);
});
