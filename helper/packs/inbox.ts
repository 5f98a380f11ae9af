import { mkdir, open, readdir, readFile, rename, rm, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { countText } from '../../src/base/figure-text.ts';
import { messageOf } from '../../src/base/message-of.ts';
import { serialQueue } from '../../src/base/serial-queue.ts';
import {
  isPackId,
  oldestFirst,
  type PhonePack,
} from '../../src/rules/devices/packs/phone-packs.ts';
import type { HelperWindow } from '../helper-window.ts';

const MAX_PACKS = 200;
const MAX_BYTES = 100_000_000;

/** The pack that is being written; it gets its own name only once it is whole. */
export const ARRIVING_FILE = 'arriving.part';

/**
 * What phones have sent, on disk until the laptop deletes it. The phone has told its adult that the
 * notes arrived, and the club may not meet again for a week.
 */
export class Inbox {
  readonly #folder: string;
  readonly #packs = new Map<string, PhonePack>();
  readonly #inTurn = serialQueue();

  private constructor(folder: string) {
    this.#folder = folder;
  }

  /** Never fails: without its folder the helper still relays the remote, and refuses packs. */
  static async open(folder: string, window: HelperWindow): Promise<Inbox> {
    const inbox = new Inbox(folder);
    try {
      await mkdir(folder, { recursive: true });
      for (const name of await readdir(folder)) {
        const id = Buffer.from(/^([0-9a-f]+)\.pack$/.exec(name)?.[1] ?? '', 'hex').toString();
        if (isPackId(id)) await inbox.#note(id);
      }
    } catch (error) {
      window.problem(`The folder for packs cannot be read: ${messageOf(error)}`);
    }
    const count = inbox.#packs.size;
    if (count > 0) window.say(`Still waiting for the app: ${countText(count, 'pack')}.`);
    return inbox;
  }

  list(): PhonePack[] {
    return oldestFirst(this.#packs.values());
  }

  read(id: string): Promise<string | null> {
    return this.#inTurn(async () => {
      if (!this.#packs.has(id)) return null;
      try {
        return await readFile(this.#pathOf(id), 'latin1');
      } catch (error) {
        if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error;
        this.#packs.delete(id);
        return null;
      }
    });
  }

  /** False when the inbox is full: an old pack never makes room. Fails when the disk does. */
  put(id: string, text: string): Promise<boolean> {
    return this.#inTurn(async () => {
      if (!this.#hasRoomFor(id, text.length)) return false;
      await this.#write(this.#pathOf(id), text);
      await this.#note(id);
      return true;
    });
  }

  #hasRoomFor(id: string, bytes: number): boolean {
    const others = this.list().filter(pack => pack.id !== id);
    return others.length < MAX_PACKS && bytesOf(others) + bytes <= MAX_BYTES;
  }

  /** False when it was gone already. */
  delete(id: string): Promise<boolean> {
    return this.#inTurn(async () => {
      if (this.#packs.has(id)) await rm(this.#pathOf(id), { force: true });
      return this.#packs.delete(id);
    });
  }

  async #write(path: string, text: string): Promise<void> {
    await mkdir(this.#folder, { recursive: true });
    const arriving = join(this.#folder, ARRIVING_FILE);
    try {
      await flushed(arriving, 'w', text);
      await rename(arriving, path);
    } finally {
      await rm(arriving, { force: true });
    }
    // The new name must outlive a power cut too. Windows cannot flush a folder.
    await flushed(this.#folder, 'r').catch(() => undefined);
  }

  async #note(id: string): Promise<void> {
    const { size, mtime } = await stat(this.#pathOf(id));
    this.#packs.set(id, { id, bytes: size, at: mtime.toISOString() });
  }

  /** In hexadecimal: Windows does not tell "a" from "A", and has no files named "con" or "nul". */
  #pathOf(id: string): string {
    return join(this.#folder, `${Buffer.from(id).toString('hex')}.pack`);
  }
}

function bytesOf(packs: readonly PhonePack[]): number {
  return packs.reduce((sum, pack) => sum + pack.bytes, 0);
}

async function flushed(path: string, mode: 'r' | 'w', text?: string): Promise<void> {
  const file = await open(path, mode, 0o600);
  try {
    if (text !== undefined) await file.writeFile(text, 'latin1');
    await file.sync();
  } finally {
    await file.close();
  }
}
