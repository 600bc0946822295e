import { type ComponentProps, useEffect, useRef } from 'react';
import { Text } from 'react-native';
import { isInSight, offerFocus } from '#/design/motion/keep-focus';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { UNFRAMED } from '#/design/styles';

const APP = document.title;
const FOCUSABLE: object = { tabIndex: -1 };

/** The heading of a whole page. It names the browser's page too, and whoever comes to the page by keyboard begins here. */
export function PageHeading({ style, ...text }: ComponentProps<typeof Text>) {
  const heading = useRef<Text>(null);
  const inFront = useScreenFocused();
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text is another name.
  useEffect(() => {
    const element = heading.current as unknown as HTMLElement;
    if (inFront && isInSight(element)) document.title = `${element.textContent} · ${APP}`;
  }, [inFront, text.children]);
  useEffect(() => {
    if (inFront) offerFocus(heading.current);
  }, [inFront]);
  return <Text {...text} {...FOCUSABLE} ref={heading} style={[style, UNFRAMED]} />;
}
