// Other instances of the app on this device that use the same store: tabs of one browser. A phone runs only one.

export interface PeerChannel {
  postMessage(message: unknown): void;
}

export interface PeerHost {
  /** Absent where instances can't reach each other. */
  openChannel?: (name: string, onMessage: (message: unknown) => void) => PeerChannel;
  /** Runs while no other instance holds the lock of that name. */
  exclusively?: <T>(name: string, run: () => Promise<T>) => Promise<T>;
}

/** What the platform offers. */
export function platformPeers(): PeerHost {
  const locks: LockManager | undefined = globalThis.navigator?.locks;
  return {
    ...(typeof BroadcastChannel === 'function' && { openChannel }),
    ...(locks && { exclusively: async (name, run) => await locks.request(name, run) }),
  };
}

function openChannel(name: string, onMessage: (message: unknown) => void): PeerChannel {
  const channel: BroadcastChannel & { unref?: () => void } = new BroadcastChannel(name);
  channel.onmessage = ({ data }) => onMessage(data);
  // Where a listening channel keeps the process alive.
  channel.unref?.();
  return channel;
}
