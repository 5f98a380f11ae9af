/*
 * Measures listing, querying and writing children in the encrypted store, next to a bare baseline
 * that decrypts and parses the same records. The store is filled first, and the baseline is sealed
 * from the same array. The works then go to middles, which unlocks the store anew and collects
 * garbage before it times one. Reads take turns in one group; the write follows in a second.
 */
import { newId } from '../../../src/base/ids.ts';
import { Store } from '../../../src/store/store.ts';
import { aChild } from '../../../src/testing/club/club.ts';
import { collectGarbage, Stopwatch } from '../harness/stopwatch.ts';
import { unlockAnew } from '../harness/unlock-anew.ts';

const RECORDS = 5000;
const RECORD_BYTES = 2048;
const ROUNDS = 11;

/** The milliseconds of the middle round of each measurement. */
export async function measure() {
  const store = new Store({ name: 'bench', calibrateKdf: async () => 0 });
  await store.initDevice({
    pin: '135790',
    deviceName: 'Bench',
    firstTeacher: { display_name: 'Ada', seat: null, roles: ['ADMIN'] },
  });
  const children = Array.from({ length: RECORDS }, () => padded(newId()));
  for (let i = 0; i < RECORDS; i += 1000) await store.students.putMany(children.slice(i, i + 1000));

  const bare = await bareWork(children);
  const list = () => store.students.list();
  const query = () => store.students.query({ cohort_id: 'club-1' });
  // Writes children whose ids are stored already, so the reads and the writes deal with the same
  // set.
  const put = () => store.students.putMany(children.slice(0, 1000));
  const reads = await middles(store, { bare, list, query });
  return { ...reads, ...(await middles(store, { put })) };
}

/** What no store can do without: decrypting and parsing each record, its bytes already in memory. */
async function bareWork(records: readonly { readonly student_id: string }[]) {
  const encoder = new TextEncoder();
  const decoder = new TextDecoder();
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  // Sealing and opening must pass the same iv and id: the id is authenticated with the text, and a
  // different one makes decrypt reject.
  const cipher = (iv: Uint8Array<ArrayBuffer>, id: string) => ({
    name: 'AES-GCM',
    iv,
    additionalData: encoder.encode(`qv1:students:${id}`),
  });
  const sealed = await Promise.all(
    records.map(async record => {
      const id = record.student_id;
      const iv = crypto.getRandomValues(new Uint8Array(12));
      const text = encoder.encode(JSON.stringify(record));
      return { id, iv, ct: await crypto.subtle.encrypt(cipher(iv, id), key, text) };
    }),
  );
  const open = async ({ id, iv, ct }: (typeof sealed)[number]) =>
    JSON.parse(decoder.decode(await crypto.subtle.decrypt(cipher(iv, id), key, ct)));
  // Key, sealing and encoding are finished by now, so a timing of this function holds the opening
  // and parsing alone.
  return () => Promise.all(sealed.map(open));
}

/**
 * Measures the record with empty notes, then fills them up: 1500 characters of JSON get 458 more,
 * 1958 in all. A record already longer than 1958 would make repeat throw.
 */
function padded(student_id: string) {
  const child = aChild({ student_id });
  const marks = Array.from({ length: 30 }, (_, i) => ({
    item: `W${i}`,
    mark: 'CORRECT',
    ms: i * 37,
  }));
  const record = { ...child, marks, notes: '' };
  return { ...record, notes: 'x'.repeat(RECORD_BYTES - JSON.stringify(record).length - 90) };
}

/** Takes turns, so that a busy moment of the machine falls on all alike. */
async function middles(store: Store, measured: Record<string, () => Promise<unknown>>) {
  const watch = new Stopwatch();
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const [what, work] of Object.entries(measured)) {
      await unlockAnew(store);
      collectGarbage();
      await watch.time(what, work);
    }
  }
  return watch.middles();
}
