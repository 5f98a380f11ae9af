import { isLoopbackHost } from './helper-address.ts';
import { HELPER_PROTOCOL, type HelperHello } from './helper-replies.ts';

/** Each browser version knows other ones. */
export const LOCAL_NETWORK_PERMISSIONS = [
  'local-network-access',
  'loopback-network',
  'local-network',
] as const;

/** Null where the browser does not know the permission. */
export type PermissionAnswer = 'granted' | 'prompt' | 'denied' | null;

/** In the order of `LOCAL_NETWORK_PERMISSIONS`. */
export type PermissionAnswers = readonly PermissionAnswer[];

export type HelperFindState = 'READY' | 'VERSION' | 'NO_PERMISSION' | 'NOT_STARTED';

export interface HelperFind {
  readonly find: HelperFindState;
  readonly base: string | null;
  readonly hello: HelperHello | null;
}

/** The one state that counts for 127.0.0.1. The others stay at `prompt` after the adult has allowed it. */
export function loopbackPermission([whole, loopback]: PermissionAnswers): PermissionAnswer {
  return loopback ?? whole ?? null;
}

/** A search that nobody asked for must not make the browser ask a question. */
export function mayDiscoverHelper(states: PermissionAnswers, pageHost: string): boolean {
  const state = loopbackPermission(states);
  return state === 'prompt' ? isLoopbackHost(pageHost) : state !== 'denied';
}

export function helperFindState(
  hello: HelperHello | null,
  states: PermissionAnswers,
): HelperFindState {
  if (hello) return hello.protocol === HELPER_PROTOCOL ? 'READY' : 'VERSION';
  return loopbackPermission(states) === 'denied' ? 'NO_PERMISSION' : 'NOT_STARTED';
}
