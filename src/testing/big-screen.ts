import { expect, onTestFinished } from 'vitest';
import { page } from 'vitest/browser';
import { href, openRoute, type QueryInit, router } from '../shell/routing/router.ts';

/** Goes to a big screen's address, in a window of a projector's size. */
export async function openProjector(path: string, query?: QueryInit): Promise<void> {
  await page.viewport(1280, 720);
  openRoute(path, query);
  await expect.poll(() => href(router.path, router.query)).toBe(href(path, query));
}

/** The other end of a channel between windows, for one test. */
export function otherEndOf(name: string) {
  const channel = new BroadcastChannel(name);
  const heard: Record<string, unknown>[] = [];
  channel.onmessage = ({ data }) => heard.push(data);
  onTestFinished(() => channel.close());
  return { heard, post: (message: object | string) => channel.postMessage(message) };
}
