import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { type AddressInfo, connect, createServer, type Server, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, type BrowserContextOptions, chromium } from 'playwright-core';
import { expect } from 'vitest';
import { findChromium } from '../../scripts/chromium.mjs';
import { buildHelper } from '../../scripts/lib/build-helper.mjs';
import { openBundleFile } from '../../src/data/sync/bundle-transfer.ts';
import { decodePackText } from '../../src/rules/devices/packs/pack-text.ts';
import { SLOWEST_STEP_MS } from './patience.ts';
import { readBeforePressing } from './reading-time.ts';

/** Where phones find the laptop. */
export const LAPTOP_ADDRESS = '192.168.1.20:8765';
/** What the helper sees of a phone: not the laptop, and yet nothing leaves this machine. */
const PHONE_PEER = '127.0.0.5';

/** A room with a laptop that runs the real connection helper, and phones on the same Wi-Fi. */
export interface ClubWifi {
  newLaptop(options?: BrowserContextOptions): Promise<BrowserContext>;
  newPhone(options?: BrowserContextOptions): Promise<BrowserContext>;
  /** A request to the helper as the application on the laptop makes it. */
  askAsLaptop(path: string, init?: RequestInit): Promise<Response>;
  /** Without warning, as a power cut does. */
  killHelper(): Promise<void>;
  restartHelper(): Promise<void>;
  /** Cuts the phones' open connections, as their sleep does. */
  dropPhones(): void;
  /** Ends the helper and every device. */
  close(): Promise<void>;
}

/**
 * The helper gets a port of its own, to which only this browser is led: on 8765 the laptops of all
 * other journeys would find it.
 */
export async function startClubWifi(): Promise<ClubWifi> {
  const folder = mkdtempSync(join(tmpdir(), 'lumbrel-helper-'));
  const script = await buildHelper(folder);
  let helper: ChildProcess;

  async function runHelper(port: number): Promise<number> {
    const [lan] = LAPTOP_ADDRESS.split(':');
    const options = [`--port=${port}`, '--listen=127.0.0.1', `--address=${lan}`];
    helper = spawn(process.execPath, [script, ...options, `--folder=${folder}`]);
    return portInWindow(helper);
  }

  async function killHelper(): Promise<void> {
    if (helper.kill('SIGKILL')) await once(helper, 'exit');
  }

  const port = await runHelper(0);
  const air = await forwardAsPhone(port);
  const onAir: Socket[] = [];
  air.on('connection', socket => onAir.push(socket));
  const ways = [
    `MAP 127.0.0.1:87?? 127.0.0.1:${port}`,
    `MAP ${LAPTOP_ADDRESS} 127.0.0.1:${(air.address() as AddressInfo).port}`,
  ];
  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: [
      `--host-resolver-rules=${ways.join(',')}`,
      // Pairing by two codes must work on a machine without a network, too.
      '--allow-loopback-in-peer-connection',
      '--disable-features=WebRtcHideLocalIpsWithMdns',
    ],
  });

  async function newDevice(options: BrowserContextOptions) {
    const device = await browser.newContext({ serviceWorkers: 'block', ...options });
    device.setDefaultTimeout(SLOWEST_STEP_MS);
    await readBeforePressing(device);
    return device;
  }

  return {
    newLaptop: options => newDevice({ viewport: { width: 1366, height: 768 }, ...options }),
    newPhone: options =>
      newDevice({
        viewport: { width: 360, height: 740 },
        hasTouch: true,
        isMobile: true,
        // Denies all else: a phone that may search its own address would find the laptop's helper there.
        permissions: ['camera'],
        ...options,
      }),
    askAsLaptop: (path, init) =>
      fetch(`http://127.0.0.1:${port}${path}`, {
        ...init,
        headers: { ...init?.headers, Origin: 'http://localhost' },
      }),
    killHelper,
    dropPhones() {
      for (const socket of onAir.splice(0)) socket.destroy();
    },
    restartHelper: async () => void (await runHelper(port)),
    async close() {
      await browser.close();
      await killHelper();
      air.close();
      rmSync(folder, { recursive: true, force: true });
    },
  };
}

/** A laptop that has missed its helper searches again only after half a minute. */
const patiently = { timeout: 2 * SLOWEST_STEP_MS, interval: 500 };

export async function packsWaiting(wifi: ClubWifi): Promise<{ id: string }[]> {
  return (await (await wifi.askAsLaptop('/api/inbox')).json()).packs;
}

export const allPacksTaken = (wifi: ClubWifi) =>
  expect.poll(() => packsWaiting(wifi), patiently).toEqual([]);

/** The laptop finds its helper, and leaves its list there, only after a while. */
export async function offersList(wifi: ClubWifi): Promise<void> {
  const packsOffered = async () => (await (await wifi.askAsLaptop('/api/outbox')).json()).packs;
  await expect.poll(packsOffered, patiently).toHaveLength(1);
}

/** The list that the helper offers follows the laptop's records only every few seconds. */
export async function offersSession(wifi: ClubWifi, code: string, date: string): Promise<void> {
  async function datesInList() {
    const answer = await wifi.askAsLaptop('/api/outbox/laptop-roster');
    const file = decodePackText(await answer.text());
    const opened = file.ok ? await openBundleFile(file.text, code) : file;
    return (opened.ok && opened.bundle.class_sessions?.map(held => held.session_date)) || [];
  }
  await expect.poll(datesInList, patiently).toContain(date);
}

function portInWindow(helper: ChildProcess): Promise<number> {
  return new Promise((resolve, reject) => {
    let shown = '';
    const read = (text: Buffer) => {
      shown += text;
      const port = /Address for phones: [\d.]+:(\d+)\n/.exec(shown)?.[1];
      if (port) resolve(Number(port));
    };
    helper.stdout!.on('data', read);
    helper.stderr!.on('data', read);
    helper.on('close', () => reject(new Error(`The helper ended: ${shown}`)));
  });
}

async function forwardAsPhone(port: number): Promise<Server> {
  const air = createServer(phone => {
    const helper = connect({ host: '127.0.0.1', port, localAddress: PHONE_PEER });
    phone.on('error', () => helper.destroy());
    helper.on('error', () => phone.destroy());
    phone.pipe(helper).pipe(phone);
  });
  await once(air.listen(0, '127.0.0.1'), 'listening');
  return air;
}
