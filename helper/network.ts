import { BlockList, isIPv6 } from 'node:net';
import { type NetworkInterfaceInfo, networkInterfaces } from 'node:os';
import { isPrivateHost } from '../src/rules/devices/helper/helper-address.ts';

type Adapters = NodeJS.Dict<Pick<NetworkInterfaceInfo, 'address' | 'internal'>[]>;

/** Windows calls the adapter of its own hotspot "Local Area Connection* 2". */
const WIRELESS = /^(wl|wi-?fi|wireless|ap\d|en0$|local area connection\*)/i;
const VIRTUAL =
  /^(docker|br-|veth|virbr|vmnet|vbox|tun|tap|utun|wg|zt|tailscale)|virtual|vmware|hyper-v|vpn|bluetooth/i;
/** VirtualBox's adapter on Windows has a plain name, but always this network. */
const VIRTUALBOX_NETWORK = '192.168.56.';

const LOCAL_IPV6 = new BlockList();
LOCAL_IPV6.addAddress('::1', 'ipv6');
LOCAL_IPV6.addSubnet('fc00::', 7, 'ipv6');
LOCAL_IPV6.addSubnet('fe80::', 10, 'ipv6');

/** Where phones can reach this laptop. The first one goes into the codes that they scan. */
export function lanAddresses(adapters: Adapters = networkInterfaces()): string[] {
  const found = Object.entries(adapters).flatMap(([name, addresses = []]) =>
    addresses
      .filter(({ address, internal }) => !internal && isPrivateHost(address))
      .map(({ address }) => ({ address, rank: rankOf(name, address) })),
  );
  return [...new Set(found.sort((a, b) => a.rank - b.rank).map(({ address }) => address))];
}

function rankOf(name: string, address: string): number {
  if (VIRTUAL.test(name) || address.startsWith(VIRTUALBOX_NETWORK)) return 3;
  // An adapter that got no address from any network gives itself one of these.
  if (address.startsWith('169.254.')) return 2;
  return WIRELESS.test(name) ? 0 : 1;
}

/** A socket's address in the form that people know: without the IPv6 wrapping and the zone. */
export function peerOf({ remoteAddress = '' }: { remoteAddress?: string }): string {
  return remoteAddress.replace(/^::ffff:(?=\d+\.)/i, '').replace(/%.*/, '');
}

export function isLaptopPeer(peer: string): boolean {
  return peer === '127.0.0.1' || peer === '::1';
}

export function isLocalPeer(peer: string, adapters: () => Adapters = networkInterfaces): boolean {
  if (isIPv6(peer) ? LOCAL_IPV6.check(peer, 'ipv6') : isPrivateHost(peer)) return true;
  return Object.values(adapters()).some(list => list?.some(({ address }) => address === peer));
}
