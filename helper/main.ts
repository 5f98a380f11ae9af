/*
 * Starts the helper from the command line and keeps its window up to date. The options can replace
 * the ports, the address to listen on, the address shown and the folder; without them the values
 * come from the system. A start that fails ends in `end`, whether it was reported as a result or
 * thrown.
 */
import { homedir } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { messageOf } from '../src/base/message-of.ts';
import { helperPorts } from '../src/rules/devices/helper/helper-address.ts';
import { readAppAddresses } from './app-addresses.ts';
import { HelperWindow } from './helper-window.ts';
import type { BuiltPages } from './http/phone-pages.ts';
import { lanAddresses } from './network.ts';
import { startHelper } from './start-helper.ts';

/** Filled in when the program is bundled. */
declare const BUILT: { version: string; pages: BuiltPages };

const NETWORK_CHECK_MS = 5000;

const START_PROBLEMS = {
  ALREADY_RUNNING: 'The connection helper is already running in another window. Use that one.',
  NO_FREE_PORT: 'Other programs use every port that the helper could take. Restart the laptop.',
};

/**
 * Must stand above the call of `main`, which uses it before its first `await`.
 */
const window = new HelperWindow(line => console.log(line));

main().catch(error => end(`The connection helper could not start: ${messageOf(error)}`));

async function main(): Promise<void> {
  const { values } = parseArgs({
    options: {
      port: { type: 'string' },
      listen: { type: 'string' },
      address: { type: 'string' },
      folder: { type: 'string' },
    },
  });
  // A function, because the laptop can change networks while the helper runs. Each call looks
  // again.
  const lan = () => (values.address ? [values.address] : lanAddresses());
  const started = await startHelper({
    ...BUILT,
    ports: values.port ? [Number(values.port)] : helperPorts(),
    listenOn: values.listen,
    folder: values.folder ?? dataFolder(),
    lan,
    // The gate asks for this list while it judges an origin, not once at the start.
    appOrigins: () => readAppAddresses(__dirname),
    window,
  });
  if (!started.ok) return end(START_PROBLEMS[started.error]);
  const showAddresses = () => window.showAddresses(lan(), started.port);
  window.welcome(BUILT.version);
  showAddresses();
  setInterval(showAddresses, NETWORK_CHECK_MS);
}

/** On the laptop, not beside the program: the USB stick is pulled out while packs still wait. */
function dataFolder(): string {
  const home = homedir();
  // `||` and not `??`, so that a variable that is set but empty also falls back to the home
  // folder.
  const folders: Partial<Record<NodeJS.Platform, string>> = {
    win32: process.env.LOCALAPPDATA || join(home, 'AppData', 'Local'),
    darwin: join(home, 'Library', 'Application Support'),
  };
  const parent =
    folders[process.platform] ?? (process.env.XDG_DATA_HOME || join(home, '.local', 'share'));
  return join(parent, 'QuorvelHelper');
}

/** A window that a double-click opened closes with the program, before anybody has read it. */
function end(problem: string): void {
  console.log(problem);
  // Sets the code without exiting, because the program must live on to wait for Enter. With no
  // terminal it returns, and the program ends by itself.
  process.exitCode = 1;
  if (!process.stdin.isTTY) return;
  console.log('Press Enter to close this window.');
  process.stdin.once('data', () => process.exit());
}
