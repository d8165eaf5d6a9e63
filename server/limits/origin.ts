import { BlockList, isIP } from 'node:net';
import { convertIPv4BinaryToString, convertIPv6ToBinary, isIPv4MappedIPv6 } from 'hono/utils/ipaddr';

export interface Origin {
  /** What the limits count by. */
  address: string;
  isSecure: boolean;
}

const familyOf = (address: string) => (isIP(address) === 6 ? 'ipv6' : 'ipv4');

/** The addresses in the setting `proxies`, and the networks such as `10.0.0.0/8`. */
export function addressList(proxies: string[]): BlockList {
  const list = new BlockList();
  for (const entry of proxies) {
    const [address, prefix] = entry.split('/');
    try {
      if (prefix) list.addSubnet(address, Number(prefix), familyOf(address));
      else list.addAddress(address, familyOf(address));
    } catch {
      throw new Error(`"proxies" names "${entry}", which is neither an IP address nor a network.`);
    }
  }
  return list;
}

export const isListed = (address: string, list: BlockList) => list.check(address, familyOf(address));

/** Where a request comes from. Anybody can write forwarding headers, so only what the `proxies` added counts. */
export function originOf(peer: string, header: (name: string) => string | undefined, proxies: BlockList): Origin {
  if (!isListed(peer, proxies)) return { address: networkOf(peer), isSecure: false };

  // Each proxy appends the address that it heard from.
  const hops = (header('x-forwarded-for') ?? '').split(',').map(hop => hop.trim());
  const sender = hops.findLast(hop => !isListed(hop, proxies)) ?? '';
  return { address: networkOf(isIP(sender) ? sender : peer), isSecure: header('x-forwarded-proto') === 'https' };
}

/** A household has one IPv4 address, or all IPv6 addresses that share their first 56 bits. */
export function networkOf(address: string): string {
  if (isIP(address) !== 6) return address;
  const bits = convertIPv6ToBinary(address.split('%')[0]);
  return isIPv4MappedIPv6(bits) ? convertIPv4BinaryToString(bits) : `${(bits >> 72n).toString(16)}/56`;
}
