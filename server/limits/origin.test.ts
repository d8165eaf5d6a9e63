/*
 * Checks which address a request is counted under and whether it passes for secure, given its peer
 * and forwarding headers, and that a list of proxies refuses names.
 */
import { expect, test } from 'vitest';
import { addressList, originOf } from './origin';

const PROXIES = addressList(['127.0.0.1', '10.0.0.0/8']);

/**
 * Any header but the list of hops reads `https`, so `isSecure` depends on the peer alone.
 */
const originFrom = (peer: string, forwardedFor?: string) =>
  originOf(peer, name => (name === 'x-forwarded-for' ? forwardedFor : 'https'), PROXIES);

test.each([
  ['a stranger who names another', '203.0.113.7', '198.51.100.1', '203.0.113.7', false],
  ['the proxy', '127.0.0.1', '198.51.100.1', '198.51.100.1', true],
  ['the proxy, heard over IPv6', '::ffff:127.0.0.1', '::ffff:198.51.100.1', '198.51.100.1', true],
  ['two proxies, after a forged address', '127.0.0.1', '1.1.1.1, 198.51.100.1, 10.2.3.4', '198.51.100.1', true],
  ['a proxy that names nobody', '127.0.0.1', undefined, '127.0.0.1', true],
  ['a proxy that names no address', '127.0.0.1', '1.1.1.1, unknown', '127.0.0.1', true],
])('a request from %s', (_case, peer, forwardedFor, address, isSecure) => {
  expect(originFrom(peer, forwardedFor)).toEqual({ address, isSecure });
});

// The 56 bits end within the fourth group: 0100 and 01ff share the 01, while 0200 begins with 02.
test("a household's IPv6 addresses count as one", () => {
  const peers = ['2001:db8:0:100::1', '2001:db8:0:1ff:a:b:c:d', '2001:db8:0:200::1'];
  const [one, same, other] = peers.map(peer => originFrom(peer).address);
  expect([same === one, other === one]).toEqual([true, false]);
});

test('the list of proxies takes no names, and tells which it met', () => {
  expect(() => addressList(['127.0.0.1', 'localhost'])).toThrow('"proxies" names "localhost"');
});
