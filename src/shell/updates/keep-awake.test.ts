import { setImmediate as nextTurn } from 'node:timers/promises';
import { afterEach, expect, test, vi } from 'vitest';
import { keepAwakeWhileInstalling, refillCopy } from './keep-awake.ts';

/** Ends like a worker in Firefox: a minute after the last that it heard. */
class DozingWorker extends EventTarget {
  state = 'installing';
  heard = 0;
  readonly #ports: MessagePort[] = [];
  #end = setTimeout(() => this.become('redundant'), 60_000);

  postMessage(_message?: unknown, ports: MessagePort[] = []) {
    this.#ports.push(...ports);
    this.heard += 1;
    clearTimeout(this.#end);
    this.#end = setTimeout(() => this.become('redundant'), 60_000);
  }

  answer() {
    for (const port of this.#ports) port.postMessage({ type: 'REFILLED' });
  }

  become(state: string) {
    this.state = state;
    this.dispatchEvent(new Event('statechange'));
  }
}

afterEach(() => void vi.useRealTimers());

test('a worker may download for half an hour, and is left alone afterwards', () => {
  vi.useFakeTimers();
  const worker = new DozingWorker();
  keepAwakeWhileInstalling(worker as unknown as ServiceWorker);
  vi.advanceTimersByTime(30 * 60_000);
  expect(worker.state).toBe('installing');
  worker.become('installed');
  const { heard } = worker;
  // Three messages would fall into these 50 s if the 15 s interval still ran.
  vi.advanceTimersByTime(50_000);
  expect(worker.heard).toBe(heard);
});

test('so may the worker that completes a copy, and its answer is heard whenever it comes', async () => {
  // setImmediate stays real, because the answer travels through a real MessagePort and nextTurn
  // has to let it arrive.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
  const worker = new DozingWorker();
  worker.state = 'activated';
  refillCopy(worker as unknown as ServiceWorker);
  await vi.advanceTimersByTimeAsync(30 * 60_000);
  expect(worker.state).toBe('activated');
  // Puts the answer between two requests, 10 s into a pause of 15 s.
  await vi.advanceTimersByTimeAsync(10_000);
  // Answers on the port of each request so far, the first one included, which has been open for
  // half an hour.
  worker.answer();
  await nextTurn();
  const { heard } = worker;
  await vi.advanceTimersByTimeAsync(50_000);
  expect(worker.heard).toBe(heard);
});
