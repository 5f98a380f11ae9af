/*
 * Runs sending and importing in the native shell against a pretend laptop, which is a stub of
 * Capacitor's HTTP plugin. The variables below are that laptop's state: tests change them between
 * syncs to make it full, away or holding a list, and `beforeEach` resets them. The first test is
 * one long story, in which each sync builds on what the last one stored.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { packTextOf } from '../../data/devices/pack-file.ts';
import { encryptBundleFile } from '../../data/sync/bundle-transfer.ts';
import { router } from '../../shell/routing/router.ts';
import { getStore } from '../../store/store.ts';
import { ImportRoster } from '../../sync/import/ImportRoster.tsx';
import { aChild, aClub } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { aBundle } from '../../testing/sync/states.ts';
import { OverWifi } from '../teacher/sync/OverWifi.tsx';

let calls: string[];
let roster: string | null;
let isFull: boolean;
let isAway: boolean;

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  calls = [];
  roster = null;
  isFull = false;
  isAway = false;
  async function request({ method, url }: { method: string; url: string }) {
    // Logged before the laptop can fail, so an attempt that never connects is counted too.
    calls.push(`${method} ${url}`);
    if (isAway) throw new Error('Failed to connect');
    if (method === 'POST') return isFull ? { status: 507, data: 'Full.' } : { status: 201 };
    if (roster === null) return { status: 404 };
    const packs = [{ id: 'laptop-roster', bytes: roster.length, at: '2026-03-07T10:00:00.000Z' }];
    // The outbox address answers with the listing, and other reads with the pack's text itself.
    return { status: 200, data: url.endsWith('/outbox') ? { packs } : roster };
  }
  const Plugins = { CapacitorHttp: { request } };
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true, Plugins });
});

afterEach(() => vi.unstubAllGlobals());

const shows = (testid: string, text: string) =>
  expect.element(page.getByTestId(testid)).toHaveTextContent(text);

/**
 * Puts a list with one child on the laptop, encrypted with the transfer secret of `aClub()`, the
 * same club that the first test mounts.
 */
async function postRoster(): Promise<void> {
  const bundle = aBundle({ cohort: aClub(), students: [aChild()] }, 'ROSTER');
  roster = await packTextOf(await encryptBundleFile(bundle, aClub().transfer_secret));
}

async function sync(address: string): Promise<void> {
  await page.getByTestId('bridge-address').fill(address);
  await page.getByTestId('bridge-send-button').click();
}

test('Sync in the native shell stays in the room, and tells the notes from the list', async () => {
  mount(<OverWifi club={aClub()} reload={() => {}} />);
  // A public address is refused before any request, hence the empty `calls`.
  await sync('8.8.8.8');
  await shows('bridge-problem', 'Type the laptop address');
  expect(calls).toEqual([]);

  // The spaces around the address are gone both from the request and from the remembered value.
  await sync(' 192.168.1.20 ');
  await shows('bridge-list', 'No list is waiting');
  await shows('bridge-sent', 'Your notes are on the laptop.');
  expect(calls[0]).toBe('POST http://192.168.1.20:8765/api/inbox');
  expect(localStorage.getItem('qv-bridge-helper')).toBe('192.168.1.20');

  await postRoster();
  await sync('192.168.1.20');
  await shows('bridge-list', 'The children’s list is updated.');
  expect(await getStore().students.list()).toHaveLength(1);

  // The list is unchanged since the last sync, so it is reported as up to date, next to the
  // refusal of the notes.
  isFull = true;
  await sync('192.168.1.20');
  await shows('bridge-problem', 'The laptop answered HTTP 507 Full.');
  await shows('bridge-list', 'The children’s list is already up to date.');
  expect(page.getByTestId('bridge-sent').query()).toBeNull();

  isAway = true;
  // Emptied so that the count below covers this attempt alone.
  calls = [];
  await sync('192.168.1.20');
  await shows('bridge-problem', 'Could not reach the laptop.');
  // Asking for the list would keep the adult waiting a second time.
  expect(calls).toHaveLength(1);
});

test("Import in the native shell leads from the laptop's pack to the preview", async () => {
  await postRoster();
  router.query = new URLSearchParams('via=laptop');
  mount(<ImportRoster />);
  await page.getByTestId('bridge-get-address').fill('192.168.1.20');
  await page.getByTestId('bridge-get-button').click();
  await expect.element(page.getByTestId('merge-preview')).toBeVisible();
  // The preview by itself stores no child.
  expect(await getStore().students.list()).toEqual([]);
});
