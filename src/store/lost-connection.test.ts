/*
 * Tests what the store does when its database connection is cut, the disk is full or the data was
 * replaced by another window. Each opened connection is recorded in `connections`, so that a test
 * can cut the first one and count how many were made. roomWorker stands in for the browser's
 * worker and lets a test decide the answer about free space. The hooks set up the recording before
 * each test and clear the mocks, stubs and list afterwards.
 */
import { forceCloseDatabase } from 'fake-indexeddb';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { aChild } from '../testing/club/club.ts';
import { memoryStore, secondWindow, TEST_PIN } from '../testing/memory-store.ts';
import { LockedError } from './errors.ts';
import { doubtLog } from './storage-log.ts';

const connections: IDBDatabase[] = [];

beforeEach(() => {
  // Bound before the spy takes its place; otherwise the mock would call itself.
  const open = indexedDB.open.bind(indexedDB);
  vi.spyOn(indexedDB, 'open').mockImplementation((...args) => {
    const request = open(...args);
    request.addEventListener('success', () => connections.push(request.result));
    return request;
  });
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  // Emptied in place, so that index 0 is again the first connection of the next test.
  connections.length = 0;
});

/**
 * A forced close fires the connection's `close` event, while a plain close() fires none. In the
 * second case the store can find out only when it next uses the connection.
 */
const cut: Record<string, (connection: IDBDatabase) => void> = {
  'with a notice': connection => forceCloseDatabase(connection as never),
  'without a word': connection => connection.close(),
};

test.each(Object.keys(cut))('a connection that is cut %s is opened again', async how => {
  const { store, name } = await memoryStore();
  await store.students.put(aChild());
  cut[how]!(connections[0]!);
  await store.students.put(aChild({ student_id: 'child-2' }));
  expect(await store.students.list()).toHaveLength(2);
  expect(store.isUnlocked()).toBe(true);
  // Two connections under this name: the one that was cut and a single new one.
  expect(connections.filter(connection => connection.name === name)).toHaveLength(2);
});

/** Chromium's worker that tries how much room the disk has. */
function roomWorker(answerOf: () => string | null): void {
  // This replaces the whole navigator, so `navigator.locks` is gone too and withNamedLock falls
  // back on its queue within the window.
  vi.stubGlobal('navigator', { userAgentData: {} });
  const terminate = () => undefined;
  // A plain function, not an arrow, because it is called with `new` and needs its own `this`.
  vi.stubGlobal('Worker', function (this: Partial<Worker>) {
    const postMessage = () => {
      // Asked anew for each message, so a test may change its answer midway. Null sends no reply
      // at all.
      const data = answerOf();
      if (data)
        queueMicrotask(() => this.onmessage?.call(this as Worker, { data } as MessageEvent));
    };
    Object.assign(this, { postMessage, terminate });
  });
}

test.each(['none', 'no file'])(
  'after a full disk nothing is written before there is room again: %s',
  async noRoom => {
    const { store } = await memoryStore();
    let answer = noRoom;
    roomWorker(() => answer);
    forceCloseDatabase(connections[0] as never);
    const transactions = vi.spyOn(IDBDatabase.prototype, 'transaction');
    await expect(store.students.put(aChild())).rejects.toMatchObject({
      name: 'QuotaExceededError',
    });
    // The refusal has to come before a write transaction is even started, not from one that fails.
    expect(transactions.mock.calls.filter(([, mode]) => mode === 'readwrite')).toEqual([]);

    answer = 'enough';
    await store.students.put(aChild());
    expect(await store.students.list()).toHaveLength(1);
  },
);

// Of a write that it breaks off, Chromium may say no more than "Unknown error".
test.each(['QuotaExceededError', 'UnknownError'])('a full disk is named: %s', async told => {
  const { store } = await memoryStore();
  roomWorker(() => 'none');
  const put = IDBObjectStore.prototype.put;
  // Breaks off the first put only; the original is called with the right `this` and its
  // transaction aborted straight after.
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(function (
    this: IDBObjectStore,
    ...args
  ) {
    const request = put.apply(this, args);
    const { transaction } = this as unknown as { transaction: { _abort(reason: string): void } };
    transaction._abort(told);
    return request;
  });
  // Both names must reach the caller as QuotaExceededError, since the worker reports that there is
  // no room.
  await expect(store.students.put(aChild())).rejects.toMatchObject({ name: 'QuotaExceededError' });
  expect(await store.students.list()).toEqual([]);
});

test('a browser that never tells whether there is room holds no write up for long', async () => {
  const { store } = await memoryStore();
  roomWorker(() => null);
  doubtLog();
  // Only setTimeout is faked, so that the timers the in-memory database runs on keep going.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const stored = store.setMeta('key', 'value');
  await vi.advanceTimersByTimeAsync(10_000);
  // Real timers return before the wait for the write, and because afterEach does not restore them.
  vi.useRealTimers();
  await stored;
  expect(await store.meta('key')).toBe('value');
});

test('data that was replaced while the connection was cut is not written with the old key', async () => {
  const { store, name } = await memoryStore();
  const startAfresh = vi.fn();
  store.onReplaced(startAfresh);
  connections[0]!.close();
  // The second window sets the same database up afresh, with a new data key. The first store still
  // holds the old one, and a row encrypted with that could not be read by anybody there.
  const other = secondWindow(name);
  await other.wipeDevice();
  await other.initDevice({
    pin: TEST_PIN,
    deviceName: 'Laptop',
    firstTeacher: { display_name: 'Obi', seat: null, roles: ['ADMIN'] },
  });
  await expect(store.students.put(aChild())).rejects.toThrow(LockedError);
  expect(startAfresh).toHaveBeenCalledOnce();
  expect(await other.students.list()).toEqual([]);
});
