/*
 * Simulates one device whose app instances share a map of texts, a lock and a clock. Opening an
 * instance registers it with the device, and its storage, lock and messages then run through that
 * device. Storage work waits a simulated moment before and after touching the map, so instances
 * can interleave or end midway. Ending takes an instance out of the set and settles `ended`, which
 * frees the lock.
 */
import type { Clock } from '@ruvo/client/clock';
import type { PeerHost } from '@ruvo/client/sign-in/peers';
import type { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { DocumentHost } from '#/state/storage/stored-documents';

/**
 * Code that awaits this stops there for good, which is how an ended instance falls silent.
 */
const never = new Promise<never>(() => {});

/** A device on which several instances of the app share one storage, as tabs of a browser do. */
export class SharedDevice {
  readonly texts = new Map<string, string>();
  readonly instances = new Set<AppInstance>();
  private locked: Promise<unknown> = Promise.resolve();
  private opened = 0;

  readonly clock: Clock;

  constructor(
    readonly network: UnluckyNetwork,
    /** So many milliseconds its clock is ahead. People set it now and then. */
    public clockAhead = 0,
  ) {
    const { clock } = network;
    // The other methods are inherited from the network's clock. `clockAhead` is read at each call,
    // so a later change counts at once: 5000 ahead turns 1000 into 6000.
    this.clock = Object.assign(Object.create(clock), { now: () => clock.now() + this.clockAhead });
  }

  open(): AppInstance {
    const instance = new AppInstance(this, `instance-${++this.opened}`);
    this.instances.add(instance);
    return instance;
  }

  /** An instance that ends releases the lock, whatever it was doing. */
  exclusively<T>(instance: AppInstance, run: () => Promise<T>): Promise<T> {
    const turn = this.locked.then(() => Promise.race([run(), instance.ended]));
    // Without the catch, one failed turn would reject all later ones before they ran.
    this.locked = turn.catch(() => {});
    return instance.bound(turn) as Promise<T>;
  }
}

/** One running app. Once it has ended, nothing that it waited for ever comes back to it. */
export class AppInstance implements DocumentHost {
  alive = true;
  private madeRoom = false;
  private readonly marks = new Set<string>();
  private readonly listeners: ((message: unknown) => void)[] = [];
  /**
   * Must stand before `ended`: fields are set in order, and the promise replaces this at once. The
   * other way round, the empty function would win and `end` would release nothing.
   */
  private resolveEnded = () => {};
  readonly ended = new Promise<void>((resolve) => {
    this.resolveEnded = resolve;
  });

  readonly clock: Clock;

  constructor(
    private readonly device: SharedDevice,
    readonly name: string,
  ) {
    this.clock = device.clock;
  }

  end() {
    this.alive = false;
    this.device.instances.delete(this);
    this.resolveEnded();
  }

  async bound<T>(work: Promise<T>): Promise<T> {
    const result = await work.catch((error) => (this.alive ? Promise.reject(error) : never));
    return this.alive ? result : never;
  }

  /** Waits a moment before and after, so that the instance may end in between. */
  private async atStorage<T>(act: (texts: Map<string, string>) => T): Promise<T> {
    await this.moment();
    // If the instance ends in the second wait, the change stays in the shared map, though the
    // instance never learns of it.
    const result = act(this.device.texts);
    await this.moment();
    return result;
  }

  private moment(): Promise<void> {
    const { clock, between } = this.device.network;
    return this.bound(
      new Promise((resolve) => void clock.after(between.call(this.device.network, 0, 2), resolve)),
    );
  }

  readonly texts: DocumentHost['texts'] = {
    get: (key) => this.atStorage((texts) => texts.get(key) ?? null),
    set: (key, text) =>
      this.atStorage((texts) => {
        // Room that was made spares just the next write, which then cannot fail as full.
        const isFull = !this.madeRoom && this.device.network.strikes(0.02);
        this.madeRoom = false;
        if (isFull) throw new Error('QuotaExceededError');
        texts.set(key, text);
      }),
    keys: () => this.atStorage((texts) => [...texts.keys()]),
    removeMany: (keys) =>
      this.atStorage((texts) => {
        for (const key of keys) texts.delete(key);
      }),
  };

  readonly peers: PeerHost = {
    exclusively: (_name, run) => this.device.exclusively(this, run),
    openChannel: (_name, onMessage) => {
      this.listeners.push(onMessage);
      return {
        postMessage: (message) => {
          for (const other of this.device.instances) if (other !== this) other.hear(message);
        },
      };
    },
  };

  private hear(message: unknown) {
    // Whether the listener is still alive counts at delivery, not at sending.
    this.device.network.clock.after(1, () => {
      if (this.alive) for (const listener of this.listeners) listener(message);
    });
  }

  readonly makeRoom = async () => {
    this.madeRoom = true;
  };
  readonly onUnsaved = () => {};

  readonly hold = (mark: string) => {
    this.marks.add(mark);
    return () => void this.marks.delete(mark);
  };

  readonly heldMarks = async () => new Set([...this.device.instances].flatMap(({ marks }) => [...marks]));
}
