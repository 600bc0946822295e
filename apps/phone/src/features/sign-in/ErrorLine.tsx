import { useRef, useState } from 'react';
import { StyleSheet, type View } from 'react-native';
import { useScrollIntoView } from '#/design/fields/FieldScroll';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface ErrorLineProps {
  /** By which a field names its error. */
  id?: string;
  /** The next try is under way: the last error is gone, but its place stays free, and the button under the finger. */
  busy: boolean;
  children: Words | undefined;
}

/** Says what went wrong. It stands there empty, too: screen readers speak only what appears in a place they know. */
export function ErrorLine({ id, busy, children }: ErrorLineProps) {
  const [last, setLast] = useState(children);
  if (children !== last && !busy) setLast(children);
  const line = useRef<View>(null);
  const scrollIntoView = useScrollIntoView();
  return (
    // A keyboard may cover its place.
    <Live ref={line} onLayout={() => children && scrollIntoView(line.current)}>
      {children ? (
        <Text id={id} style={styles.error}>
          {children}
        </Text>
      ) : null}
      {busy && last && !children ? (
        <Text aria-hidden style={[styles.error, { opacity: 0 }]}>
          {last}
        </Text>
      ) : null}
    </Live>
  );
}

const styles = themed(() =>
  StyleSheet.create({ error: { ...type.small, color: colors.dangerText, marginBottom: space(3) } }),
);
