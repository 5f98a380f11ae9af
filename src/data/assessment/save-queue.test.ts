/*
 * Runs the save queues against an in-memory store and checks what gets written, in which order,
 * and what is left after a failure. The assessment tests share queueOnStore, whose queue has a
 * pause that resolves at once. Several of them wait until a put is under way and then hand in more
 * copies, so the order of the awaits is part of what is tested. Failures come from a locked store,
 * a put that rejects once, a follow-up that throws or a deleted child.
 */
import { expect, test, vi } from 'vitest';
import { anOpenPlacement } from '../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { memoryStore, TEST_PIN } from '../../testing/memory-store.ts';
import { AssessmentSaveQueue } from './assessment-save-queue.ts';
import { SkillCheckSaveQueue } from './skill-check-save-queue.ts';

/** A copy of a child's assessment; the number tells the copies apart. */
const copy = (assessment_id: string, duration_sec: number) => ({
  ...anOpenPlacement({ assessment_id }),
  duration_sec,
});

/**
 * The club has to be stored first: a queue's first drain looks up the club of every waiting copy
 * and forgets those whose club it can't find. Without it nothing would be written.
 */
async function queueOnStore() {
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  // The spy still calls the real put, so records are stored as well as counted.
  const put = vi.spyOn(store.assessments, 'put');
  const queue = new AssessmentSaveQueue(
    async () => {},
    () => store,
  );
  const writes = () =>
    put.mock.calls.map(([record]) => [record.assessment_id, record.duration_sec]);
  /** Settles as soon as the first write is under way. */
  const writing = async () => {
    // Yielding with setImmediate lets the pause, the lock and the club lookup go on; a loop that
    // never yielded would hang.
    while (put.mock.calls.length === 0) await new Promise(resolve => setImmediate(resolve));
  };
  return { store, queue, writes, writing };
}

test('of many taps during one write only the newest copy is written, and nothing is lost', async () => {
  const { store, queue, writes, writing } = await queueOnStore();
  // The state changes inside save itself, so it can be checked before anything is awaited.
  queue.save(copy('ada', 0));
  expect(queue.state).toBe('saving');
  await writing();
  // The ten copies share one id and replace each other in the waiting map, leaving 10. When the
  // write of 0 ends, the waiting copy is no longer the one written, so it stays and goes next.
  for (let tap = 1; tap <= 10; tap++) queue.save(copy('ada', tap));
  expect((await queue.load('ada'))?.duration_sec).toBe(10);
  await queue.flush();
  expect(writes()).toEqual([
    ['ada', 0],
    ['ada', 10],
  ]);
  expect((await store.assessments.get('ada'))?.duration_sec).toBe(10);
  expect(queue.state).toBe('saved');
});

test('a result that one window is still storing is what another window opens', async () => {
  const { store, queue, writing } = await queueOnStore();
  await store.assessments.put(copy('ada', 1));
  // Clears the put of the setup line above; otherwise `writing` would settle before the queue had
  // begun its own.
  vi.mocked(store.assessments.put).mockClear();
  const otherWindow = new AssessmentSaveQueue(
    async () => {},
    () => store,
  );
  queue.save(copy('ada', 2));
  await writing();
  queue.save(copy('ada', 3));
  // The other queue has no copy of its own, so its load waits for the lock they share by name. The
  // first drain holds that lock until 2 and 3 are both written; a read without waiting could give
  // an older copy.
  expect((await otherWindow.load('ada'))?.duration_sec).toBe(3);
});

test('a child who is still being written keeps its place before the next one', async () => {
  const { queue, writes, writing } = await queueOnStore();
  queue.save(copy('ada', 1));
  await writing();
  queue.save(copy('obi', 1));
  // Ada's entry is still in the map while copy 1 is written, and setting an existing key keeps its
  // position. So her copy 2 goes ahead of Obi, who was saved earlier.
  queue.save(copy('ada', 2));
  await queue.flush();
  expect(writes()).toEqual([
    ['ada', 1],
    ['ada', 2],
    ['obi', 1],
  ]);
});

test('a locked store loses nothing: opening the assessment again writes it', async () => {
  // Keeps the failure that the queue logs on purpose out of the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { store, queue } = await queueOnStore();
  const [adult] = await store.listTeachers();
  store.lock();
  queue.save(copy('ada', 1));
  // The failed drain leaves the copy waiting, and flush rejects because of it.
  await expect(queue.flush()).rejects.toThrow('The assessment could not be saved.');
  expect(queue.state).toBe('error');

  await store.unlock(adult!.teacher_id, TEST_PIN);
  // Loading gives the waiting copy and starts a new drain, so no second save is needed after
  // unlocking.
  expect((await queue.load('ada'))?.duration_sec).toBe(1);
  await queue.flush();
  expect(queue.state).toBe('saved');
  expect((await store.assessments.get('ada'))?.duration_sec).toBe(1);
});

test('what follows from a record is done when it is stored at last', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { store, queue } = await queueOnStore();
  const given: string[] = [];
  const give = (child: string) => async () => {
    // Proves the order: the follow-up runs when its record can already be read from the store.
    expect(await store.assessments.get(child)).toBeDefined();
    given.push(child);
    return child;
  };
  const [ada, obi] = [copy('ada', 1), copy('obi', 1)];
  vi.spyOn(store.assessments, 'put').mockRejectedValueOnce(new Error('Disk full'));
  queue.save(ada);
  // The failed put ends the drain before any follow-up runs. Ada's copy and her follow-up both
  // stay in the queue.
  await expect(queue.onceStored(ada, 'result', give('ada'))).rejects.toThrow('could not be saved');
  queue.save(obi);
  // This drain writes Ada and Obi first, then runs both follow-ups in the order they were added.
  await expect(queue.onceStored(obi, 'result', give('obi'))).resolves.toBe('obi');
  expect(given).toEqual(['ada', 'obi']);
  // With no copy and no follow-up left, trying again starts no drain, so nothing is given twice.
  await queue.tryAgain();
  expect(given).toHaveLength(2);
});

test('a result that its own child can’t take is tried again and holds up no other child', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { queue } = await queueOnStore();
  let isReadable = false;
  const giveAda = async () => {
    if (!isReadable) throw new Error('Ada can’t be read');
  };
  queue.save(copy('ada', 1));
  // The record is stored here; the follow-up fails. The caller therefore gets the follow-up's own
  // error, not the general message about saving.
  await expect(queue.onceStored(copy('ada', 1), 'result', giveAda)).rejects.toThrow('Ada');
  expect(queue.state).toBe('error');
  queue.save(copy('obi', 1));
  await expect(queue.onceStored(copy('obi', 1), 'result', async () => 'L1')).resolves.toBe('L1');
  // Obi's drain ran Ada's follow-up again, which failed again and stays, so the state remains an
  // error although Obi has his result.
  expect(queue.state).toBe('error');
  isReadable = true;
  await queue.tryAgain();
  expect(queue.state).toBe('saved');
});

test('a child deleted during its assessment stays deleted', async () => {
  const { store, queue } = await queueOnStore();
  const ada = copy('ada', 1);
  await store.students.put(aChild({ student_id: ada.student_id }));
  queue.save(ada);
  await queue.flush();
  await store.deleteStudent(ada.student_id, { by_seat: null, by_roles: [] });

  queue.save(copy('ada', 2));
  queue.save({ ...copy('obi', 1), student_id: 'obi' });
  // Polls instead of calling flush, which would set the state to saved before the error could be
  // seen: Ada's copy is dropped, not kept for another try.
  while (queue.state === 'saving') await new Promise(resolve => setImmediate(resolve));
  expect(queue.state).toBe('error');
  expect((await store.assessments.list()).map(record => record.assessment_id)).toEqual(['obi']);
  // Nothing is left to store: the next child begins without the warning.
  await queue.flush();
  expect(queue.state).toBe('saved');
});

test('what could not be stored before the device was erased never reaches the next club', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { store, queue } = await queueOnStore();
  store.lock();
  queue.save(copy('ada', 1));
  // Ada's copy now waits in memory, which wiping the device doesn't touch.
  await expect(queue.flush()).rejects.toThrow();
  await store.wipeDevice();
  await store.initDevice({
    pin: TEST_PIN,
    deviceName: 'Test laptop',
    firstTeacher: { display_name: 'Ngozi', seat: null, roles: ['ADMIN'] },
  });
  await store.cohorts.put(aClub({ cohort_id: 'club-2' }));
  // The next drain finds club-2 and keeps this copy, but drops Ada's, whose club no longer exists.
  queue.save({ ...copy('obi', 1), cohort_id: 'club-2' });
  await queue.flush();
  expect((await store.assessments.list()).map(record => record.assessment_id)).toEqual(['obi']);
});

test('asking for a skill check that could not be stored gives its copy and writes it again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { store } = await queueOnStore();
  const queue = new SkillCheckSaveQueue(
    async () => {},
    () => store,
  );
  const check = aSkillCheck({ id: 'hers' });
  vi.spyOn(store.diagnostics, 'put').mockRejectedValueOnce(new Error('Disk full'));
  queue.save(check);
  await expect(queue.flush()).rejects.toThrow('The skill check could not be saved.');

  // An id with no waiting copy starts no drain, which is why the state is still an error on the
  // next line.
  expect(queue.unsaved('his')).toBeUndefined();
  expect(queue.state).toBe('error');
  expect(queue.unsaved('hers')).toBe(check);
  // The new try is already under way, yet hasFailed holds until a drain succeeds.
  expect([queue.state, queue.hasFailed]).toEqual(['saving', true]);
  await queue.flush();
  expect([queue.unsaved('hers'), queue.hasFailed]).toEqual([undefined, false]);
  expect(await store.diagnostics.list()).toMatchObject([{ id: 'hers' }]);
});
