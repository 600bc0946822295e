// Objects that look empty to the app and carry something of the phone's, like those that native code hands out.

const STATE = Symbol('native state');

export const withState = <T extends object>(object: T, state: unknown): T =>
  Object.defineProperty(object, STATE, { value: state, configurable: true });

/** Undefined for everything that the phone didn't hand out. */
export const stateOf = <T>(object: unknown): T | undefined =>
  (object as { [STATE]?: T } | null | undefined)?.[STATE];
