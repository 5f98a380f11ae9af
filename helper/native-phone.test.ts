/*
 * Plays a phone's native shell against a real helper, to show that the app's transfer functions
 * and the helper's endpoints agree. The stubbed plugin passes each call on to the helper's test
 * client and gives the answer back in the plugin's form.
 */
import { afterEach, expect, test, vi } from 'vitest';
import {
  getLaptopRoster,
  getNewestPack,
  postPackToHelper,
} from '../src/data/devices/direct-transfer.ts';
import { type DirectCall, nativeRequest } from '../src/data/devices/native-request.ts';
import { aHelper, PHONE } from './testing.ts';

afterEach(() => vi.unstubAllGlobals());

test('a phone in the native shell, which names no origin, leaves and fetches packs', async () => {
  const helper = await aHelper();
  const base = `http://127.0.0.1:${helper.port}`;
  // Only the path of `url` is used; the call goes out from the phone's address and without an
  // origin, as from the shell.
  async function request({ url, method, headers, data }: DirectCall & { data?: string }) {
    const call = { from: PHONE, headers: { ...headers, origin: undefined }, body: data as string };
    const answer = await helper.call(`${method} ${new URL(url).pathname}`, call);
    const isJson = answer.headers['content-type']?.includes('json');
    return { status: answer.status, data: isJson ? JSON.parse(answer.text) : answer.text };
  }
  vi.stubGlobal('Capacitor', { Plugins: { CapacitorHttp: { request } } });

  expect(await postPackToHelper(nativeRequest, base, 'Tm90ZXM=', 'p1')).toMatchObject({ ok: true });
  expect((await helper.call('GET /api/inbox/p1')).text).toBe('Tm90ZXM=');
  await helper.post('outbox', 'laptop-roster', 'TGlzdA==');
  expect(await getLaptopRoster(nativeRequest, base)).toEqual({ ok: true, text: 'TGlzdA==' });
  // The roster is the only text in the outbox, so it is also the newest.
  expect(await getNewestPack(nativeRequest, base)).toEqual({ ok: true, text: 'TGlzdA==' });

  await helper.stop();
  // A stopped helper must give a readable reason and not an exception.
  expect(await getNewestPack(nativeRequest, base)).toMatchObject({
    reason: expect.stringContaining('Could not reach the laptop.'),
  });
});
