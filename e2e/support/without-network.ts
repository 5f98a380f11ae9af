import type { Page } from 'playwright-core';
import { openWindow, startClub } from './adult.ts';
import { newKeepingDevice } from './browser.ts';
import { isKept } from './kept.ts';
import { host } from './own-host.ts';

/** A laptop on which a club was started at home, opened where there is no network. */
export async function openWithoutNetwork(): Promise<Page> {
  const laptop = await newKeepingDevice();
  const atHome = await startClub(laptop, host.address);
  await isKept(atHome);
  await atHome.close();
  host.isCut = () => true;
  return openWindow(laptop, host.address);
}
