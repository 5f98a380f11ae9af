import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LineWatch } from './line-watch.ts';

/** The bodies of the downloads, by address, for the test to fill. */
const bodies = new Map<string, ReadableStreamDefaultController<Uint8Array>>();
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.stubGlobal('fetch', async (address: string, { signal }: RequestInit) => {
    const body = new ReadableStream<Uint8Array>({
      start(controller) {
        bodies.set(address, controller);
        signal?.addEventListener('abort', () => controller.error(signal.reason));
      },
    });
    return new Response(body);
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('a slow line takes its time, and what hangs is given up once nothing else comes', async () => {
  const line = new LineWatch();
  const slow = line.fetchWhole('slow', {});
  let isGivenUp = false;
  line.fetchWhole('hanging', {}).catch(() => (isGivenUp = true));

  for (const letter of 'slowly') {
    await pass(20);
    bodies.get('slow')!.enqueue(new TextEncoder().encode(letter));
  }
  bodies.get('slow')!.close();
  expect(await (await slow).text()).toBe('slowly');
  expect(isGivenUp).toBe(false);

  await pass(31);
  expect(isGivenUp).toBe(true);
});
