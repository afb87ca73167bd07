/** Tells the addresses of the open internet from those of this machine, its network and its provider. */
import { BlockList, isIP } from 'node:net';

/** What the registries set aside: nothing that people would link to lives there. */
const RESERVED = new BlockList();
for (const range of [
  '0.0.0.0/8',
  '10.0.0.0/8',
  '100.64.0.0/10',
  '127.0.0.0/8',
  '169.254.0.0/16',
  '172.16.0.0/12',
  '192.0.0.0/24',
  '192.0.2.0/24',
  '192.88.99.0/24',
  '192.168.0.0/16',
  '198.18.0.0/15',
  '198.51.100.0/24',
  '203.0.113.0/24',
  '224.0.0.0/3',
]) {
  add(RESERVED, range, 'ipv4');
}
// These lie within the global range; the first two of them carry IPv4 addresses, private ones too.
for (const range of ['2001::/23', '2002::/16', '2001:db8::/32', '3fff::/20']) add(RESERVED, range, 'ipv6');

/** Every other range, such as loopback, link-local, unique local, mapped and translated IPv4, is refused. */
const GLOBAL_IPV6 = new BlockList();
add(GLOBAL_IPV6, '2000::/3', 'ipv6');

function add(list: BlockList, range: string, family: 'ipv4' | 'ipv6'): void {
  const [network = '', bits] = range.split('/');
  list.addSubnet(network, Number(bits), family);
}

export function isPublicAddress(address: string): boolean {
  switch (isIP(address)) {
    case 4:
      return !RESERVED.check(address, 'ipv4');
    case 6:
      // A zone, as in `fe80::1%eth0`, only ever belongs to a local address.
      return !address.includes('%') && GLOBAL_IPV6.check(address, 'ipv6') && !RESERVED.check(address, 'ipv6');
    default:
      return false;
  }
}
