import { afterEach, expect, test, vi } from 'vitest';
import { keepAwakeWhileInstalling } from './keep-awake.ts';

/** Ends like a worker in Firefox: a minute after the last that it heard. */
class DozingWorker extends EventTarget {
  state = 'installing';
  heard = 0;
  #end = setTimeout(() => this.become('redundant'), 60_000);

  postMessage() {
    this.heard += 1;
    clearTimeout(this.#end);
    this.#end = setTimeout(() => this.become('redundant'), 60_000);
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
  vi.advanceTimersByTime(50_000);
  expect(worker.heard).toBe(heard);
});
