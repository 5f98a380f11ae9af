/*
 * Times reads and writes of an encrypted store beside the same decryption done without it. A new
 * store is filled with padded children, and the same children are encrypted into a plain array for
 * the bare measurement. Bare decryption, the full list and the lookup by club take turns; the
 * writes follow in a run of their own. What comes back is the fastest time of each, by name.
 */
import { newId } from '../../src/base/ids.ts';
import { decryptRecord, encryptRecord } from '../../src/store/record-cipher.ts';
import { Store } from '../../src/store/store.ts';
import { aChild } from '../../src/testing/club.ts';

const RECORDS = 5000;
const RECORD_BYTES = 2048;
const ROUNDS = 15;

/** Runs in the page: milliseconds of the fastest round of each measurement. */
export async function measureStore() {
  const store = new Store({ name: 'bench', calibrateKdf: async () => 0 });
  await store.initDevice({
    pin: '135790',
    deviceName: 'Bench',
    firstTeacher: { display_name: 'Ada', seat: null, roles: ['ADMIN'] },
  });
  const children = Array.from({ length: RECORDS }, () => padded(newId()));
  for (let i = 0; i < RECORDS; i += 1000) await store.students.putMany(children.slice(i, i + 1000));

  const key = store.requireDek();
  const sealed = await Promise.all(
    children.map(async child => {
      const id = child.student_id;
      return { id, enc: await encryptRecord(key, 'students', id, child) };
    }),
  );
  const bare = () =>
    Promise.all(sealed.map(({ id, enc }) => decryptRecord(key, 'students', id, enc)));
  const list = () => store.students.list();
  const query = () => store.students.query({ cohort_id: 'club-1' });
  // These children are stored already, so the same ids are written again in each round.
  const put = () => store.students.putMany(children.slice(0, 1000));
  return { ...(await fastest({ bare, list, query })), ...(await fastest({ put })) };
}

function padded(student_id: string) {
  const child = aChild({ student_id });
  const marks = Array.from({ length: 30 }, (_, i) => ({ item: `W${i}`, mark: 'CORRECT', ms: i * 37 }));
  const record = { ...child, marks, notes: '' };
  // Notes fill the record up: 1,500 characters without them leave 2048 - 1500 - 90 = 458 to add. A
  // record already longer than 1,958 would make the count negative, and `repeat` would throw.
  return { ...record, notes: 'x'.repeat(RECORD_BYTES - JSON.stringify(record).length - 90) };
}

/** Takes turns, so that a busy moment of the machine falls on all alike. */
async function fastest<Name extends string>(
  measured: Record<Name, () => Promise<unknown>>,
): Promise<Record<Name, number>> {
  const times = {} as Record<Name, number>;
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const name in measured) {
      // Present only where the browser exposes it. Collecting before the clock starts keeps one
      // measurement's garbage out of the next one's time.
      (globalThis as { gc?: () => void }).gc?.();
      const start = performance.now();
      await measured[name]();
      times[name] = Math.min(times[name] ?? Number.POSITIVE_INFINITY, performance.now() - start);
    }
  }
  return times;
}
