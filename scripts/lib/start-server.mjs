import { listen, serveFolder } from './server.mjs';

const APP_NAME = 'Zembri Lumbrel';
const LONGEST_ANSWER_MS = 3000;

/**
 * Serves the application on this port and never on another: a browser keeps records by address, so at
 * another port the club would seem lost. `server` is null when the port is taken.
 */
export async function startServer(folder, port) {
  const server = serveFolder(folder);
  // The application leads new clubs on to 127.0.0.1, and opens those that began here.
  const address = `http://localhost:${port}/`;
  try {
    await listen(server, port);
    const message = `${APP_NAME} is ready: ${address}\nLeave this window open. Ctrl+C ends it.`;
    return { ok: true, server, message };
  } catch (error) {
    if (error.code !== 'EADDRINUSE') {
      const message = `${APP_NAME} could not start on port ${port}: ${error.message}`;
      return { ok: false, server: null, message };
    }
  }
  if (await isAppOnPort(port)) {
    const message = `${APP_NAME} is already running in another window: ${address}\nOpen that address.`;
    return { ok: true, server: null, message };
  }
  const message =
    `${APP_NAME} could not start: another program is using port ${port}.\n` +
    `The club's records belong to ${address} and do not show at any other address.\n` +
    'Close that program, or restart the computer, and start again.';
  return { ok: false, server: null, message };
}

async function isAppOnPort(port) {
  try {
    const answer = await fetch(`http://127.0.0.1:${port}/manifest.webmanifest`, {
      signal: AbortSignal.timeout(LONGEST_ANSWER_MS),
    });
    return (await answer.json()).name === APP_NAME;
  } catch {
    return false;
  }
}
