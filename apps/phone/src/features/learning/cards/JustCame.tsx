import { type PropsWithChildren, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { UNREAD_MS } from '#/design/unread';
import { clock } from '#/platform/clock';
import { outOfReach } from './out-of-reach';

/** Buttons that take the place of others. A double press on those must not press these. */
export function JustCame({ children }: PropsWithChildren) {
  const [isThere, setThere] = useState(false);
  useEffect(() => clock.after(UNREAD_MS, () => setThere(true)), []);
  return (
    <View {...outOfReach(!isThere)} style={styles.place}>
      {children}
    </View>
  );
}

// As high as the highest, so that nothing above them moves.
const styles = StyleSheet.create({ place: { minHeight: 56, justifyContent: 'center' } });
