// The base classes that Expo's native part gives to its modules and to the objects that they hand out.

type Listener = (...values: unknown[]) => void;

export class EventEmitter {
  private readonly listeners = new Map<string, Set<Listener>>();

  startObserving(_event: string) {}
  stopObserving(_event: string) {}

  /**
   * The listeners are a set, so the same function added twice is called once per event. It is
   * stored before startObserving runs, so that an event sent from there already reaches it.
   */
  addListener(event: string, listener: Listener) {
    const known = this.listeners.get(event) ?? new Set();
    this.listeners.set(event, known.add(listener));
    if (known.size === 1) this.startObserving(event);
    return { remove: () => this.removeListener(event, listener) };
  }

  removeListener(event: string, listener: Listener) {
    const known = this.listeners.get(event);
    // Nothing happens unless the listener was really there, so calling remove() twice doesn't stop
    // the observing a second time.
    if (known?.delete(listener) && known.size === 0) this.stopObserving(event);
  }

  removeAllListeners(event: string) {
    this.listeners.delete(event);
  }

  emit(event: string, ...values: unknown[]) {
    // Goes through a copy, so a listener may remove itself or add others while the event is handed
    // round. Those added then hear only the next one.
    for (const listener of [...(this.listeners.get(event) ?? [])]) listener(...values);
  }

  listenerCount(event: string) {
    return this.listeners.get(event)?.size ?? 0;
  }
}

export class NativeModule extends EventEmitter {}

export class SharedObject extends EventEmitter {
  release() {}
}

export class SharedRef extends SharedObject {}
