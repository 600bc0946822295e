/** A real link, so that the browser can copy it or open it elsewhere. */
export const leadingTo = (url: string): object => ({
  href: url,
  hrefAttrs: /^https?:/.test(url) ? { target: 'blank', rel: 'noopener noreferrer' } : undefined,
});

export const pressed = (onPress: () => void): object => ({
  role: 'link',
  tabIndex: 0,
  onPress,
  onKeyDown: (event: KeyboardEvent) => {
    if (event.key === 'Enter') onPress();
  },
});
