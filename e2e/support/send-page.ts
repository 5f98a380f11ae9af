/*
 * Bundles `send-in-page.tsx` in memory and runs it on an almost empty page under the application's
 * own origin, so the script works with the storage of that phone's browser context.
 */
import { fileURLToPath } from 'node:url';
import type { BrowserContext, Page } from 'playwright-core';
import { build, type Rolldown } from 'vite';
import { PIN } from './adult.ts';
import { LAPTOP_ADDRESS } from './club-wifi.ts';

/** The phone's Sync button on a page of its own, over that phone's records; or sending `bytes` of noise. */
export async function openSendPage(
  phone: BrowserContext,
  appAddress: string,
  bytes = 0,
): Promise<Page> {
  const entry = fileURLToPath(new URL('./send-in-page.tsx', import.meta.url));
  // The one format makes the result an array of one; as an iife the chunk runs as a plain script
  // tag.
  const [{ output }] = (await build({
    configFile: false,
    logLevel: 'error',
    build: { write: false, lib: { entry, formats: ['iife'], name: 'page' } },
  })) as [Rolldown.RolldownOutput];
  const page = await phone.newPage();
  const body = '<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=360">';
  await page.route('**/send-page?*', route => route.fulfill({ contentType: 'text/html', body }));
  await page.goto(`${appAddress}send-page?pin=${PIN}&helper=${LAPTOP_ADDRESS}&bytes=${bytes}`);
  // Added after `goto`, since loading a document would discard them and the script reads its query
  // from the address.
  for (const part of output) {
    if (part.type === 'chunk') await page.addScriptTag({ content: part.code });
    else if (part.fileName.endsWith('.css'))
      await page.addStyleTag({ content: String(part.source) });
  }
  return page;
}
