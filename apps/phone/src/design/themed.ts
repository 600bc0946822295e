import { themeVersion } from './theme';

/**
 * A style sheet over the tokens, declared once when its module loads. It is built when it is first read, and again when
 * it is first read after a light or dark switch.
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
