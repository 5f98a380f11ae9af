/*
 * Builds the transport that fits a description: the window-to-window one for 'broadcast', else a
 * socket one whose address is worked out from base, room, role and key.
 */
import { helperSocketUrl, type LinkRole } from '../../../rules/devices/remote/relay.ts';
import { BroadcastTransport } from './broadcast-transport.ts';
import { WsTransport } from './ws-transport.ts';

type TransportDescription = { readonly role: LinkRole; readonly room: string } & (
  | { readonly kind: 'broadcast' }
  | { readonly kind: 'ws'; readonly base: string; readonly key: string }
);

/** Made, not opened. Null when the base is no address. */
export function makeTransport(
  description: TransportDescription,
): BroadcastTransport | WsTransport | null {
  const { role, room } = description;
  if (description.kind === 'broadcast') return new BroadcastTransport({ role, room });
  // A base without a scheme, such as a bare host and port, gives null.
  const url = helperSocketUrl(description.base, room, role, description.key);
  return url === null ? null : new WsTransport({ url });
}
