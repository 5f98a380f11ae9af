import {
  HELPER_PORT,
  helperBaseUrl,
  helperPorts,
} from '../../rules/devices/helper/helper-address.ts';
import {
  type HelperHello,
  type HelperRoom,
  parseHelperHello,
  parseHelperRoom,
} from '../../rules/devices/helper/helper-replies.ts';
import {
  type HelperFind,
  helperFindState,
  LOCAL_NETWORK_PERMISSIONS,
  loopbackPermission,
  mayDiscoverHelper,
  type PermissionAnswers,
} from '../../rules/devices/helper/helper-search.ts';
import { fetchHelperJson } from './helper-request.ts';

const HELLO_TIMEOUT_MS = 800;
/** The browser holds the first request until the adult has answered its question. */
const QUESTION_TIMEOUT_MS = 30_000;
const ROOM_TIMEOUT_MS = 3000;

interface HelperSearch {
  readonly ports?: readonly number[];
  readonly host?: string;
  readonly timeoutMs?: number;
}

/** The first port that greets as a helper does. */
export async function findHelper({
  ports = helperPorts(),
  host,
  timeoutMs = HELLO_TIMEOUT_MS,
}: HelperSearch = {}): Promise<{ base: string; hello: HelperHello } | null> {
  for (const port of ports) {
    const base = helperBaseUrl(port, host);
    const hello = parseHelperHello(await fetchHelperJson({ url: `${base}/api/hello` }, timeoutMs));
    if (hello) return { base, hello };
  }
  return null;
}

/** The search that an adult asked for. `onPrompt` says that the browser is about to ask a question. */
export async function probeHelper(onPrompt?: () => void): Promise<HelperFind> {
  const states = await localNetworkPermissions();
  const willAsk = loopbackPermission(states) === 'prompt';
  if (willAsk) onPrompt?.();
  const timeoutMs = willAsk ? QUESTION_TIMEOUT_MS : HELLO_TIMEOUT_MS;
  const found =
    (await findHelper({ ports: [HELPER_PORT], timeoutMs })) ??
    (await findHelper({ ports: helperPorts().slice(1) }));
  if (found) return { find: helperFindState(found.hello, states), ...found };
  // The adult may just have said no.
  return { find: helperFindState(null, await localNetworkPermissions()), base: null, hello: null };
}

/** The search in the background; gives the helper's base address. */
export async function discoverHelper(): Promise<string | null> {
  if (!mayDiscoverHelper(await localNetworkPermissions(), location.hostname)) return null;
  return (await findHelper())?.base ?? null;
}

/** Then the background search stays off, even where the page could reach the helper. */
export async function isHelperRefused(): Promise<boolean> {
  return loopbackPermission(await localNetworkPermissions()) === 'denied';
}

export async function localNetworkPermissions(): Promise<PermissionAnswers> {
  const { permissions } = navigator;
  if (!permissions?.query) return [];
  return Promise.all(
    LOCAL_NETWORK_PERMISSIONS.map(async name => {
      try {
        return (await permissions.query({ name: name as PermissionName })).state;
      } catch {
        return null;
      }
    }),
  );
}

/** Ends the room before it. */
export async function createRoom(
  base: string,
  timeoutMs = ROOM_TIMEOUT_MS,
): Promise<HelperRoom | null> {
  const reply = await fetchHelperJson({ url: `${base}/api/room`, method: 'POST' }, timeoutMs);
  return parseHelperRoom(reply);
}
