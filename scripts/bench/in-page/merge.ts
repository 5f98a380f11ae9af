/*
 * Compares what an import of the whole club costs with the least work it could take. A filled
 * laptop gives one bundle, which is sealed into text; each round stores it in the barest way,
 * imports it into an empty device, and imports it there again. Sealing the full bundle and
 * building the roster bundle are timed beside these. The middle times go back together with the
 * number of records and the length of the text.
 */
import { deflateCodec } from '../../../src/base/deflate.ts';
import { transferCipher } from '../../../src/base/transfer-cipher.ts';
import { applyMerge, previewMerge } from '../../../src/data/sync/apply-merge.ts';
import { encryptBundleFile, openBundleFile } from '../../../src/data/sync/bundle-transfer.ts';
import { buildBundle } from '../../../src/data/sync/bundles.ts';
import {
  bundleAdditionalData,
  parseBundleEnvelope,
} from '../../../src/rules/sync/bundle/bundle-envelope.ts';
import type { SyncBundle } from '../../../src/rules/sync/bundle/sync-bundle.ts';
import { LIST_NAMES } from '../../../src/rules/sync/cohort-state.ts';
import { Store } from '../../../src/store/store.ts';
import { aClub } from '../../../src/testing/club/club.ts';
import { fillLargeClub } from '../harness/large-club.ts';
import { collectGarbage, ROUNDS, Stopwatch } from '../harness/stopwatch.ts';

/**
 * Sealing and opening share this one club, so they use the same transfer secret.
 */
const CLUB = aClub();

/** The milliseconds of the middle round of each measurement. */
export async function measure() {
  const laptop = await newDevice('laptop');
  await laptop.cohorts.put(CLUB);
  await fillLargeClub(laptop);
  const bundle = await buildBundle(CLUB, 'FULL', null, laptop);
  // The bundle is built anew at each call, so the time for sealing includes the building.
  const seal = async () =>
    encryptBundleFile(await buildBundle(CLUB, 'FULL', null, laptop), CLUB.transfer_secret);
  const text = await (await seal()).text();

  const watch = new Stopwatch();
  for (let round = 0; round < ROUNDS; round += 1) {
    // Each round needs a new device, because the first import fills it.
    const device = await newDevice(`empty-${round}`);
    // The entries run in the order written here: `again` has to follow `first` on the same device,
    // or it would not meet records that are already there.
    const measured = {
      bare: () => openAndStoreBare(text, bundle, `bare-${round}`),
      first: () => importFile(text, device),
      again: () => importFile(text, device),
      seal,
      roster: () => buildBundle(CLUB, 'ROSTER', null, laptop),
    };
    for (const [what, work] of Object.entries(measured)) {
      // This stands outside the timed part, so clearing up after the last piece of work is charged
      // to neither.
      collectGarbage();
      await watch.time(what, work);
    }
  }
  return { ...watch.middles(), records: recordsOf(bundle).length, bytes: text.length };
}

/** All that the import page does with a file: open it, preview it, merge it. */
async function importFile(text: string, store: Store): Promise<void> {
  const opened = await openBundleFile(text, CLUB.transfer_secret);
  if (!opened.ok) throw new Error(opened.error);
  // An empty device lists no club, and the preview then gets null.
  const [club = null] = await store.cohorts.list();
  await applyMerge(await previewMerge(club, opened.bundle, store), new Map(), store);
}

/** What no import can do without: open the file, parse it, encrypt each record and store it. */
async function openAndStoreBare(text: string, bundle: SyncBundle, name: string): Promise<void> {
  const file = parseBundleEnvelope(text);
  if (!file.ok) throw new Error(file.error);
  const aad = bundleAdditionalData(file.header);
  const secret = CLUB.transfer_secret;
  const compressed = await transferCipher.decrypt({ ...file, secret, aad, data: file.ct });
  // The parsed object is dropped, since just the cost of parsing counts here. The rows below come
  // from the bundle that was handed in.
  JSON.parse(new TextDecoder().decode(await deflateCodec.inflateRaw(compressed)));

  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt']);
  const encoder = new TextEncoder();
  const rows = await Promise.all(
    recordsOf(bundle).map(async record => {
      // AES-GCM must not use the same iv twice with one key, so each record gets 12 fresh random
      // bytes.
      const iv = crypto.getRandomValues(new Uint8Array(12));
      const plain = encoder.encode(JSON.stringify(record));
      return { iv, ct: await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, plain) };
    }),
  );
  const opening = indexedDB.open(name);
  // The browser calls this just when the database is new. A name for each round, such as `bare-0`
  // and `bare-1`, makes sure that the object store is created.
  opening.onupgradeneeded = () => opening.result.createObjectStore('rows');
  await new Promise(resolve => opening.addEventListener('success', resolve));
  // Strict durability asks the browser to report the end only after the data has been flushed to
  // the disk, so the writing is part of the time.
  const tx = opening.result.transaction('rows', 'readwrite', { durability: 'strict' });
  // The puts follow one another without an await, which keeps the transaction open. The position
  // serves as the key, so no two rows overwrite each other.
  for (const [i, row] of rows.entries()) tx.objectStore('rows').put(row, i);
  await new Promise(resolve => tx.addEventListener('complete', resolve));
}

/**
 * A list that the bundle lacks counts as empty: lists of 2 and 3 records and a missing one give 5.
 */
function recordsOf(bundle: SyncBundle): object[] {
  return LIST_NAMES.flatMap((list): readonly object[] => bundle[list] ?? []);
}

/**
 * The calibration answers 0 at once instead of taking time for a measurement. The store is handed
 * over only when its device and first teacher are set up, so callers can use it straight away.
 */
async function newDevice(name: string): Promise<Store> {
  const store = new Store({ name, calibrateKdf: async () => 0 });
  await store.initDevice({
    pin: '135790',
    deviceName: name,
    firstTeacher: { display_name: 'Ada', seat: null, roles: ['ADMIN'] },
  });
  return store;
}
