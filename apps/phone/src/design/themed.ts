import { themeVersion } from './theme';

/**
 * For style sheets that read tokens. They are written once, at the top level of a module, like any other; `build` runs when
 * one is first read, and again after each switch between light and dark.
 */
export function themed<Styles extends object>(build: () => Styles): Styles {
  let styles: Styles | undefined;
  let version = -1;
  const current = () => {
    if (!styles || version !== themeVersion) {
      styles = build();
      version = themeVersion;
    }
    return styles;
  };
  return new Proxy({} as Styles, {
    get: (_, key) => Reflect.get(current(), key),
    has: (_, key) => Reflect.has(current(), key),
    ownKeys: () => Reflect.ownKeys(current()),
    getOwnPropertyDescriptor: (_, key) => {
      const described = Reflect.getOwnPropertyDescriptor(current(), key);
      return described && { ...described, configurable: true };
    },
  });
}
