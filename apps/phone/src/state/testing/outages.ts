import type { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';

/** Lets single parts of a server be down for a while. */
export class Outages {
  private readonly until = new Map<string, number>();

  constructor(private readonly network: UnluckyNetwork) {}

  has(part: string): boolean {
    const { network, until } = this;
    const now = network.clock.now();
    if (network.strikes(0.02)) until.set(part, now + network.between(2000, 40_000));
    return network.unlucky && (until.get(part) ?? 0) > now;
  }
}
