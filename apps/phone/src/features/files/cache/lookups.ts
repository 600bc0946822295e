/** Makes each lookup once, and remembers what it gave. One that failed is forgotten. */
export class Lookups<T> {
  readonly #begun = new Map<string, Promise<T>>();
  readonly #known = new Map<string, T>();

  /** What an earlier lookup gave, without a wait. */
  known = (key: string): T | undefined => this.#known.get(key);

  get(key: string, look: () => Promise<T>): Promise<T> {
    const begun = this.#begun.get(key);
    if (begun) return begun;
    const lookup = look();
    this.#begun.set(key, lookup);
    // After a sign-out, the key may belong to another lookup.
    const isCurrent = () => this.#begun.get(key) === lookup;
    lookup.then(
      (value) => isCurrent() && this.#known.set(key, value),
      () => isCurrent() && this.#begun.delete(key),
    );
    return lookup;
  }

  put(key: string, value: T) {
    this.#begun.set(key, Promise.resolve(value));
    this.#known.set(key, value);
  }

  clear() {
    this.#begun.clear();
    this.#known.clear();
  }
}
