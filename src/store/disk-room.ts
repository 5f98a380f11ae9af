const NAME = 'qv-room';
/** The most that the old log holds. */
const ROOM_BYTES = 4 * 2 ** 20;

/**
 * Takes the room up for a moment, outside the databases. It must be a worker's file: when any other write finds the
 * disk full, Chromium may delete all that the application has stored.
 */
const ROOM_WORKER = `onmessage = async ({ data: { name, bytes } }) => {
  let answer = 'no file';
  try {
    const folder = await navigator.storage.getDirectory();
    const file = await (await folder.getFileHandle(name, { create: true })).createSyncAccessHandle();
    answer = 'none';
    try {
      if (file.write(new Uint8Array(bytes), { at: 0 }) === bytes) answer = 'enough';
    } finally {
      await file.truncate(0);
      await file.close();
      await folder.removeEntry(name);
    }
  } catch {}
  postMessage(answer);
};`;

/** Whether the disk has room for a new log. Undefined where the host's rules allow no worker. */
export async function askForRoom(): Promise<unknown> {
  const address = URL.createObjectURL(new Blob([ROOM_WORKER], { type: 'text/javascript' }));
  let worker: Worker | undefined;
  try {
    worker = new Worker(address);
    const answer = new Promise(resolve => {
      worker!.onmessage = ({ data }) => resolve(data);
      worker!.onerror = () => resolve(undefined);
    });
    worker.postMessage({ name: NAME, bytes: ROOM_BYTES });
    return await answer;
  } catch {
    return undefined;
  } finally {
    worker?.terminate();
    URL.revokeObjectURL(address);
  }
}
