// Native modules as the app finds them. What one doesn't have is undefined, as on a phone, and noticed.
import { missing } from './host';

// biome-ignore lint/suspicious/noExplicitAny: the app hands over what it likes, and native code has to cope.
type Member = ((...values: any[]) => unknown) | object | string | number | boolean | null | undefined;

/** An empty one only has to be there. */
export type NativeModule = Record<string, Member>;

/** Engines and libraries look for these on any object. */
const ASKED_OF_ALL = ['then', 'toJSON', '$$typeof'];

export function watched<T extends object>(name: string, module: T): T {
  if (Object.keys(module).length === 0) return module;
  return new Proxy(module, {
    get(target, member) {
      if (!(member in target) && typeof member === 'string' && !ASKED_OF_ALL.includes(member))
        missing(`${name}.${member}`);
      return Reflect.get(target, member);
    },
  });
}
