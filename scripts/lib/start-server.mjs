import { listen, serveFolder } from './server.mjs';

const APP_NAME = 'Zembri Lumbrel';
const LONGEST_ANSWER_MS = 3000;

/**
 * Serves the application on this port and never on another: a browser keeps records by address, so at
 * another port the club would seem lost. The same server answers at "localhost", but what is stored there Chromium may
 * delete on a full disk. `server` is null when the port is taken.
 */
export async function startServer(folder, port) {
  const server = serveFolder(folder);
  try {
    const address = await listen(server, port);
    const message =
      `${APP_NAME} is ready: ${address}\n` +
      `A club that began at ${address.replace('127.0.0.1', 'localhost')} is still there.\n` +
      'Leave this window open. Ctrl+C ends it.';
    return { ok: true, server, message };
  } catch (error) {
    if (error.code !== 'EADDRINUSE') {
      const message = `${APP_NAME} could not start on port ${port}: ${error.message}`;
      return { ok: false, server: null, message };
    }
  }
  const address = `http://127.0.0.1:${port}/`;
  if (await isAppOnPort(address)) {
    const message = `${APP_NAME} is already running in another window: ${address}\nOpen that address.`;
    return { ok: true, server: null, message };
  }
  const message =
    `${APP_NAME} could not start: another program is using port ${port}.\n` +
    `The club's records belong to ${address} and do not show at any other address.\n` +
    'Close that program, or restart the computer, and start again.';
  return { ok: false, server: null, message };
}

async function isAppOnPort(address) {
  try {
    const answer = await fetch(`${address}manifest.webmanifest`, {
      signal: AbortSignal.timeout(LONGEST_ANSWER_MS),
    });
    return (await answer.json()).name === APP_NAME;
  } catch {
    return false;
  }
}
